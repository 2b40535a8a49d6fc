import { useLayoutEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isChecking } from '../../capabilities/records';
import { useCapabilities } from '../../capabilities/useCapabilities';
import { useManagedVmSettings } from '../../chat/channel/managedVmSettings';
import { useOnboarding } from '../../chat/channel/onboarding';
import { useOpenChat } from '../../chat/view/openChat';
import { hasOccupation } from '../occupation/occupation';
import { useOccupation } from '../occupation/useOccupation';
import { earlierKey } from '../persona/personas';
import { mergeSavedDecisions, nudgesIn } from './nudgeState';
import type { ChatNudgeState } from './setupNudges';

const CHECKING_PERIOD_MS = 5000;
const PERIOD_MS = 60_000;

/** What the assistant may use on its AI computer. */
export function useAccounts() {
  const { teamId, isComputerOwner } = useOpenChat().channel;
  return useCapabilities(teamId, {
    enabled: isComputerOwner,
    every: (latest) => (latest && isChecking(latest) ? CHECKING_PERIOD_MS : PERIOD_MS),
  });
}

/** Undefined for as long as nobody knows. */
export function useHasOccupation() {
  const { teamId, isComputerOwner } = useOpenChat().channel;
  const { data } = useOccupation(teamId, isComputerOwner);
  return data && hasOccupation(data);
}

const noNudges = createStore<ChatNudgeState | undefined>(() => undefined);

/** What has been decided about the suggestions, here and on the owner's other devices; nothing until that is known. */
export function useNudgeState() {
  const { conversation, channel } = useOpenChat();
  const { dataUpdatedAt, isPending } = useManagedVmSettings(channel.teamId, channel.isComputerOwner);
  // With each reading, before anything is drawn that was declined elsewhere.
  useLayoutEffect(() => {
    if (dataUpdatedAt) mergeSavedDecisions(conversation);
  }, [conversation, dataUpdatedAt]);
  const state = useStore(channel.isComputerOwner ? nudgesIn(conversation) : noNudges);
  return isPending ? undefined : state;
}

/** The owner has settled how the assistant talks. */
export function useHasPersona() {
  const { conversation, channel } = useOpenChat();
  const onboarding = useOnboarding(channel.teamId).data;
  const { personaChosenByUser } = useStore(nudgesIn(conversation));
  return !!(onboarding?.completed || earlierKey(onboarding) || personaChosenByUser);
}
