import { useChatText, useOpenChat } from '../chat/view/openChat';
import { LoadFailure } from '../core/ui/loading/LoadFailure';

/** Stands where something of the open space's memory would be. */
export function MemoryLoadFailure({ onRetry }: { onRetry: () => unknown }) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  return (
    <LoadFailure language={language} onRetry={onRetry}>
      {t('Loading failed. Please retry.', '加载失败，请重试。')}
    </LoadFailure>
  );
}
