import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createRecorder } from './recorder';

/** The browser's recorder: it gives the sound and its end when it is stopped. */
class FakeMediaRecorder {
  /**
   * Refusing webm makes the format search go on to its second entry, hence the `.mp4` name
   * expected below.
   */
  static isTypeSupported = (type: string) => type === 'audio/mp4';
  static sound = 'sound';
  static fails = false;
  state = 'inactive';
  ondataavailable = (_: { data: Blob }) => {};
  onstop = () => {};
  start() {
    if (FakeMediaRecorder.fails) throw new Error('No encoder');
    this.state = 'recording';
  }
  pause() {
    this.state = 'paused';
  }
  resume() {
    this.state = 'recording';
  }
  stop() {
    this.state = 'inactive';
    // Sound and end come only after `stop()` has returned, so a test has to let time pass before
    // `onEnd` can get a file.
    setTimeout(() => {
      this.ondataavailable({ data: new Blob([FakeMediaRecorder.sound]) });
      this.onstop();
    });
  }
}

const track = { stop: vi.fn() };
const askForMicrophone = vi.fn();
const onEnd = vi.fn();
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
let recorder: ReturnType<typeof createRecorder>;

beforeEach(() => {
  vi.useFakeTimers();
  // The flags are static and outlive a test, so they are set back here.
  Object.assign(FakeMediaRecorder, { sound: 'sound', fails: false });
  askForMicrophone.mockReset().mockResolvedValue({ getTracks: () => [track] });
  track.stop.mockClear();
  onEnd.mockClear();
  vi.stubGlobal('MediaRecorder', FakeMediaRecorder);
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: askForMicrophone } });
  recorder = createRecorder({ onStart: () => {}, onEnd });
});

afterEach(() => {
  // A ticker left running fails the test; it must be counted before the real timers return.
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('stops by itself after 120 seconds of speech, whatever the pauses', async () => {
  await recorder.start();
  await pass(100_000);
  recorder.pause();
  await pass(60_000);
  expect(recorder.store.getState()).toMatchObject({ phase: 'paused', seconds: 100 });
  recorder.resume();
  await pass(19_000);
  expect(onEnd).not.toHaveBeenCalled();
  // The count goes from 119 to 120 at 1000 ms; the extra millisecond lets the fake deliver its
  // sound and end.
  await pass(1001);
  expect(onEnd.mock.calls).toEqual([[expect.any(File)]]);
  expect(onEnd.mock.calls[0]?.[0]).toMatchObject({
    name: expect.stringMatching(/^recording-\d+\.mp4$/),
    type: 'audio/mp4',
  });
  expect(track.stop).toHaveBeenCalled();
});

it.each([
  ['the microphone is refused', { denied: true, error: '' }, 0],
  ['the recorder cannot start', { denied: false, error: 'No encoder' }, 1],
])('ends with the microphone off when %s', async (_, state, switchedOff) => {
  // Without effect in the refused case, which fails before a recorder exists and so has no track
  // to stop.
  FakeMediaRecorder.fails = true;
  const refusal = new DOMException('Permission denied', 'NotAllowedError');
  if (state.denied) askForMicrophone.mockRejectedValue(refusal);
  await recorder.start();
  expect(recorder.store.getState()).toMatchObject({ phase: 'idle', ...state });
  expect(onEnd.mock.calls).toEqual([[undefined]]);
  expect(track.stop).toHaveBeenCalledTimes(switchedOff);
});

it('leaves the microphone off when it was cancelled during the question', async () => {
  const starting = recorder.start();
  recorder.cancel();
  await starting;
  // `cancel()` had no stream yet; `start()` stops the track itself once the late permission
  // arrives.
  expect(track.stop).toHaveBeenCalledTimes(1);
  expect(recorder.store.getState().phase).toBe('idle');
});

it('drops a cancelled recording and an empty one', async () => {
  await recorder.start();
  recorder.cancel();
  // The cancelled recorder still reports its end here, which must not call `onEnd` again.
  await pass();
  FakeMediaRecorder.sound = '';
  await recorder.start();
  recorder.stop();
  await pass();
  expect(onEnd.mock.calls).toEqual([[undefined], [undefined]]);
});
