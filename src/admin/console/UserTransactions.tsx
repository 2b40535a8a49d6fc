/*
 * Shows a user's wallet movements as a timeline with a choice of kind. The hook holds the chosen
 * kind and the query, and the component takes the hook's whole result as `of`, so whoever calls
 * the hook owns the state. Choosing another kind changes the query key, which makes the query load
 * that kind.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { recordsIn } from '../../core/records';
import { Badge } from '../../core/ui/controls/Card';
import { formatDateTime } from '../../core/ui/texts/dates';
import { usersApi } from '../kit/adminServices';
import { FormSection } from '../kit/FormSection';
import { decimal } from '../kit/formats';
import { Loaded } from '../kit/Loaded';
import { SmallSelect } from '../kit/SmallSelect';
import { type AdminLedgerEntry, ledgerFilters, ledgerTypeLabel, signedAmount } from './userLedger';

/** The latest movements of a user's wallet, all or those of one kind. */
export function useUserTransactions(userId: string) {
  // 'all' exists for the page alone and is never sent as a type.
  const [type, setType] = useState('all');
  const query = useQuery({
    queryKey: ['console user', userId, 'transactions', type],
    // Spreading `false` adds nothing: 'all' gives { limit: 100 }, while a kind such as 'x' gives {
    // limit: 100, type: 'x' }. The inner `query` holds the request's parameters and hides the
    // outer one, which is the query's result.
    queryFn: async () => {
      const query = { limit: 100, ...(type !== 'all' && { type }) };
      const answer = await usersApi.getTransactions<{ transactions?: AdminLedgerEntry[] }>(userId, query);
      return recordsIn<AdminLedgerEntry>(answer.data.transactions);
    },
  });
  return { type, setType, query };
}

export const UserTransactions = ({
  of: { type, setType, query },
}: {
  /**
   * Derived from the hook, so a change to what the hook returns is checked here by the compiler.
   */
  of: ReturnType<typeof useUserTransactions>;
}) => (
  <FormSection
    title="交易记录"
    aside={
      <SmallSelect
        aria-label="交易类型"
        options={ledgerFilters}
        value={type}
        onChange={({ target }) => setType(target.value)}
      />
    }
  >
    <Loaded of={query}>
      {(entries) =>
        entries.length === 0 ? (
          <p className="p-8 text-center text-kv-muted">暂无交易记录</p>
        ) : (
          <ol className="ml-1 border-l border-kv-line">
            {entries.map((entry, index) => (
              <Entry key={entry.id ?? `entry ${index}`} entry={entry} />
            ))}
          </ol>
        )
      }
    </Loaded>
  </FormSection>
);

/**
 * One point on the timeline. An entry with an empty or missing description shows the label of its
 * type as its title, so that label then appears twice, as title and as badge.
 */
function Entry({ entry }: { entry: AdminLedgerEntry }) {
  const { text, isGain } = signedAmount(entry);
  const label = ledgerTypeLabel(entry.type);
  return (
    <li className="relative flex items-start justify-between gap-4 pb-5 pl-5 text-sm last:pb-0">
      <span
        aria-hidden="true"
        className="absolute top-1.5 -left-[5px] size-[9px] rounded-full border-2 border-white bg-kv-faint"
      />
      <div className="min-w-0">
        <p className="font-medium wrap-anywhere">{entry.description || label}</p>
        <p className="mb-1.5 text-[13px] text-kv-muted">{formatDateTime(entry.createdAt, 'zh')}</p>
        <Badge>{label}</Badge>
      </div>
      <div className="shrink-0 text-right tabular-nums">
        <p className={`font-semibold ${isGain ? 'text-kv-err' : 'text-kv-ok'}`}>{text}</p>
        <p className="text-[13px] text-kv-muted">余额: {decimal(entry.balanceAfter)}</p>
      </div>
    </li>
  );
}
