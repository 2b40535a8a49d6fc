/*
 * Renders the helpers panel and the usage line against a simulated server and checks what a person
 * would read. The tests put their own handlers before the platform's where an answer has to be
 * lost, refused, delayed or counted, and leave the rest to the platform. Time is faked throughout,
 * because the panel's ten-second period decides what is on the screen.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { HelpersPanel } from './HelpersPanel';
import { HelperUsageLine } from './HelperUsageLine';

beforeEach(() => {
  // The faked clock also runs along with real time, so the findBy queries can go on polling while
  // a test jumps ahead by hand.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const address = '*/api/personal-ai/11/helpers';
const open = () => show(<HelpersPanel teamId={11} language="en" />);
/**
 * Narrows the search to the list item around the line, so a Stop button found there belongs to
 * that task.
 */
const card = async (line: string) => within((await screen.findByText(line)).closest('li') as HTMLElement);

test('a stop whose answer got lost is the same one the next time, one that was refused is not, and its end is awaited', async () => {
  const stops: string[] = [];
  server.use(
    http.post(`${address}/:task/stop`, async ({ request }) => {
      // A clone is read because a body can be read only once, and platform.fetch still needs the
      // request's own from the third stop on.
      stops.push(await request.clone().text());
      if (stops.length === 1) return HttpResponse.error();
      if (stops.length > 2) return platform.fetch(request);
      return HttpResponse.json({ success: false, code: 'HELPER_NOT_RUNNING' }, { status: 409 });
    }),
  );
  const { user } = open();
  await card('Pim · Research · Working');
  // Each entry lets one held refresh go on. The refresh is asked for before the first stop and
  // answered after it failed, so the message has to outlast a report that was requested earlier.
  const answers: (() => void)[] = [];
  server.use(
    http.get(
      address,
      async ({ request }) => {
        await new Promise<void>((resolve) => answers.push(resolve));
        return platform.fetch(request);
      },
      { once: true },
    ),
  );
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  const stop = async () => {
    const research = await card('Pim · Research · Working');
    await user.click(research.getByRole('button', { name: 'Stop' }));
    await user.click(screen.getByRole('button', { name: 'OK' }));
  };
  await stop();
  const problem = await screen.findByText('Could not send the stop request. Please retry.');
  answers[0]?.();
  await vi.advanceTimersByTimeAsync(6000);
  expect(problem.isConnected).toBe(true);
  await stop();
  await screen.findByText('This task has already ended or is no longer listed.');
  await stop();
  await screen.findByText('Stop requested; waiting for your AI computer.');
  expect(screen.queryByRole('alert')).toBeNull();
  // The lost answer leaves the request id in place, so the second body equals the first. The 409
  // then drops the id, and the third stop carries a new one.
  expect(stops[1]).toBe(stops[0]);
  expect(stops[2]).not.toBe(stops[0]);
  await vi.advanceTimersByTimeAsync(10_000);
  await screen.findByText('Pim · Research · Stopped');
});

test('a stop that comes too late says so over the new list, until the next report', async () => {
  const { user } = open();
  const research = await card('Pim · Research · Working');
  // Moves the date without firing timers, so the panel still offers Stop for a task that the
  // platform counts as over.
  vi.setSystemTime(Date.now() + 110_000);
  await user.click(research.getByRole('button', { name: 'Stop' }));
  await user.click(screen.getByRole('button', { name: 'OK' }));
  const late = await screen.findByText('This task has already ended or is no longer listed.');
  expect(screen.queryByText('Pim · Research · Working')).toBeNull();
  await vi.advanceTimersByTimeAsync(10_000);
  await waitFor(() => expect(late.isConnected).toBe(false));
});

test('a page that nobody sees asks for nothing, and waits for a full period when it is back', async () => {
  // The mock returns undefined, so msw counts the call here and passes the request on to the
  // platform's handler.
  const loads = vi.fn();
  server.use(http.get(address, loads));
  open();
  await screen.findByText('Pim · Research · Working');
  const hidden = vi.spyOn(document, 'hidden', 'get');
  const turn = (isHidden: boolean) => {
    hidden.mockReturnValue(isHidden);
    act(() => void document.dispatchEvent(new Event('visibilitychange')));
  };
  // Six seconds of the period are gone before the page is hidden. Were the rest merely resumed, a
  // load would come 4 s after the return; none within 9 s, and one by 10.5 s, proves a fresh
  // period.
  await vi.advanceTimersByTimeAsync(6000);
  turn(true);
  await vi.advanceTimersByTimeAsync(25_000);
  turn(false);
  await vi.advanceTimersByTimeAsync(9000);
  expect(loads).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(1500);
  expect(loads).toHaveBeenCalledTimes(2);
});

test('the usage line adds up the reported tasks, or says that there is no figure', async () => {
  // One task makes 1000 + 200 + 34 = 1234 tokens, so two make 2,468.
  const usage = { inputTokens: 1000, outputTokens: 200, cacheReadTokens: 34 };
  const answer = (data: unknown) => http.get(address, () => HttpResponse.json({ success: true, data }));
  server.use(answer({ tasks: [{ usage }, { usage }] }));
  const { unmount } = show(<HelperUsageLine teamId={11} language="en" />);
  await screen.findByText('2,468 Token');
  unmount();
  server.use(answer(null));
  show(<HelperUsageLine teamId={11} language="en" />);
  await screen.findByText('Unavailable');
});
