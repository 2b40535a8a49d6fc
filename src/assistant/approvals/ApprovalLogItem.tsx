/*
 * Draws one approval as a centred pill among the chat messages: the outcome first, then action,
 * time and grant, with the summary unfolding below on a click. The row's key also identifies its
 * fold state.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useUnfolded } from '../../core/ui/controls/useUnfolded';
import { formatTimeOfDay } from '../../core/ui/texts/dates';
import {
  approvalActionLabel,
  approvalGrantText,
  approvalOutcome,
  approvalRecordTime,
  approvalSummaryBody,
  type PrivateApproval,
} from './approvals';

/**
 * approvalRows.ts builds these, and its views pick ApprovalLogItem by this kind, so the two must
 * agree.
 */
export interface ApprovalRow {
  kind: 'approval';
  key: string;
  approval: PrivateApproval;
}

/**
 * Needs an entry for each tone that approvalOutcome can return.
 */
const tones = { ok: 'text-kv-ok', error: 'text-kv-err', muted: 'text-kv-muted' };

/** A settled request, in a line among the messages. */
export function ApprovalLogItem({ row: { key, approval } }: { row: ApprovalRow }) {
  const { language } = useOpenChat().channel;
  const t = useChatText();
  const [isOpen, toggle] = useUnfolded(key);
  const { mark, text, tone } = approvalOutcome(approval);
  const summary = approvalSummaryBody(approval);
  // An unknown or missing grant gives an empty text, which filter(Boolean) drops before joining,
  // so no separator is left dangling.
  const details = [
    t(...approvalActionLabel(approval)),
    formatTimeOfDay(approvalRecordTime(approval), language),
    t(...approvalGrantText(approval.grant)),
  ];
  return (
    <div className="flex flex-col items-center pt-5 text-xs text-kv-muted">
      <button
        type="button"
        disabled={!summary}
        aria-expanded={isOpen}
        onClick={toggle}
        className="max-w-full rounded-3xl bg-kv-soft px-3.5 py-1.5 wrap-anywhere enabled:hover:bg-kv-chip"
      >
        <span className={tones[tone]}>
          {mark} {t(...text)}
        </span>
        ：{details.filter(Boolean).join(' · ')}
      </button>
      {isOpen && summary && (
        <p className="mt-1.5 max-w-[70%] rounded-2xl bg-kv-soft px-3.5 py-2 whitespace-pre-line wrap-anywhere">
          {summary}
        </p>
      )}
    </div>
  );
}
