/*
 * Tests the capability panel from the outside, through what a user reads and presses, against a
 * simulated server. Each test signs in, shows the panel for a space, and swaps single answers of
 * the server where something has to fail. Time is faked, so that polling and fading messages can
 * be followed without waiting for them. The cases cover saving a sealed key, spending a reset
 * card, incomplete data, failed loads and the folded form of the panel.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { breaks, fails, losesAnswer, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { PacCapabilityPanel } from './PacCapabilityPanel';

beforeEach(() => {
  // The fake clock also runs along with real time. If it stood still, the waiting inside findBy
  // and waitFor could hang; the tests only jump ahead where they need seconds to pass.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const address = '/personal-ai/11/capabilities';
/**
 * Embedded, the list is open from the start, so the tests needn't unfold it first.
 */
const open = (teamId = 11) => show(<PacCapabilityPanel teamId={teamId} language="en" embedded />);
/**
 * Finds a capability by its heading and limits further queries to the list item around it, because
 * buttons such as "Change" can occur in several rows.
 */
const row = async (name: string) => {
  const title = await screen.findByRole('heading', { name });
  return within(title.closest('li') as HTMLElement);
};

test('an own key is sealed for the computer that is there by then, and followed until it works', async () => {
  const { user } = open(platform.store.spaces.find(({ name }) => name === 'Otto')?.id);
  const image = await row('Image');
  const add = image.getByRole('button', { name: 'Add custom model' });
  await user.click(add);
  await screen.findByText('Your AI computer is not ready yet. Try again in a few minutes.');
  // This moves the date without firing timers: what lets the second click through is the age of
  // what was read before, not a poll that ran meanwhile.
  vi.setSystemTime(Date.now() + 61_000);
  await user.click(add);
  await screen.findByRole('dialog');

  const key = screen.getByLabelText<HTMLInputElement>('API Key');
  // The first attempt meets a changed computer and empties the field, so the key has to be typed
  // again. The second attempt is accepted.
  await user.type(key, 'sk-1{Enter}');
  await screen.findByText('Your AI computer changed. Please try again.');
  expect(key.value).toBe('');
  await user.type(key, 'sk-1{Enter}');
  await image.findByText('Checking on your AI computer…');
  expect(screen.queryByRole('dialog')).toBeNull();
  // The panel reads the record again every 5000 ms while something is being checked, so ten
  // seconds leave room for two readings.
  await vi.advanceTimersByTimeAsync(10_000);
  await image.findByText('Working');
});

// Both ways to fail must look the same to the user: an answer with status 200 that is still a
// refusal, and a request that breaks off.
test.each([
  ['refused', fails('/personal-ai/11/capabilities/image/custom', 200)],
  ['lost', breaks('/personal-ai/11/capabilities/image/custom')],
])('a save that is %s leaves the dialog open, with everything but the key', async (_, answer) => {
  server.use(answer);
  const { user } = open();
  await user.click((await row('Image')).getByRole('button', { name: 'Add custom model' }));
  await user.type(screen.getByLabelText('Model'), '-x');
  await user.type(screen.getByLabelText('API Key'), 'sk-1{Enter}');
  await screen.findByText('Could not save. Please retry.');
  expect(screen.getByLabelText<HTMLInputElement>('API Key').value).toBe('');
  // The field was filled with "lumen-1" beforehand and typing added "-x". The edited model
  // survives the failure, while the key has to be entered anew.
  expect(screen.getByLabelText<HTMLInputElement>('Model').value).toBe('lumen-1-x');
});

