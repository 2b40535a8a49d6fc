import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { delay, http } from 'msw';
import { expect, test } from 'vitest';
import { emitApp } from '../../core/realtime/events';
import { session } from '../../core/session/session';
import { follow } from '../../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Profile } from './Profile';

function open(who: string, at = '/profile') {
  const person = signInAs(who);
  const route = at === '/profile' ? at : '/user/:userId';
  return { ...show(<Profile />, { at, route }), person };
}

test('what was typed and cancelled is never saved, and a saved name reaches the session', async () => {
  const { user, person } = open('Mira', '/user/1');
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  const rename = async (name: string) => {
    await press('Edit profile');
    await user.clear(screen.getByLabelText('Username'));
    await user.type(screen.getByLabelText('Username'), name);
  };
  await rename('Nobody');
  // What was typed waits for whoever has to sign in again.
  cleanup();
  open('Mira');
  expect((await screen.findByLabelText<HTMLInputElement>('Username')).value).toBe('Nobody');
  await press('Cancel editing');
  await press('Add skill');
  await user.type(screen.getByLabelText('Skill name'), ' Woodwork {Enter}');
  await screen.findByText('Skill added.');
  expect(person).toMatchObject({ username: 'Mira', phone: '+1 555 0134' });
  expect(screen.getAllByText('Woodwork')).toHaveLength(2);

  await rename('Mira Holt');
  server.use(fails('/auth/profile', 409, { message: 'This username is taken.' }));
  await press('Save');
  await screen.findByText('Update failed: This username is taken.');
  expect(screen.getByLabelText<HTMLInputElement>('Username').value).toBe('Mira Holt');
  server.use(fails('/auth/profile', 502));
  await press('Save');
  await screen.findByText('Update failed: HTTP 502');
  server.resetHandlers();
  await press('Save');
  await screen.findByText('Profile updated.');
  expect(session.getState().user?.username).toBe('Mira Holt');
});

test('a skill whose answer got lost stands once after another press, and twice if it is added twice', async () => {
  const { user } = open('Mira');
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }));
  const saves = follow('/auth/profile', 'lost');
  await press('Add skill');
  await user.type(screen.getByLabelText('Skill name'), 'Chess{Enter}');
  // The list is read again.
  await screen.findByText('Chess');
  await press('Add');
  await screen.findByText('Skill added.');
  expect(saves[1]).toEqual(saves[0]);
  expect(screen.getAllByText('Chess')).toHaveLength(1);

  await press('Add skill');
  await user.type(screen.getByLabelText('Skill name'), 'Chess{Enter}');
  await waitFor(() => expect(screen.getAllByText('Chess')).toHaveLength(2));
});

test('what is typed while a save is on its way stays', async () => {
  const { user, person } = open('Mira');
  const field = (name: string) => screen.getByLabelText<HTMLInputElement>(name);
  await user.click(await screen.findByRole('button', { name: 'Edit profile' }));
  await user.click(screen.getByRole('button', { name: 'Edit' }));
  await user.type(field('Location'), '!');
  let answer = () => {};
  const answered = new Promise<void>((resolve) => (answer = resolve));
  server.use(
    http.put('*/api/auth/profile', async () => {
      await answered;
      return undefined;
    }),
  );
  await user.click(screen.getAllByRole('button', { name: 'Save' })[0] as HTMLElement);
  await user.type(field('Bio'), '!');
  await user.type(field('Twitter'), 'x');
  answer();
  await screen.findByText('Profile updated.');
  expect(person).toMatchObject({ location: expect.stringMatching(/!$/) });
  expect([field('Bio').value.slice(-1), field('Twitter').value]).toEqual(['!', 'x']);
});

test('of what could not be loaded nothing is shown or edited, and a retry brings it and takes nothing', async () => {
  server.use(breaks('/auth/profile'), breaks('/stats/user'));
  const { user } = open('Theo');
  await screen.findByText('Unable to load your profile.');
  screen.getByRole('button', { name: 'Sign out' });
  expect(screen.queryByRole('button', { name: /Edit|Add skill|Change avatar/ })).toBeNull();
  expect(screen.queryByText(/Lv\.|Total USD/)).toBeNull();

  server.resetHandlers();
  server.use(breaks('/stats/user'));
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Unable to load the statistics.');
  await screen.findByRole('button', { name: 'Edit profile' });
  expect(screen.queryByText(/Lv\.|Total USD/)).toBeNull();

  server.resetHandlers();
  server.use(http.get('*/api/stats/user', () => delay(50)));
  await user.click(screen.getByRole('button', { name: 'Verify now' }));
  await user.type(screen.getByLabelText(/Full name/), 'Theo{Escape}');
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Total USD');
  await user.click(screen.getByRole('button', { name: 'Verify now' }));
  expect(screen.getByLabelText<HTMLInputElement>(/Full name/).value).toBe('Theo');

  cleanup();
  open('Mira', '/user/777');
  await screen.findByText(/Unable to load this profile/);
  expect(screen.queryByRole('button', { name: 'Follow' })).toBeNull();
});

