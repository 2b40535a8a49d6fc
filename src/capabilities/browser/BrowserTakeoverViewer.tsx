/*
 * Puts the live remote screen in a dialog over the page and decides, from the takeover, the device
 * and the connection, what its owner can do there. useVncView draws the screen and supplies the
 * view that the touch keyboard and the typing button work on, while useDecisions carries out what
 * the owner decides. Input passes the wrapper around the screen first, where it is noted as
 * activity. A clock renewed each second feeds the header and the lines, so remaining time and
 * idleness stay current.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useVisibleBox } from '../../core/ui/controls/useVisibleBox';
import { DialogBackdrop } from '../../core/ui/dialogs/Dialog';
import { useFocusTrap } from '../../core/ui/focus/useFocusTrap';
import { useNow } from '../../core/ui/texts/useNow';
import { TouchBar } from './TouchBar';
import { isClosed, isOwnerView } from './takeovers';
import { useActivity } from './useActivity';
import { useDecisions } from './useDecisions';
import { useTakeoverDevice } from './useTakeoverDevice';
import { useTouchKeyboard } from './useTouchKeyboard';
import { useVncView, type ViewSource } from './useVncView';
import { ViewerHeader } from './ViewerHeader';
import { ViewerLines } from './ViewerLines';
import { closingHint, computerUnreachable, isIdle, viewerLines } from './viewerRules';

interface ViewerProps extends ViewSource {
  language: Language;
  onClose: () => void;
}

/**
 * The browser of an AI computer, live: its owner watches it, takes it over and hands it back. Whoever shows the viewer
 * keys it by the space and the takeover.
 */
