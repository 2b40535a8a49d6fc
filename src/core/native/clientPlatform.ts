import { nativeApiBase } from '../../config';
import './bridges';

const userAgents: [pattern: RegExp, platform: string][] = [
  [/android/i, 'android'],
  [/iphone|ipad|ipod/i, 'ios'],
  [/windows/i, 'windows'],
  [/macintosh|mac os x/i, 'macos'],
];

/** What the mobile container calls itself. */
function containerPlatform() {
  try {
    return window.KovaloPlugins?.getPlatform?.();
  } catch {
    return undefined;
  }
}

/** The name of the client: a shell's own word, else what the browser says of itself. */
export function detectClientPlatform(): string {
  if (typeof window === 'undefined') return 'web';
  if (window.kovaloDesktop?.platform) return window.kovaloDesktop.platform;
  const mobile = containerPlatform();
  if (mobile && mobile !== 'web') return mobile;
  return userAgents.find(([pattern]) => pattern.test(navigator.userAgent ?? ''))?.[1] ?? 'web';
}

const serverPath = /^\/(api$|(api|uploads|downloads|voice-samples)\/)/;

/** The full address of something that the server serves; any other value comes back unchanged. */
export function toNativeApiUrl<T>(address: T): T | string {
  return typeof address === 'string' && serverPath.test(address) ? nativeApiBase + address : address;
}
