/*
 * Loads the requests that wait for the owner of a space and names their reasons. `channelRecord`
 * turns the loader into a hook and a key, set to read again every 45 seconds, on resume and on
 * `team:browser-takeover`.
 */
import { isOwnerView, loadTakeovers } from '../../capabilities/browser/takeovers';
import { channelRecord } from '../../chat/channel/channelRecord';
import { statusOf } from '../../core/api/errors';
import type { TextPair } from '../../core/session/texts';

const PERIOD_MS = 45_000;

/** Why the assistant needs its owner at the browser. */
const TAKEOVER_REASON_LABELS = new Map<string | undefined, TextPair>([
  ['login', ['Login', '登录']],
  ['captcha', ['CAPTCHA', '验证码']],
  ['human_check', ['Human verification', '人机验证']],
  ['two_factor', ['Two-factor verification', '二次验证']],
  ['payment_confirm', ['Payment confirmation', '付款确认']],
]);

export const reasonLabel = (reason: string | undefined): TextPair =>
  TAKEOVER_REASON_LABELS.get(reason) ?? ['A step that needs you', '需要你完成的步骤'];

/** What the assistant has asked for; nothing where the server no longer lets anybody answer. */
async function loadRequests(teamId: string, signal: AbortSignal) {
  try {
    return (await loadTakeovers(teamId, signal)).filter((takeover) => !isOwnerView(takeover));
  } catch (error) {
    // An empty list takes the strips away, as nobody can answer them any more. Any other failure,
    // such as a 500, is thrown on, so the requests read before stay on show.
    if ([401, 403, 404, 409].includes(statusOf(error))) return [];
    throw error;
  }
}

export const [useTakeoverRequests, requestsKey] = channelRecord('takeover-requests', loadRequests, {
  every: PERIOD_MS,
  onResume: true,
  event: 'team:browser-takeover',
});
