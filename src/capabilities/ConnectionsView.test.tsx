/*
 * Connects accounts, mailboxes and sites through the panel, against a simulated server. A consent
 * has two halves that the tests play separately: the answer given on the consent page, which
 * changes the server's record, and the report that tells the panel to look. In a browser the panel
 * holds a popup and waits for the report; in a shell there is no popup, and the record has to
 * tell. The fake clock lets tests jump over the long waits.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { PacCapabilityPanel } from './PacCapabilityPanel';

beforeEach(() => {
  // Time also moves by itself, which `findBy` and `waitFor` need in order to poll.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
});

afterEach(() => {
  vi.useRealTimers();
  // Gives back `window.open`, `window.confirm` and `generateKey`, which single tests replace.
  vi.restoreAllMocks();
  // If this stayed set, later tests would open consent pages through the shell and never reach
  // their popup.
  window.kovaloDesktop = undefined;
  window.KovaloNative = undefined;
});

const open = (teamId = 11) =>
  show(<PacCapabilityPanel teamId={teamId} language="en" embedded view="connections" />);
/**
 * Several accounts have a button with the same name, so queries are limited to one account's
 * group.
 */
const row = async (name: string) => within(await screen.findByRole('group', { name }));

/** What the owner answers on the consent page at an address; the page's report is sent by the test. */
const consent = (address: unknown) => platform.fetch(new Request(`${address}/allow`));

/**
 * Stands in for the window that `window.open` returns, with just the parts used here. `leadTo`
 * records the address the popup is sent to, and a test sets `closed` to play an owner who shuts
 * the window.
 */
function popup() {
  const leadTo = vi.fn<(address: string) => void>();
  const page = { closed: false, close: vi.fn(), location: { replace: leadTo } };
  const opened = vi.spyOn(window, 'open').mockReturnValue(page as unknown as Window);
  return { page, opened, leadTo };
}

/**
 * Has no team of its own: a plain message without one is accepted, while the other two ways add
 * it, once as text and once as a number.
 */
const done = { type: 'kovalo:oauth-done', ok: true, target: 'notion' };
const { origin } = window.location;
const post = (data: object, from = origin) =>
  window.dispatchEvent(new MessageEvent('message', { data, origin: from }));
/**
 * Browsers fire this event only in the other windows of a site, so the test has to dispatch it by
 * hand.
 */
const store = (newValue: string) =>
  window.dispatchEvent(new StorageEvent('storage', { key: 'kovalo:oauth-done', newValue }));

test.each([
  ['a message', () => post(done)],
  ['the storage', () => store(JSON.stringify({ data: { ...done, teamId: '11' } }))],
  ['a broadcast', () => new BroadcastChannel('kovalo:oauth').postMessage({ ...done, teamId: 11 })],
])('an account is connected as soon as the consent page reports it through %s', async (_, report) => {
  const { page, opened, leadTo } = popup();
  const { user } = open();
  const notion = await row('Notion');
  const connect = notion.getByRole('button', { name: 'Connect' });
  await user.click(connect);
  // The window opens blank within the click, since browsers tend to block one that opens later;
  // the address follows once the server has given it. With `noopener` in force `window.open` would
  // return null, and the panel could neither lead the popup on nor close it.
  expect(opened).toHaveBeenCalledWith('about:blank', 'kovalo-oauth', 'width=560,height=700,noopener=no');
  await waitFor(() => expect(leadTo).toHaveBeenCalled());
  await consent(leadTo.mock.lastCall?.[0]);

  // Three reports that must change nothing: for another team, from another origin, and one that
  // can't be parsed. The consent has already been given by now, so only the report is being
  // tested.
  post({ ...done, teamId: 12 });
  post(done, 'https://elsewhere.test');
  store('not JSON');
  expect(page.close).not.toHaveBeenCalled();
  expect(connect).toHaveProperty('disabled', true);
  report();
  await notion.findByText('Working');
  expect(page.close).toHaveBeenCalled();
  // The heading and its count run together in the name, so this means two connected accounts.
  screen.getByRole('heading', { name: 'Connected2' });
});

test('a consent that fails says why, and the account can be tried again', async () => {
  const { page, opened, leadTo } = popup();
  const { user } = open();
  const connect = (await row('Notion')).getByRole('button', { name: 'Connect' });
  const free = () => waitFor(() => expect(connect).toHaveProperty('disabled', false));

  // The server can't start this one, so the popup that was already open has to be closed again.
  await user.click((await row('Dropbox')).getByRole('button'));
  await screen.findByText(/^One-click OAuth is not configured/);
  expect(page.close).toHaveBeenCalledOnce();

  // Null is what a browser returns for a popup it has blocked.
  opened.mockReturnValueOnce(null);
  await user.click(connect);
  await screen.findByText(/^Your browser blocked the authorization popup/);
  await free();

  await user.click(connect);
  // Still the first call: neither Dropbox nor the blocked popup got as far as an address.
  await waitFor(() => expect(leadTo).toHaveBeenCalledTimes(1));
  post({ ...done, ok: false });
  await screen.findByText('Authorization was not completed. Please retry.');
  await free();

  await user.click(connect);
  await waitFor(() => expect(leadTo).toHaveBeenCalledTimes(2));
  // A new try clears the message of the one before.
  expect(screen.queryByRole('alert')).toBeNull();
  // No event announces a window shut by hand, so the panel has to notice the flag by itself and
  // free the button.
  page.closed = true;
  await free();
});

