/*
 * Drives the registration form against a fake server, from the typed fields to the request body,
 * the address reached and the texts shown. `fillIn` fills in the form and hands back `send`, so a
 * case can still wait for an invite code or type one before anything goes out. The cases cover
 * invitations, answers that get lost or come late, and refusals that must leave the form as it
 * was.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, losesAnswer, platform, server } from '../testing/platform';
import { show } from '../testing/show';
import { Register } from './Register';

const invalid = 'Invalid invite code. Clear it to register without one.';
const inviteField = () => screen.getByLabelText(/^Invite code/);

/**
 * The confirmation defaults to the password, so `{ password: 'kova27' }` types a matching pair
 * that fails on its length alone.
 */
async function fillIn(at = '/register', typed: { password?: string; confirmation?: string } = {}) {
  const { password = 'kovalo 27', confirmation = password } = typed;
  const view = show(<Register />, { at });
  await view.user.type(screen.getByLabelText('Username'), 'Nela');
  await view.user.type(screen.getByLabelText('Email'), 'nela@kovalo.test');
  await view.user.type(screen.getByLabelText('Password'), password);
  await view.user.type(screen.getByLabelText('Confirm password'), confirmation);
  await view.user.click(screen.getByRole('checkbox'));
  return { ...view, send: () => view.user.click(screen.getByRole('button', { name: 'Create account' })) };
}

test.each([
  ['/register?code=mira2027&return=/wallet', '/wallet', { invite_code: 'MIRA2027' }],
  ['/register', '/dashboard', {}],
])('a registration at %s signs in and leads to %s', async (at, target, invitation) => {
  let sent: Promise<unknown> | undefined;
  server.events.on('request:start', ({ request }) => {
    // Reads a clone, because a request body can be read only once and the handler needs it too.
    if (request.url.endsWith('/auth/register')) sent = request.clone().json();
  });
  const { send, address } = await fillIn(at);
  // A form sent before the code is verified would be refused by the form itself.
  if (at.includes('code')) await screen.findAllByText(/Invited by: Mira/);
  await send();
  await waitFor(() => expect(address()).toBe(target));
  expect(await sent).toEqual({
    account_type: 'human',
    name: 'Nela',
    email: 'nela@kovalo.test',
    password: 'kovalo 27',
    confirmPassword: 'kovalo 27',
    ...invitation,
  });
});

test('an account whose answer got lost is opened with its password', async () => {
  server.use(losesAnswer('/auth/register'));
  const { send, address } = await fillIn();
  await send();
  await waitFor(() => expect(address()).toBe('/dashboard'));
});

test('only the answer about the code in the field counts', async () => {
  let answer = () => {};
  const asked: string[] = [];
  server.use(
    http.get('*/api/invite/verify/:code', async ({ params }) => {
      asked.push(String(params.code));
      // Holds the request open until the test calls `answer`, which belongs to the latest request.
      await new Promise<void>((resolve) => (answer = resolve));
      return HttpResponse.json({ success: true, data: { username: 'Somebody' } });
    }),
  );
  const { user } = show(<Register />, { at: '/register?code=vip' });
  await waitFor(() => expect(asked).toEqual(['VIP']));
  // The field now says VIPX while VIP is still being asked about. The late success for VIP must
  // not bring up an inviter.
  await user.type(inviteField(), 'x');
  answer();
  expect(await screen.findAllByText(invalid)).toHaveLength(2);
  // VIPX and five digits are cut to eight characters, so VIPX1234 is asked about and none of the
  // shorter steps.
  await user.type(inviteField(), '12345');
  await waitFor(() => expect(asked).toEqual(['VIP', 'VIPX1234']));
  answer();
  expect(await screen.findAllByText(invalid)).toHaveLength(2);
  expect(screen.queryByText(/Invited by/)).toBeNull();
  await user.clear(inviteField());
  expect(screen.queryByText(invalid)).toBeNull();
});

test.each([
  ['an unknown code', () => {}, invalid],
  [
    'no answer',
    () => server.use(breaks('/invite/verify/:code')),
    'Could not verify this code. Clear it to register without one.',
  ],
])('%s stands in the way of the registration', async (_, prepare, text) => {
  prepare();
  const { user, send } = await fillIn();
  await user.type(inviteField(), 'nobody00');
  expect(await screen.findAllByText(text)).toHaveLength(2);
  await send();
  await screen.findByText('The invite code is invalid or not verified. Clear it to register without one.');
  await user.click(inviteField());
  // Finds the field by its accessible description, so the text has to be tied to the input, not
  // merely stand near it.
  expect(screen.getByRole('textbox', { description: text })).toBe(inviteField());
  expect(platform.store.people.some(({ username }) => username === 'Nela')).toBe(false);
});

// The first two rows need no server answer, as the form stops them itself. `Taken <b>` must appear
// letter by letter, which shows that a server message is not read as markup.
test.each([
  [{ password: 'kovalo27', confirmation: 'kovalo28' }, [], 'Passwords do not match. Please re-enter.'],
  [{ password: 'kova27' }, [], 'Password must be at least 8 characters.'],
  [{}, [fails('/auth/register', 409, { message: 'Taken <b>' })], 'Taken <b>'],
  [{}, [breaks('/auth/register')], 'Registration failed. Please try again later.'],
])('a registration that fails keeps what was typed: %j', async (typed, answers, text) => {
  server.use(...answers);
  const { send } = await fillIn('/register', typed);
  await send();
  expect((await screen.findByRole('alert')).textContent).toBe(text);
  expect(screen.getByLabelText<HTMLInputElement>('Username').value).toBe('Nela');
});
