/*
 * Shows an invitation that turns into a form for a title and optional notes. The parent decides
 * whether the form is open; the typed text lives in a waiting form kept per space, so it survives
 * the panel being closed. Opening fills in the suggested title unless something was already typed,
 * and both cancelling and saving end with the text forgotten but the notes held for the next
 * description.
 */
import { X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { Input, Textarea } from '../../core/ui/controls/fields';
import { describeOccupation } from './useOccupation';
import type { OccupationAction } from './useOccupationAction';

/**
 * Limits both the typed title and the suggestion, which comes from a search field without this
 * limit.
 */
const MAX_TITLE = 160;

/** What was typed, and the title with which the form began. */
interface Description {
  firstTitle: string;
  /**
   * Undefined means untouched and falls back to the first title. An empty string means the person
   * emptied the field, and it stays empty.
   */
  title?: string;
  notes?: string;
}

interface CustomOccupationProps {
  choice: OccupationAction;
  isOpen: boolean;
  /** The title to begin with. */
  suggestion: string;
  onOpen: () => void;
  onClose: () => void;
  onChosen: () => void;
}

/** For people whose occupation is not in the catalogue: they describe it. */
export function CustomOccupation({
  choice,
  isOpen,
  suggestion,
  onOpen,
  onClose,
  onChosen,
}: CustomOccupationProps) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // The key contains the space, so a description begun in one space does not turn up in another.
  const { form, change, forget } = useWaitingForm<Description>(`occupation of space ${teamId}`, {
    firstTitle: '',
  });
  // The next occupation begins with the notes of the last one.
  const [firstNotes, setFirstNotes] = useState('');
  // The defaults apply only to undefined, so deleting the whole title does not bring the
  // suggestion back.
  const { firstTitle, title = firstTitle, notes = firstNotes } = form;
  // Compares values, not whether keys were pressed: text typed and then restored to its beginning
  // counts as unchanged.
  const isChanged = title !== firstTitle || notes !== firstNotes;

  function open() {
    // A description in progress is left alone. Otherwise the suggestion is cut here, because
    // maxLength restrains typing but not a value set by code: 239 characters become 160.
    if (!isChanged) change({ firstTitle: suggestion.slice(0, MAX_TITLE) });
    onOpen();
  }

  function end() {
    forget();
    // Still the notes of the current render, so forgetting the form just before does not empty
    // them.
    setFirstNotes(notes);
    onClose();
  }

  async function save(event: FormEvent) {
    event.preventDefault();
    const name = title.trim();
    // The input's required accepts a title made of spaces, which trimming turns into nothing.
    if (!name) return;
    const isSaved = await choice.run(describeOccupation(name, notes.trim()), {
      info: t(
        `Custom occupation "${name}" saved and synced to your AI computer.`,
        `自定义职业「${name}」已保存并同步到你的 AI 电脑。`,
      ),
    });
    // After a failure the form stays open with its text, ready for another attempt.
    if (!isSaved) return;
    end();
    onChosen();
  }

  if (!isOpen) {
    return (
      <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-3 rounded-2xl bg-kv-soft px-4 py-3">
        <p className="text-kv-body">
          {t(
            'Don’t see your exact role in the 100-occupation library?',
            '100 个权威职业里没找到你的细分岗位？',
          )}
        </p>
        <Button variant="outline" size="sm" onClick={open}>
          {t('+ Enter custom occupation', '+ 自定义输入职业')}
        </Button>
      </div>
    );
  }
  const titlePlaceholder = t(
    'e.g. Boutique Wine Importer / Pediatric Physical Therapist',
    '例如：精品咖啡烘焙主理人 / 半导体设备工艺工程师',
  );
  const notesPlaceholder = t(
    'Optional: key tasks, deliverable formats, or industry rules you want your AI to follow…',
    '选填：你最常做的事、偏好的交付格式或行业注意事项…',
  );
  // The cross and Cancel do the same, and both are disabled during a save so that the form can not
  // be ended under a running request.
  return (
    <Card as="form" tone="soft" onSubmit={save} className="flex flex-col gap-3">
      <div className="flex items-center justify-between gap-4">
        <h4 className="text-[15px] font-semibold">{t('Custom occupation', '自定义职业')}</h4>
        <IconButton label={t('Close', '关闭')} size={36} disabled={choice.busy} onClick={end}>
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      </div>
      <Input
        autoFocus
        required
        maxLength={MAX_TITLE}
        value={title}
        onChange={({ target }) => change({ title: target.value })}
        aria-label={titlePlaceholder}
        placeholder={titlePlaceholder}
      />
      <Textarea
        rows={2}
        maxLength={1000}
        value={notes}
        onChange={({ target }) => change({ notes: target.value })}
        aria-label={notesPlaceholder}
        placeholder={notesPlaceholder}
      />
      <div className="flex flex-wrap justify-end gap-2">
        <Button variant="secondary" size="sm" disabled={choice.busy} onClick={end}>
          {t('Cancel', '取消')}
        </Button>
        <Button type="submit" size="sm" loading={choice.busy} disabled={choice.busy || !title.trim()}>
          {t('Save custom occupation', '保存自定义职业')}
        </Button>
      </div>
    </Card>
  );
}
