import type { Hono } from 'hono';
import { done } from '../answers.ts';
import type { SignInPage } from './browser/signInPage.ts';
import type { Desk } from './desk.ts';

/** The web sites that the AI computers' browsers are signed in to. Signing out takes some seconds. */
export function sites(api: Hono, desk: Desk) {
  const { browsers, now } = desk.platform;
  const leaving = new Map<SignInPage, number>();

  function accountsOf(teamId: number) {
    for (const [page, since] of leaving) {
      if (now() < since + 6000) continue;
      page.signOut();
      leaving.delete(page);
    }
    const known = [...browsers.sitesOf(teamId)].map(([site, page]) => [
      site,
      {
        status: page.isSignedIn() ? 'logged_in' : 'not_logged_in',
        pendingAction: leaving.has(page) ? 'logout' : null,
      },
    ]);
    // Mira's first computer was signed in there long ago.
    return { ...(teamId === 11 && { youtube: { status: 'expired' } }), ...Object.fromEntries(known) };
  }

  api.post('/personal-ai/:space/browser-accounts/:site/logout', (c) => {
    const { id } = desk.enter(c);
    const page = browsers.sitesOf(id).get(c.req.param('site'));
    if (page) leaving.set(page, now());
    return done(c, { accounts: accountsOf(id) });
  });

  desk.tell(({ id }) => ({ browserAccounts: accountsOf(id) }));
}
