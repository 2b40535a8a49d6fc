import { reason } from '../../core/api/errors';
import '../../core/native/bridges';
import { base64ToBytes } from '../../core/base64';

/** Takes a photo with the camera of the mobile shell; false when there is none, and the browser has to ask. */
export function takeNativePhoto(onPhoto: (photo: File) => void): boolean {
  const bridge = window.KovaloNative;
  if (!bridge?.capturePhoto) return false;
  window.__onKovaloNativePhoto = (base64, fileName) => {
    if (!base64) return;
    try {
      onPhoto(
        new File([base64ToBytes(base64)], fileName || `photo_${Date.now()}.jpg`, { type: 'image/jpeg' }),
      );
    } catch (error) {
      console.warn('[MediaComposer] native photo decode failed:', reason(error, String(error)));
    }
  };
  try {
    bridge.capturePhoto();
    return true;
  } catch {
    return false;
  }
}
