import type { QueryKey } from '@tanstack/react-query';
import { type ReactNode, useEffect, useRef } from 'react';
import { useWaitingForm } from '../../session/useWaitingForm';
import { Button } from '../controls/Button';
import { Textarea } from '../controls/fields';
import { useAction } from '../controls/useAction';

interface ReplyBoxProps {
  /** Where the text waits until it is sent, also for whoever leaves the page and comes back. */
  place: string;
  /** Stands above the field: whom the reply is for. */
  title?: ReactNode;
  placeholder: string;
  /** What stands in the field at first. */
  first?: string;
  rows?: number;
  /** Whether the user may send at all. A "no" leaves the text where it is. */
  may?: () => boolean;
  /** Sends the text as it was typed. The field keeps it until that has succeeded. */
  send: (text: string) => Promise<unknown>;
  failure: string | ((error: unknown) => string);
  /** Without it, the text of a failure stands below the field. */
  report?: (text: string) => void;
  /** The records in which the text will stand. */
  reloads?: QueryKey[];
  /** The texts of the button, at rest and at work. */
  submit: string;
  submitting?: string;
  cancel?: string;
  /** After the sending, and for "Cancel". */
  onClose?: () => void;
}

/** A field for a comment or a reply, with what sends it. */
export function ReplyBox({
  place,
  title,
  placeholder,
  first = '',
  rows = 3,
  may = () => true,
  send,
  failure,
  report,
  reloads,
  submit,
  submitting = submit,
  cancel,
  onClose,
}: ReplyBoxProps) {
  const field = useRef<HTMLTextAreaElement>(null);
  const { form, change, forget } = useWaitingForm(place, { text: first });
  const { text } = form;
  const { run, busy, error } = useAction(
    async (text: string) => {
      await send(text);
      forget();
    },
    {
      failure,
      report,
      reloads,
      done: onClose,
    },
  );

  function cancelReply() {
    forget();
    onClose?.();
  }

  // The browser would write before the first text.
  useEffect(() => field.current?.setSelectionRange(first.length, first.length), [first]);

  return (
    <div className="flex w-full flex-col items-start gap-2.5">
      {title && <p className="text-[13px] text-kv-muted">{title}</p>}
      <Textarea
        ref={field}
        autoFocus={Boolean(onClose)}
        aria-label={placeholder}
        placeholder={placeholder}
        rows={rows}
        value={text}
        readOnly={busy}
        onChange={(event) => change({ text: event.target.value })}
      />
      {error && (
        <p role="alert" className="text-[13px] text-kv-err">
          {error}
        </p>
      )}
      <div className="flex flex-wrap gap-2">
        <Button size="sm" loading={busy} disabled={busy || !text.trim()} onClick={() => may() && run(text)}>
          {busy ? submitting : submit}
        </Button>
        {cancel && (
          <Button size="sm" variant="secondary" disabled={busy} onClick={cancelReply}>
            {cancel}
          </Button>
        )}
      </div>
    </div>
  );
}
