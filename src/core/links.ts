/** The target that a link from outside may have, or none. */
export function safeLinkHref(value: unknown): string | undefined {
  const target = String(value ?? '').trim();
  if (/^[/#]/.test(target)) return target;
  const protocol = URL.canParse(target) ? new URL(target).protocol : '';
  return ['http:', 'https:', 'mailto:'].includes(protocol) ? target : undefined;
}

/** The address of a page that the browser may be sent to: http and https lead there, nothing else does. */
export function webAddress(value: unknown): string | undefined {
  const href = safeLinkHref(value);
  return /^https?:/i.test(href ?? '') ? href : undefined;
}
