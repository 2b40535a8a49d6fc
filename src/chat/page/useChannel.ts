/*
 * Gathers settings, accounting status, onboarding, name, picture and computer state of the open
 * space into one ChannelContext. The hooks are told by a flag whether the space concerns them,
 * instead of being skipped, because React needs the same hooks in the same order on every render.
 * useSame then keeps the earlier object while nothing in it has changed.
 */
import { useState } from 'react';
import { shallow } from 'zustand/shallow';
import { personaLabel } from '../../assistant/persona/personas';
import { isUpgradeActive } from '../../assistant/updates/updates';
import { useComputerUpdate } from '../../assistant/updates/useComputerUpdate';
import { useLanguage } from '../../core/session/language';
import { useAccountingStatus, useChannelSettings, withAccounting } from '../channel/channelSettings';
import { useAssistantName } from '../channel/coreMemory';
import { useFollowedOnboarding } from '../channel/onboarding';
import { useChannelComputer } from '../channel/useChannelComputer';
import { type ChannelContext, channelContext } from '../model/channelContext';
import type { ChatUser, TeamGroup } from '../model/records';
import { isPrivateAgentTeam } from '../model/spaces';
import { useAgentAvatar } from '../view/useAgentAvatar';

/** Reads what the server knows of the open space and draws the conditions from it by which the page decides. */
export function useChannel(space: TeamGroup, user: ChatUser): ChannelContext {
  const isPrivate = isPrivateAgentTeam(space);
  const { language, hasPreference } = useLanguage();
  const avatar = useAgentAvatar(space.id, isPrivate);
  const settings = useChannelSettings(space.id, isPrivate).data;
  const accounting = useAccountingStatus(space.id, isPrivate).data;
  // False until the settings have arrived, even for an owner, so the computer's hooks start with
  // false and switch later.
  const isComputerOwner = space.role === 'owner' && settings?.runtimeKind === 'managed_vm';
  const onboarding = useFollowedOnboarding(space.id, isPrivate).data;
  return useSame(
    channelContext(space, {
      user,
      preference: hasPreference ? language : undefined,
      settings: withAccounting(settings, accounting),
      onboarding,
      assistantName: useAssistantName(space.id, isPrivate),
      assistantAvatar: avatar.url,
      isAvatarLoading: avatar.loading,
      // A function, so that the label can be made in whichever language it is called with.
      personaLabel: (pageLanguage) => personaLabel(onboarding, pageLanguage),
      computerPlan: useChannelComputer(space.id, isComputerOwner)?.plan,
      isUpdating: isUpgradeActive(useComputerUpdate(space.id, isComputerOwner).data),
    }),
  );
}

/** The same object for as long as it says the same, so that nothing is drawn again for nothing. */
function useSame<T>(value: T): T {
  const [kept, keep] = useState(value);
  if (shallow(kept, value)) return kept;
  // Set while rendering, so React renders again at once with the new value kept. The comparison is
  // shallow: a field rebuilt as a new object on every render would never settle.
  keep(value);
  return value;
}
