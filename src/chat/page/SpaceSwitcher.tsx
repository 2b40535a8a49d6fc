/*
 * Shows the open space's name as a button that unfolds the list of spaces beneath it. Whether it
 * is open lives in the page's store, so the list can close it after a choice. While it is open,
 * listeners on the document close it on an outside press or on Escape; the list handles only the
 * arrow keys and lets Escape pass up to here.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { textIn } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/mergeClasses';
import type { TeamGroup } from '../model/records';
import { isPrivateAgentTeam, spaceDisplayName } from '../model/spaces';
import { useChatPage, usePageState } from './chatPageContext';
import { SpaceSwitcherList } from './SpaceSwitcherList';

/** The name of the open space; a press on it shows the others. */
export function SpaceSwitcher({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const isOpen = usePageState((state) => state.switcherOpen);
  const t = textIn(usePageState((state) => state.language));
  const place = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);

  // Listens only while open. The clean-up runs on closing and on unmounting, so no listener
  // outlives the list.
  useEffect(() => {
    if (!isOpen) return;
    const close = () => page.show({ switcherOpen: false });
    const onPress = (event: PointerEvent) => {
      // The place holds the button as well as the list. If a press on the button counted as
      // outside, it would close the list here and the click that follows would open it again.
      if (!place.current?.contains(event.target as Node)) close();
    };
    const onKey = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      close();
      // The focused row disappears with the list, so keyboard users are put back on the button.
      button.current?.focus();
    };
    document.addEventListener('pointerdown', onPress);
    document.addEventListener('keydown', onKey);
    return () => {
      document.removeEventListener('pointerdown', onPress);
      document.removeEventListener('keydown', onKey);
    };
  }, [isOpen, page]);

  return (
    <div ref={place} className="relative min-w-0">
      <button
        ref={button}
        type="button"
        title={isPrivateAgentTeam(space) ? t('Click to switch space', '点击切换空间') : undefined}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        onClick={() => page.show({ switcherOpen: !isOpen })}
        className="flex min-h-10 max-w-full items-center gap-1 rounded-xl px-2 hover:bg-kv-soft"
      >
        <h1 className="max-w-40 truncate text-base font-semibold sm:max-w-60">{spaceDisplayName(space)}</h1>
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses(
            'size-4 shrink-0 text-kv-muted transition-transform',
            isOpen && 'rotate-180',
          )}
        />
      </button>
      {isOpen && <SpaceSwitcherList openId={space.id} />}
    </div>
  );
}
