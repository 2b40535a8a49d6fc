import { X } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { IconButton } from '../../../core/ui/controls/Button';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { watchRest } from '../../../core/ui/controls/watchRest';
import { useChatText } from '../openChat';
import { useFocusHeir } from './useFocusHeir';

interface StripProps extends ComponentProps<'div'> {
  icon: ReactNode;
  /** The buttons; a narrow page has them below the text. */
  actions?: ReactNode;
  /** Puts a cross at the end. */
  onDismiss?: () => void;
}

/**
 * Something that goes on beside the conversation, in a line above the text box. It is never higher than its place: then
 * its text scrolls, and the buttons stay beside it.
 */
export function Strip({ icon, actions, onDismiss, className, children, ...rest }: StripProps) {
  const t = useChatText();
  return (
    <div
      ref={watchRest}
      {...useFocusHeir()}
      className={mergeClasses(
        'mb-2 flex max-h-[calc(var(--strips-height)-1rem)] animate-kv-rise items-start gap-2.5 overflow-y-auto rounded-2xl border border-kv-line bg-white py-2 pr-2 pl-3.5 text-sm',
        className,
      )}
      {...rest}
    >
      <span aria-hidden="true" className="flex h-9 shrink-0 items-center">
        {icon}
      </span>
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-3 gap-y-1 bg-inherit">
        <div className="min-w-0 grow-999 basis-60 py-2 wrap-anywhere">{children}</div>
        {actions && (
          <div className="sticky -bottom-2 -mb-2 flex grow flex-wrap items-center gap-2 self-end bg-inherit pt-1.5 pb-2 in-[[data-more-below]]:border-t in-[[data-more-below]]:border-kv-line in-[[data-more-below]]:shadow-[0_-8px_8px_-8px_rgb(7_17_38/0.25)] before:absolute before:inset-x-0 before:bottom-full before:h-3 before:bg-inherit before:[mask-image:linear-gradient(to_top,black,transparent)]">
            {actions}
          </div>
        )}
      </div>
      {onDismiss && (
        <IconButton label={t('Dismiss', '关闭')} size={36} onClick={onDismiss}>
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      )}
    </div>
  );
}
