/*
 * Turns the state of a run into what the user reads: the badge and text of its card, the line
 * above the composer, and the chat message after an end without a reply. The functions are pure
 * and take `t`, which picks between the English and the Chinese wording. An empty string means
 * "nothing to say here", and callers chain with `||` to reach the next source, so a helper that
 * returned a placeholder instead would hide the texts behind it.
 */
import type { Text } from '../../core/session/texts';
import type { PrivateEvent } from './records';
import { isRunSettled, isRunWorking } from './runs';

export const runWorkingLabel = (t: Text) => t('Working…', '正在处理中…');
export const heartbeatLabel = (t: Text) => t('Last heartbeat', '上次心跳');

export const runCompletedLabel = (run: PrivateEvent, t: Text) =>
  run.agentRunStatus === 'replied' && isRunSettled(run) ? t('Completed', '已完成') : '';

/** What the card of a run says after it ended without a reply. */
export function runTerminalText(status: string | undefined, t: Text): string {
  if (status === 'failed') return t('Task did not complete. Please retry.', '任务未完成，请重试');
  if (status === 'timed_out') return t('Task timed out. Please retry.', '任务等待超时，请重试');
  return status === 'cancelled' ? t('Reply delivery stopped', '已停止发送回复') : '';
}

const CONTEXT_LIMIT = /exceed this session'?s context limit|context_limit_exceeded|context[_ ]?overflow/i;
/** What the runtime says to itself: a code word, or a note about one of its parts. */
const INTERNAL_STATUS = /^(event error|subagent\b.*|[\w.:-]+)$/is;

/** What is known about the end of a run without a reply. */
export const endOf = ({ agentRunStatus, statusText, lastError, error }: PrivateEvent) => ({
  status: agentRunStatus ?? '',
  statusText: statusText || '',
  errorText: lastError || error || '',
});

/** What the assistant says in the chat at the end of a run without a reply. */
export function runFailureText(end: ReturnType<typeof endOf>, t: Text): string {
  if (end.status === 'timed_out') {
    return t(
      'Sorry, this task timed out before finishing. Would you like to continue or stop for now?',
      '抱歉，此次任务处理超时，未能完成。要继续进行？还是先停下来？',
    );
  }
  if (end.status !== 'failed') return runTerminalText(end.status, t);
  // This comes before the status text, so a run with "Done so far" and the error
  // `context_limit_exceeded` still explains the limit. Either text may carry the sign, hence the
  // joined string.
  if (CONTEXT_LIMIT.test(`${end.statusText} ${end.errorText}`)) {
    return t(
      'Too much content was loaded in a single turn, exceeding the context limit. Please ask me to process it in smaller batches.',
      '单轮读入的内容过多超出上下文上限，建议让它分批处理。',
    );
  }
  const statusText = end.statusText.trim();
  // "Out of disk space on the computer." is passed on to the user, while a single word such as
  // `E_FAIL` counts as internal and gets the general apology below.
  if (statusText && !INTERNAL_STATUS.test(statusText)) return end.statusText;
  return t(
    'Sorry, this task couldn’t be completed. Would you like to continue or stop for now?',
    '抱歉，此次任务未能完成。要继续进行？还是先停下来？',
  );
}

const isUnstarted = ({ agentRunStatus: status }: PrivateEvent) =>
  !status || status === 'pending' || status === 'delivered';

const APPROVAL = /^Waiting for your approval/;
const COMPACTING = /^Compacting the conversation context\b/;

/** What the status line above the composer says. */
export function runLineText(
  run: PrivateEvent,
  { approvalPending, selectionPending }: { approvalPending: boolean; selectionPending: boolean },
  t: Text,
): string {
  if (run.agentRunStatus === 'cancel_requested') return t('Stopping', '正在停止');
  if (approvalPending) return t('Waiting for your approval', '等你批准');
  if (selectionPending) return t('Waiting for your selection', '等你选择');
  // The status text counts only while the run is working, so a leftover note about compacting does
  // not show once the status has moved on.
  if (isRunWorking(run) && COMPACTING.test(run.statusText ?? '')) {
    return t('Organizing earlier conversation', '正在整理较早的对话');
  }
  if (run.agentRunStatus === 'agent_running') return t('Thinking', '思考中');
  // Each status not caught above reads as queued, even an ended one, so runs that are closed
  // should be kept out beforehand, as `composerRun` does.
  return run.agentRunStatus === 'still_working' ? t('Working', '工作中') : t('Queued', '排队中');
}

/** What the runtime says of its run, as the user reads it. */
function reportedText(run: PrivateEvent, t: Text): string {
  if (isUnstarted(run)) {
    return t('Delivered, waiting for your AI to start', '已送达，等待 AI 开始处理');
  }
  const text = (run.statusText ?? '').replace(/\bOpenClaw\b/g, 'Agent');
  if (APPROVAL.test(text)) return t('Waiting for your approval…', '等待你的批准…');
  // The whole text has to match: "Working… step 4" is translated with its 4, while a text with
  // more after the number goes out as reported.
  const step = /^Working… step (\d+)$/.exec(text)?.[1];
  if (step) return t(`Working… step ${step}`, `正在处理，第 ${step} 步…`);
  // Text without a known pattern is returned untranslated; an empty one lets `runCardText` fall
  // back to its own wording.
  if (!COMPACTING.test(text)) return text;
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
  const ended = runCompletedLabel(run, t) || runTerminalText(status, t);
  if (ended) return ended;
  // A replied run gets here only while `hasAgentReply` is unset, since otherwise the completed
  // label has returned already. Asking `reportedText` first could show an outdated progress note
  // instead.
  if (status === 'replied') return t('Agent reply is being delivered…', '正在送达 Agent 回复…');
  return reportedText(run, t) || plainTexts(t)[status] || `status: ${status}`;
}

const plainTexts = (t: Text): Record<string, string> => ({
  cancel_requested: t('Stopping…', '正在停止…'),
  still_working: 'Agent is still working…',
  agent_running: 'Agent is working…',
  pulled: 'Agent picked up your message…',
});

const BADGES: Record<string, [text: string, tone: 'neutral' | 'info' | 'ok' | 'warn' | 'error']> = {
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
  // A status without an entry, such as `napping`, is shown as its own name in a neutral tone.
  const [text, tone] = BADGES[status] ?? [status, 'neutral'];
  if (isAwaitingAnswer) return { text: t('waiting for answer', '等待回答'), tone };
  return { text: isUnstarted(run) ? t('Waiting', '等待处理') : text, tone };
}
