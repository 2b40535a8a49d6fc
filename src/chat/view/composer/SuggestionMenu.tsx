/*
 * Draws the menu above the text box from what `useSuggestions` has worked out and keeps no state
 * of its own. `SuggestList` lays out the entries and hands them to the function between its tags,
 * which chooses the drawing for a command or a person. A choice goes back through `pick`, so the
 * text is changed by the conversation and not here.
 */
import { Avatar } from '../../../core/ui/controls/Avatar';
import { mentionName } from '../../model/composerInput';
import type { TeamMember } from '../../model/records';
import type { SlashItem } from '../../model/slashCommands';
import { useChatText } from '../openChat';
import { SuggestList } from './SuggestList';
import type { Suggestions } from './useSuggestions';

/** The commands or people that the text box suggests. */
export function SuggestionMenu({ suggestions }: { suggestions: Suggestions }) {
  const t = useChatText();
  const { kind, entries, index, pick } = suggestions;
  // A closed menu has no entries either, so below this line `kind` is 'slash' or 'mention', and
  // the two-way choices of label and test id are enough.
  if (!entries.length) return null;
  return (
    <SuggestList
      label={kind === 'slash' ? t('Commands', '命令') : t('Members', '成员')}
      data-testid={kind === 'slash' ? 'slash-menu' : 'mention-menu'}
      entries={entries}
      keyOf={({ id }) => id}
      index={index}
      onPick={pick}
      className={kind === 'mention' ? 'max-h-[min(12rem,0.4*var(--chat-height))] max-w-80' : undefined}
    >
      {(entry) =>
        'command' in entry ? <CommandEntry item={entry.command} /> : <MemberEntry member={entry.member} />
      }
    </SuggestList>
  );
}

function CommandEntry({ item }: { item: SlashItem }) {
  const t = useChatText();
  return (
    <>
      <p className="flex flex-wrap items-baseline gap-x-2.5">
        <code className="font-mono text-[13px] font-medium text-kv-accent">{item.command}</code>
        <span className="text-sm font-medium">{t(item.labelEn, item.labelZh)}</span>
      </p>
      <p className="line-clamp-2 text-xs text-kv-muted">{t(item.descriptionEn, item.descriptionZh)}</p>
    </>
  );
}

function MemberEntry({ member }: { member: TeamMember }) {
  const isAgent = member.memberType === 'agent';
  // The picture gets the same name as the line beside it.
  const name = mentionName(member);
  return (
    <span className="flex items-center gap-2.5 text-sm">
      <Avatar name={name} picture={member.avatar} isAgent={isAgent} size={28} />
      <span className="min-w-0 truncate font-medium">{name}</span>
      {isAgent && <span className="text-xs text-kv-muted">Agents</span>}
    </span>
  );
}
