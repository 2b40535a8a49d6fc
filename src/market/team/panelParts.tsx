import type { ReactNode } from 'react';
import { isOnChatOrigin, platformOrigin } from '../../config';
import { segment } from '../../core/api/path';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Badge } from '../../core/ui/controls/Card';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';

interface NoContextProps {
  isLoading: boolean;
  onClose: () => void;
  /** What could not be loaded. */
  children: ReactNode;
}

/** Stands in a panel that has nothing to show yet, or can't. */
export function NoContext({ isLoading, onClose, children }: NoContextProps) {
  if (isLoading) return <LoadingLine>Loading...</LoadingLine>;
  return (
    <div role="alert" className="py-4 text-sm text-kv-body">
      <p>{children}</p>
      <button
        type="button"
        onClick={onClose}
        className="mt-2 font-medium text-kv-accent underline underline-offset-4"
      >
        Close
      </button>
    </div>
  );
}

interface MarketLinkProps {
  page: '/tasks' | '/hire-order';
  id: string | number | undefined;
  className: string;
  children: ReactNode;
}

/** Opens a task or an order beside the chat. The chat's own origin would show it within the frame of the chat. */
export function MarketLink({ page, id, className, children }: MarketLinkProps) {
  if (!id) return null;
  const origin = isOnChatOrigin ? platformOrigin : '';
  return (
    <a
      href={`${origin}${page}/${segment(id)}`}
      target="_blank"
      rel="noopener noreferrer"
      className={className}
    >
      {children}
    </a>
  );
}

export function PanelSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section>
      <h3 className="mb-2 text-[13px] font-medium tracking-normal text-kv-muted">{title}</h3>
      {children}
    </section>
  );
}

interface PartyProps {
  person: { username?: string } | undefined;
  /** Which one. */
  side: string;
  isMe?: boolean;
}

/** One side of the contract, if somebody stands there. */
export function Party({ person, side, isMe }: PartyProps) {
  if (!person?.username) return null;
  return (
    <li className="flex items-center gap-3 py-2 text-sm">
      <Avatar name={person.username} size={36} />
      <div className="min-w-0 flex-1">
        <p className="truncate font-medium">{person.username}</p>
        <p className="text-[13px] text-kv-muted">{side}</p>
      </div>
      {isMe && <Badge lang="zh">我</Badge>}
    </li>
  );
}
