/*
 * Turns the composer's menu state into a list of entries, a marked index and a `pick` function.
 * `TextBox` and `SuggestionMenu` take the same result, so the keys and the list agree on what is
 * marked. The choice goes back to the conversation.
 */
import { type RefObject, useMemo } from 'react';
import { useStore } from 'zustand';
import { filterMembers } from '../../model/composerInput';
import type { TeamMember } from '../../model/records';
import type { SlashItem, SlashSource } from '../../model/slashCommands';
import { useOpenChat } from '../openChat';

type Suggestion = { id: string } & ({ command: SlashItem } | { member: TeamMember });

/** What the text box suggests for what stands before the caret: commands in a private channel, people in a group. */
export function useSuggestions(
  textBox: RefObject<HTMLTextAreaElement | null>,
  sources: readonly SlashSource[],
  members: readonly TeamMember[],
) {
  const { conversation } = useOpenChat();
  const menu = useStore(conversation.composer.store, (state) => state.menu);
  const entries = useMemo((): readonly Suggestion[] => {
    if (menu.kind === 'slash') {
      return sources
        .flatMap((source) => source(menu.query, menu.group))
        .map((command) => ({ id: command.id, command }));
    }
    if (menu.kind === 'mention') {
      return filterMembers(members, menu.query).map((member) => ({ id: member.id, member }));
    }
    return [];
  }, [menu, sources, members]);

  function pick(entry: Suggestion) {
    // The caret is read at the moment of the choice; without a box it counts as 0.
    const caret = textBox.current?.selectionStart ?? textBox.current?.value.length ?? 0;
    if ('command' in entry) conversation.pick(entry.command, caret);
    else conversation.mention(entry.member, caret);
  }

  // A list that has shrunk pulls the mark back: index 4 with 3 entries gives 2. Without entries it
  // is -1, and `TextBox` then names no active option.
  const index = menu.kind === 'closed' ? -1 : Math.min(menu.index, entries.length - 1);
  return { kind: menu.kind, index, entries, pick };
}

export type Suggestions = ReturnType<typeof useSuggestions>;