export function BrowserTakeoverViewer({ language, onClose, ...source }: ViewerProps) {
  const { teamId, item, isLost } = source;
  const t = textIn(language);
  const device = useTakeoverDevice();
  const { mobile, touch, portrait } = device;
  const [zoomed, setZoomed] = useState(false);
  const [showsTip, setShowsTip] = useState(true);
  const now = useNow(1000);
  const box = useVisibleBox();

  // Has to come before the keyboard below, which needs view. Zoom goes in here as well, because it
  // changes how the screen is fitted to the device.
  const { screen, view, connection, reconnect } = useVncView(source, device, zoomed);
  const { lastInput, onInput } = useActivity(teamId, item);
  // It may go by itself while a password is being typed: only its owner's own press gives the keyboard to the page.
  const isLeft = useRef(false);
  // The mark is set before onClose, since closing can unmount the viewer and the focus trap then
  // asks givesBack. When the parent removes the viewer by itself, the mark stays false and the
  // focus isn't handed back.
  const leave = () => {
    isLeft.current = true;
    onClose();
  };
  const decide = useDecisions({
    ...source,
    onClose: leave,
    failure: t('Could not save your decision. Please retry.', '没能保存你的决定，请重试。'),
  });

  // Three steps, each narrower: the takeover is more than a view and still open, the screen is
  // connected, and the device has touch. After a lost connection on a tablet hasControl stays
  // true, so the touch bar remains, but canType is false.
  const hasControl = item.mode !== 'view' && !isClosed(item);
  const canPress = hasControl && connection === 'connected';
  const canType = canPress && touch;
  const keyboard = useTouchKeyboard({ view, canType, onInput });

  const panel = useRef<HTMLDivElement>(null);
  const remote = useRef<HTMLDivElement>(null);
  const dialog = useFocusTrap<HTMLDivElement>({
    initial: panel,
    // While the owner has control, the trap leaves alone what happens inside the remote screen;
    // otherwise keys such as Tab would move through the dialog instead of reaching the browser.
    // Without control the trap covers the screen too.
    yields: ({ target }) => hasControl && remote.current?.contains(target as Node) === true,
    givesBack: () => isLeft.current,
  });

  // Whatever had the keyboard may go, the remote screen above all.
  useEffect(() => {
    // Runs after every render, as it has no dependencies. When a focused element is removed, the
    // browser falls back to the body, outside the dialog, and keys would no longer reach it. Focus
    // that is anywhere else is left as it is.
    if (document.activeElement === document.body) panel.current?.focus();
  });

  // Caught in the capture phase, before the remote screen gets the key. Each key counts as
  // activity, F6 included.
  function onKeyDown(event: KeyboardEvent) {
    onInput();
    if (event.key !== 'F6') return;
    // Every other key belongs to the remote browser: this one leads out of it.
    event.preventDefault();
    // Stops F6 on its way down, so that the remote browser doesn't receive it as well.
    event.stopPropagation();
    panel.current?.focus();
  }

  // With the keyboard open on a phone little height is left, so the closing hint and the tip about
  // turning the device give way.
  const isTyping = mobile && keyboard.isOpen;
  // A failed decision takes precedence over the message that the computer is unreachable; only one
  // of them fills the failure line.
  const lines = viewerLines(
    {
      ...{ item, connection, now, mobile },
      failure: decide.error || (isLost ? t(...computerUnreachable) : ''),
      idle: isIdle(item, lastInput, now),
      upright: portrait && showsTip && !isTyping,
    },
    t,
  );

  return createPortal(
    <DialogBackdrop
      ref={dialog}
      style={mobile ? { ...box, bottom: 'auto' } : undefined}
      className={mobile ? 'items-stretch bg-white sm:items-stretch sm:p-0' : 'items-center p-4'}
    >
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={t('Your AI browser', 'AI 的浏览器')}
        tabIndex={-1}
        className={mergeClasses(
          'flex w-full flex-col overflow-hidden bg-white text-kv-ink outline-none',
          mobile
            ? 'pb-[env(safe-area-inset-bottom)]'
            : 'h-[90dvh] max-w-[1400px] animate-kv-rise rounded-3xl shadow-kv-window',
        )}
      >
        <ViewerHeader {...{ t, item, now, mobile, decide }} onClose={leave}>
          {!isTyping && closingHint(item, mobile, t)}
        </ViewerHeader>
        <div className="relative min-h-0 flex-1 bg-kv-ink">
          <div
            ref={remote}
            role="application"
            aria-label={t('Remote browser', '远端浏览器')}
            className="absolute inset-0"
            onKeyDownCapture={onKeyDown}
            onWheelCapture={onInput}
            onPointerDownCapture={(event) => {
              // Activity is noted even if the owner is only watching; whether the press opens the
              // keyboard is left to useTouchKeyboard, which knows canType.
              onInput();
              keyboard.onPointerDown(event);
            }}
            onPointerMoveCapture={(event) => {
              onInput();
              keyboard.onPointerMove(event);
            }}
          >
            <div ref={screen} className="size-full" />
            {touch && (
              <input
                {...keyboard.field}
                aria-label={t('Remote browser keyboard', '远端浏览器键盘')}
                tabIndex={-1}
                autoComplete="off"
                autoCorrect="off"
                autoCapitalize="none"
                spellCheck={false}
                className="absolute bottom-0 left-0 size-px opacity-0"
              />
            )}
          </div>
          <ViewerLines
            t={t}
            lines={lines}
            onReconnect={connection === 'disconnected' ? reconnect : undefined}
            onDismissTip={() => setShowsTip(false)}
          />
          {canPress && !touch && (
            <Button
              size="sm"
              onClick={() => view.current?.focus()}
              className="absolute bottom-3 left-3 not-focus-visible:sr-only"
            >
              {t('Type in the browser (F6 leaves it)', '在浏览器中输入（按 F6 离开）')}
            </Button>
          )}
        </div>
        {(mobile || (touch && hasControl)) && (
          <TouchBar
            t={t}
            canType={canType}
            keyboard={touch && hasControl ? keyboard : undefined}
            zoom={mobile ? { isOn: zoomed, toggle: () => setZoomed(!zoomed) } : undefined}
            end={
              mobile && !isOwnerView(item)
                ? { disabled: decide.busy || isClosed(item), run: () => decide.run('end') }
                : undefined
            }
          />
        )}
      </div>
    </DialogBackdrop>,
    document.body,
  );
}
