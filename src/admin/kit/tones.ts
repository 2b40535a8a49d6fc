/** The colours of figures. */
export const tones = {
  ink: 'text-kv-ink',
  ok: 'text-kv-ok',
  warn: 'text-kv-warn',
  error: 'text-kv-err',
  info: 'text-kv-info',
  accent: 'text-kv-accent',
};

/**
 * Derived from the keys, so a colour added above belongs to it.
 */
export type Tone = keyof typeof tones;
