/*
 * Shows one page of a ledger's records as tables, with a pager above and a dialog for the row
 * being edited. The entries of the page go to sectionsOf, which yields the tables, and to
 * useWriteBacks, whose result tells them which pending rows are late. The pager turns pages
 * through turnTo and not through state kept here, as a ledger reopens where it was left. While
 * another page is being fetched the old one stays, with its Edit buttons disabled; a refetch of
 * the same page leaves them usable.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Pager } from '../../core/ui/lists/Pager';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { type AccountingEntry, sectionsOf } from './entries';
import { useWriteBacks } from './entryEdits';
import { LedgerEntryEditDialog } from './LedgerEntryEditDialog';
import { LedgerTable } from './LedgerTable';
import { type Ledger, ledgerName } from './ledgerList';
import { accountingPageCount, type LedgerPage, turnTo, useLedgerPage } from './ledgers';

/** The records of a ledger, page by page, as the tables of its file have them. */
export function OpenLedger({ ledger }: { ledger: Ledger }) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data, isError, isFetching, refetch } = useLedgerPage(teamId, ledger, true);
  // Stays empty until a first page was read, because useWriteBacks is a hook and has to run on
  // every render, with or without data.
  const entries = data?.entries ?? [];
  const writeBacks = useWriteBacks(teamId, entries);
  // Keeps the entry as it was when Edit was pressed, so a refetch of the page doesn't exchange it
  // under the open dialog. Undefined means that no dialog is open.
  const [edited, edit] = useState<AccountingEntry>();
  const name = t(...ledgerName(ledger));
  return (
    <section aria-label={name} aria-busy={isFetching} className="flex flex-col gap-4">
      <header className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <h4 className="font-semibold">{name}</h4>
        {data && isFetching && (
          <span role="status" className="text-[13px] text-kv-muted">
            {t('Loading…', '加载中…')}
          </span>
        )}
        {data && (
          <LedgerPager page={data} busy={isFetching} onTurn={(page) => turnTo(teamId, ledger, page)} />
        )}
      </header>
      {isError && !isFetching && (
        <LoadFailure language={language} onRetry={refetch}>
          {t('Loading failed. Previous page retained.', '加载失败，已保留原页。')}
        </LoadFailure>
      )}
      {!data && isFetching && <LoadingLine>{t('Loading…', '加载中…')}</LoadingLine>}
      {data?.page === 0 && entries.length === 0 && (
        <p className="text-sm text-kv-muted">{t('No accounting entries yet', '暂无记账记录')}</p>
      )}
      {sectionsOf(entries).map(({ key, ...section }) => (
        <LedgerTable
          key={key}
          {...section}
          writeBacks={writeBacks}
          isLeaving={isFetching && data?.wanted !== data?.page}
          onEdit={edit}
        />
      ))}
      {edited && <LedgerEntryEditDialog ledger={ledger} entry={edited} onClose={() => edit(undefined)} />}
    </section>
  );
}

interface LedgerPagerProps {
  page: LedgerPage;
  busy: boolean;
  onTurn: (page: number) => void;
}

function LedgerPager({ page: { page, total }, busy, onTurn }: LedgerPagerProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  const pages = accountingPageCount(total);
  // A single page needs no pager, unless the reader stands past it: at index 1 with one page left,
  // the pager is the way back.
  if (pages === 1 && page === 0) return null;
  // Pages count from 0, so index 1 of 3 reads “2 / 3”. An index past the end has no position to
  // show. Previous then goes to the last page there is: from index 2 with 1 page left, Math.min(2,
  // 1) - 1 gives 0.
  const position =
    page < pages
      ? `${page + 1} / ${pages}`
      : t('Records changed; return to previous page', '记录已变化，请返回上一页');
  return (
    <Pager
      position={`${position} · ${total} ${t('Entries', '记录')}`}
      language={language}
      busy={busy}
      onPrevious={page > 0 && (() => onTurn(Math.min(page, pages) - 1))}
      onNext={page < pages - 1 && (() => onTurn(page + 1))}
      className="ml-auto"
    />
  );
}
