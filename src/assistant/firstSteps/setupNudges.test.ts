/*
 * Checks when the chat suggests a persona or an occupation, and how decisions from two places
 * merge. The table lays its decisions over one fixed state, then asks again with a busy assistant
 * and with a known occupation.
 */
import { expect, test } from 'vitest';
import { message, reply } from '../../testing/chatSamples';
import { createNudgeState, nextSetupNudge, withDecisions } from './setupNudges';

/**
 * With 0.5 the draw is fixed: the persona is due at 2 + floor(0.5 * 3) = 3 replies, and the gap is
 * 3 + floor(0.5 * 3) = 4.
 */
const state = createNudgeState(() => 0.5);
/**
 * Settled at reply 4, plus the gap of 4, makes an occupation due at 8, so 7 is still too early. A
 * gap of 0 falls back to 3, which gives 7.
 */
const declined = { personaDismissed: true, personaResolvedAtTurn: 4 };
/**
 * No turn is known here, so the count starts at 0 and the gap of 4 alone decides.
 */
const chosen = { personaChosenByUser: true };

test.each([
  ['too early for a persona', {}, 2, undefined],
  ['a persona from the turn that was drawn', {}, 3, 'persona'],
  ['a persona for as long as that is open', {}, 40, 'persona'],
  ['never at the first reply', { personaTargetTurn: 0 }, 1, undefined],
  ['a persona at the second without a turn', { personaTargetTurn: 0 }, 2, 'persona'],
  ['too early for an occupation', declined, 7, undefined],
  ['an occupation some replies after the persona', declined, 8, 'occupation'],
  ['three without a gap', { ...declined, occupationGapTurns: 0 }, 7, 'occupation'],
  ['an occupation when nobody knows since when there is a persona', chosen, 4, 'occupation'],
  ['nothing more', { ...chosen, occupationDismissed: true }, 9, undefined],
])('the chat suggests %s', (_, decisions, turns, kind) => {
  const replies = Array.from({ length: turns }, (_, index) => reply(index + 1));
  const situation = {
    messages: [...replies, reply(98, { content: ' \n' }), message(99)],
    state: { ...state, ...decisions },
    hasOccupation: false,
    isBusy: false,
  };
  // The blank reply and the last message must neither count as turns nor become the anchor.
  const nudge = nextSetupNudge(situation);
  expect(nudge?.kind).toBe(kind);
  if (nudge) expect(nudge.anchor).toBe(replies.at(-1));
  expect(nextSetupNudge({ ...situation, isBusy: true })).toBeUndefined();
  expect(nextSetupNudge({ ...situation, hasOccupation: true })?.kind).toBe(
    kind === 'occupation' ? undefined : kind,
  );
});

test('a decision is never taken back, and the first turn stays', () => {
  // Turn 0 is a known turn. It must survive the later 6, which a check for truthiness would let
  // through.
  const early = withDecisions(state, { personaDismissed: true, personaResolvedAtTurn: 0 });
  const late = withDecisions(early, { personaDismissed: false, ...chosen, personaResolvedAtTurn: 6 });
  expect(late).toEqual({ ...state, personaDismissed: true, ...chosen, personaResolvedAtTurn: 0 });
});
