export type TokenKind = 'access' | 'refresh' | 'operator' | 'operator-refresh';

const minute = 60_000;
const life: Record<TokenKind, number> = {
  access: 15 * minute,
  refresh: 30 * 24 * 60 * minute,
  operator: 15 * minute,
  'operator-refresh': 24 * 60 * minute,
};

/**
 * Tokens that name their person and their end, so that a restart of the stand-in signs nobody out.
 * Nothing about them is secret: this platform exists on developers' machines only.
 */
export function createTokens(now: () => number) {
  let latest = 0;
  const withdrawn = new Map<TokenKind, number>();

  /** The time, never the same twice. */
  const stamp = () => {
    latest = Math.max(latest + 1, now());
    return latest;
  };

  return {
    issue(kind: TokenKind, id: number) {
      const issued = stamp();
      return [kind, id, issued, issued + life[kind]].join('.');
    },

    /** The id that a valid token of this kind names, or nothing. */
    read(kind: TokenKind, token: string | undefined) {
      const [tokenKind, id, issued, end] = token?.split('.') ?? [];
      const valid = tokenKind === kind && Number(end) > now() && Number(issued) > (withdrawn.get(kind) ?? 0);
      return valid ? Number(id) : undefined;
    },

    /** Refuses every token of this kind that was issued before now. */
    withdraw(kind: TokenKind) {
      withdrawn.set(kind, stamp());
    },
  };
}
