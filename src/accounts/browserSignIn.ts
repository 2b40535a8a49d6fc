import { platformOrigin } from '../config';
import '../core/native/bridges';
import { openExternal } from '../core/native/shell';
import { generatePkce, pkceKeys } from '../core/session/pkce';

/** Starts a sign-in in the system's browser; `/auth/callback` completes it with what this tab keeps. */
export async function startBrowserSignIn() {
  const { codeVerifier, codeChallenge, state } = await generatePkce();
  const redirect = window.KovaloNative?.openExternal
    ? 'kovalo://auth/callback'
    : `${window.location.origin}/auth/callback`;
  sessionStorage.setItem(pkceKeys.verifier, codeVerifier);
  sessionStorage.setItem(pkceKeys.state, state);
  sessionStorage.setItem(pkceKeys.redirect, redirect);

  const query = new URLSearchParams({
    redirect_uri: redirect,
    code_challenge: codeChallenge,
    code_challenge_method: 'S256',
    state,
  });
  const address = `${platformOrigin}/app-auth?${query}`;
  const inShell = window.kovaloDesktop?.openExternal || window.KovaloNative?.openExternal;
  // In a plain browser only this tab has the keys that complete the sign-in.
  if (inShell) await openExternal(address);
  else window.location.assign(address);
}
