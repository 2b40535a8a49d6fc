/*
 * Turns the status of a run into words for three places: the line above the composer, the sentence
 * on the card and its badge. Each function tests its cases in order of precedence, so moving a
 * line changes what the user reads. A pending question outranks the card's other texts, and a
 * status without words of its own is shown by its raw name.
 */
import type { Text } from '../../../core/session/language';
import type { BadgeTone } from '../../../core/ui/Card';
import type { PrivateEvent } from '../../model/records';
import { runCompletedLabel, runTerminalText } from '../../model/runTexts';

/** The assistant is at work on the run, so it may ask and answer. */
export const isRunWorking = ({ agentRunStatus }: PrivateEvent) =>
  agentRunStatus === 'agent_running' || agentRunStatus === 'still_working';

/**
 * A missing or empty status counts as not started, like `pending` and `delivered`.
 */
const isUnstarted = ({ agentRunStatus: status }: PrivateEvent) =>
  !status || status === 'pending' || status === 'delivered';

const APPROVAL = /^Waiting for your approval/;
/**
 * The word boundary lets punctuation or a count follow, but not a longer word such as
 * "contextual".
 */
const COMPACTING = /^Compacting the conversation context\b/;

/** What the status line above the composer says. */
export function runLineText(
  run: PrivateEvent,
  { approvalPending, selectionPending }: { approvalPending: boolean; selectionPending: boolean },
  t: Text,
): string {
  // Stopping comes first: a request to cancel outranks an approval or selection that is still
  // open.
  if (run.agentRunStatus === 'cancel_requested') return t('Stopping', '正在停止');
  if (approvalPending) return t('Waiting for your approval', '等你批准');
  if (selectionPending) return t('Waiting for your selection', '等你选择');
  // Has to precede the plain "Thinking" and "Working" below, which would otherwise hide it, as
  // compaction happens under the same statuses.
  if (isRunWorking(run) && COMPACTING.test(run.statusText ?? '')) {
    return t('Organizing earlier conversation', '正在整理较早的对话');
  }
  if (run.agentRunStatus === 'agent_running') return t('Thinking', '思考中');
  return run.agentRunStatus === 'still_working' ? t('Working', '工作中') : t('Queued', '排队中');
}

/** What the runtime says of its run, as the user reads it. */
function reportedText(run: PrivateEvent, t: Text): string {
  if (isUnstarted(run)) {
    return t('Delivered, waiting for your AI to start', '已送达，等待 AI 开始处理');
  }
  const text = (run.statusText ?? '').replace(/\bOpenClaw\b/g, 'Agent');
  if (APPROVAL.test(text)) return t('Waiting for your approval…', '等待你的批准…');
  // Anchored at both ends: "Working… step 3" yields "3" and is translated, while "Working… step 3
  // of 5" is passed on unchanged.
  const step = /^Working… step (\d+)$/.exec(text)?.[1];
  if (step) return t(`Working… step ${step}`, `正在处理，第 ${step} 步…`);
  if (!COMPACTING.test(text)) return text;
  // "(4 min so far)" yields "4", added as a suffix; without such a part the sentence stands alone.
  const minutes = /\((\d+) min so far\)/.exec(text)?.[1];
  return (
    t(
      "Organizing the earlier conversation; this may take a few minutes. I'll reply right after.",
      '正在整理较早的对话内容，可能需要几分钟，完成后马上回复。',
    ) + (minutes ? t(` (${minutes} min so far)`, `（已进行 ${minutes} 分钟）`) : '')
  );
}

/** What the card of a run says. */
export function runCardText(run: PrivateEvent, isAwaitingAnswer: boolean, t: Text): string {
  if (isAwaitingAnswer) return t('Answer the questions or skip.', '请回答问题或跳过。');
  const status = run.agentRunStatus ?? 'pending';
  // Both helpers are joined by `||`, so an empty text falls through to the next source. An ending
  // therefore wins over what the runtime last reported.
  const ended = runCompletedLabel(run, t) || runTerminalText(status, t);
  if (ended) return ended;
  if (status === 'replied') return t('Agent reply is being delivered…', '正在送达 Agent 回复…');
  // A running run without `statusText` reads "Agent is working…"; an unlisted status `paused`
  // without one reads "status: paused".
  return reportedText(run, t) || plainTexts(t)[status] || `status: ${status}`;
}

const plainTexts = (t: Text): Record<string, string> => ({
  cancel_requested: t('Stopping…', '正在停止…'),
  still_working: 'Agent is still working…',
  agent_running: 'Agent is working…',
  pulled: 'Agent picked up your message…',
});

/**
 * Statuses missing here, such as `pending`, get their own name in a neutral tone from `runBadge`.
 */
const BADGES: Record<string, [text: string, tone: BadgeTone]> = {
  pulled: ['pulled', 'neutral'],
  agent_running: ['running', 'info'],
  still_working: ['still working', 'info'],
  replied: ['replied', 'ok'],
  failed: ['failed', 'error'],
  timed_out: ['timed out', 'warn'],
  cancel_requested: ['cancel requested', 'neutral'],
  cancelled: ['cancelled', 'neutral'],
};

export function runBadge(run: PrivateEvent, isAwaitingAnswer: boolean, t: Text) {
  const status = run.agentRunStatus ?? 'pending';
  const [text, tone] = BADGES[status] ?? [status, 'neutral'];
  // Only the words change while an answer is awaited; the tone stays that of the status, `info`
  // for a running one.
  if (isAwaitingAnswer) return { text: t('waiting for answer', '等待回答'), tone };
  return { text: isUnstarted(run) ? t('Waiting', '等待处理') : text, tone };
}
