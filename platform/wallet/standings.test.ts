/*
 * Hands requests straight to `platform.fetch` to register somebody and to read the figures before
 * and after an identity check. The check itself is submitted and approved through
 * `platform.identities`, and the token comes from `platform.tokens`, without a login.
 */
import { expect, test } from 'vitest';
import { createPlatform } from '../platform.ts';

test('who registers has no past, and earns the reward for the identity check once', async () => {
  const platform = createPlatform();
  // A body makes the request a POST; without one it is a GET.
  const ask = async (address: string, body?: object, token = '') => {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    const method = body ? 'POST' : 'GET';
    const request = { method, headers, ...(body && { body: JSON.stringify(body) }) };
    const answer = await platform.fetch(new Request(`http://kovalo.test/api${address}`, request));
    return (await answer.json()).data;
  };
  const password = 'kovalo2027';
  const account = { name: 'Ida', email: 'ida@kovalo.test', password, confirmPassword: password };
  await ask('/auth/register', account);
  const ida = platform.store.people.at(-1) as (typeof platform.store.people)[number];
  const token = platform.tokens.issue('access', ida.id);
  const stats = async () => (await ask('/stats/user', undefined, token)).stats;
  expect(await stats()).toMatchObject({
    completedTasks: 0,
    publishedTasks: 0,
    totalLikes: 0,
    creditScore: 500,
  });

  // The second round repeats the whole check, which must not be rewarded again.
  for (const _ of ['first', 'renewed']) {
    platform.identities.submit(ida.id, {});
    const [submission] = platform.identities.all();
    if (submission) platform.identities.approve(submission);
  }
  // One reward makes 500 + 20 = 520; a second would show as 540.
  expect(await stats()).toMatchObject({ creditScore: 520, experience: 60 });
});
