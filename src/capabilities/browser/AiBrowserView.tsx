/*
 * Asks for a view of the AI browser as soon as it is mounted and shows a small dialog until there
 * is one: a loading line, or the reason why it failed. Once useOwnerView has a view, the viewer
 * takes the dialog's place.
 */
import { useEffect, useEffectEvent } from 'react';
import { type Language, textIn } from '../../core/session/texts';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { BrowserTakeoverViewer } from './BrowserTakeoverViewer';
import { useOwnerView } from './useOwnerView';
import { computerUnreachable } from './viewerRules';

interface AiBrowserViewProps {
  teamId: string;
  language: Language;
  onClose: () => void;
}

/** Shows the owner the browser of the space's AI computer; where the assistant waits for its owner, that request. */
export function AiBrowserView({ teamId, language, onClose }: AiBrowserViewProps) {
  const t = textIn(language);
  const { view, open } = useOwnerView(teamId, { joins: true });
  const start = useAction(() => open(), { failure: t(...computerUnreachable) });
  // An effect event lets the effect below run with empty dependencies, so a new start.run after a
  // render doesn't ask again.
  const begin = useEffectEvent(start.run);
  useEffect(() => void begin(), []);

  if (view) {
    // Another takeover gets a fresh viewer, so zoom and input state don't carry over.
    const key = `${teamId}:${view.item.takeoverId}`;
    return <BrowserTakeoverViewer key={key} {...view} language={language} onClose={onClose} />;
  }
  return (
    <Modal
      title={t('Your AI browser', 'AI 的浏览器')}
      closeLabel={t('Close window', '关闭窗口')}
      size="sm"
      onClose={onClose}
    >
      {start.error ? (
        <Notice>{start.error}</Notice>
      ) : (
        <LoadingLine>{t('Connecting to your AI browser…', '正在连接 AI 浏览器…')}</LoadingLine>
      )}
    </Modal>
  );
}
