import { type FormEvent, useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/Button';
import { FieldLabel, Textarea } from '../../core/ui/fields';
import { useLeaveGuard } from '../../core/ui/leaveGuards';
import { type CardDraft, memoryTypes } from './memoryCards';
import { TypeSelect } from './TypeSelect';

const MEMORY_CARD_MAX_CHARS = 500;

interface MemoryCardEditorProps {
  /** What is there to correct. */
  draft?: CardDraft;
  busy: boolean;
  onSave: (draft: CardDraft) => void;
  onCancel: () => void;
}

/** Writes down what the assistant should remember. Nobody leaves it by accident. */
export function MemoryCardEditor({
  draft = { type: 'fact', content: '' },
  busy,
  onSave,
  onCancel,
}: MemoryCardEditorProps) {
  const t = useChatText();
  const [type, setType] = useState(draft.type);
  const [content, setContent] = useState(draft.content);
  const text = content.trim();
  useLeaveGuard(() => type === draft.type && text === draft.content.trim());

  function submit(event: FormEvent) {
    event.preventDefault();
    if (text) onSave({ type, content: text });
  }
  return (
    <form onSubmit={submit}>
      <fieldset disabled={busy} className="flex flex-col gap-3">
        <FieldLabel>
          {t('Type', '类型')}
          <TypeSelect value={type} onChange={(event) => setType(event.target.value)}>
            {!(draft.type in memoryTypes) && <option>{draft.type}</option>}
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
            onChange={(event) => setContent(event.target.value)}
          />
        </FieldLabel>
        <div className="flex flex-wrap items-center gap-2">
          <span className="mr-auto text-[13px] text-kv-muted tabular-nums">
            {text.length}/{MEMORY_CARD_MAX_CHARS}
          </span>
          <Button variant="outline" size="sm" onClick={onCancel}>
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
