/*
 * Lists past payout requests with their status, destination, fee and net amount, narrowed by a
 * status filter. The requests come from the parent, and the filter is state of this component
 * alone. It is applied while drawing, so changing it asks the server for nothing. Each row takes
 * its figures from the request itself, not from the user's present level.
 */
import { useState } from 'react';
import { useLanguage, useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge, Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatDateTime } from '../../core/ui/texts/dates';
import { labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../money';
import { Value } from '../Value';
import {
  chargedPercent,
  destinationOf,
  isListed,
  netOf,
  type WithdrawalFilter,
  type WithdrawalRequest,
  withdrawalFilters,
  withdrawalStatuses,
} from './withdrawals';

/** The requests so far and what became of them. */
export function WithdrawalHistory({
  requests,
  loading,
}: {
  /**
   * Undefined when the requests could not be read, which shows a dash instead of the text for an
   * empty history.
   */
  requests: WithdrawalRequest[] | undefined;
  /**
   * Also true during a reload, for instance after a payout; the loading line then takes the place
   * of rows already known.
   */
  loading: boolean;
}) {
  const t = useText();
  // Survives a reload, because the card stays mounted and just its lower part changes.
  const [filter, setFilter] = useState<WithdrawalFilter>('all');
  // `Object.entries` gives its keys as plain strings, so the cast restores the filter type that
  // `setFilter` needs. The chips appear in the order of `withdrawalFilters`.
  const options = Object.entries(withdrawalFilters) as [WithdrawalFilter, readonly [string, string]][];
  // The order of the cases matters: `loading` comes first because `requests` may be undefined or
  // old at that time, and undefined has to be ruled out before `length` is read.
  return (
    <Card as="section">
      <h2>{t('Withdrawal history', '提现记录')}</h2>
      <ChoiceButtons
        look="chips"
        label={t('Filter by status', '按状态筛选')}
        options={options.map(([value, text]) => [value, t(...text)])}
        value={filter}
        onChange={setFilter}
        className="mt-4"
      />
      {loading ? (
        <LoadingLine />
      ) : !requests ? (
        <p className="mt-4">—</p>
      ) : requests.length === 0 ? (
        <EmptyState description={t('No withdrawal records yet.', '还没有提现记录。')} />
      ) : (
        <ul className="mt-2 divide-y divide-kv-hair">
          {drawEach(
            requests.filter((request) => isListed(request, filter)),
            (request) => (
              <HistoryRow key={request.id} request={request} />
            ),
          )}
        </ul>
      )}
    </Card>
  );
}

/**
 * Draws one request. The rate and the net amount are derived from it by `chargedPercent` and
 * `netOf`, so an old request doesn't change when the user reaches another level.
 */
function HistoryRow({ request }: { request: WithdrawalRequest }) {
  const t = useText();
  const { language } = useLanguage();
  const { id, orderNumber, amount, fee, rejectionReason, created_at } = request;
  const status = labelOf(withdrawalStatuses, request.status, 'itself');
  // The title falls back in steps: the order number, else the id (42 gives "Order #42"), else
  // plain "Order". A rejection reason is shown whenever the request has one, without a look at the
  // status.
  return (
    <li className="py-5 last:pb-0">
      <div className="flex items-start justify-between gap-4">
        <div className="min-w-0">
          <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
            <h3 className="min-w-0 wrap-anywhere">
              {orderNumber || (id ? t(`Order #${id}`, `订单 #${id}`) : t('Order', '订单'))}
            </h3>
            {status && <Badge tone={status.tone}>{t(...status.text)}</Badge>}
          </div>
          <p className="mt-1 text-[13px] text-kv-muted">{formatDateTime(created_at, language)}</p>
        </div>
        <p className="shrink-0 text-right">
          <span className="block font-semibold tabular-nums">-{formatAmount(amount)}</span>
          <span className="text-[13px] text-kv-muted">{t('Amount', '提现金额')}</span>
        </p>
      </div>
      <dl className="mt-3 grid grid-cols-2 gap-x-4 gap-y-3 text-sm lg:grid-cols-4">
        <Value label={t('To', '提现到')}>{t(...destinationOf(request))}</Value>
        <Value label={t('Fee', '手续费')}>{formatAmount(fee)} USD</Value>
        <Value label={t('Fee rate', '费率')}>{chargedPercent(request)}%</Value>
        <Value label={t('You receive', '实际到账')}>{formatAmount(netOf(request))} USD</Value>
      </dl>
      {rejectionReason && (
        <p className="mt-3 text-sm wrap-anywhere text-kv-err">
          {t('Rejection reason', '拒绝原因')}: {rejectionReason}
        </p>
      )}
    </li>
  );
}
