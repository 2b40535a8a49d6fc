import { useEffect, useRef, useState } from 'react';
import { type UploadedFile, uploadAPI } from '../core/api/services';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { tell } from '../core/ui/dialogs/browserDialogs';

interface UploadRules {
  /** Where the files wait until they are sent, also for whoever leaves the page and comes back. */
  place: string;
  /** Why a file isn't taken; nothing for one that is. */
  refusal: (file: File) => string | undefined;
  /** One text about all refused files, after the others are there, in place of one for each. */
  refusedTogether?: (names: string[]) => string;
  /** The text of a failed upload. */
  failure: (name: string, error: unknown) => string;
}

/** Files that are uploaded as they are chosen. What they belong to is sent when nothing is `busy` any more. */
export function useUploads({ place, refusal, refusedTogether, failure }: UploadRules) {
  const { form, change, forget } = useWaitingForm(place, { files: [] as UploadedFile[] });
  const [running, setRunning] = useState(0);
  const present = useRef(false);

  useEffect(() => {
    present.current = true;
    return () => {
      present.current = false;
    };
  }, []);

  /** Whoever has left the page hears nothing more of it. */
  const say = (text: string) => present.current && tell(text);

  async function upload(file: File): Promise<UploadedFile[]> {
    try {
      const { data } = await uploadAPI.uploadFile(file);
      if (!data?.url) throw new Error('The answer names no file.');
      return [{ name: file.name, size: file.size, ...data }];
    } catch (error) {
      console.error('FileUploadFailed:', error);
      say(failure(file.name, error));
      return [];
    }
  }

  /** One after the other, in the order chosen. */
  async function add(chosen: readonly File[]) {
    const added: UploadedFile[] = [];
    const refused: string[] = [];
    setRunning((count) => count + 1);
    for (const file of chosen) {
      const why = refusal(file);
      if (!why) added.push(...(await upload(file)));
      else if (refusedTogether) refused.push(file.name);
      else say(why);
    }
    if (added.length > 0) change(({ files }) => ({ files: [...files, ...added] }));
    setRunning((count) => count - 1);
    if (refusedTogether && refused.length > 0) say(refusedTogether(refused));
  }

  return {
    files: form.files,
    busy: running > 0,
    add,
    remove: (file: UploadedFile) =>
      change(({ files }) => ({ files: files.filter(({ url }) => url !== file.url) })),
    clear: forget,
  };
}

export type Uploads = ReturnType<typeof useUploads>;
