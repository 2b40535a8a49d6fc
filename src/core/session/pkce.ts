import { bytesToBase64 } from '../base64';

/** The secrets of one sign-in through the browser. */
interface Pkce {
  codeVerifier: string;
  codeChallenge: string;
  state: string;
}

const base64url = (bytes: Uint8Array) =>
  bytesToBase64(bytes).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

const random = (length: number) => base64url(crypto.getRandomValues(new Uint8Array(length)));

export async function generatePkce(): Promise<Pkce> {
  const codeVerifier = random(32);
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(codeVerifier));
  return { codeVerifier, codeChallenge: base64url(new Uint8Array(digest)), state: random(16) };
}

/** Where the tab keeps them until the browser comes back with a code. */
export const pkceKeys = {
  verifier: 'kovalo_pkce_verifier',
  state: 'kovalo_pkce_state',
  redirect: 'kovalo_pkce_redirect',
};
