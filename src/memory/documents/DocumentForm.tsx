/*
 * Frames the inputs for a new document with a heading, a close button, a hint and a submit button.
 * It keeps no state of its own: the caller says whether it is busy, ready and closable, and
 * receives the submit once the form is ready.
 */
import { X } from 'lucide-react';
import type { FormEvent, ReactNode } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';

interface DocumentFormProps {
  busy: boolean;
  /** There is something to send. */
  isReady: boolean;
  /**
   * Separate from busy, because an upload may go on while its form is closed. The close button
   * therefore stands outside the fieldset that busy disables.
   */
  isClosable: boolean;
  onSubmit: () => void;
  onClose: () => void;
  /** Stands opposite the button. */
  hint: ReactNode;
  children: ReactNode;
}

/** The form that adds a document, whether a file or a text. */
export function DocumentForm({
  busy,
  isReady,
  isClosable,
  onSubmit,
  onClose,
  hint,
  children,
}: DocumentFormProps) {
  const t = useChatText();
  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a new page.
    event.preventDefault();
    if (isReady) onSubmit();
  }
  return (
    <Card as="form" tone="soft" onSubmit={submit} className="flex flex-col gap-3 p-4 sm:p-5">
      <div className="flex items-center justify-between gap-4">
        <h5 className="font-semibold">{t('Upload document', '上传文档')}</h5>
        <IconButton label={t('Close', '关闭')} size={36} disabled={!isClosable} onClick={onClose}>
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      </div>
      <fieldset disabled={busy} className="flex min-w-0 flex-col gap-3">
        {children}
      </fieldset>
      <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
        <p className="text-[13px] text-kv-muted tabular-nums">{hint}</p>
        <Button type="submit" size="sm" loading={busy} disabled={busy || !isReady} className="ml-auto">
          {busy ? t('Uploading...', '上传中...') : t('Upload', '上传')}
        </Button>
      </div>
    </Card>
  );
}
