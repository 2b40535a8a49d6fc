/*
 * Runs an upload for the open space and keeps its progress for display. uploadDocument reports
 * into the progress state; a failure wipes it and leaves an error text, while a finished upload
 * stays visible for eight seconds.
 */
import { useEffect, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useAction } from '../../core/ui/controls/useAction';
import { documentsKey } from './documents';
import { type UploadProgress, uploadDocument, uploadFailure } from './documentUpload';
import { knowledgeLabel } from './documentWords';

const SHOWN_AFTERWARDS_MS = 8000;

/** The upload of a file, which goes on while its form is closed. */
export function useDocumentUpload(onTaken: () => void) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const [progress, setProgress] = useState<UploadProgress>();
  const { busy, error, clearError, run } = useAction(
    (file: File) =>
      uploadDocument(teamId, file, setProgress).catch((cause) => {
        // Without this a failed upload would leave its last percentage standing beside the error;
        // the cause is thrown again so that useAction still sees the failure.
        setProgress(undefined);
        throw cause;
      }),
    {
      failure: (cause) => t(...knowledgeLabel(uploadFailure(cause))),
      reloads: [documentsKey(teamId)],
      // An upload can end without an error and yet not be taken, for instance when it was
      // rejected; onTaken isn't called then.
      done: (isTaken) => isTaken && onTaken(),
    },
  );

  useEffect(() => {
    // The countdown starts once the upload is over. If a new one begins within the eight seconds,
    // the cleanup stops the old timer, which would otherwise wipe the new progress.
    if (busy || !progress) return;
    const timer = setTimeout(() => setProgress(undefined), SHOWN_AFTERWARDS_MS);
    return () => clearTimeout(timer);
  }, [busy, progress]);

  return {
    run,
    busy,
    error,
    progress,
    /** Nothing of an earlier upload is left to see. */
    clear() {
      clearError();
      if (!busy) setProgress(undefined);
    },
  };
}

export type DocumentUpload = ReturnType<typeof useDocumentUpload>;
