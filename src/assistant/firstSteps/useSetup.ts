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
import { addDecisions, nudgesIn } from './nudgeState';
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

/** Undefined while that is being read; if it can't be, there is one. */
export function useHasOccupation() {
  const { teamId, isComputerOwner } = useOpenChat().channel;
  const { data, isPending } = useOccupation(teamId, { enabled: isComputerOwner });
  return isPending ? undefined : !data || hasOccupation(data);
}

const noNudges = createStore<ChatNudgeState | undefined>(() => undefined);

/** What has been decided about the suggestions, here and on the owner's other devices; nothing until that is known. */
export function useNudgeState() {
  const { conversation, channel } = useOpenChat();
  const { data, isPending } = useManagedVmSettings(channel.teamId, channel.isComputerOwner);
  const elsewhere = data?.uiDismissals;
  // Before anything is drawn that was declined elsewhere.
  useLayoutEffect(() => {
    if (elsewhere) addDecisions(conversation, elsewhere);
  }, [conversation, elsewhere]);
  const state = useStore(channel.isComputerOwner ? nudgesIn(conversation) : noNudges);
  return isPending ? undefined : state;
}

/** The owner has settled how the assistant talks. */
export function useHasPersona() {
  const onboarding = useOnboarding(useOpenChat().channel.teamId).data;
  const isChosen = useNudgeState()?.personaChosenByUser;
  return !!(onboarding?.completed || earlierKey(onboarding) || isChosen);
}
