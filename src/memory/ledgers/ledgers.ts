import { useQuery } from '@tanstack/react-query';
import { channelRecord } from '../../chat/channel/channelRecord';
import { shellClient } from '../../core/api/clients';
import { warnOfFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { apply, queryClient, reload } from '../../core/api/queries';
import { recordsIn } from '../../core/records';
import { type AccountingEntry, type EntriesAnswer, parseAccountingEntries } from './entries';
import type { Ledger, LedgerGroup } from './ledgerList';

const ACCOUNTING_PAGE_SIZE = 50;
export const ACCOUNTING_TIMEOUT_MS = 20_000;

export const accountingAddress = (teamId: string) => path`/private-agent-channels/${teamId}/accounting`;

/** Which ledgers there are, and how much they hold. */
interface AccountingSummary {
  ledgerGroups: readonly LedgerGroup[];
  total: number;
}

async function loadSummary(teamId: string, signal: AbortSignal): Promise<AccountingSummary> {
  const answer = await shellClient.get<unknown, { ledgerGroups?: unknown; total?: number; warning?: string }>(
    `${accountingAddress(teamId)}/entries/summary`,
    { signal, timeout: ACCOUNTING_TIMEOUT_MS },
  );
  if (answer?.warning || !Array.isArray(answer?.ledgerGroups))
    throw new Error('observer_entries_unavailable');
  return { ledgerGroups: recordsIn(answer.ledgerGroups), total: answer.total ?? 0 };
}

const failed = warnOfFailure('[accounting-entries] refresh failed:');

/** The ledgers with their counts, for everything that names one. The key is that of their pages, too. */
export const [useLedgerSummary, ledgersKey] = channelRecord(
  'ledgers',
  (teamId, signal) => loadSummary(teamId, signal).catch(failed),
  { onShow: true, onRun: true },
);

export async function loadEntries(teamId: string, params: object, signal: AbortSignal) {
  const options = { params, signal, timeout: ACCOUNTING_TIMEOUT_MS };
  return parseAccountingEntries(
    await shellClient.get<unknown, EntriesAnswer>(`${accountingAddress(teamId)}/entries`, options),
  );
}

/** What is open of a ledger. It stays until the page that is wanted is here. */
export interface LedgerPage {
  entries: readonly AccountingEntry[];
  /** Of the whole ledger. */
  total: number;
  /** From 0. */
  page: number;
  wanted: number;
}

export const pageKey = (teamId: string, { key }: Ledger) => [...ledgersKey(teamId), key];

export const accountingPageCount = (total: number) => Math.max(1, Math.ceil(total / ACCOUNTING_PAGE_SIZE));

/** The open page of a ledger, which it keeps for as long as anything shows the ledger. */
export function useLedgerPage(teamId: string, ledger: Ledger, enabled: boolean) {
  const queryKey = pageKey(teamId, ledger);
  return useQuery({
    queryKey,
    enabled,
    async queryFn({ signal }): Promise<LedgerPage> {
      const page = queryClient.getQueryData<LedgerPage>(queryKey)?.wanted ?? 0;
      const params = {
        limit: ACCOUNTING_PAGE_SIZE,
        offset: page * ACCOUNTING_PAGE_SIZE,
        ledger_key: ledger.ledgerKey,
        ownership: ledger.ownership || 'canonical',
      };
      return { ...(await loadEntries(teamId, params, signal).catch(failed)), page, wanted: page };
    },
  });
}

export async function turnTo(teamId: string, ledger: Ledger, wanted: number) {
  const key = pageKey(teamId, ledger);
  await apply<LedgerPage>(key, (page) => page && { ...page, wanted });
  await reload(key);
}
