/*
 * Gathers the settings, onboarding, names, avatar and computer state of a space from several hooks
 * and lets `channelContext` turn them into one object. Most of these hooks are told whether the
 * space is private, those about the computer whether the user owns a managed one. `useSame` then
 * hands out the previous object while its fields are unchanged.
 */
import { useState } from 'react';
import { shallow } from 'zustand/shallow';
import { personaLabel } from '../../assistant/persona/personas';
import { isUpgradeActive } from '../../assistant/updates/updates';
import { useComputerUpdate } from '../../assistant/updates/useComputerUpdate';
import { useChannelComputer } from '../../assistant/useChannelComputer';
import { useAccountingStatus, useChannelSettings, withAccounting } from '../../chat/channel/channelSettings';
import { useAssistantName } from '../../chat/channel/coreMemory';
import { useFollowedOnboarding } from '../../chat/channel/onboarding';
import { type ChannelContext, channelContext } from '../../chat/model/channelContext';
import type { ChatUser, TeamGroup } from '../../chat/model/records';
import { isPrivateAgentTeam } from '../../chat/model/spaces';
import { useAgentAvatar } from '../../chat/view/useAgentAvatar';
import { useLanguage } from '../../core/session/language';

/** Reads what the server knows of the open space and draws the conditions from it by which the page decides. */
export function useChannel(space: TeamGroup, user: ChatUser): ChannelContext {
  const isPrivate = isPrivateAgentTeam(space);
  const { language, hasPreference } = useLanguage();
  const avatar = useAgentAvatar(space.id, isPrivate);
  const settings = useChannelSettings(space.id, isPrivate).data;
  const accounting = useAccountingStatus(space.id, isPrivate).data;
  // False until the settings have arrived, so the computer hooks start with false and switch
  // later.
  const isComputerOwner = space.role === 'owner' && settings?.runtimeKind === 'managed_vm';
  const onboarding = useFollowedOnboarding(space.id, isPrivate).data;
  // Hooks are called inside this argument too. They must run in the same order in every render, so
  // none may move behind a condition.
  return useSame(
    channelContext(space, {
      user,
      preference: hasPreference ? language : undefined,
      settings: withAccounting(settings, accounting),
      onboarding,
      assistantName: useAssistantName(space.id, isPrivate),
      assistantAvatar: avatar.url,
      isAvatarLoading: avatar.loading,
      // The parameter hides the outer `language`: `channelContext` picks the language of the
      // label.
      personaLabel: (language) => personaLabel(onboarding, language),
      computerPlan: useChannelComputer(space.id, isComputerOwner)?.plan,
      isUpdating: isUpgradeActive(useComputerUpdate(space.id, isComputerOwner).data),
    }),
  );
}

/** The same object for as long as it says the same, so that nothing is drawn again for nothing. */
function useSame<T>(value: T): T {
  // The comparison goes one level deep. A field that is a new object or function in every render
  // would never match, and React would stop with too many renders.
  const [kept, keep] = useState(value);
  if (shallow(kept, value)) return kept;
  keep(value);
  return value;
}
