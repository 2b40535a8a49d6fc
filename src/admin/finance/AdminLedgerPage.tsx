import type { ReactNode } from 'react';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { emptyText } from '../kit/emptyText';
import { FilterBar, FilterButtons, periods } from '../kit/FilterBar';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { type NumberCard, NumberCards } from '../kit/NumberCards';
import { NumberedPager } from '../kit/NumberedPager';
import type { useAdminList } from '../kit/useAdminList';
import { WaitingPage } from '../kit/WaitingPage';
import type { LedgerFilters } from './useLedger';

type List = ReturnType<typeof useAdminList>;

interface AdminLedgerPageProps {
  title: string;
  /** Shows the way back to the overview. */
  back?: boolean;
  /** The tab bar, where the page has one under its title. */
  nav?: ReactNode;
  list: Pick<List, 'opening' | 'isLoadingError' | 'isOutdated' | 'refetch' | 'page' | 'open'> & {
    filters: LedgerFilters;
    change: (changes: LedgerFilters) => void;
  };
  /** The states that the rows can be filtered by; with them comes the search. */
  statuses?: Record<string, string>;
  cards?: NumberCard[];
  children: ReactNode;
}

/** The frame of every page of the dollar ledger. A page without a period loads once, and as a whole. */
export function AdminLedgerPage({ title, back, nav, list, statuses, cards, children }: AdminLedgerPageProps) {
  const hasPeriod = list.filters.period !== undefined;
  if (list.opening && !hasPeriod) return <WaitingPage />;
  return (
    <AdminPage title={title} back={back ? { to: '/admin/credits', label: '← 返回美元管理' } : undefined}>
      {nav}
      <LedgerFailure of={list} />
      {hasPeriod && (
        <div className="flex flex-wrap items-center gap-2 [&_[type=search]]:grow [&>form]:grow">
          <FilterButtons list={list} name="period" options={periods} />
          {statuses && (
            <FilterBar
              list={list}
              fields={[
                { name: 'search', label: '搜索用户ID/用户名/邮箱' },
                { name: 'status', label: '状态', options: { '': '全部状态', ...statuses } },
              ]}
              button="搜索"
              onButton={() => list.page > 1 && list.open(1)}
            />
          )}
        </div>
      )}
      {cards && <NumberCards cards={cards} />}
      {children}
    </AdminPage>
  );
}

/** Says that nothing was loaded yet, or that the figures are not those of the period that is marked. */
export const LedgerFailure = ({ of }: { of: Pick<List, 'isLoadingError' | 'isOutdated' | 'refetch'> }) => (
  <FirstLoadFailure of={{ ...of, isLoadingError: of.isLoadingError || of.isOutdated }} />
);

interface LedgerTableProps<Row> {
  list: Pick<List, 'loading' | 'isLoadingError' | 'isOutdated' | 'page' | 'total' | 'limit' | 'open'> & {
    rows: Row[];
  };
  columns: Column<Row>[];
  empty: string;
}

/** The records of such a page. Its headings stay while they load. */
export const LedgerTable = <Row extends object>({ list, columns, empty }: LedgerTableProps<Row>) => (
  <AdminTable columns={columns} rows={list.rows} empty={emptyText(list, empty)} replacing={list.loading}>
    <NumberedPager list={list} />
  </AdminTable>
);
