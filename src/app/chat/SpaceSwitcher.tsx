/*
 * Shows the open space's name as a button and drops a SpaceList below it. Whether the list is open
 * lives in the page state, not here, because SpaceList closes it too once a space is chosen. A
 * press outside and the Escape key also close it, and only Escape puts the focus back on the
 * button.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useChatPage, useChatPageText, usePageState } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { isPrivateAgentTeam, spaceDisplayName } from '../../chat/model/spaces';
import { useOpenChat } from '../../chat/view/openChat';
import { isComposing } from '../../core/ui/controls/inputMethod';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { usePressOutside } from '../../core/ui/controls/usePressOutside';
import { SpaceList } from './SpaceList';

/** The name of the open space; a press on it shows the others. */
export function SpaceSwitcher({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const isOpen = usePageState((state) => state.switcherOpen);
  const { channel } = useOpenChat();
  const t = useChatPageText();
  const place = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);

  // The ref spans the button as well as the list. If it held the list alone, a press on the button
  // would count as outside and close it, and the click after it would open it again.
  usePressOutside(place, isOpen, () => page.show({ switcherOpen: false }));
  useEffect(() => {
    // The key listener exists only while the list is open.
    if (!isOpen) return;
    const onKey = (event: KeyboardEvent) => {
      // During text composition, Escape belongs to the input method and must not close the list.
      if (event.key !== 'Escape' || isComposing(event)) return;
      page.show({ switcherOpen: false });
      // The focus was inside the list, which is about to go away; without this it would be lost to
      // the page body.
      button.current?.focus();
    };
    document.addEventListener('keydown', onKey);
    // Runs on closing and on unmounting, so listeners don't pile up.
    return () => document.removeEventListener('keydown', onKey);
  }, [isOpen, page]);

  return (
    <div ref={place} className="relative min-w-0">
      <h1 className="text-base font-semibold">
        <button
          ref={button}
          type="button"
          title={isPrivateAgentTeam(space) ? t('Click to switch space', '点击切换空间') : undefined}
          aria-haspopup="listbox"
          aria-expanded={isOpen}
          onClick={() => page.show({ switcherOpen: !isOpen })}
          className="flex min-h-10 max-w-full items-center gap-1 rounded-xl px-2 hover:bg-kv-soft"
        >
          <span className="max-w-40 truncate sm:max-w-60">{spaceDisplayName(space)}</span>
          <ChevronDown
            aria-hidden="true"
            className={mergeClasses(
              'size-4 shrink-0 text-kv-muted transition-transform',
              isOpen && 'rotate-180',
            )}
          />
        </button>
      </h1>
      {isOpen && (
        <SpaceList
          openId={space.id}
          openAvatar={channel.assistantAvatar}
          takesFocus
          className="absolute top-full left-0 z-30 mt-1 max-h-[min(480px,0.7*var(--chat-height))] w-[min(340px,calc(100vw-72px))] animate-kv-rise overflow-y-auto overscroll-contain rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float"
        />
      )}
    </div>
  );
}
