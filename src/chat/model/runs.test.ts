/*
 * Exercises the life of a run inside the message list: which states count as active or hidden, how
 * updates and snapshots merge, how a connector's reply ends a run, and which run the composer
 * follows. Many cases compare with `toBe`, because the list functions must return the very same
 * list when nothing changed; a fresh but equal copy would fail.
 */
import { describe, expect, it } from 'vitest';
import { textIn } from '../../core/session/texts';
import { asked, message, minute, progressLine, reply } from '../../testing/chatSamples';
import { recalled } from './messages';
import type { PrivateEvent } from './records';
import {
  applyPrivateEventSnapshot,
  composerRun,
  findActiveOwnRun,
  isRunActive,
  isRunCardHidden,
  latestRunningEvent,
  markRepliedByConnector,
  mergePrivateEvent,
  mergePrivateEventStatus,
  readRunStatus,
} from './runs';
import { runFailureText } from './runTexts';

const run = (fields: Partial<PrivateEvent> = {}): PrivateEvent => ({ eventId: 'e', ...fields });

it.each<[Partial<PrivateEvent>, boolean]>([
  [{}, true],
  [{ hasAgentReply: true }, false],
  [{ agentRunStatus: 'pending' }, false],
  [{ agentRunStatus: 'cancel_requested' }, true],
  [{ agentRunStatus: 'replied' }, false],
])('a run with %j is active: %s', (fields, active) => expect(isRunActive(run(fields))).toBe(active));

// One item is enough to keep the card of a replied run. A cancelled run keeps its card without
// items, as the card must tell that no reply will come, while a bare `finishedAt` closes the run
// and hides it.
it.each<[Partial<PrivateEvent>, number, boolean]>([
  [{}, 0, false],
  [{ agentRunStatus: 'replied', hasAgentReply: true }, 0, true],
  [{ agentRunStatus: 'replied', hasAgentReply: true }, 1, false],
  [{ agentRunStatus: 'cancelled' }, 0, false],
  [{ finishedAt: minute(1) }, 0, true],
])('the card of %j with %i items is hidden: %s', (fields, items, hidden) =>
  expect(isRunCardHidden(run(fields), items)).toBe(hidden),
);

describe('an update of a run', () => {
  const at = (minutes: number, agentRunStatus: string) =>
    run({ agentRunStatus, statusUpdatedAt: minute(minutes) });

  // The third row is newer and still loses, because `replied` has closed the run and
  // `still_working` is not an end. `failed` is one, so it may replace `replied`.
  it.each<[string, PrivateEvent, PrivateEvent, string]>([
    ['moves it on', at(1, 'pulled'), at(2, 'agent_running'), 'agent_running'],
    ['that is older changes nothing', at(2, 'agent_running'), at(1, 'pulled'), 'agent_running'],
    ['never starts it again', at(1, 'replied'), at(2, 'still_working'), 'replied'],
    ['replaces one end by another', at(1, 'replied'), at(2, 'failed'), 'failed'],
  ])('%s', (_, before, update, status) =>
    expect(mergePrivateEvent(before, update).agentRunStatus).toBe(status),
  );

  it('brings its progress even when it is older', () => {
    const merged = mergePrivateEvent(
      { ...at(2, 'replied'), progressMessages: [progressLine(2)] },
      { ...at(1, 'pulled'), progressMessages: [progressLine(1), progressLine(2)] },
    );
    expect(merged.agentRunStatus).toBe('replied');
    expect(merged.progressMessages?.map((line) => line.id)).toEqual([1, 2]);
  });

  it('gives the same list when it says nothing new', () => {
    const known = run({ agentRunStatus: 'pulled', statusText: 'Hello', progressMessages: [progressLine(1)] });
    const list = [message(1), asked(2, 'e', known)];
    // The progress array is a new one with equal content, so this holds only if merging hands back
    // the known array when no line is new.
    expect(applyPrivateEventSnapshot(list, '2', { ...known, progressMessages: [progressLine(1)] })).toBe(
      list,
    );
    expect(mergePrivateEventStatus(list, run({ agentRunStatus: 'pulled', statusText: 'Hello' }))).toBe(list);
    expect(applyPrivateEventSnapshot(list, '2', run({ hasQuestions: true }))).not.toBe(list);
  });
});

