import type { Text } from '../../core/session/language';
import type { PrivateEvent } from './records';
import { isRunSettled } from './runs';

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

/** What the assistant says in the chat at the end of a run without a reply. */
export function runFailureText(
  end: { status: string; statusText: string; errorText: string },
  t: Text,
): string {
  if (end.status === 'timed_out') {
    return t(
      'Sorry, this task timed out before finishing. Would you like to continue or stop for now?',
      '抱歉，此次任务处理超时，未能完成。要继续进行？还是先停下来？',
    );
  }
  if (end.status !== 'failed') return runTerminalText(end.status, t);
  if (CONTEXT_LIMIT.test(`${end.statusText} ${end.errorText}`)) {
    return t(
      'Too much content was loaded in a single turn, exceeding the context limit. Please ask me to process it in smaller batches.',
      '单轮读入的内容过多超出上下文上限，建议让它分批处理。',
    );
  }
  const statusText = end.statusText.trim();
  if (statusText && !INTERNAL_STATUS.test(statusText)) return end.statusText;
  return t(
    'Sorry, this task couldn’t be completed. Would you like to continue or stop for now?',
    '抱歉，此次任务未能完成。要继续进行？还是先停下来？',
  );
}
