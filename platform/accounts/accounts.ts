/*
 * Adds the routes by which a person gets an account or a session: registration, password reset,
 * e-mail codes and the PKCE sign-in for apps. What is pending between two requests lives in
 * memory: tickets for reset links and sign-in codes, and a map of e-mail codes. Failed checks end
 * in `refuse`, on whose not returning the lines after it rely; `done` gives the answer otherwise.
 * Registration and the exchange both end in `openSession`.
 */
import { createHash, randomBytes, randomInt } from 'node:crypto';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import { inviteCodeOf } from '../wallet/referralRecords.ts';
import { openSession } from './session.ts';

const minute = 60_000;

/** There is no mail here: what it would say stands on the console. */
const mail = (to: string, text: string) => console.info(`[platform] mail to ${to}: ${text}`);

interface Registration {
  name: string;
  email: string;
  password: string;
  confirmPassword: string;
  invite_code: string;
}

/** Records that can be taken once, until they expire. */
function createTickets<T>(now: () => number, life: number) {
  const tickets = new Map<string, { value: T; end: number }>();
  return {
    // 18 random bytes give 24 characters that need no escaping in an address.
    issue(value: T, key = randomBytes(18).toString('base64url')) {
      tickets.set(key, { value, end: now() + life });
      return key;
    },
    take(key = '') {
      const ticket = tickets.get(key);
      // Gone after the first attempt, even if that comes too late. At the exact end it no longer
      // counts: with a life of 300,000 ms it is good at 299,999.
      tickets.delete(key);
      return ticket && ticket.end > now() ? ticket.value : undefined;
    },
  };
}

/** Registration, forgotten passwords, e-mail verification and the sign-in of apps through the browser. */
export const accounts: Feature = (api, platform) => {
  const { people } = platform.store;
  const resets = createTickets<Person>(platform.now, 30 * minute);
  const signIns = createTickets<{ person: Person; redirect: string; challenge: string }>(
    platform.now,
    5 * minute,
  );
  // One code for each person id: a newer one replaces the older.
  const codes = new Map<number, string>();

  const originOf = (c: Context) => platform.origin ?? new URL(c.req.url).origin;
  const inviterOf = (code: string) => people.find((person) => inviteCodeOf(person) === code);

  api.get('/invite/verify/:code', (c) => {
    const inviter = inviterOf(c.req.param('code')) ?? refuse(404, 'Unknown invite code.');
    return done(c, { username: inviter.username });
  });

  api.post('/auth/register', async (c) => {
    const { name = '', email = '', password = '', ...rest } = await bodyOf<Registration>(c);
    if (password !== rest.confirmPassword) refuse(400, 'The passwords differ.');
    // Case does not matter: kovalo2027 passes, abcdefgh lacks a digit and kovalo1 is too short.
    if (!/^(?=.*[a-z])(?=.*\d).{8,}$/i.test(password))
      refuse(400, 'The password needs at least 8 characters, with letters and numbers.');
    const inviter = inviterOf(rest.invite_code ?? '');
    if (rest.invite_code && !inviter) refuse(400, 'Unknown invite code.');
    if (people.some((one) => one.email === email)) refuse(409, 'This email is already registered.');
    if (people.some((one) => one.username === name)) refuse(409, 'This username is taken.');
    // The id follows the highest one, which needs at least one person in the store: the maximum of
    // nothing is -Infinity.
    const person: Person = {
      id: Math.max(...people.map(({ id }) => id)) + 1,
      username: name,
      email,
      password,
      emailVerified: false,
      accountType: 'human',
      role: 'user',
      levelId: 1,
      language: c.req.header('Accept-Language')?.startsWith('zh') ? 'zh' : 'en',
      hasPreference: false,
      createdAt: new Date(platform.now()).toISOString(),
    };
    people.push(person);
    platform.standings.add(person, ['Achievement: Welcome', '成就：欢迎'], 10, 0);
    if (inviter) platform.referrals.add(inviter.id, person);
    return done(c, openSession(platform, person));
  });

  api.post('/auth/forgot-password', async (c) => {
    const { email = '' } = await bodyOf<Person>(c);
    if (!/^\S+@\S+\.\S+$/.test(email)) refuse(400, 'Invalid email.', 'EMAIL_INVALID');
    const person = people.find((one) => one.email === email);
    // An unknown address gets the same answer, only no mail.
    if (person) mail(email, `${originOf(c)}/reset-password?token=${resets.issue(person)}`);
    return done(c);
  });

  api.post('/auth/reset-password', async (c) => {
    const { token, password = '' } = await bodyOf<{ token: string; password: string }>(c);
    // Checked before the ticket is taken, or a password that is too short would use up the link.
    if (password.length < 8) refuse(400, 'The password is too short.', 'PASSWORD_INVALID');
    const person = resets.take(token) ?? refuse(400, 'This link no longer works.', 'RESET_LINK_INVALID');
    person.password = password;
    // Ends the sessions opened with the old password.
    for (const kind of ['access', 'refresh'] as const) platform.tokens.withdraw(kind, person.id);
    return done(c);
  });

  api.post('/auth/send-verification-email', (c) => {
    const { id, email, language } = platform.me(c);
    // From 0 to 999999, padded to six digits: 42 becomes 000042.
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    codes.set(id, code);
    mail(email, `your code is ${code}`);
    const message =
      language === 'zh' ? '验证码已发送，请查收邮件。' : 'We sent you a code. Check your inbox.';
    return done(c, null, { message });
  });

  api.post('/auth/verify-email', async (c) => {
    const me = platform.me(c);
    const { code } = await bodyOf<{ code: string }>(c);
    const zh = me.language === 'zh';
    // Without the test for a missing code, undefined would equal undefined for somebody who never
    // asked for one.
    if (!code || codes.get(me.id) !== code)
      refuse(400, zh ? '验证码不正确。' : "This code isn't right. Check the latest mail.");
    codes.delete(me.id);
    // Has to come before the flag is set, so that the reward is given once.
    if (!me.emailVerified) platform.standings.add(me, ['Email verified', '邮箱验证'], 10, 10);
    me.emailVerified = true;
    return done(c, null, { message: zh ? '邮箱已验证。' : 'Your email is verified.' });
  });

  api.post('/auth/pkce/authorize', async (c) => {
    const person = platform.me(c);
    const body = await bodyOf<Record<string, string>>(c);
    const { redirect_uri: redirect = '', code_challenge: challenge = '', state = '' } = body;
    // The first entry ends in one slash because the path adds the second; the whole address has to
    // match.
    if (!['kovalo:/', originOf(c)].some((app) => redirect === `${app}/auth/callback`))
      refuse(400, 'This app is unknown.');
    if (body.code_challenge_method !== 'S256' || !challenge) refuse(400, 'The request is incomplete.');
    const code = signIns.issue({ person, redirect, challenge });
    return done(c, { redirectUrl: `${redirect}?${new URLSearchParams({ code, state })}` });
  });

  api.post('/auth/pkce/exchange', async (c) => {
    const body = await bodyOf<Record<string, string>>(c);
    // Takes the code first, so a wrong verifier uses it up as well.
    const signIn = signIns.take(body.code);
    const challenge = createHash('sha256')
      .update(body.code_verifier ?? '')
      .digest('base64url');
    // The challenge is compared with the hash of the verifier; an unknown or expired code has
    // none, so it is refused here too.
    if (signIn?.challenge !== challenge || signIn.redirect !== body.redirect_uri)
      refuse(400, 'This sign-in code is no longer valid.');
    return done(c, openSession(platform, signIn.person));
  });
};
