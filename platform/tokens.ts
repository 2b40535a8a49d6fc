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
  const withdrawn = new Map<string, number>();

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
      const refusedUntil = Math.max(withdrawn.get(kind) ?? 0, withdrawn.get(`${kind} ${id}`) ?? 0);
      const valid = tokenKind === kind && Number(end) > now() && Number(issued) > refusedUntil;
      return valid ? Number(id) : undefined;
    },

    /** Refuses every token of this kind, or those of one person, that was issued before now. */
    withdraw(kind: TokenKind, id?: number) {
      withdrawn.set(id === undefined ? kind : `${kind} ${id}`, stamp());
    },
  };
}
