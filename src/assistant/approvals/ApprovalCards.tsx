/*
 * Shows the open approval requests in a row and sends the owner's decision. The list from
 * `usePrivateApprovals` goes into `useDecision`, which gives back the function to decide, the
 * decision on its way and the last error. Each card turns its buttons into a decision with an
 * optional grant and hands it up, without sending anything itself. As one decision is on its way
 * at a time, it locks the buttons of all cards, while only the card concerned shows a spinner.
 */
import { CircleAlert, ShieldQuestion } from 'lucide-react';
import { useState } from 'react';
import { Strip } from '../../chat/view/composer/Strip';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatTimeOfDay } from '../../core/ui/texts/dates';
import {
  approvalActionLabel,
  approvalCardId,
  approvalSummaryBody,
  isScheduleChangeApproval,
  offersTaskGrant,
  type PrivateApproval,
  technicalName,
} from './approvals';
import { type Decision, useDecision } from './useDecision';
import { usePrivateApprovals } from './usePrivateApprovals';

/** What the assistant wants to do and may not do without its owner. */
export function ApprovalCards() {
  const t = useChatText();
  const { pending } = usePrivateApprovals();
  // `sent` names both the request and the decision. It is compared by `approvalId` and not by
  // object, so a list that was fetched anew in the meantime still finds its card.
  const { decide, sent, error, clearError } = useDecision(pending);
  // An error keeps the section open even when the last request is gone, as happens with one that
  // expired: otherwise its message would vanish together with the card.
  if (!pending.length && !error) return null;
  return (
    <section aria-label={t('Approval requests', '审批请求')}>
      {/* Side by side, as one may fill the place: below each other, some would show their buttons alone. */}
      <div className="flex snap-x snap-mandatory gap-2 overflow-x-auto">
        {drawEach(pending, (approval) => (
          <ApprovalCard
            key={approval.approvalId}
            approval={approval}
            isBusy={!!sent}
            sent={sent?.approvalId === approval.approvalId ? sent.decision : undefined}
            onDecide={(decision) => decide(approval, decision)}
          />
        ))}
      </div>
      {error && (
        <Strip role="alert" icon={<CircleAlert className="size-5 text-kv-err" />} onDismiss={clearError}>
          {error}
        </Strip>
      )}
    </section>
  );
}

/**
 * The card knows nothing of the other requests; what concerns them all reaches it as `isBusy`.
 */
interface ApprovalCardProps {
  /**
   * Its `approvalId` is the key of the card, so a tick in the box stays with its request when
   * others come or go.
   */
  approval: PrivateApproval;
  /** A decision is on its way, about whichever request. */
  isBusy: boolean;
  /** It is about this one. */
  sent: Decision['decision'] | undefined;
  /**
   * Gets the decision without the request, which the parent adds. The grant is `schedule_read`
   * from the ticked box, `task` from the button for the whole task, and otherwise left undefined.
   */
  onDecide: (decision: Decision) => void;
}

/**
 * A card has up to three ways to decide. The button for the whole task also sends `approve`, so
 * while that is on its way the spinner turns in the ordinary Approve button. A card that isn't
 * alone is 2rem narrower than the row, which lets the edge of its neighbour show that there is
 * more to scroll to.
 */
function ApprovalCard({ approval, isBusy, sent, onDecide }: ApprovalCardProps) {
  const { language } = useOpenChat().channel;
  const t = useChatText();
  // Begins unticked, so the wider permission is given only by a deliberate act. The box is drawn
  // for schedule changes alone; for other requests this stays false and Approve sends no grant. A
  // denial leaves it out in either case.
  const [mayReadPages, setMayReadPages] = useState(false);
  const { risk, authoritativeUrl, decisionReason, expiresAt } = approval;
  // Changes only the colours of the icon and the badge; the buttons are the same for each risk.
  const isRisky = risk === 'high';
  // May be empty, and then its paragraph is left out. Line breaks in it are kept by
  // `whitespace-pre-line`.
  const summary = approvalSummaryBody(approval);
  return (
    <Strip
      id={approvalCardId(approval)}
      data-asks
      className="w-full shrink-0 snap-center not-only:w-[calc(100%-2rem)]"
      icon={<ShieldQuestion className={mergeClasses('size-5', isRisky ? 'text-kv-err' : 'text-kv-warn')} />}
      actions={
        <>
          <Button
            size="sm"
            disabled={isBusy}
            loading={sent === 'approve'}
            onClick={() =>
              onDecide({ decision: 'approve', grant: mayReadPages ? 'schedule_read' : undefined })
            }
          >
            {t('Approve', '批准')}
          </Button>
          <Button
            variant="outline"
            size="sm"
            disabled={isBusy}
            loading={sent === 'deny'}
            onClick={() => onDecide({ decision: 'deny' })}
          >
            {t('Deny', '拒绝')}
          </Button>
        </>
      }
    >
      <p role="status">
        <strong className="font-semibold">{t('Your AI asks for approval', 'AI 请求你的批准')}</strong>:{' '}
        {t(...approvalActionLabel(approval))}{' '}
        <Badge tone={isRisky ? 'error' : 'warn'}>{technicalName(approval)}</Badge>
      </p>
      <div className="mt-1 flex flex-col gap-1 text-kv-body">
        {authoritativeUrl && (
          <p>
            {t('Current page', '当前网页')}:{' '}
            <span className="font-mono text-[13px] break-all">{authoritativeUrl}</span>
          </p>
        )}
        {decisionReason && <p>{decisionReason}</p>}
        {summary && <p className="whitespace-pre-line">{summary}</p>}
        <p className="text-[13px] text-kv-muted">
          {t('Expires', '有效期至')} {formatTimeOfDay(expiresAt, language)}
        </p>
      </div>
      {isScheduleChangeApproval(approval) && (
        <label className="mt-2 flex items-start gap-2">
          <input
            type="checkbox"
            className="mt-0.5"
            checked={mayReadPages}
            disabled={isBusy}
            onChange={({ target }) => setMayReadPages(target.checked)}
          />
          <span>
            {t(
              'When it runs on schedule, let your AI run page scripts to read web pages without asking you again.',
              '定时运行时，允许 AI 执行页面脚本读取网页，不再逐次询问。',
            )}
            <span className="block text-[13px] text-kv-muted">
              {t(
                'Clicks and typing still ask you. Page scripts can also act on a page: tick this only for a task you trust. Editing the task removes this.',
                '点击、输入仍需你批准。页面脚本也能操作网页，只对你信任的任务勾选；任务被修改后自动失效。',
              )}
            </span>
          </span>
        </label>
      )}
      {offersTaskGrant(approval) && (
        <Button
          variant="outline"
          size="sm"
          className="mt-2"
          disabled={isBusy}
          onClick={() => onDecide({ decision: 'approve', grant: 'task' })}
        >
          {t(
            'Approve, and allow this kind for this task (30 min)',
            '批准，本任务内同类操作不再询问（30 分钟）',
          )}
        </Button>
      )}
    </Strip>
  );
}
