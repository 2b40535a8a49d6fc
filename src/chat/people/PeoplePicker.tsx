/*
 * Lets the user tick friends from a loaded list or agents from a search, both drawn as `Candidate`
 * rows. Neither picker keeps the selection: ticks are read from `invited`, and each change is
 * reported as a new selection with one id toggled. Friends are collected in `userIds` and found
 * agents in `agentIds`, so the caller can send both together. The search text is the only state
 * held here.
 */
import { useState } from 'react';
import { toggled } from '../../core/records';
import { type Language, textIn } from '../../core/session/texts';
import { Avatar } from '../../core/ui/controls/Avatar';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Input } from '../../core/ui/controls/fields';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { type Invited, useAgentSearch, useFriends } from './invitations';

interface PickerProps {
  language: Language;
  invited: Invited;
  /**
   * Receives the complete new selection, not the difference. A picker must spread the old one, or
   * the other picker's choice would be lost.
   */
  onChange: (invited: Invited) => void;
}

/** The user's friends, to invite. */
export function FriendPicker({ language, invited, onChange }: PickerProps) {
  const t = textIn(language);
  const { data: friends, isLoadingError, refetch } = useFriends();
  if (isLoadingError) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {t('Your friends could not be loaded.', '好友列表加载失败。')}
      </LoadFailure>
    );
  }
  // Comes after the error check, since a failed load leaves `friends` undefined too. An empty list
  // is a real answer and gets its own words below.
  if (!friends) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  if (friends.length === 0) return <Nobody>{t('No friends yet', '还没有好友')}</Nobody>;
  // The account type decides only how a friend looks; an agent among the friends is still invited
  // through `userIds`. The name falls back step by step, so a friend with id 8 and no names reads
  // 'User8'.
  return (
    <ul className="flex flex-col gap-1">
      {drawEach(friends, ({ id, accountType, agentName, username, email }) => (
        <Candidate
          key={id}
          name={agentName || username || `User${id}`}
          detail={email}
          isAgent={accountType === 'agent'}
          isChosen={invited.userIds.includes(id)}
          onToggle={() => onChange({ ...invited, userIds: toggled(invited.userIds, id) })}
        />
      ))}
    </ul>
  );
}

/** Agents of the whole platform, to find and to invite. */
export function AgentPicker({ language, invited, onChange }: PickerProps) {
  const t = textIn(language);
  // Kept while the picker is merely hidden, so coming back to the tab finds the same text and
  // results.
  const [text, setText] = useState('');
  // `isPlaceholderData` marks a list that is not yet the answer to the current text. An empty list
  // of that sort reads as loading, and only a real empty answer as 'Not found'.
  const { data: agents, isLoadingError, isPlaceholderData, refetch } = useAgentSearch(text);
  const label = t('Search Agents name or ID...', '搜索 Agent 名称或 ID…');
  // With an empty field no results are drawn, whatever the search holds, but agents ticked earlier
  // stay in `invited`. Finding 'jun', ticking a result and clearing the field therefore still
  // leaves one agent selected.
  return (
    <>
      <Input
        type="search"
        aria-label={label}
        placeholder={label}
        value={text}
        onChange={(event) => setText(event.target.value)}
        // The form around it is not sent by a search.
        onKeyDown={(event) => event.key === 'Enter' && event.preventDefault()}
        className="mb-2"
      />
      {isLoadingError && (
        <LoadFailure language={language} onRetry={refetch}>
          {t('The search failed.', '搜索失败。')}
        </LoadFailure>
      )}
      {text &&
        agents?.length === 0 &&
        (isPlaceholderData ? (
          <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>
        ) : (
          <Nobody>{t('Not found', '没有找到')}</Nobody>
        ))}
      <ul className="flex flex-col gap-1">
        {text &&
          drawEach(agents, ({ agentId, agentName, username }) => (
            <Candidate
              key={agentId}
              name={agentName || username || agentId}
              detail={agentId}
              isAgent
              isChosen={invited.agentIds.includes(agentId)}
              onToggle={() => onChange({ ...invited, agentIds: toggled(invited.agentIds, agentId) })}
            />
          ))}
      </ul>
    </>
  );
}

interface CandidateProps {
  name: string;
  /**
   * Friends pass their email, which may be missing, and then the second line is left out. Agents
   * pass their id, which tells apart two of the same name.
   */
  detail: string | undefined;
  isAgent: boolean;
  isChosen: boolean;
  onToggle: () => void;
}

/**
 * The label wraps the whole row, so a click anywhere on it toggles the box, and the box is
 * announced with the name and detail. The tick follows `isChosen` alone and changes only when the
 * caller takes over the new selection.
 */
function Candidate({ name, detail, isAgent, isChosen, onToggle }: CandidateProps) {
  return (
    <li>
      <label className="flex items-center gap-3 rounded-2xl px-3 py-2 hover:bg-kv-soft has-checked:bg-kv-soft">
        <Avatar name={name} isAgent={isAgent} />
        <span className="min-w-0 flex-1 wrap-anywhere">
          <span className="block font-medium">{name}</span>
          {detail && <span className="block text-xs text-kv-muted">{detail}</span>}
        </span>
        <input type="checkbox" checked={isChosen} onChange={onToggle} />
      </label>
    </li>
  );
}

/**
 * The status role lets a screen reader announce an empty result that appears while the user is
 * typing.
 */
const Nobody = ({ children }: { children: string }) => (
  <p role="status" className="rounded-2xl bg-kv-soft px-4 py-6 text-center text-sm text-kv-muted">
    {children}
  </p>
);
