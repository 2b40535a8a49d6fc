import { type ReactNode, useId } from 'react';
import { Avatar } from '../../core/ui/controls/Avatar';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import type { Sender } from '../model/messageSender';

interface MessageFrameProps {
  sender: Sender;
  /** The signed-in user's message: it stands on the right. */
  own?: boolean;
  /** The same sender goes on with what stands above: name and picture are not repeated. */
  continued?: boolean;
  /** What the sender says in passing. */
  quiet?: boolean;
  /** What stands below the bubble. */
  below?: ReactNode;
  children: ReactNode;
}

/** The sender's picture and name, and the bubble. */
export function MessageFrame({ sender, own, continued, quiet, below, children, ...rest }: MessageFrameProps) {
  const id = useId();
  return (
    <article
      aria-labelledby={`${id}sender ${id}text`}
      className={mergeClasses(
        'group/message flex gap-2.5',
        continued ? 'pt-1.5' : 'pt-5',
        own && 'flex-row-reverse',
      )}
      {...rest}
    >
      <div className="w-8 shrink-0">{!continued && <Avatar {...sender} />}</div>
      <div
        className={mergeClasses(
          'flex max-w-[85%] min-w-0 flex-col md:max-w-[70%]',
          own ? 'items-end' : 'items-start',
        )}
      >
        <div
          id={`${id}sender`}
          className={mergeClasses(
            'mb-1 flex max-w-full items-center gap-1.5 px-1 text-[13px] text-kv-muted',
            continued && 'sr-only',
          )}
        >
          <span className="truncate font-medium">{sender.name}</span>
          {sender.isAgent && (
            <span className="rounded-md bg-kv-ai-bg px-1.5 text-[11px] leading-4 font-semibold text-kv-accent">
              AI
            </span>
          )}
        </div>
        <div
          id={`${id}text`}
          data-kovalo-message={own ? 'self' : 'assistant'}
          className={mergeClasses(
            'max-w-full min-w-0 rounded-[20px] px-4 py-2.5 empty:hidden',
            own ? 'rounded-br-md bg-kv-chip' : 'border border-kv-line bg-white',
            !own && !continued && 'rounded-tl-md',
            quiet && 'border-transparent bg-kv-soft px-3.5 py-2 text-sm text-kv-body',
          )}
        >
          {children}
        </div>
        {below}
      </div>
    </article>
  );
}
