/*
 * Draws one row of SpaceList: an option that opens the space, and a pin button beside it. The
 * stored record is first merged with the live fields from the page state, and name, preview,
 * avatar and pin are all taken from the merged space. Opening is left to the caller through
 * onOpen, while pinning goes straight to the page. Arrow keys aren't handled here; they bubble up
 * to the list, which moves the focus between rows.
 */
import { Check, Pin, Users } from 'lucide-react';
import { useState } from 'react';
import {
  useChatPage,
  useChatPageLanguage,
  useChatPageText,
  usePageState,
} from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import {
  isPrivateAgentTeam,
  lastMessagePreview,
  spaceDisplayName,
  withLiveFields,
} from '../../chat/model/spaces';
import { serverTime } from '../../core/api/serverClock';
import { toNativeApiUrl } from '../../core/native/clientPlatform';
import { CountBadge } from '../../core/ui/controls/CountBadge';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAction } from '../../core/ui/controls/useAction';

interface SpaceListItemProps {
  /**
   * Must be the id that SpaceList names in aria-owns, since the row isn't a child of the listbox
   * element.
   */
  id: string;
  space: TeamGroup;
  /**
   * Besides marking the row as selected, this holds back the unread count.
   */
  isOpen: boolean;
  /** The assistant's picture, where one is known that the space itself doesn't name. */
  avatar?: string;
  onOpen: () => void;
}

/** A space in the list: who it is, what was said last, and what is new. */
export function SpaceListItem({ id, space: record, isOpen, avatar, onOpen }: SpaceListItemProps) {
  const page = useChatPage();
  const language = useChatPageLanguage();
  const live = usePageState((state) => state.live.get(record.id));
  // A space without an entry counts as having nothing unread.
  const unread = usePageState((state) => state.unread.get(record.id) ?? 0);
  const t = useChatPageText();
  const { run: togglePin } = useAction(() => page.togglePin(record.id), { failure: '' });
  // Do this before anything below reads the space; the bare record would give a stale preview or
  // online state.
  const space = withLiveFields(record, live);
  const isPrivate = isPrivateAgentTeam(space);
  const preview = lastMessagePreview(space, language, t, serverTime());
  // With 3 unread messages, a closed space shows 3, but the same space shows no count while it is
  // open or when its notifyLevel is 'block'.
  const showsUnread = !isOpen && unread > 0 && space.notifyLevel !== 'block';
  return (
    <div className="kovalo-space-row group flex items-center gap-1 rounded-xl pr-2.5 [contain-intrinsic-height:auto_61.5px] [content-visibility:auto] hover:bg-kv-soft has-aria-selected:bg-kv-accent-bg">
      <div
        id={id}
        role="option"
        aria-selected={isOpen}
        tabIndex={0}
        onClick={onOpen}
        onKeyDown={(event) => {
          // A div has no key behaviour of its own, so Enter and Space are made to act like a
          // click. The pin button lies outside this element, so its keys don't arrive here.
          if (!['Enter', ' '].includes(event.key)) return;
          // Without this, Space would also scroll the list.
          event.preventDefault();
          onOpen();
        }}
        className="flex min-w-0 flex-1 cursor-pointer items-center gap-3 rounded-xl py-2.5 pr-2 pl-2.5 outline-offset-[-2px]!"
      >
        <SpaceAvatar space={space} avatar={avatar || space.agentAvatar} />
        <div className="@container min-w-0 flex-1">
          <p className="flex items-center gap-1.5">
            <span className="truncate text-sm font-semibold">{spaceDisplayName(space)}</span>
            {!isPrivate && (
              <span className="shrink-0 rounded-md bg-kv-chip px-1.5 text-[11px] leading-[18px] text-kv-body">
                👥<span className="sr-only @min-[200px]:not-sr-only"> Group</span>
              </span>
            )}
            {isOpen && <Check aria-hidden="true" className="size-4 shrink-0 text-kv-accent" />}
            {preview.time && (
              <span className="ml-auto shrink-0 text-xs text-kv-muted tabular-nums">{preview.time}</span>
            )}
          </p>
          <p className="mt-0.5 flex items-center gap-2 text-[13px] text-kv-muted">
            <span className="min-w-0 flex-1 truncate">{preview.text}</span>
            {showsUnread && (
              <CountBadge
                count={unread}
                className="min-w-[18px] bg-kv-accent px-1.5 text-center text-[11px] leading-[18px] font-semibold"
              />
            )}
          </p>
        </div>
      </div>
      <PinButton pinned={space.isPinned} what={spaceDisplayName(space)} onToggle={() => void togglePin()} />
    </div>
  );
}

function SpaceAvatar({ space, avatar }: { space: TeamGroup; avatar: string }) {
  // Holds the address that failed, not a yes or no. If a.png fails, the default portrait stands
  // in; once the avatar changes to b.png the two differ and the new picture is tried.
  const [broken, setBroken] = useState('');
  if (!isPrivateAgentTeam(space)) {
    return (
      <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-kv-info-bg text-kv-info">
        <Users aria-hidden="true" className="size-5" />
      </span>
    );
  }
  // Should the default portrait fail too, onError stores the same address again. The state doesn't
  // change, so no loop of redraws follows.
  const picture = avatar === broken ? '/kovalo/weni-default-portrait.png' : toNativeApiUrl(avatar);
  return (
    <span className="relative shrink-0">
      <img
        src={picture}
        alt=""
        onError={() => setBroken(avatar)}
        width={40}
        height={40}
        className="size-10 rounded-full bg-kv-ai-bg object-cover"
      />
      {space.agentOnline !== undefined && <OnlineDot online={space.agentOnline} />}
    </span>
  );
}

/**
 * The state is also given in words, as the colour alone would say nothing to a screen reader.
 */
function OnlineDot({ online }: { online: boolean }) {
  const t = useChatPageText();
  const label = online ? t('Agent online', 'Agent 在线') : t('Agent offline', 'Agent 离线');
  return (
    <span
      role="img"
      title={label}
      aria-label={label}
      className={mergeClasses(
        'absolute right-0 bottom-0 size-3 rounded-full border-2 border-white',
        online ? 'bg-kv-ok' : 'bg-kv-faint',
      )}
    />
  );
}

interface PinButtonProps {
  pinned: boolean;
  what: string;
  onToggle: () => void;
}

/**
 * The label is the same in every row, so the name of the space goes along as the description. With
 * a fine pointer the button of an unpinned space stays invisible until its row is hovered or holds
 * the focus; a pinned one is always visible.
 */
function PinButton({ pinned, what, onToggle }: PinButtonProps) {
  const t = useChatPageText();
  // Names what a press will do, not the present state.
  const label = pinned ? t('Unpin', '取消置顶') : t('Pin', '置顶');
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      aria-description={what}
      aria-pressed={pinned}
      onClick={onToggle}
      className={mergeClasses(
        'flex size-8 shrink-0 items-center justify-center rounded-full text-kv-faint hover:bg-white hover:text-kv-ink',
        pinned
          ? 'text-kv-accent'
          : 'group-focus-within:opacity-100 group-hover:opacity-100 pointer-fine:opacity-0',
      )}
    >
      <Pin aria-hidden="true" className={mergeClasses('size-4', pinned && 'fill-current')} />
    </button>
  );
}
