import type { TeamMessage } from '../../chat/model/records';

/** What has been decided about the suggestions in a space, and when they are due. */
export interface ChatNudgeState {
  /** The first reply below which a persona is suggested. */
  personaTargetTurn: number;
  /** Replies from then until an occupation is. */
  occupationGapTurns: number;
  personaDismissed: boolean;
  personaChosenByUser: boolean;
  /** How many replies there were when the owner chose a persona or wanted none. */
  personaResolvedAtTurn: number | null;
  occupationDismissed: boolean;
}

export type NudgeDecisions = Partial<Omit<ChatNudgeState, 'personaTargetTurn' | 'occupationGapTurns'>>;

const randomBetween = (min: number, max: number, random: () => number) =>
  min + Math.floor(random() * (max - min + 1));

export const createNudgeState = (random = Math.random): ChatNudgeState => ({
  personaTargetTurn: randomBetween(2, 4, random),
  occupationGapTurns: randomBetween(3, 5, random),
  personaDismissed: false,
  personaChosenByUser: false,
  personaResolvedAtTurn: null,
  occupationDismissed: false,
});

/** Adds decisions that were made here or elsewhere. None is ever taken back, and the first turn that is known stays. */
export const withDecisions = (state: ChatNudgeState, made: NudgeDecisions): ChatNudgeState => ({
  ...state,
  personaDismissed: state.personaDismissed || made.personaDismissed === true,
  personaChosenByUser: state.personaChosenByUser || made.personaChosenByUser === true,
  personaResolvedAtTurn: state.personaResolvedAtTurn ?? made.personaResolvedAtTurn ?? null,
  occupationDismissed: state.occupationDismissed || made.occupationDismissed === true,
});

const decisions = [
  'personaDismissed',
  'personaChosenByUser',
  'personaResolvedAtTurn',
  'occupationDismissed',
] as const;
const isMade = (decision: unknown) => typeof decision === 'number' || decision === true;

/** The decisions that another copy lacks. */
export const decisionsBeyond = (state: ChatNudgeState, copy: NudgeDecisions): NudgeDecisions =>
  Object.fromEntries(
    decisions.filter((name) => isMade(state[name]) && !isMade(copy[name])).map((name) => [name, state[name]]),
  );

const isAgentTurn = ({ senderType, content }: TeamMessage) => senderType === 'agent' && content.trim() !== '';

export const countAgentTurns = (messages: readonly TeamMessage[]) => messages.filter(isAgentTurn).length;

/** A suggestion, and the reply below which it stands. */
export interface SetupNudge {
  kind: 'persona' | 'occupation';
  anchor: TeamMessage;
}

interface Situation {
  messages: readonly TeamMessage[];
  state: ChatNudgeState;
  hasOccupation: boolean;
  /** The assistant is at work, or waits for an approval. */
  isBusy: boolean;
}

const FIRST_TURN = 2;

/** The next thing to suggest: first a persona; once that is settled, an occupation. */
export function nextSetupNudge({
  messages,
  state,
  hasOccupation,
  isBusy,
}: Situation): SetupNudge | undefined {
  if (isBusy) return undefined;
  const anchor = messages.findLast(isAgentTurn);
  const turns = countAgentTurns(messages);
  if (!anchor || turns < FIRST_TURN) return undefined;
  if (!state.personaChosenByUser && !state.personaDismissed) {
    return turns >= (state.personaTargetTurn || FIRST_TURN) ? { kind: 'persona', anchor } : undefined;
  }
  if (hasOccupation || state.occupationDismissed) return undefined;
  const due = (Number(state.personaResolvedAtTurn) || 0) + (state.occupationGapTurns || 3);
  return turns >= Math.max(FIRST_TURN, due) ? { kind: 'occupation', anchor } : undefined;
}
