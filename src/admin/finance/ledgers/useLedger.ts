import { adminClient } from '../../kit/adminClient';
import { useAdminList } from '../../kit/useAdminList';

/** A page that loads once has none of them. */
export type LedgerFilters = { period?: string; status?: string; search?: string; id?: string };

interface Paged {
  pagination?: { total?: number } | null;
}

interface LedgerOptions<Data, Row, Summary> {
  /** The last part of the list's address. */
  ledger: string;
  /** Finds the rows in the answer, and the figures of the cards where it has some. */
  read: (data: Data) => { rows?: Row[]; stats?: Summary };
  /** What the browser's console reads before the error of a failed load. */
  failure: string;
  /** The one record that was asked for. */
  id?: string;
}

/** The records of one kind of dollar movement, page by page. */
export const useLedger = <Data, Row, Summary>({
  ledger,
  read,
  failure,
  id = '',
}: LedgerOptions<Data, Row, Summary>) =>
  useAdminList({
    load: (params) => adminClient.get<Data & Paged>(`/credits/${ledger}`, { params }),
    read: (data) => ({ ...read(data), total: data.pagination?.total ?? 0 }),
    filters: { period: 'all', status: '', search: '', id } as LedgerFilters,
    keepPage: ['status', 'search'],
    failed: (error) => console.error(failure, error),
  });
