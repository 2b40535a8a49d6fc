const soon = 3 * 86_400_000;

/** How a paid period stands: over, nearly over, or going on. */
export function validityOf(endsAt: string, now: number): 'expired' | 'soon' | 'valid' {
  const left = Date.parse(endsAt) - now;
  if (left <= 0) return 'expired';
  return left <= soon ? 'soon' : 'valid';
}
