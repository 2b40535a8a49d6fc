export const base64ToBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));

export const bytesToBase64 = (bytes: Iterable<number>) =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
