/*
 * Draws one memory as an item of a list: its pin and tags, its text, then its importance, its date
 * and a button to delete it. It holds no state and changes nothing itself; the parent says what is
 * going on and does the deleting.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { tagsIn } from '../../core/records';
import { Button } from '../../core/ui/controls/Button';
import { Badge, type BadgeTone, Card } from '../../core/ui/controls/Card';
import { formatParts } from '../../core/ui/texts/dates';
import { importanceOf, type PlainMemory, starsFor } from './plainMemories';

/**
 * Tags other than these get no tone from here and are left to the look that `Badge` has without
 * one.
 */
const tagTones: Record<string, BadgeTone> = { decision: 'info', commitment: 'warn', technical: 'ok' };

interface MemoryItemProps {
  memory: PlainMemory;
  busy: boolean;
  /**
   * Its deletion is under way, which shows as loading on the button; `busy` disables the button
   * for other changes, too.
   */
  isDeleted: boolean;
  onDelete: () => void;
}

export function MemoryItem({ memory, busy, isDeleted, onDelete }: MemoryItemProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // An unrated memory shows 5/10 and three stars, in the neutral tone.
  const importance = importanceOf(memory);
  // The first paragraph hides itself when it has neither a pin nor tags, so that its margin leaves
  // no gap. The pin needs exactly the number 1.
  return (
    <Card as="li" className="p-4 sm:p-5">
      <p className="mb-2.5 flex flex-wrap gap-1.5 empty:hidden">
        {memory.isPinned === 1 && <Badge tone="ink">📌 {t('Pin', '置顶')}</Badge>}
        {tagsIn(memory.memoryTags).map((tag) => (
          <Badge key={tag} tone={tagTones[tag]}>
            {tag}
          </Badge>
        ))}
      </p>
      <p className="whitespace-pre-line wrap-anywhere">{memory.content}</p>
      <div className="mt-3 flex flex-wrap items-center gap-x-3 gap-y-2 text-[13px] text-kv-muted">
        <Badge tone={importance.tone}>
          <span aria-hidden="true">{starsFor(importance.value)}</span> {importance.value}/10
        </Badge>
        {formatParts(memory.created_at, language, { month: 'short', day: 'numeric' })}
        <Button
          variant="danger-outline"
          size="sm"
          disabled={busy}
          loading={isDeleted}
          onClick={onDelete}
          className="ml-auto"
        >
          {t('Delete', '删除')}
        </Button>
      </div>
    </Card>
  );
}