test('a reset card is spent after a yes, and after a lost answer the panel tells that it was', async () => {
  // The first question is answered with no, later ones with yes, so one test sees both outcomes.
  const ask = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { user } = open();
  const card = await screen.findByRole('button', { name: 'Use a reset card (1 left)' });
  await user.click(card);
  expect(ask).toHaveBeenCalledWith(
    'Use one this week reset card? This clears this week and the current 5 hours, and starts a new 7 days from now. (1 left)',
  );
  screen.getByText(/^This week: 38% used/);

  // The card is spent on the server but the answer never arrives. The panel can only learn of it
  // by reading the record again, which then shows 0% and no cards left.
  server.use(losesAnswer('/personal-ai/11/chat-quota/reset-card'));
  await user.click(card);
  await screen.findByText('This week: 0% used');
  await screen.findByText('Weekly reset cards: 0');
});

test('what went wrong is told for long enough, and no longer than until the record is read again', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user } = open();
  const card = await screen.findByRole('button', { name: 'Use a reset card (1 left)' });
  // Two failures at once: the card is refused, and the reading that follows fails too. Both
  // messages have to be visible together.
  server.use(fails('/personal-ai/11/chat-quota/reset-card', 409, { code: 'NO_RESET_CARD' }), breaks(address));
  await user.click(card);
  const problem = await screen.findByText('You have no reset card for this.');
  await screen.findByText('Could not load capabilities.');

  server.resetHandlers();
  screen.getByRole('button', { name: 'Retry' }).focus();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(screen.queryByText('Could not load capabilities.')).toBeNull());
  // The Retry button had the focus and disappears with the failure. The focus must land somewhere
  // in the panel, or a keyboard user would lose their place.
  await waitFor(() => expect(document.activeElement).not.toBe(document.body));
  expect(problem.isConnected).toBe(true);
  await vi.advanceTimersByTimeAsync(5000);
  await waitFor(() => expect(problem.isConnected).toBe(false));
});

test('what is null counts as missing, and a capability of another kind has its id for a name', async () => {
  const ask = vi.spyOn(window, 'confirm').mockReturnValue(false);
  const custom = { status: 'ok', provider: 'x', providerLabel: 'X' };
  const dance = { capability: 'dance', mode: 'custom', custom, customAllowed: true };
  // Gaps on several levels: a sealing key without fields, windows that are null and, below, a null
  // entry among the capabilities. The rows that can be shown still have to appear.
  const data = { sealingKey: {}, chat: { enforced: true, windows: null }, chatCustom: { allowed: true } };
  server.use(
    http.get(`*/api${address}`, () =>
      HttpResponse.json({ success: true, data: { ...data, capabilities: [null, dance] } }),
    ),
  );
  const { user } = open();
  await row('AI usage');
  await user.click((await row('dance')).getByRole('button', { name: 'Remove' }));
  expect(ask).toHaveBeenCalledWith('Remove the custom dance model?');
  await user.click((await row('dance')).getByRole('button', { name: 'Change' }));
  await screen.findByRole('dialog', { name: 'dance: add custom model' });
});

test('a space without capabilities says so and is left in peace; a failed load can be repeated', async () => {
  const loads = vi.fn();
  // The first answer succeeds without data and counts as a failed load. The 403 that follows a
  // retry means that the space has no capabilities.
  server.use(
    http.get(`*/api${address}`, () => HttpResponse.json({ success: true, data: null }), { once: true }),
    http.get(`*/api${address}`, () => {
      loads();
      return HttpResponse.json({ success: false }, { status: 403 });
    }),
  );
  const { user } = open();
  await screen.findByText('Could not load capabilities.');
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('No capabilities or quota for this space.');
  // Four times the polling interval of 5000 ms: a space without capabilities must not be asked
  // again.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(loads).toHaveBeenCalledOnce();
});

test('beside other things the capabilities unfold from a line that sums them up', async () => {
  const { user } = show(<PacCapabilityPanel teamId={11} language="en" />);
  // The folded panel renders nothing until its record is there, so the button has to be awaited.
  const line = await screen.findByRole('button', { name: /^Capabilities/, expanded: false });
  expect(screen.queryByRole('list')).toBeNull();
  await user.click(line);
  await row('AI usage');
});
