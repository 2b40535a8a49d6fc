/*
 * Takes a picture from the file input through checks, cropping and saving. A picked file that
 * passes becomes the image in state, and that image being set is what mounts the crop dialog. The
 * dialog returns a selection, which is cut from the same image and given to the caller's save
 * function.
 */
import { Camera } from 'lucide-react';
import { type ChangeEvent, type ReactNode, useRef, useState } from 'react';
import { logFailure } from '../../core/api/logFailure';
import { readPicture } from '../../core/fileUrl';
import { useText } from '../../core/session/language';
import { IconButton } from '../../core/ui/controls/Button';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { AvatarCropDialog } from './AvatarCropDialog';
import { avatarLimit, cutAvatar, type Selection } from './avatar';

/** Puts a camera on the user's picture: it picks a new one, cuts a square from it and saves it. */
export function AvatarPicker({
  onSave,
  children,
}: {
  onSave: (avatar: string) => Promise<void>;
  children: ReactNode;
}) {
  const t = useText();
  const picker = useRef<HTMLInputElement>(null);
  const [image, setImage] = useState<HTMLImageElement | null>(null);
  const notAnImage = t('Please choose an image file.', '请选择图片文件。');

  async function pick({ target }: ChangeEvent<HTMLInputElement>) {
    const file = target.files?.[0];
    // Clearing the input lets the same file be picked again, since the browser fires no change
    // event for an unchanged value. The file is read out first because clearing also empties the
    // list.
    target.value = '';
    if (!file) return;
    // The accept attribute only steers the file chooser, so the type is checked here too.
    if (!file.type.startsWith('image/')) return notify(notAnImage, 'error');
    // A file of exactly avatarLimit bytes passes. The message spells the limit out, so the two
    // have to change together.
    if (file.size > avatarLimit)
      return notify(t('The image must be 5 MB or smaller.', '图片不能超过 5MB。'), 'error');
    // The type comes from the file's label, not its content. A file that cannot be read as a
    // picture fails here and gets the same message.
    try {
      setImage(await readPicture(file));
    } catch {
      notify(notAnImage, 'error');
    }
  }

  // The function is async so that an exception from cutAvatar also arrives as a rejected promise,
  // like a failed save.
  const upload = useAction(
    async (picture: HTMLImageElement, selection: Selection) =>
      onSave(cutAvatar(picture, selection)).catch(logFailure('UploadAvatarFailed:')),
    {
      failure: t('Avatar upload failed.', '头像上传失败。'),
      report: notify,
      success: t('Avatar updated.', '头像已更新。'),
      done: () => setImage(null),
    },
  );

  return (
    <div className="relative">
      {children}
      {upload.busy && (
        <span className="absolute inset-0 flex items-center justify-center rounded-full bg-white/70">
          <LoadingSpinner />
        </span>
      )}
      <IconButton
        label={t('Change avatar', '更换头像')}
        variant="outline"
        size={40}
        disabled={upload.busy}
        onClick={() => picker.current?.click()}
        className="absolute -right-1 -bottom-1 shadow-kv-float"
      >
        <Camera aria-hidden="true" className="size-[18px]" />
      </IconButton>
      <input ref={picker} type="file" accept="image/*" hidden onChange={pick} />
      {image && (
        <AvatarCropDialog
          image={image}
          uploading={upload.busy}
          onCancel={() => setImage(null)}
          onUpload={(selection) => upload.run(image, selection)}
        />
      )}
    </div>
  );
}
