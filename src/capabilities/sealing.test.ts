/*
 * Seals secrets with the real Web Crypto and opens them with a computer key made here, so both
 * ends of the envelope format are checked against each other.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createComputerKey } from '../../platform/capabilities/computerKey';
import { sealSecretForComputer } from './sealing';

const computer = createComputerKey();
const purpose = { teamId: 11, capability: 'chat', provider: 'northlight' };
const seal = (secret: string, publicKey = computer.publicKey) =>
  sealSecretForComputer(secret, publicKey, purpose);

// A stubbed `crypto` left in place would break sealing in whatever test runs next.
afterEach(() => vi.unstubAllGlobals());

test('an envelope opens on the computer that it is for, and for its own purpose alone', async () => {
  const [first, second] = [await seal('sk-Zürich'), await seal('sk-Zürich')];
  expect(first).not.toBe(second);
  // 60 bytes come on top of the text: 32 of the one-time public key, 12 of the IV, 16 of the GCM
  // tag. "ü" takes two bytes in UTF-8, so nine characters make 10.
  expect(Buffer.from(first, 'base64')).toHaveLength(60 + 10);
  expect([first, second].map((envelope) => computer.open(envelope, purpose))).toEqual([
    'sk-Zürich',
    'sk-Zürich',
  ]);

  for (const other of [{ teamId: 12 }, { capability: 'image' }, { provider: 'openline' }]) {
    expect(computer.open(first, { ...purpose, ...other })).toBeUndefined();
  }
  expect(createComputerKey().open(first, purpose)).toBeUndefined();
});

test('a wrong key and a browser that cannot seal are told apart', async () => {
  await expect(seal('secret', btoa('x'.repeat(33)))).rejects.toThrow('INVALID_PUBLIC_KEY');
  vi.stubGlobal('crypto', { getRandomValues: () => {} });
  await expect(seal('secret', '')).rejects.toMatchObject({ code: 'SEALING_UNSUPPORTED' });
  // `deriveBits` is there, so the first test passes; the failure comes from making the key pair.
  vi.stubGlobal('crypto', { subtle: { deriveBits() {}, generateKey: () => Promise.reject(new Error()) } });
  await expect(seal('secret')).rejects.toMatchObject({ code: 'SEALING_UNSUPPORTED' });
});
