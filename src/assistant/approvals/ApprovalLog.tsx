/*
 * Shows the approvals of the open space as a history that can be narrowed by who decided. The list
 * comes from loadApprovals through a channel record for the team. It is filtered by
 * approvalDecisionKind, cut to a fixed length and handed to Entry, which turns each approval into
 * a badge, a label, a time and the details it has. The chosen filter is local state, so changing
 * it works on the list already loaded and starts no request here.
 */
import { useState } from 'react';
import { channelRecord } from '../../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { TextPair } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatDateTime } from '../../core/ui/texts/dates';
import {
  type ApprovalKind,
  approvalActionLabel,
  approvalBadge,
  approvalDecisionKind,
  approvalSummaryBody,
  type PrivateApproval,
  technicalName,
} from './approvals';
import { loadApprovals } from './usePrivateApprovals';

/**
 * Approvals of the kind 'other', such as withdrawn ones without a decisionSource, have no chip of
 * their own and appear only under 'all'.
 */
type Filter = 'all' | Exclude<ApprovalKind, 'other'>;

const filters: readonly (readonly [Filter, TextPair])[] = [
  ['all', ['All', '全部']],
  ['auto_approved', ['Auto-approved', '自动批准']],
  ['owner', ['Approved by you', '本人批准']],
  ['auto_blocked', ['Auto-blocked', '自动拦截']],
  ['pending', ['Waiting', '待确认']],
];

/**
 * Counts entries after filtering, not approvals loaded.
 */
const SHOWN = 30;

/**
 * Uses loadApprovals directly, so a 403 or 404 is thrown here, whereas the list behind
 * usePrivateApprovals turns those two into null.
 */
const [useApprovalHistory] = channelRecord('approval-history', loadApprovals);

/** What the assistant has asked for, and who decided it, the guardian included. */
export function ApprovalLog() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { data, isFetching, refetch } = useApprovalHistory(teamId);
  const [filter, setFilter] = useState<Filter>('all');
  // Filtering comes before the cut: with 100 approvals of which 40 are pending, 'pending' shows
  // the first 30 of those 40. Cutting first could leave matches out. Nothing is sorted here, so
  // the order is that of the loaded list. Without data the result is undefined, which is different
  // from an empty list.
  const shown = data
    ?.filter((approval) => filter === 'all' || approvalDecisionKind(approval) === filter)
    .slice(0, SHOWN);
  // An undefined list means loading or failure, depending on isFetching, while an empty one means
  // that nothing matches the filter. Once there is data, a refetch shows only on the Refresh
  // button and the entries stay in place.
  return (
    <>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <ChoiceButtons
          look="chips"
          options={filters.map(([kind, text]) => [kind, t(...text)])}
          value={filter}
          onChange={setFilter}
        />
        <Button variant="outline" size="sm" loading={isFetching} onClick={() => refetch()}>
          {t('Refresh', '刷新')}
        </Button>
      </div>
      {!shown && isFetching && <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>}
      {!shown && !isFetching && (
        <div className="mt-4">
          <LoadFailure onRetry={refetch}>
            {t('Could not read the approval history.', '无法读取审批记录。')}
          </LoadFailure>
        </div>
      )}
      {shown?.length === 0 && (
        <p className="py-6 text-sm text-kv-muted">
          {t('No matching activity records yet.', '暂无符合条件的操作与审批记录。')}
        </p>
      )}
      <ul className="mt-2 divide-y divide-kv-line">
        {drawEach(shown, (approval) => (
          <Entry key={approval.approvalId} approval={approval} />
        ))}
      </ul>
    </>
  );
}

function Entry({ approval }: { approval: PrivateApproval }) {
  const { language } = useOpenChat().channel;
  const t = useChatText();
  const [status, tone] = approvalBadge(approval);
  // The three times are tried in this order with ||, so an empty string is passed over just like a
  // missing one.
  const { createdAt, decidedAt, expiresAt, authoritativeUrl, ownerPromptExcerpt, decisionReason } = approval;
  const summary = approvalSummaryBody(approval);
  // Each detail is left out when empty. If all four are, the box around them has no children and
  // empty:hidden removes it along with its margin.
  return (
    <li className="py-3.5 text-sm wrap-anywhere">
      <p className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <Badge tone={tone}>{t(...status)}</Badge>
        <strong className="font-semibold">{t(...approvalActionLabel(approval))}</strong>
        <span className="text-kv-muted">{technicalName(approval)}</span>
        <span className="ml-auto text-[13px] text-kv-muted">
          {formatDateTime(createdAt || decidedAt || expiresAt, language)}
        </span>
      </p>
      <div className="mt-1 flex flex-col gap-1 text-kv-body empty:hidden">
        {authoritativeUrl && (
          <p>
            {t('Page', '网页')}: <span className="font-mono text-[13px] break-all">{authoritativeUrl}</span>
          </p>
        )}
        {ownerPromptExcerpt && (
          <p>
            {t('Triggered by', '触发消息')}: {ownerPromptExcerpt}
          </p>
        )}
        {decisionReason && <p>{decisionReason}</p>}
        {summary && <p className="whitespace-pre-line">{summary}</p>}
      </div>
    </li>
  );
}
