type TokenKind = 'access' | 'refresh' | 'operator' | 'operator-refresh';

const minute = 60_000;
const life: Record<TokenKind, number> = {
  access: 15 * minute,
  refresh: 30 * 24 * 60 * minute,
  operator: 15 * minute,
  'operator-refresh': 24 * 60 * minute,
};

const renewedBy = { access: 'refresh', operator: 'operator-refresh' } as const;

/**
 * Tokens that name their person and their end, so that a restart of the stand-in signs nobody out.
 * Nothing about them is secret: this platform exists on developers' machines only.
 */
export function createTokens(now: () => number) {
  let latest = 0;
  const withdrawn = new Map<string, number>();
  const endedSignIns = new Set<string | undefined>();

  /** The time, never the same twice. */
  const stamp = () => {
    latest = Math.max(latest + 1, now());
    return latest;
  };

  function issue(kind: TokenKind, id: number, signIn?: string) {
    const issued = stamp();
    return [kind, id, issued, issued + life[kind], signIn ?? issued].join('.');
  }

  const signInOf = (token: string | undefined) => token?.split('.')[4];

  return {
    issue,

    /** Both tokens of a sign-in: of a new one, or of that to which a former token belongs. */
    issuePair(kind: keyof typeof renewedBy, id: number, former?: string) {
      const accessToken = issue(kind, id, signInOf(former));
      return { accessToken, refreshToken: issue(renewedBy[kind], id, signInOf(accessToken)) };
    },

    /** Renews nothing any more for the sign-in to which a token belongs. */
    endSignIn(token: string | undefined) {
      endedSignIns.add(signInOf(token));
    },

    /** The id that a valid token of this kind names, or nothing. */
    read(kind: TokenKind, token: string | undefined) {
      const [tokenKind, id, issued, end] = token?.split('.') ?? [];
      const refusedUntil = Math.max(withdrawn.get(kind) ?? 0, withdrawn.get(`${kind} ${id}`) ?? 0);
      const valid = tokenKind === kind && Number(end) > now() && Number(issued) > refusedUntil;
      const isOver = kind.endsWith('refresh') && endedSignIns.has(signInOf(token));
      return valid && !isOver ? Number(id) : undefined;
    },

    /** Refuses every token of this kind, or those of one person, that was issued before now. */
    withdraw(kind: TokenKind, id?: number) {
      withdrawn.set(id === undefined ? kind : `${kind} ${id}`, stamp());
    },
  };
}
