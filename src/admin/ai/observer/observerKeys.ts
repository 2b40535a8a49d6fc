import { useQuery } from '@tanstack/react-query';
import { ApiError } from '../../../core/api/errors';
import type { Trace } from '../../../core/api/newest';
import { expectUnchanged, queryClient, readNow } from '../../../core/api/queries';
import { isRecord } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import { newOperationId, passwordInHeader } from '../../kit/operations';

/** The key with which the platform calls the Observer, and the one with which the Observer calls back. */
type KeyFamily = 'direction-a-key' | 'callback-key';

export interface ObserverKeyStatus {
  configured?: boolean;
  /** The server's word for where the rotation stands. */
  state?: string;
  /** The key before the active one is still accepted. */
  previousActive?: boolean;
  /** The Observer doesn't use its new key before it restarts. */
  restartRequired?: boolean;
}

/** What the server answers to a key that it was asked to try. */
export interface KeyValidation {
  match?: boolean;
  status?: string;
}

/** Any other key can't be one that the platform made for the Observer. */
export const isObserverKey = (key: string) => key.startsWith('obs_api_') && key.length === 51;

export const isCallbackKey = (key: string) => key.startsWith('obs_cb_');

/** These answers have their fields beside `success`, and count only with it. */
async function succeeded<Answer>(request: Promise<unknown>): Promise<Answer> {
  const answer = await request;
  if (!isRecord(answer) || answer.success !== true) throw new ApiError({ status: 200, body: answer });
  return answer as Answer;
}

export const keyStatusOf = (family: KeyFamily) => ({
  queryKey: ['observer key', family],
  queryFn: () => succeeded<ObserverKeyStatus>(adminClient.get(`/${family}/status`)),
});

export const useKeyStatus = (family: KeyFamily) => useQuery(keyStatusOf(family));

/** What a button of a key's section does. */
export interface Step {
  question?: string;
  work: () => Promise<void>;
  /** What a failure reads where the server says nothing. */
  failure: string;
}

interface Proof {
  /** What the operator typed to prove who they are. */
  password?: string;
  key?: string;
}

/** A password that arrives as it was typed. */
const isWhole = new RegExp(`^(?:${passwordInHeader.pattern})$`);

/**
 * One operation on a key; each has an id of its own, a second try too. The server may refuse a wrong password as it does
 * a session that has run out. So the session is renewed before, and the operation is sent once.
 */
async function operate<Answer>(
  family: KeyFamily,
  operation: string,
  { password, key }: Proof,
  newest?: Trace,
) {
  if (password && !isWhole.test(password)) {
    throw new ApiError({ status: 400, body: { message: passwordInHeader.title } });
  }
  await adminClient.get(`/${family}/status`).catch(() => {});
  const headers: Record<string, string> = { 'X-Operation-ID': newOperationId() };
  if (password !== undefined) headers['X-Admin-Password'] = password;
  const [address, body] = [`/${family}/${operation}`, key === undefined ? {} : { key }];
  const options = { headers, renew: false };
  return succeeded<Answer>(
    newest
      ? adminClient.post(address, body, { name: operation, newest }, options)
      : adminClient.act(address, body, options),
  );
}

/** Has a new key made. The server gives it this once. */
export async function generateKey(family: KeyFamily, password: string): Promise<string> {
  const { key } = await operate<{ key?: unknown }>(family, 'generate', { password });
  if (typeof key !== 'string' || !key) throw new ApiError({ status: 200 });
  return key;
}

export const validateKey = (family: KeyFamily, proof: Proof) =>
  operate<KeyValidation>(family, 'validate', proof);

/** Neither a rotation nor a revocation says which keys it is about: they have to be those on the screen. */
function expectShownKeys(family: KeyFamily) {
  const status = keyStatusOf(family);
  const shown = queryClient.getQueryData<ObserverKeyStatus>(status.queryKey);
  return expectUnchanged(status, shown, ({ configured, previousActive }) => [configured, previousActive]);
}

/** Makes the key the active one. The one before it stays accepted, which a second rotation would end. */
export async function rotateKey(family: KeyFamily, proof: Proof) {
  await expectShownKeys(family);
  return operate<ObserverKeyStatus>(family, 'rotate', proof, async () => {
    const { state, previousActive } = await readNow(keyStatusOf(family));
    return [`rotation state: ${state}`, `previous 仍启用: ${previousActive}`];
  });
}

/** Ends the time in which the previous key is accepted, too. */
export async function revokePreviousKey(family: KeyFamily, password: string) {
  await expectShownKeys(family);
  return operate<ObserverKeyStatus & { previousRevoked?: boolean }>(family, 'revoke-previous', { password });
}
