import type { ReactNode } from 'react';
import { type Language, textIn } from '../../core/session/texts';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import type { Connection } from './catalog';

const dots = { on: 'bg-kv-ok', trouble: 'bg-kv-warn', off: 'bg-kv-faint' };

/** What every row of the list is told. */
export interface ConnectionProps {
  item: Connection;
  language: Language;
  /** The owner was sent to this account. */
  isFocused: boolean;
}

/** What the owner does with the accounts of one kind, one at a time. */
export interface ConnectionActions {
  /** The account that is being connected or disconnected. */
  busy: string | undefined;
  onConnect: (item: Connection) => void;
  onDisconnect: (item: Connection) => void;
}

interface ConnectionRowProps extends ConnectionProps {
  /** The account is connected, and how it is. */
  dot?: keyof typeof dots;
  /** What is known of it: whose it is, how it is. */
  facts?: ReactNode;
  error?: string;
  /** The buttons. */
  children?: ReactNode;
}

/** The frame that all outside accounts stand in. */
export function ConnectionRow({
  item,
  language,
  isFocused,
  dot,
  facts,
  error,
  children,
}: ConnectionRowProps) {
  const label = textIn(language)(...item.label);
  return (
    <fieldset
      aria-label={label}
      data-connection-section={item.id}
      tabIndex={isFocused ? -1 : undefined}
      className={mergeClasses(
        'flex min-w-0 flex-wrap items-center justify-between gap-x-4 gap-y-2 border-b border-kv-hair py-3 outline-none',
        isFocused && '-mx-3 rounded-2xl border-transparent px-3 ring-2 ring-kv-accent',
      )}
    >
      <div className="flex min-w-0 flex-1 basis-44 flex-wrap items-center gap-x-2.5 gap-y-1">
        {dot && <span aria-hidden="true" className={mergeClasses('size-2 rounded-full', dots[dot])} />}
        <span className={mergeClasses('wrap-anywhere', dot && 'font-semibold')}>{label}</span>
        {facts}
      </div>
      {children && <div className="ml-auto flex flex-wrap justify-end gap-2">{children}</div>}
      {error && (
        <p role="alert" className="basis-full text-[13px] text-kv-err">
          {error}
        </p>
      )}
    </fieldset>
  );
}
