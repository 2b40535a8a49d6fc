/*
 * Shows the chat messages behind one memory card. useCardSource brings them by team and card, and
 * failure, loading and an empty list each have a line of their own. An empty list is no failure:
 * it means that the card came from its user and not from a chat.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Text } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { formatParts } from '../../core/ui/texts/dates';
import { type MemoryCard, useCardSource } from './memoryCards';

/**
 * The `as const` keeps these words literal; widened to string they would not fit the options of
 * Intl date formatting.
 */
const moment = { month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' } as const;

/**
 * Any type besides "human" and "agent" counts as the system, one that is unknown here included.
 */
function senderName(type: string, t: Text) {
  if (type === 'human') return t('You', '你');
  return type === 'agent' ? 'AI' : t('System', '系统');
}

/** The messages that a card was learned from, read anew each time they are shown. */
export function CardSource({ cardId }: { cardId: MemoryCard['id'] }) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data: messages, isError } = useCardSource(teamId, cardId);
  return (
    <div className="flex flex-col gap-3 rounded-2xl bg-kv-soft px-4 py-3 text-sm">
      {isError && <p role="alert">{t('Could not load the source chat.', '没能读取来源聊天。')}</p>}
      {!isError && !messages && <p role="status">{t('Loading…', '加载中…')}</p>}
      {messages?.length === 0 && (
        <p>{t('No source chat: you added this yourself.', '没有来源聊天：这条是你自己添加的。')}</p>
      )}
      {drawEach(messages, ({ id, sender_type, created_at, content }) => (
        <div key={id}>
          <p className="text-[13px] text-kv-muted">
            {senderName(sender_type, t)} · {formatParts(created_at, language, moment)}
          </p>
          <p className="mt-0.5 whitespace-pre-line wrap-anywhere text-kv-body">{content}</p>
        </div>
      ))}
    </div>
  );
}
