/*
 * Pins the wording of a run's badge, its card and the line above the composer. Each card row feeds
 * one event to `runBadge` and `runCardText`, the card in both languages; the second table checks
 * which state wins in `runLineText`.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { runBadge, runCardText, runLineText } from './runTexts';

const [en, zh] = [textIn('en'), textIn('zh')];
/**
 * Without a status the key is left out altogether, which is how a run looks before anything was
 * reported about it.
 */
const run = (agentRunStatus?: string, more = {}) => ({
  eventId: 'e',
  ...(agentRunStatus && { agentRunStatus }),
  ...more,
});

// Some rows expect English in both languages because there is no translation for them. `napping`
// is an unknown status and has to show up raw, not as an empty card.
test.each([
  [run(), 'Waiting', 'Delivered, waiting for your AI to start', '已送达，等待 AI 开始处理'],
  [run('pulled'), 'pulled', 'Agent picked up your message…', 'Agent picked up your message…'],
  [
    run('agent_running', { statusText: 'OpenClaw opened a page' }),
    'running',
    'Agent opened a page',
    'Agent opened a page',
  ],
  [
    run('still_working', { statusText: 'Working… step 4' }),
    'still working',
    'Working… step 4',
    '正在处理，第 4 步…',
  ],
  [
    run('still_working', { statusText: 'Compacting the conversation context (3 min so far)' }),
    'still working',
    "Organizing the earlier conversation; this may take a few minutes. I'll reply right after. (3 min so far)",
    '正在整理较早的对话内容，可能需要几分钟，完成后马上回复。（已进行 3 分钟）',
  ],
  [run('replied'), 'replied', 'Agent reply is being delivered…', '正在送达 Agent 回复…'],
  [run('replied', { hasAgentReply: true }), 'replied', 'Completed', '已完成'],
  [run('failed'), 'failed', 'Task did not complete. Please retry.', '任务未完成，请重试'],
  [run('cancel_requested'), 'cancel requested', 'Stopping…', '正在停止…'],
  [run('napping'), 'napping', 'status: napping', 'status: napping'],
])('the card of %j', (event, badge, english, chinese) => {
  expect(runBadge(event, false, en).text).toBe(badge);
  expect(runCardText(event, false, en)).toBe(english);
  expect(runCardText(event, false, zh)).toBe(chinese);
});

// The rows follow the order of precedence: stopping beats a pending approval, which beats a
// pending selection, which beats the status itself.
test.each([
  ['cancel_requested', { approvalPending: true }, 'Stopping'],
  ['agent_running', { approvalPending: true, selectionPending: true }, 'Waiting for your approval'],
  ['agent_running', { selectionPending: true }, 'Waiting for your selection'],
  ['agent_running', {}, 'Thinking'],
  ['still_working', {}, 'Working'],
  ['pulled', {}, 'Queued'],
])('the line above the composer: %s with %j', (status, waiting, text) => {
  const nothing = { approvalPending: false, selectionPending: false };
  expect(runLineText(run(status), { ...nothing, ...waiting }, en)).toBe(text);
});
