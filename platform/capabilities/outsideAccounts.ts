/*
 * Connects outside accounts to a space, mostly by a consent flow of three steps. The start route
 * stores a request under a random state and returns the address of a page, the page is shown by
 * that state, and the answer uses the request up and saves the account. Targets ending in "_email"
 * are handed to connectMailbox; the others land in the map of accounts kept here for each space.
 * The iCloud calendar can also be saved directly with a sealed password.
 */
import { randomUUID } from 'node:crypto';
import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Space } from '../store.ts';
import { consentPage, returnPage } from './consentPages.ts';
import type { Desk } from './desk.ts';
import type { MailOptions } from './mailbox.ts';

interface Account {
  accountLabel: string;
  savedAt: number;
  /**
   * Present for the calendar saved with a sealed password; accounts made by consent have none.
   */
  password?: { envelope: string; keyFingerprint: string };
}

interface Request {
  space: Space;
  target: string;
  options: Partial<MailOptions>;
}

const calendar = 'icloud_calendar';

/** Calendars, drives and services that the assistant reaches by itself. Nobody has set up Dropbox yet. */
export function outsideAccounts(
  api: Hono,
  desk: Desk,
  connectMailbox: (space: Space, provider: string, options: MailOptions) => void,
) {
  const { now } = desk.platform;
  const spaces = new Map<number, Map<string, Account>>();
  // Stores the new map when a space has none yet, so that what callers set on the result is kept.
  const accountsOf = ({ id }: Space) => {
    const accounts = spaces.get(id) ?? new Map<string, Account>();
    spaces.set(id, accounts);
    return accounts;
  };
  // Requests by their state, from the start until an answer comes. The browser brings no token, so
  // the state is what ties its visit to a space and a target.
  const requests = new Map<string, Request>();

  api.post('/personal-ai/:space/oauth/:target/start', async (c) => {
    const space = desk.enter(c);
    const target = c.req.param('target');
    if (target === 'dropbox') refuse(503, 'Nobody has set this up.', 'OAUTH_NOT_CONFIGURED');
    const state = randomUUID();
    requests.set(state, { space, target, options: await bodyOf<MailOptions>(c) });
    // The path is resolved against the address of the call, so the page opens on the same host.
    return done(c, { authorizeUrl: new URL(`/api/consent/${state}`, c.req.url).href });
  });

  // The provider's page, and the one to which it sends people back. A browser opens them, without a token.
  api.get('/consent/:state', (c) => {
    // Showing the page doesn't use the request up, so it can be loaded again before the answer.
    const request = requests.get(c.req.param('state'));
    return request ? c.html(consentPage(request.target)) : c.notFound();
  });

  api.get('/consent/:state/:answer', (c) => {
    const state = c.req.param('state');
    const request = requests.get(state);
    if (!request) return c.notFound();
    // Removed whatever the answer is, so a state counts once: opening the address again finds
    // nothing and can't connect a second time.
    requests.delete(state);
    const { space, target, options } = request;
    // Any other word than "allow" counts as a no and saves nothing, but the return page is still
    // shown.
    const ok = c.req.param('answer') === 'allow';
    const owner = desk.ownerOf(space);
    // "gmail_email" becomes the provider "gmail" and goes to the mailbox, so it doesn't appear
    // among the accounts here.
    if (ok && target.endsWith('_email')) {
      connectMailbox(space, target.replace('_email', ''), options as MailOptions);
    } else if (ok) {
      accountsOf(space).set(target, { accountLabel: `${owner}@${target}.example`, savedAt: now() });
    }
    return c.html(returnPage({ teamId: space.id, ok, target }));
  });

  api.put(`/personal-ai/:space/oauth-accounts/${calendar}`, async (c) => {
    const space = desk.enter(c);
    const login = await bodyOf<{ address: string; sealedPassword: string; keyFingerprint: string }>(c);
    const { address = '', sealedPassword: envelope = '', keyFingerprint = '' } = login;
    if (!address.includes('@')) refuse(400, 'This is no address.', 'INVALID_EMAIL_ADDRESS');
    desk.checkEnvelope(space, envelope, keyFingerprint);
    // There is one entry for each target, so saving again replaces the old address and password.
    accountsOf(space).set(calendar, {
      accountLabel: address,
      savedAt: now(),
      password: { envelope, keyFingerprint },
    });
    return done(c, desk.record(space));
  });

  api.delete('/personal-ai/:space/oauth-accounts/:id', (c) => {
    const space = desk.enter(c);
    accountsOf(space).delete(c.req.param('id'));
    return done(c, desk.record(space));
  });

  desk.tell((space) => ({
    oauthAccounts: Object.fromEntries(
      [...accountsOf(space)].map(([id, { accountLabel, savedAt, password }]) => {
        // Spreading the password supplies the envelope and fingerprint that the check takes.
        // Without a password there is nothing to check, and the status is "ok".
        const secret = password && { space, capability: 'oauth', provider: id, savedAt, ...password };
        const status = secret ? desk.check(secret) : 'ok';
        return [id, { accountLabel, status, updatedAt: new Date(savedAt).toISOString() }];
      }),
    ),
  }));
}
