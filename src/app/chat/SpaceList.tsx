import { type KeyboardEvent, useEffect, useId, useRef } from 'react';
import { useNavigate } from 'react-router';
import { useChatPage, useChatPageText, usePageState } from '../../chat/channel/chatPageContext';
import { chatAddress } from '../../core/session/chatAddress';
import { drawEach } from '../../core/ui/controls/Boundary';
import { SpaceListItem } from './SpaceListItem';

interface SpaceListProps {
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
  const isEmpty = usePageState((state) => state.phase === 'ready' && !state.spaces.length);
  const t = useChatPageText();
  const navigate = useNavigate();
  const list = useRef<HTMLDivElement>(null);
  const listId = useId();
  const optionId = (spaceId: string) => `${listId}${spaceId}`;
  const rows = () => [...(list.current?.querySelectorAll<HTMLElement>('[role=option]') ?? [])];

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when it appears
  useEffect(() => {
    if (takesFocus) (rows().find((row) => row.ariaSelected === 'true') ?? list.current)?.focus();
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const all = rows();
    const at = all.findIndex((row) => row.parentElement?.contains(document.activeElement));
    all.at((at + step) % all.length)?.focus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys come from the rows
    <div ref={list} onKeyDown={onKeyDown} className={className}>
      {/* It owns the choices in the rows below, but not the buttons beside them, which no list of choices may hold. */}
      <div
        role="listbox"
        aria-label={t('Switch space', '切换空间')}
        aria-owns={spaces.map(({ id }) => optionId(id)).join(' ')}
        tabIndex={-1}
        className="outline-none"
      />
      {isEmpty && (
        <p className="px-3 py-6 text-center text-sm text-kv-muted">{t('No spaces yet', '暂无空间')}</p>
      )}
      {drawEach(spaces, (space) => (
        <SpaceListItem
          key={space.id}
          id={optionId(space.id)}
          space={space}
          isOpen={space.id === openId}
          avatar={space.id === openId ? openAvatar : undefined}
          onOpen={() => {
            navigate(chatAddress(space.id), { replace: true });
            page.show({ switcherOpen: false, sidebarOpen: false });
          }}
        />
      ))}
    </div>
  );
}
