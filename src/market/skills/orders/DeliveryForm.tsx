import { type FormEvent, useState } from 'react';
import { reason } from '../../../core/api/errors';
import { Button } from '../../../core/ui/Button';
import { FieldLabel, Textarea } from '../../../core/ui/fields';
import { UploadBox } from '../../UploadBox';
import { type Uploads, useUploads } from '../../useUploads';
import { type Delivery, orderSteps } from './orderSteps';

/** Four MiB. */
const LARGEST = 4_194_304;

const types = [
  ...['image/jpeg', 'image/png', 'image/gif', 'image/webp'],
  ...['application/pdf', 'application/msword', 'text/plain'],
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
];

function refusal({ name, type, size }: File) {
  if (!types.includes(type)) return `File "${name}" type not allowed. Supported: image/doc!`;
  return size > LARGEST ? `File "${name}" Exceed4MBLimit!` : undefined;
}

const useHireFiles = () =>
  useUploads({
    refusal,
    failure: (name, error) => `File "${name}" upload failed: ${reason(error, 'UploadFailed')}`,
  });

interface DeliveryFormProps {
  /** A step is on its way, this one or another. */
  busy: boolean;
  isSending: boolean;
  /** Tells whether the delivery was taken. */
  onDeliver: (delivery: Delivery) => Promise<boolean>;
}

/** What the seller hands in: a text, files to look at, and the files themselves. */
export function DeliveryForm({ busy, isSending, onDeliver }: DeliveryFormProps) {
  const [deliveryMessage, setMessage] = useState('');
  const preview = useHireFiles();
  const delivery = useHireFiles();

  async function submit(event: FormEvent) {
    event.preventDefault();
    const written = { deliveryMessage, previewFiles: preview.files, deliveryFiles: delivery.files };
    if (!(await onDeliver(written))) return;
    setMessage('');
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
          onChange={(event) => setMessage(event.target.value)}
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
