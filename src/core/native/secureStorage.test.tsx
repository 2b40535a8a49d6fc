import { afterEach, expect, test, vi } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import { apiClient } from '../api/clients';
import { signIn, signOut } from '../session/session';
import { readStored, removeStored } from '../session/storage';

afterEach(() => {
  vi.useRealTimers();
  window.kovaloDesktop = undefined;
});

/** A desktop shell whose store works until a test changes it. */
function shell() {
  const kept = new Map<string, string>();
  const secureStorage = {
    get: async (key: string) => kept.get(key),
    set: async (key: string, value: string) => void kept.set(key, value),
    remove: async (key: string) => void kept.delete(key),
  };
  window.kovaloDesktop = { secureStorage };
  return secureStorage;
}

const breaks = () => Promise.reject(new Error('The keychain is locked.'));
const profile = () => apiClient.get<{ user: { username: string } }>('/auth/profile');

test.each([
  ['fails', breaks],
  ['says nothing', () => new Promise<never>(() => {})],
])('who has to renew the session while the shell %s signs in again', async (_, get) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
  removeStored('refreshToken');
  Object.assign(shell(), { get });
  platform.tokens.withdraw('access');
  const answer = expect(profile()).rejects.toMatchObject({ status: 401 });
  await vi.advanceTimersByTimeAsync(30_000);
  await answer;
  expect(readStored('accessToken')).toBeNull();
});

test('a shell that can no longer write gives nobody the session of the person before', async () => {
  const [mira, jun] = platform.store.people;
  const enter = (user: object = {}, id = 0) => {
    const [accessToken, refreshToken] = [
      platform.tokens.issue('access', id),
      platform.tokens.issue('refresh', id),
    ];
    signIn({ user: { id, ...user }, accessToken, refreshToken });
  };
  const store = shell();
  enter(mira, mira?.id);
  platform.tokens.withdraw('access');
  expect((await profile()).data.user.username).toBe('Mira');

  Object.assign(store, { set: breaks, remove: breaks });
  signOut();
  enter(jun, jun?.id);
  platform.tokens.withdraw('access');
  await expect(profile()).rejects.toMatchObject({ status: 401 });
});
