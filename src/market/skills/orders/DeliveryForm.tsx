/*
 * Draws the form with which a seller hands in an order: a text and two separate lists of uploaded
 * files. Text and lists are kept under names made from the order's id. Submitting puts the three
 * together for `onDeliver`, and only an answer of true clears them, so a refused delivery can be
 * sent again as it was. Sending is locked while either list is still uploading.
 */
import type { FormEvent } from 'react';
import { reason } from '../../../core/api/errors';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { FieldLabel, Textarea } from '../../../core/ui/controls/fields';
import { UploadBox } from '../../UploadBox';
import { type Uploads, useUploads } from '../../useUploads';
import { type Delivery, orderSteps } from './orderSteps';
import type { SkillHireRequest } from './records';

/** Four MiB. */
const LARGEST = 4_194_304;

const types = [
  ...['image/jpeg', 'image/png', 'image/gif', 'image/webp'],
  ...['application/pdf', 'application/msword', 'text/plain'],
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
];

/**
 * Returns the words of the refusal, or undefined for a file that may go up. The type is looked at
 * first, so a file that fails both rules hears only about that. Exactly 4,194,304 bytes pass, one
 * more does not.
 */
function refusal({ name, type, size }: File) {
  if (!types.includes(type)) return `File "${name}" type not allowed. Supported: image/doc!`;
  return size > LARGEST ? `File "${name}" Exceed4MBLimit!` : undefined;
}

const useHireFiles = (place: string) =>
  useUploads({
    place,
    refusal,
    failure: (name, error) => `File "${name}" upload failed: ${reason(error, 'UploadFailed')}`,
  });

interface DeliveryFormProps {
  orderId: SkillHireRequest['id'];
  /** A step is on its way, this one or another. */
  busy: boolean;
  /**
   * The delivery itself is on its way, which marks the button as loading; `busy` alone only locks
   * the form.
   */
  isSending: boolean;
  /** Tells whether the delivery was taken. */
  onDeliver: (delivery: Delivery) => Promise<boolean>;
}

/** What the seller hands in: a text, files to look at, and the files themselves. */
export function DeliveryForm({ orderId, busy, isSending, onDeliver }: DeliveryFormProps) {
  // Both lists build on this name, as in `files in delivery of hire 831`. The id keeps orders
  // apart, and the prefixes keep the two lists apart.
  const place = `delivery of hire ${orderId}`;
  const { form, change, forget } = useWaitingForm(place, { deliveryMessage: '' });
  const { deliveryMessage } = form;
  const preview = useHireFiles(`preview in ${place}`);
  const delivery = useHireFiles(`files in ${place}`);

  async function submit(event: FormEvent) {
    event.preventDefault();
    // An empty text is not stopped here; judging it is left to `onDeliver`.
    const written = { deliveryMessage, previewFiles: preview.files, deliveryFiles: delivery.files };
    // Clearing any earlier would lose the text and the uploads whenever the delivery is not taken.
    if (!(await onDeliver(written))) return;
    forget();
    preview.clear();
    delivery.clear();
  }

  return (
    <form className="flex flex-col items-start gap-4" onSubmit={submit}>
      <FieldLabel className="w-full">
        Delivery:
        <Textarea
          rows={3}
          placeholder="Please enter delivery description..."
          value={deliveryMessage}
          readOnly={busy}
          onChange={(event) => change({ deliveryMessage: event.target.value })}
        />
      </FieldLabel>
      <div className="flex w-full flex-wrap gap-4">
        <HireFileBox title="PreviewFile(Buyer can preview directly): " uploads={preview} disabled={busy} />
        <HireFileBox
          title="Full file (visible after acceptance): "
          uploads={delivery}
          disabled={busy}
          hint="💡 For large files, recommend using cloud link"
        />
      </div>
      <Button type="submit" loading={isSending} disabled={busy || preview.busy || delivery.busy}>
        {orderSteps.deliver.label as string}
      </Button>
    </form>
  );
}

interface HireFileBoxProps {
  title: string;
  hint?: string;
  uploads: Uploads;
  disabled: boolean;
}

/**
 * `hint` is taken out because the rest is spread into `UploadBox`. The size is shown in units of
 * 1024 bytes, so the largest file reads 4096.0 KB. The sentence below repeats the rules of
 * `refusal` and has to change with them.
 */
const HireFileBox = ({ hint, ...box }: HireFileBoxProps) => (
  <UploadBox
    {...box}
    accept="image/*,.pdf,.doc,.docx,.txt"
    describe={({ name, size = 0 }) => [`📎 ${name}`, `(${(size / 1024).toFixed(1)} KB)`]}
  >
    <p className="mt-1 text-[13px] text-kv-muted">
      Supports JPG, PNG, GIF, WebP, PDF, DOC, DOCX, TXT, max 4MB per file
    </p>
    {hint && <p className="mt-1 text-[13px] text-kv-muted">{hint}</p>}
  </UploadBox>
);
