import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { recordsIn } from '../../core/records';
import { drawEach } from '../../core/ui/Boundary';
import { Badge } from '../../core/ui/Card';
import { formatDateTime } from '../../core/ui/dates';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { useLastKnown } from '../../core/ui/useLastKnown';
import { usersApi } from '../kit/adminServices';
import { FormSection } from '../kit/FormSection';
import { decimal } from '../kit/formats';
import { SmallSelect } from '../kit/SmallSelect';
import { type AdminLedgerEntry, ledgerFilters, ledgerTypeLabel, signedAmount } from './userLedger';

/** The latest movements of a user's wallet, all or those of one kind. */
export function useUserTransactions(userId: string) {
  const [type, setType] = useState('all');
  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['console user', userId, 'transactions', type],
    queryFn: async () => {
      const query = { limit: 100, ...(type !== 'all' && { type }) };
      const answer = await usersApi.getTransactions<{ transactions?: AdminLedgerEntry[] }>(userId, query);
      return recordsIn<AdminLedgerEntry>(answer.data.transactions);
    },
  });
  // A failed load leaves what was there.
  const entries = useLastKnown(data) ?? [];
  return { type, setType, entries, isFetching, isError, refetch };
}

export function UserTransactions({ of }: { of: ReturnType<typeof useUserTransactions> }) {
  const { type, setType, entries, isFetching, isError, refetch } = of;
  return (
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
      {isError && !isFetching && (
        <LoadFailure language="zh" onRetry={refetch}>
          加载失败
        </LoadFailure>
      )}
      {isFetching ? (
        <LoadingLine>加载中...</LoadingLine>
      ) : entries.length === 0 ? (
        <p className="p-8 text-center text-kv-muted">暂无交易记录</p>
      ) : (
        <ol className="ml-1 border-l border-kv-line">
          {drawEach(entries, (entry) => (
            <Entry key={entry.id} entry={entry} />
          ))}
        </ol>
      )}
    </FormSection>
  );
}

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
