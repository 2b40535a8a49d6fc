/*
 * Draws the top row of the viewer: a status line, one main button and the ways out. The mode of
 * the record picks that button, taking control while viewing and handing back otherwise. Presses
 * go through the shared decide action, and while it is busy every button here is locked. The row
 * keeps no state, so a new mode shows only once another item is passed in.
 */
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import type { Text } from '../../core/session/texts';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { type BrowserTakeover, isClosed, isOwnerView } from './takeovers';
import type { useDecisions } from './useDecisions';
import { countdown } from './viewerRules';

interface ViewerHeaderProps {
  t: Text;
  item: BrowserTakeover;
  now: number;
  mobile: boolean;
  /**
   * Its pending holds the arguments of the running call, so the first entry is the decision.
   */
  decide: ReturnType<typeof useDecisions>;
  onClose: () => void;
  /** What closing the window does. */
  children: ReactNode;
}

/** What goes on in the remote browser, and what the owner can decide about it. */
export function ViewerHeader({ t, item, now, mobile, decide, onClose, children }: ViewerHeaderProps) {
  const viewOnly = item.mode === 'view';
  // Both the decision to send and the value the spinner is matched on: in mode 'view' the button
  // spins while 'control' is pending, but not while 'end' is. A record without a mode counts as
  // controlled and offers 'return'.
  const main = viewOnly ? 'control' : 'return';
  const size = mobile ? 'sm' : 'md';
  const closeLabel = t('Close window', '关闭窗口');
  // For an owner's view the end decision also calls onClose, through the done handler in
  // useDecisions, so it isn't called here as well. Closing a request of the assistant sends no
  // decision from here.
  const close = () => (isOwnerView(item) ? void decide.run('end') : onClose());
  return (
    <div className="grid grid-cols-[1fr_auto] items-center gap-x-2 px-3 py-2 sm:px-5">
      <div className="min-w-0 sm:flex sm:flex-wrap sm:items-baseline sm:gap-x-3">
        <h2 className="truncate text-[15px] sm:text-[19px]">
          {mobile ? t('AI browser', 'AI 浏览器') : t('Your AI browser', 'AI 的浏览器')}
        </h2>
        <p className="truncate text-[13px] text-kv-muted tabular-nums sm:text-sm">
          {viewOnly
            ? t('Viewing only', '只看中')
            : `${t('Remaining', '剩余')} ${countdown(item.expiresAt, now)}`}
        </p>
      </div>
      <div className="flex items-center gap-2 sm:gap-3 md:row-span-2">
        <Button
          size={size}
          disabled={item.status !== 'active' || decide.busy}
          loading={decide.pending?.[0] === main}
          onClick={() => decide.run(main)}
          className="shrink-0"
        >
          {viewOnly ? t('Take control', '我来操作') : t('Hand back to AI', '交还给 AI')}
        </Button>
        {mobile ? (
          <IconButton label={closeLabel} size={40} disabled={decide.busy} onClick={close}>
            <X aria-hidden="true" className="size-5" />
          </IconButton>
        ) : (
          <>
            <Button
              variant="outline"
              disabled={isClosed(item) || decide.busy}
              onClick={() => decide.run('end')}
            >
              {t('End', '结束')}
            </Button>
            <Button variant="outline" disabled={decide.busy} onClick={close}>
              {closeLabel}
            </Button>
          </>
        )}
      </div>
      {children && <p className="col-span-2 text-[13px] text-kv-muted md:col-span-1">{children}</p>}
    </div>
  );
}
