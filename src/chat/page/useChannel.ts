import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { shallow } from 'zustand/shallow';
import { useLanguage } from '../../core/session/language';
import { type ChannelContext, channelContext } from '../model/channelContext';
import type { ChatUser, TeamGroup } from '../model/records';
import { isPrivateAgentTeam } from '../model/spaces';
import { useAgentAvatar } from '../view/useAgentAvatar';
import {
  channelKey,
  loadAccountingStatus,
  loadAssistantName,
  loadPrivateChannelSettings,
  withAccounting,
} from './channelSettings';
import { loadOnboarding } from './onboarding';

/** Reads what the server knows of the open space and draws the conditions from it by which the page decides. */
export function useChannel(space: TeamGroup, user: ChatUser): ChannelContext {
  const isPrivate = isPrivateAgentTeam(space);
  const { language, hasPreference } = useLanguage();
  const assistantAvatar = useAgentAvatar(space.id, isPrivate).url;

  const settings = useRecord(space, 'settings', loadPrivateChannelSettings);
  const assistantName = useRecord(space, 'assistant-name', loadAssistantName);
  const accounting = useRecord(space, 'accounting', loadAccountingStatus);
  const onboarding = useRecord(space, 'onboarding', loadOnboarding);

  return useSame(
    channelContext(space, {
      user,
      preference: hasPreference ? language : undefined,
      settings: withAccounting(settings, accounting),
      onboarding,
      assistantName,
      assistantAvatar,
    }),
  );
}

/** A record that only private channels have. */
function useRecord<T>(
  space: TeamGroup,
  name: string,
  load: (teamId: string, signal: AbortSignal) => Promise<T>,
): T | undefined {
  const queryKey = [...channelKey(space.id), name];
  const queryFn = ({ signal }: { signal: AbortSignal }) => load(space.id, signal);
  return useQuery({ queryKey, queryFn, enabled: isPrivateAgentTeam(space) }).data;
}

/** The same object for as long as it says the same, so that nothing is drawn again for nothing. */
function useSame<T>(value: T): T {
  const [kept, keep] = useState(value);
  if (shallow(kept, value)) return kept;
  keep(value);
  return value;
}
