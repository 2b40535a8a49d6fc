import { apiClient } from '../core/api/clients';
import { ApiError, wasDeclined } from '../core/api/errors';
import { pkceKeys } from '../core/session/pkce';
import type { SignIn } from '../core/session/session';

/** Asks for a one-time code; resolves with the address that takes it to the app. */
export async function authorizeApp(request: object): Promise<string> {
  const answer = await apiClient.act<{ redirectUrl?: string } | null>('/auth/pkce/authorize', request);
  if (!answer.data?.redirectUrl) throw new ApiError({ status: 200, body: answer });
  return answer.data.redirectUrl;
}

/** What this tab kept when it started the sign-in. */
export function keptSignIn() {
  const kept = { verifier: '', state: '', redirect: `${window.location.origin}/auth/callback` };
  try {
    return {
      verifier: sessionStorage.getItem(pkceKeys.verifier) ?? kept.verifier,
      state: sessionStorage.getItem(pkceKeys.state) ?? kept.state,
      redirect: sessionStorage.getItem(pkceKeys.redirect) ?? kept.redirect,
    };
  } catch {
    return kept;
  }
}

function forgetSignIn() {
  try {
    for (const key of Object.values(pkceKeys)) sessionStorage.removeItem(key);
  } catch {
    // Without storage there is nothing to remove.
  }
}

/** Exchanges the one-time code for a session. Once the server has judged it, what the tab kept is of no more use. */
export async function exchangeCode(code: string, { verifier, redirect }: ReturnType<typeof keptSignIn>) {
  try {
    const answer = await apiClient.act<SignIn | null>(
      '/auth/pkce/exchange',
      { code, code_verifier: verifier, redirect_uri: redirect },
      // A renewal would send the code a second time.
      { renew: false },
    );
    forgetSignIn();
    if (!answer.data?.accessToken) throw new ApiError({ status: 200, body: answer });
    return answer.data;
  } catch (error) {
    if (wasDeclined(error)) forgetSignIn();
    throw error;
  }
}
