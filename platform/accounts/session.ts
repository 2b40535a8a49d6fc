/*
 * These routes sign people in and out, renew their sessions, and show or change what belongs to
 * the signed-in person. A sign-in checks the credentials against the store and answers with the
 * account and a pair of tokens; renewing trades a refresh token for a new pair. The later routes
 * find the person through platform.me, and preference changes are written straight onto that
 * record.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature, PlatformContext } from '../context.ts';
import type { Person } from '../store.ts';

/** The account as its owner sees it. */
export const accountOf = ({ password, language, hasPreference, ...account }: Person) => account;

/** What a sign-in gives, whichever way it came about. */
export const openSession = ({ tokens }: PlatformContext, person: Person) => ({
  user: accountOf(person),
  ...tokens.issuePair('access', person.id),
});

/** Signing in and out, renewing, the own record and the language. */
export const session: Feature = (api, platform) => {
  const { store, tokens } = platform;

  api.post('/auth/login', async (c) => {
    const { email, password } = await bodyOf<Person>(c);
    const person = store.people.find((one) => one.email === email && one.password === password);
    // An unknown e-mail, a wrong password and a deleted account get the same answer. The
    // suspension is checked afterwards, so only somebody with the right password hears of it.
    if (!person || person.isDeleted) refuse(401, 'Wrong e-mail or password.');
    platform.suspensions.refuse(person);
    return done(c, openSession(platform, person));
  });

  api.post('/auth/refresh-token', async (c) => {
    const { refreshToken } = await bodyOf<{ refreshToken: string }>(c);
    const id = tokens.read('refresh', refreshToken);
    const isKnown = store.people.some((person) => person.id === id && !person.isDeleted);
    // A readable token is not enough: the person may have been deleted or suspended since it was
    // issued, so both are looked up again at each renewal.
    if (id === undefined || !isKnown || platform.suspensions.of(id))
      refuse(401, 'Your session has ended.', 'REFRESH_TOKEN_INVALID');
    return done(c, tokens.issuePair('access', id, refreshToken));
  });

  api.post('/auth/logout', (c) => {
    const token = platform.bearer(c);
    // The suspended, too, may leave.
    if (tokens.read('access', token) === undefined) refuse(401, 'Your session has expired.', 'TOKEN_EXPIRED');
    // Works on the token and not on a person, which is why this route reads the bearer itself.
    tokens.endSignIn(token);
    return done(c);
  });

  api.get('/auth/profile', (c) => {
    const me = platform.me(c);
    const agentProfile =
      me.accountType === 'agent' ? { status: platform.agentAccounts.accountOf(me).status } : undefined;
    return done(c, { user: accountOf(me), agentProfile });
  });

  api.get('/kovalo/preferences', (c) => {
    const { language, hasPreference } = platform.me(c);
    return done(c, { language, hasPreference });
  });

  api.patch('/kovalo/preferences', async (c) => {
    const me = platform.me(c);
    const { language } = await bodyOf<Person>(c);
    if (language !== 'en' && language !== 'zh') refuse(400, 'Unknown language.');
    Object.assign(me, { language, hasPreference: true });
    return done(c, { language, hasPreference: true });
  });
};
