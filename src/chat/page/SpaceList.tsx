/*
 * Lists the user's spaces as a listbox that works with pointer and arrow keys. The rows come from
 * the page state; choosing one navigates to its chat and closes the surfaces the list may stand
 * in. Focus lives in the DOM and not in React state, so the key handler looks up the rows afresh
 * each time.
 */
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { chatAddress } from '../../core/session/chatAddress';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { useChatPage, usePageState, usePageText } from '../channel/chatPageContext';
import { SpaceListItem } from './SpaceListItem';

interface SpaceListProps {
  /**
   * When left out, no row counts as open and openAvatar reaches none of them.
   */
  openId?: string;
  /** The picture of the open space's assistant. */
  openAvatar?: string;
  /** The open space gets the focus when the list appears. */
  takesFocus?: boolean;
  className?: string;
}

const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 };

/** The user's spaces, to choose from. */
export function SpaceList({ openId, openAvatar, takesFocus = false, className }: SpaceListProps) {
  const page = useChatPage();
  const spaces = usePageState((state) => state.spaces);
  // Waits for the 'ready' phase, so that a list still loading isn't announced as empty.
  const isEmpty = usePageState((state) => state.phase === 'ready' && !state.spaces.length);
  const t = usePageText();
  const navigate = useNavigate();
  const list = useRef<HTMLDivElement>(null);
  const rows = () => [...(list.current?.querySelectorAll<HTMLElement>('[role=option]') ?? [])];

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when it appears
  useEffect(() => {
    // Without a selected row the list itself takes the focus, which its tabIndex of -1 allows, so
    // arrow keys work at once.
    if (takesFocus) (rows().find((row) => row.ariaSelected === 'true') ?? list.current)?.focus();
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const all = rows();
    const at = all.findIndex((row) => row.contains(document.activeElement));
    // Wraps at both ends. With five rows, down from the last gives (4 + 1) % 5 = 0, the first; up
    // from the first gives -1, which at() reads as the last.
    all.at((at + step) % all.length)?.focus();
  };

  return (
    <div
      ref={list}
      role="listbox"
      aria-label={t('Switch space', '切换空间')}
      tabIndex={-1}
      onKeyDown={onKeyDown}
      className={mergeClasses('outline-none', className)}
    >
      {isEmpty && (
        <p className="px-3 py-6 text-center text-sm text-kv-muted">{t('No spaces yet', '暂无空间')}</p>
      )}
      {spaces.map((space) => (
        <SpaceListItem
          key={space.id}
          space={space}
          isOpen={space.id === openId}
          avatar={space.id === openId ? openAvatar : undefined}
          onOpen={() => {
            // Replaces the history entry, so Back doesn't step through every space visited.
            navigate(chatAddress(space.id), { replace: true });
            page.show({ switcherOpen: false, sidebarOpen: false });
          }}
        />
      ))}
    </div>
  );
}
