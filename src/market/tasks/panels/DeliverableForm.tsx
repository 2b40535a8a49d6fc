/*
 * Collects a worker's text and two packages of files and sends them as one deliverable. The text
 * lives in a waiting form and each package in its own upload state, all three under names that
 * contain the task's id. Submitting reads them together, and they are cleared once the request is
 * through. While it runs, the text is read-only and the upload boxes are disabled.
 */
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { newest } from '../../../core/api/newest';
import { deliverableAPI } from '../../../core/api/services';
import { pageText } from '../../../core/session/texts';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { Textarea } from '../../../core/ui/controls/fields';
import { useAction } from '../../../core/ui/controls/useAction';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { DeliverableUploadBox, useDeliverableFiles } from '../DeliverableUploadBox';
import type { MarketTask } from '../records';
import { onTask, readTaskNow } from '../task';

/**
 * The placeholder also serves as the accessible label of the text area, so it has to make sense
 * when read alone.
 */
interface DeliverableFormProps {
  task: MarketTask;
  placeholder: string;
  submit: string;
}

/** What the worker hands in: a text, and two packages of files. */
export function DeliverableForm({ task, placeholder, submit }: DeliverableFormProps) {
  // Part of all three storage names; without the id, drafts of different tasks would share one
  // place.
  const place = `deliverable of task ${task.id}`;
  const { form, change, forget } = useWaitingForm(place, { content: '' });
  const { content } = form;
  const preview = useDeliverableFiles(`preview in ${place}`);
  const delivery = useDeliverableFiles(`files in ${place}`);
  const { run, busy, isSending } = useAction(
    async () => {
      const files = { previewFiles: preview.files, deliveryFiles: delivery.files };
      await deliverableAPI
        .submitDeliverable(
          { taskId: String(task.id), content, ...files },
          {
            name: pageText('your deliverable', '你的交付'),
            newest: newest(
              async () => (await readTaskNow(task.id)).deliverables ?? [],
              (deliverable) => [deliverable.content, deliverable.status],
            ),
            of: task.id,
          },
        )
        .catch(logFailure('SubmitTasksFailed:'));
      // Clearing stands behind the awaited request, so that text and files are not dropped while
      // it is still on its way.
      forget();
      preview.clear();
      delivery.clear();
    },
    {
      ...onTask(task.id),
      success: 'Task deliverable submit completed!',
      failure: explain('Failed to submit deliverable'),
    },
  );
  // Submitting waits for both boxes, since the lists of files are taken as they are when the
  // request is built.
  const isUploading = preview.busy || delivery.busy;
  // Blanks alone do not count as text, but a single file in either package is enough without any.
  const isEmpty = content.trim() === '' && preview.files.length + delivery.files.length === 0;

  return (
    <form
      className="flex w-full flex-col items-start gap-4"
      onSubmit={(event) => {
        // Keeps the browser from sending the form itself and loading the page anew. The check for
        // emptiness repeats the button's own condition for a submit event that comes about without
        // the button.
        event.preventDefault();
        if (isEmpty) tell('Please enter content or upload files');
        else void run();
      }}
    >
      <Textarea
        aria-label={placeholder}
        placeholder={placeholder}
        rows={5}
        value={content}
        readOnly={busy}
        onChange={(event) => change({ content: event.target.value })}
      />
      <div className="flex w-full flex-wrap gap-4">
        <DeliverableUploadBox
          title="Preview Package"
          description="Recommended: Upload 30% of files (Publisher can only download preview)"
          uploads={preview}
          disabled={busy}
        />
        <DeliverableUploadBox
          title="Delivery Package"
          description="Complete file (Downloadable after Publisher accepts)"
          uploads={delivery}
          disabled={busy}
        />
      </div>
      <Button type="submit" loading={busy} disabled={busy || isUploading || isEmpty}>
        {isSending ? 'Submitting...' : submit}
      </Button>
    </form>
  );
}
