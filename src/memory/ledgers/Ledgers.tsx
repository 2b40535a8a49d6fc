/*
 * Lists the ledgers of the open channel as chips and shows the opened one below them. The list is
 * built from the accounting status and the summary's groups, and the state holds just the key of
 * the opened ledger. Opening another one changes the React key of OpenLedger, so it starts afresh
 * and no edit dialog carries over. When a later summary fails, the chips stay and a message with a
 * retry appears above them.
 */
import { useState } from 'react';
import type { AccountingStatus } from '../../chat/channel/channelSettings';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { buildLedgerList, type Ledger, ledgerName } from './ledgerList';
import { ledgersKey, useLedgerPage, useLedgerSummary } from './ledgers';
import { OpenLedger } from './OpenLedger';

/** All ledgers, of which one is open at most. */
export function Ledgers({ status }: { status: AccountingStatus }) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data: summary, dataUpdatedAt, error, isFetching } = useLedgerSummary(teamId);
  const [openKey, open] = useState<string>();
  // An error can stay set while a retry is running; the second condition takes the message away
  // for that time.
  const hasFailed = error !== null && !isFetching;
  const ledgers = buildLedgerList(status, summary?.ledgerGroups);
  // Looked up again in the list of this render, so the chips can compare by identity and
  // OpenLedger gets the current object. A key that is no longer listed gives undefined, and no
  // ledger is shown as open.
  const opened = ledgers.find(({ key }) => key === openKey);
  return (
    <>
      {hasFailed && (
        <LoadFailure language={language} onRetry={() => reload(ledgersKey(teamId))}>
          {t('Loading failed. Previous records retained.', '加载失败，已保留原记录。')}
          <span className="mt-1 block text-[13px]">{detailOf(error)}</span>
        </LoadFailure>
      )}
      {!summary && isFetching && <LoadingLine>{t('Loading…', '加载中…')}</LoadingLine>}
      {summary && (
        <>
          <p className="text-sm text-kv-muted tabular-nums">
            {t('Entries', '记录')} {summary.total} {t('total', '共')}
            {isFetching && <span role="status"> · {t('Loading…', '加载中…')}</span>}
          </p>
          <ul className="flex flex-wrap gap-2">
            {drawEach(ledgers, (ledger) => (
              <LedgerChip
                key={ledger.key}
                ledger={ledger}
                countedAt={dataUpdatedAt}
                isOpen={ledger === opened}
                onPress={() => open(ledger === opened ? undefined : ledger.key)}
              />
            ))}
          </ul>
        </>
      )}
      {opened && <OpenLedger key={opened.key} ledger={opened} />}
    </>
  );
}

interface LedgerChipProps {
  ledger: Ledger;
  /** When the summary was read. */
  countedAt: number;
  isOpen: boolean;
  onPress: () => void;
}

/** Opens and closes a ledger. One without records has nothing to show. */
function LedgerChip({ ledger, countedAt, isOpen, onPress }: LedgerChipProps) {
  const t = useChatText();
  const { data: page, dataUpdatedAt } = useLedgerPage(useOpenChat().channel.teamId, ledger, isOpen);
  // Both the summary and the opened page count the records, and the one read later wins. If the
  // summary said 121 and a page read afterwards says 120, the chip shows 120, until a newer
  // summary takes over. A missing count becomes 0.
  const count = (page && dataUpdatedAt >= countedAt ? page.total : ledger.count) ?? 0;
  // An open ledger doesn't count as empty, even at 0 records; otherwise its chip would be disabled
  // and the ledger couldn't be closed again.
  const isEmpty = count === 0 && !isOpen;
  const hint = isOpen ? t('Collapse', '收起') : t('Expand', '展开');
  return (
    <li>
      <Button
        variant={isOpen ? 'primary' : 'outline'}
        size="sm"
        title={isEmpty ? t('No entries', '暂无记录') : hint}
        aria-expanded={isOpen}
        disabled={isEmpty}
        onClick={onPress}
      >
        {t(...ledgerName(ledger))}
        {ledger.ownership === 'discovered' && ` (${t('discovered', '发现')})`}
        {count > 0 && ` (${count})`}
      </Button>
    </li>
  );
}
