/*
 * Shows the summary of a document and, for those who manage it, turns it into an editor on a
 * click. The draft lives in a waiting form held by the outer component, and the editor changes it,
 * saves it or throws it away. Saving runs in a fixed order: send, update the shown list, forget
 * the draft, close.
 */
import { type FormEvent, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useWaitingForm, type WaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { Textarea } from '../../core/ui/controls/fields';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { saveSummary } from './documentChanges';
import { documentsKey, showSaved, type TeamDocument } from './documents';

interface DocumentSummaryProps {
  document: TeamDocument;
  canManage: boolean;
}

/** What a document is about. Who manages the documents corrects it where it stands. */
export function DocumentSummary({ document, canManage }: DocumentSummaryProps) {
  const t = useChatText();
  const summary = document.summary ?? '';
  // The key holds the document's id, so that each document has a draft of its own.
  const waiting = useWaitingForm(`summary of document ${document.id}`, { summary });
  // A draft that is still waiting opens the editor at once. This is only the starting value; later
  // changes go through edit.
  const [isEdited, edit] = useState(waiting.isChanged);
  const look = 'whitespace-pre-line text-left text-sm wrap-anywhere text-kv-body';
  // With no summary there is nothing to click, but an editor that is already open stays.
  if (!summary && !isEdited) return null;
  if (!canManage) return <p className={look}>{summary}</p>;
  // The button is hidden, not removed, while the editor is open, so the same element is there
  // again afterwards.
  return (
    <>
      <button
        type="button"
        hidden={isEdited}
        title={t('Edit', '编辑')}
        onClick={() => edit(true)}
        className={`${look} hover:text-kv-ink`}
      >
        {summary}
      </button>
      {isEdited && <SummaryEditor document={document} waiting={waiting} onClose={() => edit(false)} />}
    </>
  );
}

interface SummaryEditorProps {
  document: TeamDocument;
  waiting: WaitingForm<{ summary: string }>;
  onClose: () => void;
}

function SummaryEditor({ document, waiting, onClose }: SummaryEditorProps) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { form, isChanged, change, forget } = waiting;
  const { summary } = form;
  const { run, busy, error } = useAction(
    async () => {
      // If this fails, the steps after it don't run: the list keeps the old summary and the draft
      // stays in the field for another try.
      await saveSummary(teamId, document, summary);
      await showSaved(teamId, (documents) =>
        documents.map((one) => (one.id === document.id ? { ...one, summary } : one)),
      );
      forget();
    },
    {
      failure: t('Could not save this. Please retry.', '没能保存，请重试。'),
      reloads: [documentsKey(teamId)],
      done: onClose,
    },
  );
  // Guards an unsaved change as well as a running save.
  useLeaveGuard(busy || isChanged);

  function cancel() {
    // Closing alone would leave the draft waiting, and the editor would open with it the next
    // time.
    forget();
    onClose();
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    // A summary of nothing but spaces is not sent.
    if (summary.trim()) void run();
  }
  return (
    <form onSubmit={submit} className="w-full">
      <fieldset disabled={busy} className="flex min-w-0 flex-col gap-3">
        <UnsavedNote of={waiting} language={language} />
        <Textarea
          autoFocus
          rows={4}
          aria-label={t('Summary', '摘要')}
          value={summary}
          onChange={({ target }) => change({ summary: target.value })}
        />
        {error && (
          <p role="alert" className="text-[13px] text-kv-err">
            {error}
          </p>
        )}
        <div className="flex justify-end gap-2">
          <Button variant="outline" size="sm" onClick={cancel}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" size="sm" loading={busy}>
            {busy ? t('Saving...', '保存中...') : t('Save', '保存')}
          </Button>
        </div>
      </fieldset>
    </form>
  );
}