test('a wrong current password ends no session', async () => {
  const { user } = open('Mira');
  await user.click(await screen.findByRole('button', { name: 'Change password' }));
  await user.type(screen.getByLabelText('Current password'), 'wrong');
  await user.type(screen.getByLabelText('New password'), 'lamps7');
  await user.type(screen.getByLabelText('Confirm new password'), 'lamps8');
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText('The two passwords do not match.');
  await user.type(screen.getByLabelText('Confirm new password'), '{Backspace}7');
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText('Could not change the password. Check your current password.');
  expect(session.getState().user).not.toBeNull();
  await user.clear(screen.getByLabelText('Current password'));
  await user.type(screen.getByLabelText('Current password'), 'kovalo2027');
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText('Password changed.');
});

test('nobody verifies again because their state could not be read', async () => {
  server.use(fails('/kyc/status', 500));
  const { user } = open('Mira');
  await screen.findByText('Unable to load your verification status.');
  expect(screen.queryByRole('button', { name: 'Verify now' })).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText(/^Verification enables withdrawals/);
});

test('identity verification hands nothing in without its photo, and nothing twice', async () => {
  const { user } = open('Theo');
  await user.click(await screen.findByRole('button', { name: 'Verify now' }));
  await user.click(screen.getByRole('button', { name: 'Submit for verification' }));
  await screen.findByText('Please enter your full name.');
  expect(document.activeElement).toBe(screen.getByLabelText(/Full name/));
  await user.type(screen.getByLabelText(/Full name/), 'Theo Park');
  for (const language of ['zh', 'en'] as const) act(() => emitApp('kovalo-language-changed', language));
  expect(screen.getByLabelText<HTMLInputElement>(/Full name/).value).toBe('Theo Park');
  fireEvent.change(screen.getByLabelText(/Date of birth/), { target: { value: '1990-01-31' } });
  await user.type(screen.getByLabelText(/Document number/), 'X1');
  await user.click(screen.getByLabelText('Long-term (no expiry)'));
  const photo = new File(['x'], 'front.jpg', { type: 'image/jpeg' });
  fireEvent.change(screen.getByLabelText(/Click to upload/), { target: { files: [photo] } });

  server.use(fails('/upload', 200), fails('/kyc/submit', 500, { message: 'Never asked for.' }));
  await user.click(screen.getByRole('button', { name: 'Submit for verification' }));
  await screen.findByText('Image upload failed.');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Submit for verification' }));
  await screen.findByText('Under review');
  await screen.findByText('Verification submitted. Please wait for review.');
  expect(platform.identities.all().filter(({ personId }) => personId === 3)).toHaveLength(1);
});

test('somebody else can be followed and written to', async () => {
  const { user } = open('Mira', '/user/3');
  await user.click(await screen.findByRole('button', { name: 'Follow' }));
  await screen.findByRole('button', { name: 'Unfollow' });
  expect(screen.queryByText('Total USD')).toBeNull();

  await user.click(screen.getByRole('button', { name: 'Message' }));
  const text = screen.getByRole('textbox');
  await user.type(text, '   {Enter}');
  await screen.findByText('Please enter a message.');
  await user.type(text, 'ni hao');
  fireEvent.keyDown(text, { key: 'Enter', isComposing: true });
  // Safari drops the suggestions of an input method after the composition has ended.
  fireEvent.keyDown(text, { key: 'Escape', keyCode: 229 });
  server.use(fails('/messages/send', 200, { message: 'Theo takes no messages.' }));
  await user.keyboard('{Enter}');
  await screen.findByText('Theo takes no messages.');
  server.resetHandlers();
  await user.keyboard('{Enter}');
  await screen.findByText('Message sent.');
});

test('after a lost answer nobody hears that the old password was wrong', async () => {
  const { user } = open('Mira');
  await user.click(await screen.findByRole('button', { name: 'Change password' }));
  await user.type(screen.getByLabelText('Current password'), 'kovalo2027');
  await user.type(screen.getByLabelText('New password'), 'lamps7');
  await user.type(screen.getByLabelText('Confirm new password'), 'lamps7');
  server.use(breaks('/auth/change-password'));
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText(/^Your password may have been changed/);
  server.use(fails('/auth/change-password', 400));
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  await waitFor(() => expect(screen.getAllByText(/^Your password may have been changed/)).toHaveLength(2));
});
