/*
 * Fetches a file with the caller's `load` and saves it under `name`; `useAction` runs it and hands
 * a failure's text to `notify`.
 */
import { useState } from 'react';
import { statusOf } from '../../../core/api/errors';
import { saveFile } from '../../../core/ui/controls/saveAs';
import { useAction } from '../../../core/ui/controls/useAction';
import { notify } from '../../../core/ui/dialogs/notify';
import { useChatText } from '../openChat';

/** A button that gets a file from the server and saves it. */
export function useDownload(load: () => Promise<Blob>, name: string, onFailure?: (error: unknown) => void) {
  const t = useChatText();
  const [expired, setExpired] = useState(false);
  const { run, busy } = useAction(async () => saveFile(await load(), name), {
    failure(error) {
      // A 410 doesn't reach `onFailure`: the caller sees it in `expired`, which nothing here sets
      // back.
      if (statusOf(error) === 410) {
        setExpired(true);
        return t('File expired', '文件已过期');
      }
      onFailure?.(error);
      return t('Download failed', '下载失败');
    },
    report: notify,
  });
  return { download: () => void run(), busy, expired };
}
