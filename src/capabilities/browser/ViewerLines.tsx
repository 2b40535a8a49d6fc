/*
 * Stacks the messages of the viewer as cards over the top edge of the remote screen. The kind of a
 * line decides its colours, its role and which control it gets. The stack lets presses through to
 * the screen below, so each button has to switch pointer events on again for itself.
 */
import { X } from 'lucide-react';
import type { Text } from '../../core/session/texts';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import type { ViewerLine } from './viewerRules';

interface ViewerLinesProps {
  t: Text;
  /**
   * The kind serves as the React key, so a kind may appear only once in the list.
   */
  lines: ViewerLine[];
  /** Offers a new connection; missing while there is one, or one is on its way. */
  onReconnect?: () => void;
  /**
   * Nothing is remembered here: the tip goes away when the caller leaves its line out.
   */
  onDismissTip: () => void;
}

/** What the viewer has to say, over the remote screen, which keeps its size. */
export function ViewerLines({ t, lines, onReconnect, onDismissTip }: ViewerLinesProps) {
  // A 'connection' line has either the spinner or the button, decided by onReconnect alone. Only
  // 'failed' is an alert, which screen readers announce at once.
  return (
    <div className="pointer-events-none absolute inset-x-0 top-0 flex flex-col items-center gap-2 p-3">
      {lines.map(({ kind, text }) => (
        <div
          key={kind}
          role={kind === 'failed' ? 'alert' : 'status'}
          className={mergeClasses(
            'flex max-w-full items-center gap-3 rounded-2xl bg-white px-4 py-2 text-sm text-kv-ink shadow-kv-float',
            kind === 'failed' && 'bg-kv-err-bg text-kv-err',
            kind === 'idle' && 'bg-kv-warn-bg text-kv-warn',
          )}
        >
          {kind === 'connection' && !onReconnect && <KovaloSpinner size={18} />}
          <span className="min-w-0 py-1">{text}</span>
          {kind === 'connection' && onReconnect && (
            <Button size="sm" onClick={onReconnect} className="pointer-events-auto shrink-0">
              {t('Reconnect', '重新连接')}
            </Button>
          )}
          {kind === 'rotation' && (
            <IconButton
              label={t('Dismiss rotation tip', '关闭横屏提示')}
              size={28}
              onClick={onDismissTip}
              className="pointer-events-auto"
            >
              <X aria-hidden="true" className="size-4" />
            </IconButton>
          )}
        </div>
      ))}
    </div>
  );
}
