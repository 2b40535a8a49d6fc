import type { TextPair } from '../../core/session/texts';
import type { BadgeTone } from '../../core/ui/controls/Card';

/** Something that the assistant does only when its owner agrees. */
export interface PrivateApproval {
  approvalId: string;
  /** The run that asked. */
  eventId?: string | number | null;
  /** "pending", "approved", "consumed" (approved and done), "denied", "withdrawn" (by the assistant) or "expired". */
  status?: string;
  /** "owner", or "guardian_rule" and "guardian_model" for what was decided without the owner. */
  decisionSource?: string;
  tool?: string;
  action?: string;
  /** "high", or anything else. */
  risk?: string;
  summary?: string;
  /** The web page that the action concerns. */
  authoritativeUrl?: string;
  decisionReason?: string;
  /** From the message that led to the action. */
  ownerPromptExcerpt?: string;
  /** What was allowed besides: "task" or "schedule_read". */
  grant?: string;
  createdAt?: string;
  decidedAt?: string;
  consumedAt?: string;
  expiresAt?: string;
}

/** What the assistant wants to do, by its tool and the action of that tool. */
const APPROVAL_ACTION_LABELS = new Map<string, TextPair>([
  ['browser:evaluate', ['Run a script in the browser', '在浏览器执行脚本']],
  ['browser:page_change', ['Change a web page (click / type)', '操作网页（点击/输入）']],
  ['browser:upload', ['Upload a file in the browser', '在浏览器上传文件']],
  ['browser:download', ['Download a file in the browser', '在浏览器下载文件']],
  ['kovalo_email_send:send', ['Send an email', '发送邮件']],
]);

/** The element that shows a request above the text box. */
export const approvalCardId = ({ approvalId }: PrivateApproval) => `approval-${approvalId}`;

type Gated = Pick<PrivateApproval, 'tool' | 'action'>;

const isSchedule = ({ tool }: Gated) => tool === 'automations' || tool === 'cron';

/** Tool and action as the system names them. */
export const technicalName = ({ tool, action }: Gated) => [tool, action].filter(Boolean).join(' · ');

export function approvalActionLabel(approval: Gated): TextPair {
  const known = APPROVAL_ACTION_LABELS.get(`${approval.tool}:${approval.action}`);
  if (known) return known;
  if (isSchedule(approval)) return ['Create or change a scheduled task', '创建或修改定时任务'];
  const name = technicalName(approval);
  return [name, name];
}

/** The same kind of action can be allowed for the whole task. */
export const offersTaskGrant = ({ tool, action = '' }: Gated) =>
  tool === 'browser' && ['evaluate', 'page_change'].includes(action);

export const isScheduleChangeApproval = (approval: Gated) =>
  isSchedule(approval) && ['add', 'create', 'update', 'edit'].includes(approval.action ?? '');

const grantTexts = new Map<string | undefined, TextPair>([
  ['task', ['same kind allowed for this task for 30 minutes', '本任务内同类操作 30 分钟内不再询问']],
  ['schedule_read', ['scheduled runs may run page scripts', '定时运行时可执行页面脚本读取网页']],
]);

/** What the owner has allowed besides the one action. */
export const approvalGrantText = (grant: string | undefined): TextPair => grantTexts.get(grant) ?? ['', ''];

/** The description without a first line that only repeats the tool and the action. */
export function approvalSummaryBody({ summary, tool, action }: PrivateApproval) {
  const lines = (summary ?? '').split('\n');
  if (lines[0] === `${tool}: ${action}`) lines.shift();
  return lines.join('\n');
}

/** When a request was settled. */
export const approvalRecordTime = ({ consumedAt, decidedAt, expiresAt }: PrivateApproval) =>
  consumedAt || decidedAt || expiresAt;

export const isPending = ({ status }: PrivateApproval) => status === 'pending';

/** The guardian has decided in the owner's place. */
export const isGuardians = ({ decisionSource = '' }: PrivateApproval) =>
  ['guardian_rule', 'guardian_model'].includes(decisionSource);

const isApproved = ({ status }: PrivateApproval) => status === 'approved' || status === 'consumed';

export type ApprovalKind = 'pending' | 'auto_approved' | 'auto_blocked' | 'owner' | 'other';

/** Who has decided a request, and how. */
export function approvalDecisionKind(approval: PrivateApproval): ApprovalKind {
  if (isPending(approval)) return 'pending';
  if (isGuardians(approval) && isApproved(approval)) return 'auto_approved';
  if (isGuardians(approval) && approval.status === 'denied') return 'auto_blocked';
  return approval.decisionSource === 'owner' || isApproved(approval) ? 'owner' : 'other';
}

interface Outcome {
  mark: string;
  text: TextPair;
  tone: 'ok' | 'error' | 'muted';
}

const outcomes = new Map<string | undefined, Outcome>([
  ['consumed', { mark: '✓', text: ['Approval used', '授权已使用'], tone: 'ok' }],
  ['approved', { mark: '✓', text: ['Approved, waiting to run', '已批准，等待执行'], tone: 'ok' }],
  ['denied', { mark: '✕', text: ['Denied, not run', '已拒绝，未执行'], tone: 'error' }],
  ['withdrawn', { mark: '–', text: ['Withdrawn by your AI, not run', 'AI 已撤回，未执行'], tone: 'muted' }],
]);

/** What became of a request, for its line among the messages. */
export function approvalOutcome({ status = '', decidedAt }: PrivateApproval): Outcome {
  if (status !== 'expired')
    return outcomes.get(status) ?? { mark: '•', text: [status, status], tone: 'muted' };
  const text: TextPair = decidedAt
    ? ['Approved but expired before running', '已批准但超时未执行']
    : ['Expired without a decision, not run', '已过期未处理，未执行'];
  return { mark: '⏱', text, tone: 'muted' };
}

const kindBadges = new Map<ApprovalKind, readonly [TextPair, BadgeTone]>([
  ['auto_approved', [['Auto-approved', '自动批准'], 'ok']],
  ['auto_blocked', [['Auto-blocked', '自动拦截'], 'error']],
  ['pending', [['Waiting', '待确认'], 'warn']],
]);

/** What became of a request, for its entry in the history. */
export function approvalBadge(approval: PrivateApproval): readonly [TextPair, BadgeTone] {
  const kind = approvalDecisionKind(approval);
  const known = kindBadges.get(kind);
  if (known) return known;
  const { status = '' } = approval;
  if (status === 'denied') return [['Denied by you', '本人拒绝'], 'error'];
  return kind === 'owner' ? [['Approved by you', '本人批准'], 'ok'] : [[status, status], 'neutral'];
}
