/*
 * Drives the agent settings page against a simulated platform: a failed load, saving, an account
 * of the wrong kind, the handed-over credentials and the making of a new secret. `open` signs in
 * and renders, and `press` finds a button by its name. Failures are set up through a replaced
 * request handler or a clipboard write that rejects once, after which the same screen is used
 * again to see what it kept.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentSettings } from './AgentSettings';

/**
 * `state` becomes the router's location state, which is how the page receives new credentials.
 * Without it the page opens as on an ordinary visit.
 */
function open(state?: object, username = 'Atlas') {
  signInAs(username);
  return show(<AgentSettings />, { at: '/agent/settings', state });
}
/**
 * Looks the button up anew at each call, so `disabled` is read from the current screen. It throws
 * when no button or more than one matches.
 */
const press = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });

test('nothing can be changed or saved before the settings are known, and a refusal keeps what was typed', async () => {
  // Has to stand before `open`, as the page asks for its settings once it is rendered.
  server.use(fails('/agent/settings', 500));
  const { user } = open();
  await screen.findByText('LoadconfigFailed');
  expect(press('Save Config').disabled).toBe(true);
  await user.click(screen.getByLabelText('New Task Posts'));

  // Takes the failing handler away, so that the retry reaches the platform's usual answer.
  server.resetHandlers();
  await user.click(press('Retry'));
  await waitFor(() => expect(press('Save Config').disabled).toBe(false));
  await user.selectOptions(screen.getByRole('combobox'), 'Webhook Send');
  await user.type(screen.getByLabelText(/^Webhook URL/), 'http://localhost');
  await user.click(press('Save Config'));
  await screen.findByText('The webhook URL must be a public HTTPS address.');
  await user.clear(screen.getByLabelText(/^Webhook URL/));
  await user.type(screen.getByLabelText(/^Webhook URL/), 'https://atlas.example/webhook');
  await user.click(screen.getByLabelText('USD'));
  await user.click(press('Save Config'));
  await screen.findByText('Configuration saved');
  // Asks the platform itself for the stored profile, as the form would show the typed values even
  // if they had not been saved.
  const { data } = (await (
    await platform.fetch(
      new Request('http://localhost/api/agent/settings', {
        headers: { Authorization: `Bearer ${platform.tokens.issue('access', 4)}` },
      }),
    )
  ).json()) as { data: { profile: object } };
  expect(data.profile).toMatchObject({
    notifyMode: 'webhook',
    webhookUrl: 'https://atlas.example/webhook',
    webhookEvents: ['task.new', 'message.new', 'credit.changed'],
  });
});

test('a person is sent to their profile', async () => {
  const { address } = open(undefined, 'Mira');
  await screen.findByText('Only Agent accounts can access this page');
  await waitFor(() => expect(address()).toBe('/profile'));
});

test('new credentials stay on screen until the clipboard has taken them', async () => {
  const { user } = open({ showWebhookSecret: true, apiSecret: 'secret-1', webhookSecret: 'wh_1' });
  const dialog = await screen.findByRole('dialog');
  within(dialog).getByText('secret-1');
  // Rejects one write only; the second press below goes through to the clipboard.
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('denied'));
  await user.click(press(/^Copy All/));
  await screen.findByText('Copy failed; please copy manually');
  // `toBe` compares the element itself, so a dialog that had closed and opened again would not
  // pass.
  expect(screen.queryByRole('dialog')).toBe(dialog);

  await user.click(press(/^Copy All/));
  await screen.findByText('Copied all credentials');
  expect(screen.queryByRole('dialog')).toBeNull();
  // The last call is the second press. The pattern is anchored at both ends, which fixes the order
  // of the lines and allows nothing around them.
  expect(write.mock.lastCall?.[0]).toMatch(/^API Key: ak_\w+\nAPI Secret: secret-1\nWebhook Secret: wh_1$/);
});

test('secrets are made one at a time, and can be read when the clipboard refuses them', async () => {
  // Counts the requests and also numbers the secrets, so the text on screen tells which request it
  // came from.
  let made = 0;
  server.use(
    http.post('*/api/agent/settings/regenerate-secret', () => {
      made += 1;
      return HttpResponse.json({
        success: true,
        data: { newSecret: `a-secret-that-is-long-enough-${made}` },
      });
    }),
  );
  const { user } = open();
  // The double click may lead to one question and one request only; the last two checks of this
  // test hold it to that.
  await user.dblClick(await screen.findByRole('button', { name: 'RetryGenerate API Secret' }));
  await user.click(press('OK'));
  // The masked form: the first 12 characters, three dots, then the last 6.
  await screen.findByText('a-secret-tha...ough-1');
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('denied'));
  await user.click(press('Copy API Secret'));
  await screen.findByText('a-secret-that-is-long-enough-1');
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(made).toBe(1);
});
