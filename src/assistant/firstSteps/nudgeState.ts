import { createStore, type StoreApi } from 'zustand/vanilla';
import { saveDismissals, savedDismissals } from '../../chat/channel/managedVmSettings';
import type { Conversation } from '../../chat/engine/openConversation';
import { once } from '../../chat/model/lists';
import { isRecord } from '../../core/records';
import { readStored, store } from '../../core/session/storage';
import {
  type ChatNudgeState,
  countAgentTurns,
  createNudgeState,
  decisionsBeyond,
  type NudgeDecisions,
  type SetupNudge,
  withDecisions,
} from './setupNudges';

const keyOf = (teamId: string) => `kovalo:chat-nudges:v1:${teamId}`;

function saveNudgeState(teamId: string, state: ChatNudgeState) {
  try {
    store(keyOf(teamId), JSON.stringify(state));
  } catch {
    // Without storage it holds for as long as the space is open.
  }
  return state;
}

function readNudgeState(teamId: string): unknown {
  try {
    return JSON.parse(readStored(keyOf(teamId)) ?? '');
  } catch {
    return undefined;
  }
}

/** What this browser remembers about the suggestions in a space. The first visit draws when they are due. */
function loadNudgeState(teamId: string): ChatNudgeState {
  const stored = readNudgeState(teamId);
  return isRecord(stored) ? { ...createNudgeState(), ...stored } : saveNudgeState(teamId, createNudgeState());
}

export const nudgesIn = once<Conversation, StoreApi<ChatNudgeState>>(({ spaceId }) =>
  createStore(() => loadNudgeState(spaceId)),
);

/** Adds decisions to what is known now, also in another tab. The server is told those that it lacks. */
function addDecisions(conversation: Conversation, made: NudgeDecisions) {
  const { spaceId } = conversation;
  const { getState, setState } = nudgesIn(conversation);
  const latest = withDecisions(getState(), loadNudgeState(spaceId));
  const state = saveNudgeState(spaceId, withDecisions(latest, made));
  setState(state, true);
  const lacking = decisionsBeyond(state, savedDismissals(spaceId));
  if (Object.keys(lacking).length) void saveDismissals(spaceId, lacking);
}

/** Takes over what the owner has decided elsewhere. */
export const mergeSavedDecisions = (conversation: Conversation) =>
  addDecisions(conversation, savedDismissals(conversation.spaceId));

/** The owner has chosen a persona or wants none: that is settled from this reply on. */
const settlePersona = (conversation: Conversation, how: 'personaDismissed' | 'personaChosenByUser') =>
  addDecisions(conversation, {
    [how]: true,
    personaResolvedAtTurn: countAgentTurns(conversation.store.getState().messages),
  });

export const notePersonaChoice = (conversation: Conversation) =>
  settlePersona(conversation, 'personaChosenByUser');

export const dismissSetupNudge = (conversation: Conversation, kind: SetupNudge['kind']) =>
  kind === 'persona'
    ? settlePersona(conversation, 'personaDismissed')
    : addDecisions(conversation, { occupationDismissed: true });
