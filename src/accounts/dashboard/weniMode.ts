export type WeniMode = 'pc' | 'plugin';

interface Situation {
  /** Whether AI computers can be had; unknown at first. */
  available: boolean | undefined;
  pluginAllowed: boolean;
  /** The version that the address asks for. */
  wanted: string | null;
  /** How many the user has of each version; unknown at first. */
  counts: Record<WeniMode, number | undefined>;
}

const isWeniMode = (mode: string | null): mode is WeniMode => mode === 'pc' || mode === 'plugin';

/** The version of Weni to show; nothing as long as that can't be told. */
export function chooseWeniMode({
  available,
  pluginAllowed,
  wanted,
  counts,
}: Situation): WeniMode | undefined {
  if (!pluginAllowed) return available === undefined ? undefined : 'pc';
  if (available === false) return 'plugin';
  if (available === undefined) return undefined;
  if (isWeniMode(wanted)) return wanted;
  if (counts.pc === undefined || counts.plugin === undefined) return undefined;
  return counts.pc === 0 && counts.plugin > 0 ? 'plugin' : 'pc';
}
