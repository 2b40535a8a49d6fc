/*
 * Shows a centred status line, which a screen reader can announce, with the given text or else a
 * loading text from `useConsoleText`.
 */
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useConsoleText } from './consoleLanguage';

/** Stands in place of what is being loaded. */
export function WaitingLine({ className, children }: { className?: string; children?: string }) {
  const t = useConsoleText();
  return (
    <p role="status" className={mergeClasses('p-8 text-center text-kv-muted', className)}>
      {children ?? t('Loading...', '加载中...')}
    </p>
  );
}
