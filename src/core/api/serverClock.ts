/** How far the server's clock is ahead of the device's, in milliseconds; nothing until an answer has told. */
let ahead: number | undefined;

/** Learns from an answer when it was written: after its request had left, and before now. */
export function hearServerTime(headers: { [name: string]: unknown }, sentAt: number) {
  const second = Date.parse(String(headers.date));
  // An answer that caches keep may have come from one, with its old date.
  if (Number.isNaN(second) || /max-age=[1-9]/.test(String(headers['cache-control']))) return;
  const [least, most] = [second - Date.now(), second + 1000 - sentAt];
  ahead = Math.min(Math.max(ahead ?? 0, least), most);
}

export const isServerTimeKnown = () => ahead !== undefined;

/**
 * The server's time in milliseconds, now or at a time of the device: whatever is compared with times of the server is
 * compared with this. Until an answer has told it, the device's own has to do.
 */
export const serverTime = (deviceTime = Date.now()) => deviceTime + (ahead ?? 0);
