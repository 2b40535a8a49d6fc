/*
 * Checks the panel that runs diagnostics, exports a support bundle and restarts the service,
 * against the mocked platform. Fake timers skip the time that a job or a cooldown takes. Downloads
 * are caught at the click on the link, and `saved` collects the file names, so the tests can count
 * what would have been saved.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { StrictMode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { DoctorPanel } from './DoctorPanel';

const saved: string[] = [];

beforeEach(() => {
  // Time still moves on by itself, so `findBy` keeps polling between the jumps.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // The array is shared by the tests and emptied in place, so names from one test do not count in
  // the next.
  saved.length = 0;
  // A plain `function` is needed here, because the name of the file is read from the link that is
  // `this`.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Strict mode runs effects twice on mounting in development, which helps to bring out a bundle
 * that would be saved two times.
 */
const open = () =>
  showInChat(
    <StrictMode>
      <DoctorPanel />
    </StrictMode>,
  );
const button = (name: string | RegExp) => screen.findByRole('button', { name });

test('a support bundle is saved once, when it is ready, and can be made again after a while', async () => {
  const { user } = open();
  await user.click(await button('Export Support Bundle'));
  await screen.findByText(/^Running Support Bundle…/);
  // While one job runs, the other actions are held back too.
  expect(await button('Run Check')).toHaveProperty('disabled', true);
  await vi.advanceTimersByTimeAsync(12_000);
  await screen.findByText('Redacted support bundle downloaded.');
  await screen.findByText('86% used (8.40 GB free / 60.00 GB)');
  expect(saved).toEqual(['kovalo-doctor-space-11-job-501.json']);

  // The button counts down its own cooldown. The number is left open, as the time that has passed
  // by now is not exact.
  expect(await button(/^Export Support Bundle \(\d+s\)$/)).toHaveProperty('disabled', true);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await button('Export Support Bundle')).toHaveProperty('disabled', false);
  expect(saved).toHaveLength(1);
});

test('a status that cannot be read after the start is read again', async () => {
  const { user } = open();
  const check = await button('Run Check');
  server.use(
    http.post('*/doctor/run', ({ request }) => {
      // Set up only once the start has been asked for, so that reads of the status before it are
      // untouched and the next one fails, a single time. The request then goes on to the platform,
      // which really starts the job.
      server.use(http.get('*/doctor/status', () => HttpResponse.error(), { once: true }));
      return platform.fetch(request);
    }),
  );
  await user.click(check);
  await screen.findByText(/^Doctor check started\./);
  await vi.advanceTimersByTimeAsync(3500);
  await screen.findByText(/^Running Check…/);
});

test('a restart asks first, and a refusal says how long to wait', async () => {
  const { user } = open();
  const runs = vi.fn();
  server.use(
    http.post('*/doctor/run', () => {
      runs();
      // The refusal carries a code but no time, so the 30 seconds in the message are not read from
      // this answer.
      return HttpResponse.json({ success: false, code: 'DOCTOR_COOLDOWN' }, { status: 429 });
    }),
  );
  await user.click(await button('Restart AI Service'));
  await user.click(await button('Cancel'));
  expect(runs).not.toHaveBeenCalled();
  await user.click(await button('Restart AI Service'));
  await user.click(await button('OK'));
  await screen.findByText('Please wait 30s before running this action again.');
  expect(runs).toHaveBeenCalledOnce();
});

test('what is no bundle is not saved as one', async () => {
  const { user } = open();
  await user.click(await button('Export Support Bundle'));
  await vi.advanceTimersByTimeAsync(12_000);
  // The bundle is saved by itself when the job ends. This one good file is the count that must not
  // grow below.
  await waitFor(() => expect(saved).toHaveLength(1));

  const bundle = '/personal-ai/11/doctor/jobs/501/bundle';
  // The status is 200 although the body reports a failure, so the panel has to look at the body
  // before it saves anything.
  server.use(fails(bundle, 200, { code: 'DOCTOR_BUNDLE_EXPIRED' }));
  await user.click(await button('Download'));
  await screen.findByText('This diagnostic bundle has expired. Please export a fresh one.');
  // A page of HTML with status 200, as a network login may put in place of the answer. It has no
  // code to explain it, so the general message is expected.
  server.use(http.get(`*/api${bundle}`, () => HttpResponse.html('<h1>Sign in to the network</h1>')));
  await user.click(await button('Download'));
  await screen.findByText('Failed to download diagnostic bundle.');
  expect(saved).toHaveLength(1);
});
