/*
 * Lets the user place a square on a picture and hands the result to the caller, which does the
 * cutting and uploading. Two selections are held: the one being drawn, which follows each
 * movement, and the last completed one, which is what gets uploaded. While the upload runs, the
 * cropper and both buttons are disabled.
 */
import { useState } from 'react';
import ReactCrop from 'react-image-crop';
import 'react-image-crop/dist/ReactCrop.css';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { firstSelection, type Selection } from './avatar';

interface AvatarCropDialogProps {
  image: HTMLImageElement;
  uploading: boolean;
  onCancel: () => void;
  onUpload: (selection: Selection) => void;
}

/**
 * The function given to useState computes the first selection once, at mount. A different image in
 * the same mounted dialog would keep the old square.
 */
export function AvatarCropDialog({ image, uploading, onCancel, onUpload }: AvatarCropDialogProps) {
  const t = useText();
  // The cropper gets its selection from the start: one that comes later counts as the user's own.
  const [crop, setCrop] = useState(() => firstSelection(image));
  // Null until the cropper reports a completed selection, and the upload button waits for that.
  // Both forms are kept, pixels as size and percentages as part, while the drawn square uses
  // percentages alone.
  const [chosen, setChosen] = useState<Selection | null>(null);
  return (
    <Modal
      title={t('Crop avatar', '裁剪头像')}
      size="sm"
      dismiss="escape"
      busy={uploading}
      onClose={onCancel}
    >
      <p className="mb-4 text-sm text-kv-muted">
        {t('Drag the square to the part you want to keep.', '拖动方框，选择要保留的部分。')}
      </p>
      <div className="flex justify-center rounded-2xl bg-kv-soft">
        <ReactCrop
          crop={crop}
          aspect={1}
          minWidth={32}
          minHeight={32}
          keepSelection
          disabled={uploading}
          onChange={(_, part) => setCrop(part)}
          onComplete={(size, part) => setChosen({ size, part })}
        >
          {/* biome-ignore lint/a11y/noRedundantAlt: it tells the picture from the selection on it */}
          <img src={image.src} alt="Crop image" className="max-h-[400px] max-w-full" />
        </ReactCrop>
      </div>
      <DialogActions>
        <Button variant="secondary" disabled={uploading} onClick={onCancel}>
          {t('Cancel', '取消')}
        </Button>
        <Button
          disabled={uploading || !chosen}
          loading={uploading}
          onClick={() => chosen && onUpload(chosen)}
        >
          {uploading ? t('Uploading…', '上传中…') : t('Upload', '确认上传')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
