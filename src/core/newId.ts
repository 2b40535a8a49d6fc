/** A name that nothing else has. A page without HTTPS has no `randomUUID`. */
export const newId = (kind: string): string =>
  crypto.randomUUID?.() ?? `${kind}_${Date.now()}_${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`;
