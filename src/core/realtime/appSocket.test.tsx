import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import type { DesktopBridge, DeviceJob } from '../native/bridges';
import { endSession } from '../session/storedSession';
import { openAppSocket } from './appSocket';
import { openSocket } from './openSocket';

vi.mock('./openSocket');

const connection = { on: vi.fn(), emit: vi.fn(), disconnect: vi.fn(), connected: true };

beforeEach(() => {
  vi.mocked(openSocket).mockReturnValue(connection as never);
});
afterEach(() => {
  vi.clearAllMocks();
  window.kovaloDesktop = undefined;
  window.KovaloNative = undefined;
});

/** Connects Mira and sends her device a job; resolves when that is over. */
function runJob(job: DeviceJob) {
  const stop = openAppSocket({ ...signInAs('Mira') });
  const [, run] = connection.on.mock.calls.find(([event]) => event === 'device:job') ?? [];
  return { stop, done: run(job) as Promise<void> };
}

const node = (execJob: (job: DeviceJob) => Promise<{ ok: boolean }>): DesktopBridge => ({
  deviceNode: {
    getIdentity: async () => ({ ok: true, deviceId: 'desk' }),
    execJob,
    onTaskEvent() {
      throw new Error('This shell tells of no tasks.');
    },
  },
});

test('a job runs with a token that is still good, also in a shell that fails elsewhere', async () => {
  let authToken: unknown;
  window.kovaloDesktop = node(async (job) => {
    authToken = job.authToken;
    return { ok: true };
  });
  const { stop, done } = runJob({ jobId: 'a' });
  platform.tokens.withdraw('access');
  await done;
  expect(platform.tokens.read('access', String(authToken))).toBe(1);
  expect(platform.deviceJobResults).toEqual({ a: { ok: true } });
  stop();
  expect(connection.disconnect).toHaveBeenCalledOnce();
});

test('what was done for one person is not told in the name of the next', async () => {
  window.kovaloDesktop = node(async () => {
    endSession('signed-out');
    signInAs('Jun');
    return { ok: true };
  });
  await runJob({ jobId: 'a' }).done;
  expect(platform.deviceJobResults).toEqual({});
});

test('an app that runs no jobs yet says that it could not', async () => {
  window.KovaloNative = { getDeviceIdentity: () => '{}' };
  await runJob({ jobId: 'a' }).done;
  expect(platform.deviceJobResults).toEqual({ a: { ok: false, error: 'DEVICE_JOB_FAILED' } });
});
