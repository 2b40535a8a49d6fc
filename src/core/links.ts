function readAddress(text: string, base?: string) {
  try {
    return new URL(text, base);
  } catch {
    return undefined;
  }
}

/** The target that a link from outside may have, or none. */
export function safeLinkHref(value: unknown): string | undefined {
  const target = String(value ?? '').trim();
  if (/^[/#]/.test(target)) return target;
  const protocol = readAddress(target)?.protocol ?? '';
  return ['http:', 'https:', 'mailto:'].includes(protocol) ? target : undefined;
}

/** The address of a page that the browser may be sent to: http and https lead there, nothing else does. */
export function webAddress(value: unknown): string | undefined {
  const href = safeLinkHref(value);
  return /^https?:/i.test(href ?? '') ? href : undefined;
}

/** Where an address from outside leads. `isInside`: the program has it, so no page has to load. */
export function destination(value: unknown, origin = window.location.origin) {
  const target = String(value ?? '').trim();
  const url = target ? readAddress(target, origin) : undefined;
  if (!url || !['http:', 'https:'].includes(url.protocol)) return undefined;
  if (url.origin !== origin) return { address: url.href, isInside: false };
  return { address: url.pathname + url.search + url.hash, isInside: true };
}

/** Opens the reader's mail application with a message that is only to be sent. */
export const mailDraft = (to: string, subject: string, text: string) =>
  `mailto:${to}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(text)}`;
