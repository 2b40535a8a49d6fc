import { useEffect, useMemo } from 'react';
import type { SlashSource } from '../../chat/model/slashCommands';
import { useOpenChat } from '../../chat/view/openChat';
import { serverTime } from '../../core/api/serverClock';
import { catalogCommandSuggestions } from './catalogCommands';
import { filterCatalogItems } from './snapshot';
import { useRuntimeCatalog } from './useRuntimeCatalog';

/** What the owner of a private channel can have the assistant use: for the "/" menu, and the skills as a list. */
export function useCatalogCommands() {
  const { conversation, channel } = useOpenChat();
  const enabled = channel.isPrivate && channel.isOwner;
  const skills = useRuntimeCatalog('skills', enabled);
  const tools = useRuntimeCatalog('tools', enabled);

  const state = [skills, tools]
    .map(({ name, snapshot, fresh }) => `${name} ${snapshot?.revision} ${fresh}`)
    .join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the menu lists something else then
  useEffect(() => conversation.composer.highlight(0), [conversation, state]);

  const usableSkills = skills.fresh ? skills.snapshot : undefined;
  const usableTools = tools.fresh ? tools.snapshot : undefined;
  const source = useMemo<SlashSource>(
    () => (query, group) =>
      catalogCommandSuggestions(query, { skills: usableSkills, tools: usableTools }, serverTime(), group),
    [usableSkills, usableTools],
  );
  return {
    source,
    skills: enabled ? filterCatalogItems(skills.snapshot, '', { candidatesOnly: true }) : undefined,
  };
}
