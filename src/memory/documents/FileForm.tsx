/*
 * Lets the user pick a file, sends it through the upload it is given and shows the progress or the
 * error. The chosen file is kept here, while the state of the upload comes from the caller and so
 * outlives this form when it is closed. DocumentForm supplies the frame and calls submit.
 */
import { FileUp } from 'lucide-react';
import { useContext, useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { FilePicker } from '../../core/ui/controls/FilePicker';
import { LeavingContext, useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { PercentBar } from '../../core/ui/controls/PercentBar';
import { DocumentForm } from './DocumentForm';
import type { UploadProgress } from './documentUpload';
import { knowledgeLabel } from './documentWords';
import type { DocumentUpload } from './useDocumentUpload';

interface FileFormProps {
  upload: DocumentUpload;
  onClose: () => void;
}

/** Adds a file to the knowledge base and shows how far it has come. */
export function FileForm({ upload, onClose }: FileFormProps) {
  const t = useChatText();
  // Stays set until an upload succeeds, and the picker shows its name and size instead of the
  // prompt: 1572864 bytes read as "1.50 MB".
  const [file, setFile] = useState<File>();
  const { busy, error, progress } = upload;
  // Who may not leave an upload alone doesn't lose sight of it either.
  const isHeld = useContext(LeavingContext) !== null && busy;
  // A file that was chosen but not yet sent is guarded too.
  useLeaveGuard(!!file);

  async function submit() {
    // The file is dropped only when run reports success. After a refusal it remains chosen, so
    // that the same file can be sent again.
    if (file && (await upload.run(file))) setFile(undefined);
  }
  function choose(chosen: File) {
    // Clears the error and progress of the file before, which would otherwise stand beside the new
    // name.
    upload.clear();
    setFile(chosen);
  }
  return (
    <DocumentForm
      busy={busy}
      isReady={!!file}
      isClosable={!isHeld}
      onSubmit={submit}
      onClose={onClose}
      hint={t('25 MB raw, 500 pages PDF, CSV 10K rows', '25MB 原始文件, 500 页 PDF, CSV 10K 行')}
    >
      <FilePicker
        autoFocus
        accept=".pdf,.docx,.txt,.md,.csv"
        onPick={choose}
        className="flex min-h-20 items-center justify-center gap-2.5 rounded-2xl border border-kv-line border-dashed bg-white px-4 py-3 text-sm text-kv-body hover:border-kv-faint"
      >
        <FileUp aria-hidden="true" className="size-5 shrink-0 text-kv-muted" />
        <span className="min-w-0 wrap-anywhere">
          {file
            ? `${file.name} · ${(file.size / 1024 / 1024).toFixed(2)} MB`
            : t(
                'Select file (PDF / DOCX / TXT / MD / CSV, max 25 MB)',
                '选择文件 (PDF / DOCX / TXT / MD / CSV, 最大 25MB)',
              )}
        </span>
      </FilePicker>
      {progress && <Progress progress={progress} />}
      {error && <Notice>{error}</Notice>}
    </DocumentForm>
  );
}

/**
 * One label serves both the bar and the line beneath it. A missing status becomes an empty string
 * before it is looked up, and an error code is put into words by the same function as the status.
 */
function Progress({
  progress: { percent, status = '', receipt_id, error_code },
}: {
  progress: UploadProgress;
}) {
  const t = useChatText();
  const stage = t(...knowledgeLabel(status));
  return (
    <div role="status" className="flex flex-col gap-1.5 text-[13px]">
      <PercentBar percent={percent} label={stage} />
      <p className="text-kv-muted">
        {stage} {receipt_id && `#${receipt_id}`}
      </p>
      {error_code && <p className="text-kv-err">{t(...knowledgeLabel(error_code))}</p>}
    </div>
  );
}