describe('a status event', () => {
  const payload = (fields: object) => ({ eventId: 'e', privateEvent: { eventId: 'e', ...fields } });

  it('leaves out what is too long', () => {
    // The limit for the status text is 500 characters. One more drops that field alone; the rest
    // of the update survives, including the null time.
    const privateEvent = {
      agentRunStatus: 'failed',
      statusText: 'x'.repeat(501),
      error: 'y',
      finishedAt: null,
    };
    expect(readRunStatus(payload(privateEvent))).toEqual(
      run({ agentRunStatus: 'failed', error: 'y', finishedAt: null }),
    );
  });

  // `pending` is a status but neither an active nor an ended one. In the last case the inner event
  // id differs from the outer one.
  it.each([
    payload({ agentRunStatus: 'pending' }),
    payload({}),
    { eventId: 'e' },
    payload({ eventId: 'other' }),
  ])('is ignored when it is %j', (event) => expect(readRunStatus(event)).toBeUndefined());
});

describe('the final reply', () => {
  // Without its dashes and cut to 24 characters this id becomes `ab12cdefghijklmnopqrstuv`, the
  // part between `ck_` and `_1` in the reply's connector id.
  const eventId = 'ab-12-cdefghijklmnopqrstuvwxyz';
  const answer = (fields = {}) =>
    reply(9, { connectorMessageId: 'ck_ab12cdefghijklmnopqrstuv_1', ...fields });

  it('ends the run that it answers', () => {
    const [ended] = markRepliedByConnector([asked(1, eventId)], answer());
    expect(ended?.privateEvent).toMatchObject({ agentRunStatus: 'replied', hasAgentReply: true });
  });

  // A failed run is already settled, so a late reply does not turn it into a replied one. In
  // `ck__1` nothing stands between the prefix and the last underscore, so there is no key.
  it.each([
    ['not the last one', asked(1, eventId), answer({ eventFinalized: false })],
    ['for a run that failed', asked(1, eventId, { agentRunStatus: 'failed' }), answer()],
    ['without a key', asked(1, eventId), answer({ connectorMessageId: 'ck__1' })],
  ])('changes nothing when it is %s', (_, before, message) => {
    const list = [before];
    expect(markRepliedByConnector(list, message)).toBe(list);
  });
});

it('knows of a run until it has ended, also when its message was taken back', () => {
  const list = [recalled(asked(1, 'e', { agentRunStatus: 'agent_running' }))];
  expect(findActiveOwnRun(list, '7')).toBe(list[0]);
  const ended = mergePrivateEventStatus(list, run({ agentRunStatus: 'replied' }));
  expect(findActiveOwnRun(ended, '7')).toBeUndefined();
});

it('finds the own run that still works behind a newer one that has ended', () => {
  const list = [
    asked(1, 'a', { agentRunStatus: 'still_working' }),
    asked(2, 'b', { agentRunStatus: 'replied' }),
    { ...asked(3, 'c', { agentRunStatus: 'pulled' }), senderId: '8' },
  ];
  expect(latestRunningEvent(list, '7')).toBe(list[0]);
  expect(findActiveOwnRun(list, '7')).toBe(list[0]);
  expect(findActiveOwnRun(list, '')).toBeUndefined();
  // The user's newest run, `b`, has ended, so no status line is shown although `a` still works.
  // With `d` behind it the newest run is open again, and the line then follows `a`, the one in
  // progress.
  expect(composerRun(list, '7')).toBeUndefined();
  expect(composerRun([...list, asked(4, 'd')], '7')?.eventId).toBe('a');
});

// A readable status text is shown as it is, while code words and notes on subagents give the
// general apology. The context limit wins over a readable text, and a timeout ignores the text
// altogether.
it.each([
  ['failed', 'Out of disk space on the computer.', '', /^Out of disk/],
  ['failed', 'event error', '', /couldn’t be completed/],
  ['failed', 'subagent stopped early', '', /couldn’t be completed/],
  ['failed', 'E_FAIL', '', /couldn’t be completed/],
  ['failed', 'Done so far', 'context_limit_exceeded', /Too much content/],
  ['timed_out', 'anything', '', /timed out/],
  ['cancelled', '', '', /^Reply delivery stopped$/],
])('a run that ended "%s" with "%s" and "%s" says why', (status, statusText, errorText, expected) =>
  expect(runFailureText({ status, statusText, errorText }, textIn('en'))).toMatch(expected),
);
