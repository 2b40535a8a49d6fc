/*
 * Form for writing a new memory card or correcting one. Type and text live in a waiting form filed
 * under the space and the card, and changes pass through `write`, which tells the parent as well.
 * Submitting hands the trimmed draft to the parent, which runs the request and reports it through
 * `busy`. Only a successful save or "Cancel" forgets the draft, so a failed save leaves the text
 * where it was.
 */
import type { FormEvent } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Textarea } from '../../core/ui/controls/fields';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { type CardDraft, type MemoryCard, memoryTypes } from './memoryCards';
import { TypeSelect } from './TypeSelect';

/**
 * Limits the text as typed, while the counter shows it trimmed: "  Invoices are short. " takes 22
 * of the 500 characters but reads 19/500.
 */
const MEMORY_CARD_MAX_CHARS = 500;

interface MemoryCardEditorProps {
  /** The card that is corrected; without one, it will be a new one. */
  card?: MemoryCard;
  busy: boolean;
  onWrite: () => void;
  /** Tells whether it succeeded. */
  onSave: (draft: CardDraft) => Promise<boolean>;
  onClose: () => void;
}

/** Writes down what the assistant should remember. Nobody leaves it by accident. */
export function MemoryCardEditor({ card, busy, onWrite, onSave, onClose }: MemoryCardEditorProps) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // A card serves as its own starting draft and may bring more fields along; `submit` picks out
  // type and content.
  const before: CardDraft = card ?? { type: 'fact', content: '' };
  // The id keeps the drafts of several cards apart, whereas a space has a single place for a new
  // card.
  const place = card ? `memory card ${card.id}` : 'new memory card';
  const waiting = useWaitingForm(`${place} of space ${teamId}`, before);
  const { form, change, forget } = waiting;
  // A card may have a type that memoryTypes lacks. The select then gets an extra option for it, so
  // that it can show the type and the user can return to it.
  const { type, content } = form;
  const text = content.trim();
  // Compares with the card, not with what the form opened with, so a draft brought back from
  // earlier is guarded at once. Spaces added at the ends do not count as a change.
  useLeaveGuard(type !== before.type || text !== before.content.trim());

  function write(changes: Partial<CardDraft>) {
    change(changes);
    onWrite();
  }
  // Without forgetting first, the discarded or saved draft would be back the next time this editor
  // opens.
  function close() {
    forget();
    onClose();
  }
  async function submit(event: FormEvent) {
    event.preventDefault();
    // Blank text is never sent, and the form closes only after onSave has answered true.
    if (text && (await onSave({ type, content: text }))) close();
  }
  return (
    <form onSubmit={submit}>
      <fieldset disabled={busy} className="flex flex-col gap-3">
        <UnsavedNote of={waiting} language={language} />
        <FieldLabel>
          {t('Type', '类型')}
          <TypeSelect value={type} onChange={(event) => write({ type: event.target.value })}>
            {!(before.type in memoryTypes) && <option>{before.type}</option>}
          </TypeSelect>
        </FieldLabel>
        <FieldLabel>
          {t('Memory', '记忆内容')}
          <Textarea
            autoFocus
            rows={3}
            maxLength={MEMORY_CARD_MAX_CHARS}
            placeholder={t(
              'One clear sentence, e.g. "I prefer oat milk lattes."',
              '写一句清楚的话，例如「我喜欢燕麦拿铁」。',
            )}
            value={content}
            onChange={(event) => write({ content: event.target.value })}
          />
        </FieldLabel>
        <div className="flex flex-wrap items-center gap-2">
          <span className="mr-auto text-[13px] text-kv-muted tabular-nums">
            {text.length}/{MEMORY_CARD_MAX_CHARS}
          </span>
          <Button variant="outline" size="sm" onClick={close}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" size="sm" loading={busy} disabled={busy || !text}>
            {t('Save', '保存')}
          </Button>
        </div>
      </fieldset>
    </form>
  );
}
