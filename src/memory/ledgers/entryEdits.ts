import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { channelKey } from '../../chat/channel/channelRecord';
import { shellClient } from '../../core/api/clients';
import { codeOf, reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { apply, reload } from '../../core/api/queries';
import { type AccountingEntry, isEditPending } from './entries';
import type { Ledger } from './ledgerList';
import {
  ACCOUNTING_TIMEOUT_MS,
  accountingAddress,
  type LedgerPage,
  ledgersKey,
  loadEntries,
  pageKey,
} from './ledgers';

/** What the server said against an edit. */
export const editFailure = (error: unknown) => reason(error, codeOf(error) ?? 'edit_failed');

/** Hands changes of a row to the assistant, which writes them into its file some time later. */
export async function editEntry(
  teamId: string,
  ledger: Ledger,
  { id }: AccountingEntry,
  fields: Record<string, string>,
) {
  const key = pageKey(teamId, ledger);
  const mark = (patch: Pick<AccountingEntry, 'patchStatus' | 'patchError'>) =>
    apply<LedgerPage>(key, (page) => {
      const entries = page?.entries.map((row) =>
        row.id === id && !isEditPending(row) ? { ...row, ...patch } : row,
      );
      return page && entries && { ...page, entries };
    });
  const address = accountingAddress(teamId) + path`/entries/${id}`;
  const body = { operation: 'update', fields, reason: 'owner_edit' };
  try {
    await shellClient.patch(address, body, { timeout: ACCOUNTING_TIMEOUT_MS });
    await mark({ patchStatus: 'patch_pending' });
  } catch (error) {
    await mark({ patchStatus: 'patch_failed', patchError: editFailure(error) });
    throw error;
  }
}

const PERIOD_MS = 2000;
const MAX_PERIODS = 15;

/** Reads what became of edits; where there is news, the ledgers tell it. */
async function lookAfter(teamId: string, ids: readonly string[], signal: AbortSignal) {
  const { entries } = await loadEntries(teamId, { limit: 100, entry_ids: ids.join(',') }, signal);
  const isNews = entries.some((entry) => entry.patchStatus && !isEditPending(entry));
  if (isNews) void reload(ledgersKey(teamId));
  return isNews;
}

/** Follows the edits that the assistant still has to write back, each for half a minute. */
export function useWriteBacks(teamId: string, entries: readonly AccountingEntry[]) {
  const pending = entries.filter(isEditPending).map(({ id }) => String(id));
  /** For how many periods each has been followed. */
  const [periods, setPeriods] = useState<Readonly<Record<string, number>>>({});
  const isLate = (id: number | string) => (periods[id] ?? 0) >= MAX_PERIODS;
  const followed = pending.filter((id) => !isLate(id));
  const isFollowing = followed.length > 0;

  // The next edit of a row has its own time.
  const known = Object.entries(periods).filter(([id]) => pending.includes(id));
  if (known.length < Object.keys(periods).length) setPeriods(Object.fromEntries(known));

  const count = useEffectEvent(() =>
    setPeriods(Object.fromEntries(pending.map((id) => [id, (periods[id] ?? 0) + 1]))),
  );
  useEffect(() => {
    if (!isFollowing) return;
    const timer = setInterval(() => count(), PERIOD_MS);
    return () => clearInterval(timer);
  }, [isFollowing]);

  useQuery({
    queryKey: [...channelKey(teamId), 'ledger-edits'],
    queryFn: ({ signal }) => lookAfter(teamId, followed, signal),
    enabled: isFollowing,
    refetchInterval: PERIOD_MS,
    refetchIntervalInBackground: true,
  });

  return {
    /** Nobody looks after this edit any more. */
    isLate,
    recheck() {
      setPeriods(Object.fromEntries(known.filter(([id]) => !isLate(id))));
      return reload(ledgersKey(teamId));
    },
  };
}

export type WriteBacks = ReturnType<typeof useWriteBacks>;