test('from a shell the consent page opens in the system browser, and the record tells how it ended', async () => {
  const openExternal = vi.fn(async () => {});
  window.kovaloDesktop = { openExternal };
  const { user } = open();
  const notion = await row('Notion');
  const connect = notion.getByRole('button', { name: 'Connect' });
  const notice = /^Opened in your system browser/;

  await user.click(connect);
  await screen.findByText(notice);
  // The record never answers from here on, which shows that Cancel doesn't wait for it.
  server.use(http.get('*/api/personal-ai/11/capabilities', () => new Promise<never>(() => {})));
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  await waitFor(() => expect(connect).toHaveProperty('disabled', false));
  server.resetHandlers();

  await user.click(connect);
  await screen.findByText(notice);
  // With every read failing, only the time limit can end the wait: the notice is still there after
  // 170 seconds and gone after 185.
  server.use(breaks('/personal-ai/11/capabilities'));
  await vi.advanceTimersByTimeAsync(170_000);
  screen.getByText(notice);
  await vi.advanceTimersByTimeAsync(15_000);
  await waitFor(() => expect(screen.queryByText(notice)).toBeNull());
  server.resetHandlers();

  await user.click(connect);
  await screen.findByText(notice);
  await consent(openExternal.mock.lastCall?.at(0));
  // No report is sent in this test. The focus stands for the owner coming back from the system
  // browser, and the account's new state comes from the record.
  window.dispatchEvent(new Event('focus'));
  await notion.findByText('Working');
  expect(screen.queryByText(notice)).toBeNull();
});

test('a mailbox is connected with a sign-in or a password, and its settings need neither', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { leadTo } = popup();
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Connect mailbox' }));
  let dialog = within(screen.getByRole('dialog'));
  // The dialog is still open, so the failure is told inside it.
  server.use(fails('/personal-ai/11/oauth/outlook_email/start', 502));
  await user.click(dialog.getByRole('button', { name: 'Sign in with Outlook' }));
  await dialog.findByText('Could not start authorization. Please retry.');
  let answer = (_: Response) => {};
  // Holds the request open until the test calls `answer`, so that the dialog can be closed while
  // it is under way.
  server.use(http.post('*/oauth/outlook_email/start', () => new Promise((resolve) => (answer = resolve))));
  await user.click(dialog.getByRole('button', { name: 'Sign in with Outlook' }));
  await user.keyboard('{Escape}');
  // The dialog that asked is gone, yet the failure must still be told, now on the panel.
  answer(HttpResponse.error());
  await screen.findByText('Could not start authorization. Please retry.');
  await user.click(screen.getByRole('button', { name: 'Connect mailbox' }));
  // The old queries are bound to the closed dialog and have to be made anew.
  dialog = within(screen.getByRole('dialog'));
  await user.click(dialog.getByRole('button', { name: 'Sign in with Gmail' }));
  await waitFor(() => expect(leadTo).toHaveBeenCalled());
  await consent(leadTo.mock.lastCall?.[0]);
  post({ ...done, target: 'gmail_email' });
  await screen.findByText('mira@gmail.example · Gmail · My own mailbox');
  expect(screen.queryByRole('dialog')).toBeNull();

  await user.click(screen.getByRole('button', { name: 'Settings' }));
  await user.click(screen.getByLabelText('Let the AI read mail'));
  // Notices of new mail depend on reading: turning that off also clears and locks this box.
  expect(screen.getByLabelText('Tell me about new mail')).toMatchObject({ checked: false, disabled: true });
  await user.click(screen.getByRole('button', { name: 'Save settings' }));
  await screen.findByText('No reading · Sends only with your approval · No new-mail notices');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

  const mailbox = within(screen.getByRole('region', { name: 'Email' }));
  await user.click(mailbox.getByRole('button', { name: 'Disconnect' }));
  await user.click(await screen.findByRole('button', { name: 'Connect mailbox' }));
  await user.click(screen.getByRole('button', { name: 'App password (Other)' }));
  // Enter submits the form without a password, which is caught with a message before any check on
  // the computer begins.
  await user.type(screen.getByLabelText('Email address'), 'mira@fastmail.test{Enter}');
  await screen.findByText('Enter the app password.');
  await user.selectOptions(screen.getByLabelText('Provider'), 'Fastmail');
  await user.type(screen.getByLabelText('App password'), 'secret{Enter}');
  await screen.findByText('Checking on your AI computer…');
  // The check goes on after the form is sent; the jump gives it time to finish.
  await vi.advanceTimersByTimeAsync(10_000);
  await screen.findByText('Working');
});

test('a browser that cannot seal a password says so before it is typed', async () => {
  // Has to be in place before the dialog opens, because the form tries out the encryption before
  // anything is typed.
  vi.spyOn(crypto.subtle, 'generateKey').mockRejectedValue(new Error('NotSupported'));
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Connect mailbox' }));
  await user.click(screen.getByRole('button', { name: 'App password (Other)' }));
  await screen.findByText(/^This browser cannot encrypt the key/);
  expect(screen.getByLabelText('App password')).toHaveProperty('disabled', true);
});

test('a site waits while the assistant needs its browser, and tells when the computer is out of reach', async () => {
  // Puts an open handover on the simulated server before the panel is drawn, so the sign-in meets
  // one already waiting.
  platform.browsers.askForOwner(11, 'login');
  const { user } = open();
  const signIn = (await row('X')).getByRole('button', { name: 'Sign in on browser' });
  await user.click(signIn);
  await screen.findByText(/^Your AI already has a browser handover open/);
  // The same click now fails for another reason, and the message has to change with it.
  server.use(breaks('/personal-ai/11/takeovers/owner-view'));
  await user.click(signIn);
  await screen.findByText(/^Your AI computer is temporarily unreachable/);
});
