import { reason } from '../../core/api/errors';
import '../../core/native/bridges';

/** Takes a photo with the camera of the mobile shell; false when there is none, and the browser has to ask. */
export function takeNativePhoto(onPhoto: (photo: File) => void): boolean {
  const bridge = window.KovaloNative;
  if (!bridge?.capturePhoto) return false;
  window.__onKovaloNativePhoto = (base64, fileName) => {
    if (!base64) return;
    try {
      const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
      onPhoto(new File([bytes], fileName || `photo_${Date.now()}.jpg`, { type: 'image/jpeg' }));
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
