/*
 * Draws one memory card as a list item: badges and a date, then its text or an editor, then the
 * buttons. Only the showing of its source is its own state. Restoring and deleting go through the
 * `changes` object from the parent, whose busy flag locks the buttons here even when another card
 * is being changed. While an editor is given, the buttons are left out altogether.
 */
import { type ReactNode, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { formatParts } from '../../core/ui/texts/dates';
import { labelOf } from '../../core/ui/texts/labels';
import { CardSource } from './CardSource';
import { type CardStatus, type MemoryCard, memoryTypes } from './memoryCards';
import type { CardChanges } from './useCardChanges';

/**
 * Serves both dates: since when a current card holds, and when an older one was replaced.
 */
const day = { year: 'numeric', month: 'short', day: 'numeric' } as const;

interface MemoryCardItemProps {
  /**
   * Its evidence_count may be missing; that counts as 0 and leaves out the source button.
   */
  card: MemoryCard;
  /**
   * Names the list that the card stands in. It decides between "Correct" and "Restore", and which
   * date is shown.
   */
  status: CardStatus;
  changes: CardChanges;
  /** Stands in the place of its text while it is corrected. */
  editor: ReactNode;
  onEdit: () => void;
}

/** A card with what can be done about it. */
export function MemoryCardItem({ card, status, changes, editor, onEdit }: MemoryCardItemProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // CardSource is mounted only while this is true, so hiding and showing it again gives a failed
  // read another try. A source that is open stays in view beside the editor, although its button
  // is gone.
  const [showsSource, showSource] = useState(false);
  const { busy, pending, run } = changes;
  const type = labelOf(memoryTypes, card.type, 'itself');
  // Busy alone would make the buttons of every card spin. While card 7 is being deleted, this is
  // true for "delete" on card 7, and false for "restore" and on other cards. The `in` check is
  // needed because creating a card is a change without one.
  const isPending = (action: string) =>
    pending?.action === action && 'card' in pending && pending.card.id === card.id;
  // False for a current card. If no end date can be formatted, the line falls back to the starting
  // date, so "Replaced" never stands there without a day.
  const replaced = status === 'superseded' && formatParts(card.valid_to, language, day);
  return (
    <Card as="li" className="flex flex-col gap-3 p-4 sm:p-5">
      <p className="flex flex-wrap items-center gap-1.5">
        {type && <Badge>{t(...type.text)}</Badge>}
        {card.owner_made && <Badge tone="ink">{t('Added or corrected by you', '你添加或改过')}</Badge>}
        {card.sensitive && <Badge tone="error">{t('Sensitive', '敏感')}</Badge>}
        <span className="ml-auto text-[13px] text-kv-muted">
          {replaced
            ? t(`Replaced ${replaced}`, `${replaced} 被替代`)
            : formatParts(card.valid_from, language, day)}
        </span>
      </p>
      {editor || <p className="whitespace-pre-line wrap-anywhere">{card.content}</p>}
      {showsSource && <CardSource cardId={card.id} />}
      {!editor && (
        <div className="flex flex-wrap gap-2">
          {(card.evidence_count ?? 0) > 0 && (
            <Button
              variant="outline"
              size="sm"
              aria-expanded={showsSource}
              onClick={() => showSource(!showsSource)}
            >
              {showsSource
                ? t('Hide source', '收起来源')
                : t(`Source chat (${card.evidence_count})`, `来源聊天（${card.evidence_count}）`)}
            </Button>
          )}
          {status === 'active' ? (
            <Button variant="outline" size="sm" disabled={busy} onClick={onEdit}>
              {t('Correct', '改正')}
            </Button>
          ) : (
            <Button
              variant="outline"
              size="sm"
              disabled={busy}
              loading={isPending('restore')}
              onClick={() => run({ action: 'restore', card })}
            >
              {t('Restore', '恢复')}
            </Button>
          )}
          <Button
            variant="danger-outline"
            size="sm"
            disabled={busy}
            loading={isPending('delete')}
            onClick={() => run({ action: 'delete', card })}
          >
            {t('Delete', '删除')}
          </Button>
        </div>
      )}
    </Card>
  );
}
