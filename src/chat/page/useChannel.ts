import { useState } from 'react';
import { shallow } from 'zustand/shallow';
import { useLanguage } from '../../core/session/language';
import {
  useAccountingStatus,
  useAssistantName,
  useChannelSettings,
  withAccounting,
} from '../channel/channelSettings';
import { useOnboarding } from '../channel/onboarding';
import { useChannelComputer } from '../channel/useChannelComputer';
import { type ChannelContext, channelContext } from '../model/channelContext';
import type { ChatUser, TeamGroup } from '../model/records';
import { isPrivateAgentTeam } from '../model/spaces';
import { useAgentAvatar } from '../view/useAgentAvatar';

/** Reads what the server knows of the open space and draws the conditions from it by which the page decides. */
export function useChannel(space: TeamGroup, user: ChatUser): ChannelContext {
  const isPrivate = isPrivateAgentTeam(space);
  const { language, hasPreference } = useLanguage();
  const settings = useChannelSettings(space.id, isPrivate).data;
  const accounting = useAccountingStatus(space.id, isPrivate).data;
  return useSame(
    channelContext(space, {
      user,
      preference: hasPreference ? language : undefined,
      settings: withAccounting(settings, accounting),
      onboarding: useOnboarding(space.id, isPrivate).data,
      assistantName: useAssistantName(space.id, isPrivate).data,
      assistantAvatar: useAgentAvatar(space.id, isPrivate).url,
      computerPlan: useChannelComputer(
        space.id,
        space.role === 'owner' && settings?.runtimeKind === 'managed_vm',
      )?.plan,
    }),
  );
}

/** The same object for as long as it says the same, so that nothing is drawn again for nothing. */
function useSame<T>(value: T): T {
  const [kept, keep] = useState(value);
  if (shallow(kept, value)) return kept;
  keep(value);
  return value;
}
