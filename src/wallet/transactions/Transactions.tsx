/*
 * Shows the wallet's transactions with filters, totals, balance and a dialog for one record. A
 * choice in the filters replaces the selection and raises `turn`; both go into the list's query,
 * whose rows are sorted here in the browser and handed to the table. The totals and the balance
 * are queries of their own and don't follow the filters. Opening a row stores its record and looks
 * up the names that the dialog shows.
 */
import { List, TrendingDown, TrendingUp, WalletMinimal } from 'lucide-react';
import { useRef, useState } from 'react';
import { reload } from '../../core/api/queries';
import { useLanguage, useText } from '../../core/session/language';
import { Card } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { notify } from '../../core/ui/dialogs/notify';
import { MoreButton } from '../../core/ui/lists/MoreButton';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { balanceKey, useWalletBalance } from '../balance';
import { Figure } from '../Figure';
import { amountOrDash, formatAmount } from '../money';
import { WalletMain } from '../WalletMain';
import { TransactionDetailDialog } from './TransactionDetailDialog';
import { TransactionFilters } from './TransactionFilters';
import { TransactionTable } from './TransactionTable';
import { sortTransactions, type TransactionRecord } from './transactionRecord';
import {
  firstSelection,
  totalsKey,
  useTransactions,
  useTransactionTotals,
  useUserNames,
} from './transactions';

const figure = 'border border-kv-line bg-white';

/** Every movement of dollars in the user's wallet. */
export function Transactions() {
  const t = useText();
  const { language } = useLanguage();
  // Kept in one state so that a choice changes both at once. `turn` is part of the query key:
  // choosing the same filters again still makes a new key, and so a new request with a period
  // counted from that moment.
  const [{ selection, turn }, setSelected] = useState({ selection: firstSelection, turn: 0 });
  // The sort order is in the key as well but isn't sent to the server, so it orders only the rows
  // loaded so far.
  const list = useTransactions(selection, turn);
  const totals = useTransactionTotals();
  const balance = useWalletBalance();
  // Held by the page and not by the dialog, so names found for one record are still there when the
  // next is opened.
  const { names, lookUp } = useUserNames();
  // The record itself, not its place in the list: the dialog keeps its content when the rows
  // change behind it.
  const [open, setOpen] = useState<TransactionRecord>();
  const table = useRef<HTMLTableSectionElement>(null);

  // A selection that can't be loaded leaves the rows as they were.
  const rows = useLastKnown(list.data) ?? [];
  // `false` becomes `undefined` so that it doesn't replace a `true` seen before. Otherwise each
  // new selection, which starts unfetched, would swap the whole page, filters included, for the
  // loading page. A failed request counts as fetched too, so the page still opens and can show the
  // failure. The hook must stay left of `&&`, where it runs on every render.
  const hasOpened = useLastKnown(list.isFetched || undefined) && totals.isFetched && balance.isFetched;
  if (!hasOpened) return <LoadingPage>{t('Loading…', '正在加载…')}</LoadingPage>;

  // `isLoadingError` means that the selection has no data at all; a further page that fails is
  // told by the notification of the button instead. Totals and balance may stay in error with old
  // data while they are fetched again, so `isFetching` hides the message during a retry.
  const hasFailed = list.isLoadingError || [totals, balance].some((one) => one.isError && !one.isFetching);
  // Asks again only for what failed; the `false` of the others passes through `Promise.all`
  // unharmed.
  const retry = () =>
    Promise.all([
      list.isLoadingError && list.refetch(),
      totals.isError && reload(totalsKey),
      balance.isError && reload(balanceKey),
    ]);
  // The count of transactions is that of the loaded rows, not of all that match: 10 after the
  // first full page, 20 after the second.
  return (
    <WalletMain>
      <header>
        <h1>{t('Transactions', '交易记录')}</h1>
        <p className="text-kv-body">
          {t('All your USD transactions and history.', '你所有的美元交易和历史记录。')}
        </p>
      </header>
      <TransactionFilters
        selection={selection}
        onSelect={(chosen) => setSelected({ selection: chosen, turn: turn + 1 })}
      />
      {hasFailed && (
        <LoadFailure onRetry={retry}>
          {t(
            'Unable to load your transactions. What you see below may be missing or old.',
            '暂时无法加载交易记录，以下内容可能缺失或不是最新。',
          )}
        </LoadFailure>
      )}
      <dl className="grid grid-cols-2 gap-3 lg:grid-cols-4">
        <Figure Icon={TrendingUp} label={t('Total income', '总收入')} className={figure}>
          <span className="text-kv-ok">
            {totals.data ? `+${formatAmount(totals.data.totalIncome)}` : '—'}
          </span>
        </Figure>
        <Figure Icon={TrendingDown} label={t('Total expense', '总支出')} className={figure}>
          {totals.data ? `-${formatAmount(totals.data.totalExpense)}` : '—'}
        </Figure>
        <Figure Icon={List} label={t('Transactions', '交易笔数')} className={figure}>
          {rows.length}
        </Figure>
        <Figure Icon={WalletMinimal} label={t('Current balance', '当前余额')} className={figure}>
          {amountOrDash(balance.data?.balance)}
        </Figure>
      </dl>
      <Card as="section" aria-label={t('Transactions', '交易记录')} className="p-0 sm:p-0">
        {list.isLoading ? (
          <div className="min-h-[60vh] px-5 py-2 sm:px-6">
            <LoadingLine />
          </div>
        ) : (
          <TransactionTable
            ref={table}
            rows={sortTransactions(rows, selection.sort, language)}
            onOpen={(record) => {
              setOpen(record);
              // Not awaited: the dialog opens at once and shows the names when they arrive.
              // `lookUp` catches its own failures, and skips missing ids and names already known.
              void lookUp([record.payer, record.payee]);
            }}
          />
        )}
        {!list.isLoading && rows.length === 0 && (
          <EmptyState
            title={t('No transactions found', '没有找到交易记录')}
            description={t('Try adjusting your search or filters.', '试试调整搜索词或筛选条件。')}
          />
        )}
        <div className="border-t border-kv-hair p-4 text-center empty:hidden">
          <MoreButton
            list={list}
            rows={table}
            failed={() =>
              notify(
                t('Unable to load more transactions. Please retry.', '暂时无法加载更多交易，请重试。'),
                'error',
              )
            }
            busyText={t('Loading…', '正在加载…')}
            variant="outline"
          >
            {t(`Load more (${rows.length} shown)`, `加载更多（已显示 ${rows.length} 条）`)}
          </MoreButton>
        </div>
      </Card>
      {open && <TransactionDetailDialog record={open} names={names} onClose={() => setOpen(undefined)} />}
    </WalletMain>
  );
}
