import type { ReactNode } from 'react';
import { AdminPage } from '../../kit/AdminPage';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { FilterBar, FilterButtons, periods } from '../../kit/FilterBar';
import { NumberedPager } from '../../kit/NumberedPager';
import type { useAdminList } from '../../kit/useAdminList';
import type { LedgerFilters } from './useLedger';

type List = ReturnType<typeof useAdminList>;

interface AdminLedgerPageProps {
  title: string;
  /** Shows the way back to the overview. */
  back?: boolean;
  /** The tab bar, where the page has one under its title. */
  nav?: ReactNode;
  /** A list that has a period. */
  list?: Pick<List, 'page' | 'open'> & {
    filters: LedgerFilters;
    change: (changes: LedgerFilters) => void;
  };
  /** The states that its rows can be filtered by; with them comes the search. */
  statuses?: Record<string, string>;
  children: ReactNode;
}

/** The frame of every page of the dollar ledger. */
export const AdminLedgerPage = ({ title, back, nav, list, statuses, children }: AdminLedgerPageProps) => (
  <AdminPage title={title} back={back ? { to: '/admin/credits', label: '← 返回美元管理' } : undefined}>
    {nav}
    {list && (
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
    {children}
  </AdminPage>
);

interface LedgerTableProps<Row> {
  list: Pick<List, 'isFetching' | 'error' | 'refetch' | 'page' | 'total' | 'limit' | 'open'> & {
    data: Row[] | undefined;
  };
  columns: Column<Row>[];
  empty: string;
}

/** The records of such a page. Its headings stay while they load. */
export const LedgerTable = <Row extends object>({ list, ...table }: LedgerTableProps<Row>) => (
  <AdminTable of={list} keeps="headings" {...table}>
    <NumberedPager list={list} />
  </AdminTable>
);
