import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { WaitingForm } from '../../core/session/useWaitingForm';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import type { TextDraft } from './documentChanges';
import { useTakesFiles } from './documents';
import { FileForm } from './FileForm';
import { TextForm } from './TextForm';
import { useDocumentUpload } from './useDocumentUpload';

interface AddDocumentProps {
  /** The text that is added where no files are taken. */
  text: WaitingForm<TextDraft>;
  /** While its form is closed, an upload goes on. */
  isOpen: boolean;
  onClose: () => void;
}

/** Adds a document to the knowledge base: a file, or a text where no files are taken. */
export function AddDocument({ text, isOpen, onClose }: AddDocumentProps) {
  const t = useChatText();
  const takesFiles = useTakesFiles(useOpenChat().channel.teamId).data;
  const upload = useDocumentUpload(onClose);
  useLeaveGuard(upload.busy);

  if (!isOpen) return null;
  if (takesFiles === undefined) {
    return <LoadingLine>{t('Checking upload capability...', '检查上传能力...')}</LoadingLine>;
  }
  if (takesFiles) {
    return (
      <FileForm
        upload={upload}
        onClose={() => {
          upload.clear();
          onClose();
        }}
      />
    );
  }
  return <TextForm text={text} onClose={onClose} />;
}
