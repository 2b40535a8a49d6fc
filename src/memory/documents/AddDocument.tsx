import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { useLeaveGuard } from '../../core/ui/leaveGuards';
import { useDraft } from '../useDraft';
import type { TextDraft } from './documentChanges';
import { useTakesFiles } from './documents';
import { FileForm } from './FileForm';
import { TextForm } from './TextForm';
import { useDocumentUpload } from './useDocumentUpload';

const emptyDraft: TextDraft = { title: '', content: '', description: '' };

interface AddDocumentProps {
  /** While its form is closed, an upload goes on and a text stays as it was written. */
  isOpen: boolean;
  onClose: () => void;
}

/** Adds a document to the knowledge base: a file, or a text where no files are taken. */
export function AddDocument({ isOpen, onClose }: AddDocumentProps) {
  const t = useChatText();
  const takesFiles = useTakesFiles(useOpenChat().channel.teamId).data;
  const [draft, writeDraft, forgetDraft] = useDraft('document', emptyDraft);
  const upload = useDocumentUpload(onClose);
  useLeaveGuard(() => !upload.busy);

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
  return (
    <TextForm
      draft={draft}
      onChange={(change) => writeDraft((written) => ({ ...written, ...change }))}
      onAdded={() => {
        forgetDraft();
        onClose();
      }}
      onClose={onClose}
    />
  );
}
