/*
 * Shows a button that opens a form for a new memory, with a text and a priority. The draft lives
 * in `useWaitingForm`, while this component holds only whether the form is open and which priority
 * the next one starts with. Saving runs `adding` from the changes that the parent passes in, so an
 * addition and a deletion share one busy state. Cancelling and a successful save both end in
 * `close`.
 */
import { type FormEvent, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Textarea } from '../../core/ui/controls/fields';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { starsFor } from './plainMemories';
import type { MemoryChanges } from './useMemoryChanges';

/**
 * On the scale to 10; `starsFor` draws them as two, three, four and five stars.
 */
const priorities = [3, 5, 7, 9];

/** A button, and behind it the form that writes down something to remember. Nobody leaves it by accident. */
export function AddMemory({ changes: { adding, busy } }: { changes: MemoryChanges }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // The next memory begins with the priority of the last one.
  const [usual, setUsual] = useState(5);
  // The name contains the team, so that the draft of one space doesn't turn up in another.
  const { form, isChanged, change, forget } = useWaitingForm(`memory of space ${teamId}`, {
    text: '',
    importance: usual,
  });
  const { text, importance } = form;
  // A draft that is already there when the component mounts opens the form at once, instead of
  // staying hidden behind the button.
  const [isOpen, setOpen] = useState(isChanged);
  // Text of nothing but spaces counts as empty: it neither holds anybody back, nor can it be
  // saved.
  const content = text.trim();
  useLeaveGuard(!!content);

  function close() {
    forget();
    // `importance` is the value of this render, so forgetting the draft just before doesn't change
    // it. A cancelled form passes its priority on as well.
    setUsual(importance);
    setOpen(false);
    adding.clearError();
  }
  // The browser would otherwise submit the form itself and load the page anew. The form closes
  // only when `run` gives something truthy; after a failure it stays open with its text and the
  // error.
  async function submit(event: FormEvent) {
    event.preventDefault();
    if (content && (await adding.run({ content, importance }))) close();
  }
  // This return has to stay below the hooks, which must run in the same order whether the form is
  // open or not.
  if (!isOpen) {
    return (
      <Button variant="outline" disabled={busy} onClick={() => setOpen(true)}>
        {t('+ Add Memory', '+ 添加记忆')}
      </Button>
    );
  }
  const label = t('Write what you want to remember...', '写下想要记住的内容…');
  const priority = t('Priority:', '优先级：');
  return (
    <Card as="form" onSubmit={submit} className="p-4 sm:p-5">
      <fieldset disabled={busy} className="flex flex-col gap-3">
        <Textarea
          autoFocus
          rows={3}
          aria-label={label}
          placeholder={label}
          value={text}
          onChange={(event) => change({ text: event.target.value })}
        />
        <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-[13px] text-kv-muted">
          {priority}
          <ChoiceButtons
            label={priority}
            look="chips"
            options={priorities.map((value) => [value, value])}
            value={importance}
            onChange={(importance) => change({ importance })}
          />
          <span aria-hidden="true">{starsFor(importance)}</span>
        </div>
        {adding.error && <Notice>{adding.error}</Notice>}
        <div className="flex justify-end gap-2">
          <Button variant="outline" size="sm" onClick={close}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" size="sm" loading={adding.busy} disabled={busy || !content}>
            {adding.busy ? t('Saving...', '保存中…') : t('Save', '保存')}
          </Button>
        </div>
      </fieldset>
    </Card>
  );
}
