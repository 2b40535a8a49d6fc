/*
 * Tests both halves of a password reset against the mock platform server: asking for the mail, and
 * setting a new password with the token from its link. ask and choose each render their screen,
 * fill in the form and press the button. A test therefore prepares the server's answer first,
 * calls one of them and then waits for the text that should appear.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { breaks, fails, platform, server } from '../testing/platform';
import { show } from '../testing/show';
import { ForgotPassword } from './ForgotPassword';
import { ResetPassword } from './ResetPassword';

async function ask(email = 'mira@kovalo.test') {
  const { user } = show(<ForgotPassword />, { at: '/forgot-password' });
  await user.type(screen.getByLabelText('Email'), email);
  await user.click(screen.getByRole('button', { name: 'Send reset link' }));
}

/**
 * The confirmation repeats the password unless a third argument is given, which only the test with
 * two different passwords does.
 */
async function choose(token: string, password = 'new secret 1', confirmation = password) {
  const { user } = show(<ResetPassword />, { at: `/reset-password?token=${token}` });
  await user.type(screen.getByLabelText('New password'), password);
  await user.type(screen.getByLabelText('Confirm new password'), confirmation);
  await user.click(screen.getByRole('button', { name: 'Update password' }));
}

test('the mailed link sets a new password, once', async () => {
  // The mock platform prints its mail with console.info. The spy catches the text, from which the
  // token is read, and keeps it out of the test output.
  const mails = vi.spyOn(console, 'info').mockImplementation(() => {});
  await ask();
  await screen.findByText(/^If this email is registered/);
  // Issued before the reset, so that the read further down can prove that the new password ends
  // sign-ins that already exist.
  const { accessToken } = platform.tokens.issuePair('access', 1);
  // String joins the arguments of the last call, and everything after the first token= is taken up
  // to the next one or the end. The token therefore has to be the last thing in the mail.
  const token = String(mails.mock.lastCall).split('token=')[1] ?? '';
  await choose(token);
  await screen.findByText('Your password has been updated. Sign in with the new password.');
  expect(platform.store.people[0]?.password).toBe('new secret 1');
  expect(platform.tokens.read('access', accessToken)).toBeUndefined();
  // The same token a second time must be refused, as the first use has consumed it.
  await choose(token);
  await screen.findByText('This reset link is invalid or has expired. Please request a new one.');
});

// An error code and a bare 429 lead to the same text about too many requests. A failure with HTTP
// status 200 and a broken connection both get the general one. The title shows the row's index,
// since a handler would not read well there.
test.each([
  [fails('/auth/forgot-password', 400, { code: 'EMAIL_INVALID' }), 'Please enter a valid email address.'],
  [fails('/auth/forgot-password', 400, { code: 'TOO_MANY_REQUESTS' }), /^Too many requests/],
  [fails('/auth/forgot-password', 429), /^Too many requests/],
  [fails('/auth/forgot-password', 200), 'Could not send the email. Please try again.'],
  [breaks('/auth/forgot-password'), 'Could not send the email. Please try again.'],
])('a link that was not sent says why (%#)', async (answer, text) => {
  server.use(answer);
  await ask();
  await screen.findByText(text);
});

// Here the status alone tells of too many requests: the code TOO_MANY_REQUESTS with status 400
// gets the general text, unlike on the screen that asks for the mail.
test.each([
  [fails('/auth/reset-password', 429), /^Too many requests/],
  [fails('/auth/reset-password', 400, { code: 'TOO_MANY_REQUESTS' }), /^Could not update the password/],
  [fails('/auth/reset-password', 400, { code: 'PASSWORD_INVALID' }), /^Password must be at least 8/],
  [fails('/auth/reset-password', 200), /^Could not update the password/],
])('a password that was not set says why (%#)', async (answer, text) => {
  server.use(answer);
  await choose('token');
  await screen.findByText(text);
});

// After a broken connection nobody knows whether the password was changed. If the next try finds
// the link used up, the first one has probably worked, so the screen must not simply call the link
// invalid.
test('a link that is used up after a lost answer has probably done its work', async () => {
  server.use(breaks('/auth/reset-password'));
  await choose('token');
  await screen.findByText(/^Your password may have been changed/);
  server.use(fails('/auth/reset-password', 400, { code: 'RESET_LINK_INVALID' }));
  screen.getByRole('button', { name: 'Update password' }).click();
  // Waits until the text of the first try is gone. Otherwise the next line could be satisfied by
  // the old text before the second answer is in.
  await waitFor(() => expect(screen.queryByText(/^Your password may have been changed/)).toBeNull());
  await screen.findByText(/^Your password may have been changed/);
});

test('two different passwords are not sent, and a link without a token has no form', async () => {
  await choose('token', 'new secret 1', 'new secret 2');
  await screen.findByText('The two passwords do not match.');
  show(<ResetPassword />, { at: '/reset-password' });
  await screen.findByText(/^This reset link is invalid/);
});
