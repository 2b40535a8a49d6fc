/*
 * Draws the list that unfolds under the space's name and lets the user move through it with the
 * arrow keys. It is mounted anew at each opening, so its focus effect runs once per opening. A
 * choice changes the address and then clears switcherOpen, which makes the parent take the list
 * away.
 */
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { textIn } from '../../core/session/language';
import { useChatPage, usePageState } from './chatPageContext';
import { SpaceListItem } from './SpaceListItem';

const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 };

/** The user's spaces. */
export function SpaceSwitcherList({ openId }: { openId: string }) {
  const page = useChatPage();
  const spaces = usePageState((state) => state.spaces);
  const t = textIn(usePageState((state) => state.language));
  const navigate = useNavigate();
  const list = useRef<HTMLDivElement>(null);
  // Read from the DOM on each call, so the order is the one on screen.
  const rows = () => [...(list.current?.querySelectorAll<HTMLElement>('[role=option]') ?? [])];

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when it opens
  useEffect(() => {
    (rows().find((row) => row.ariaSelected === 'true') ?? list.current)?.focus();
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    const step = steps[event.key];
    // Other keys, such as Escape and Enter, pass through untouched.
    if (!step) return;
    // Keeps the arrow keys from scrolling the list as well.
    event.preventDefault();
    const all = rows();
    const at = all.findIndex((row) => row.contains(document.activeElement));
    // The remainder wraps: with three rows, down from the last gives 3 % 3 = 0, the first, and up
    // from the first gives -1, the last. An empty list finds no row and nothing is focused.
    all.at((at + step) % all.length)?.focus();
  };

  return (
    <div
      ref={list}
      role="listbox"
      aria-label={t('Switch space', '切换空间')}
      tabIndex={-1}
      onKeyDown={onKeyDown}
      className="absolute top-full left-0 z-30 mt-1 max-h-[min(480px,70cqh)] w-[min(340px,calc(100vw-72px))] animate-kv-rise overflow-y-auto overscroll-contain rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float outline-none"
    >
      {!spaces.length && (
        <p className="px-3 py-6 text-center text-sm text-kv-muted">{t('No spaces yet', '暂无空间')}</p>
      )}
      {spaces.map((space) => (
        <SpaceListItem
          key={space.id}
          space={space}
          isOpen={space.id === openId}
          onOpen={() => {
            navigate(`/team-chat?teamId=${space.id}`, { replace: true });
            page.show({ switcherOpen: false });
          }}
        />
      ))}
    </div>
  );
}
