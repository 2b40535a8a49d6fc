import { createStore } from 'zustand/vanilla';

const MAX_SECONDS = 120;

const FORMATS = [
  { type: 'audio/webm', extension: '.webm' },
  { type: 'audio/mp4', extension: '.mp4' },
  { type: 'audio/ogg', extension: '.ogg' },
] as const;

const pickFormat = () => FORMATS.find(({ type }) => MediaRecorder.isTypeSupported(type)) ?? FORMATS[0];

type RecorderState = {
  /** "starting": the browser is asking for the microphone. */
  phase: 'idle' | 'starting' | 'recording' | 'paused';
  seconds: number;
  /** The microphone was refused. */
  denied: boolean;
  /** Why else the recording didn't start. */
  error: string;
};

const idle: RecorderState = { phase: 'idle', seconds: 0, denied: false, error: '' };

type Recording = { stream?: MediaStream; recorder?: MediaRecorder };

/**
 * Records speech, one recording at a time. `onEnd` hears of the end of every recording that has begun, with the file
 * unless it was cancelled, is empty or could not start. The microphone is off by then.
 */
export function createRecorder({
  onStart,
  onEnd,
}: {
  onStart: () => void;
  onEnd: (recording: File | undefined) => void;
}) {
  const store = createStore<RecorderState>(() => idle);
  /** The recording that counts; what an earlier one still reports is dropped. */
  let current: Recording | undefined;
  let ticker: ReturnType<typeof setInterval> | undefined;

  function end(state: Partial<RecorderState> = {}, recording?: File) {
    clearInterval(ticker);
    if (current?.recorder && current.recorder.state !== 'inactive') current.recorder.stop();
    switchOff(current?.stream);
    current = undefined;
    store.setState({ ...idle, ...state });
    onEnd(recording);
  }

  function run() {
    store.setState({ phase: 'recording' });
    ticker = setInterval(() => {
      const seconds = store.getState().seconds + 1;
      store.setState({ seconds });
      if (seconds >= MAX_SECONDS) stop();
    }, 1000);
  }

  /** Ends the recording; its file comes as soon as the last of the sound is in. */
  function stop() {
    if (!current?.recorder) {
      if (current) end();
      return;
    }
    clearInterval(ticker);
    if (current.recorder.state !== 'inactive') current.recorder.stop();
    switchOff(current.stream);
  }

  return {
    store,

    async start() {
      if (current) return;
      const own: Recording = {};
      current = own;
      store.setState({ ...idle, phase: 'starting' });
      onStart();
      try {
        const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
        if (current !== own) {
          switchOff(stream);
          return;
        }
        own.stream = stream;
        const { type, extension } = pickFormat();
        const recorder = new MediaRecorder(stream, { mimeType: type });
        const sound: Blob[] = [];
        recorder.ondataavailable = ({ data }) => data.size > 0 && sound.push(data);
        recorder.onstop = () => {
          if (current !== own) return;
          const name = `recording-${Date.now()}${extension}`;
          end({}, sound.length ? new File(sound, name, { type }) : undefined);
        };
        recorder.start(1000);
        own.recorder = recorder;
        run();
      } catch (error) {
        if (current !== own) return;
        const { name, message } = error instanceof Error ? error : { name: '', message: String(error) };
        const denied = name === 'NotAllowedError' || name === 'PermissionDeniedError';
        end(denied ? { denied } : { error: message });
      }
    },

    pause() {
      if (current?.recorder?.state !== 'recording') return;
      current.recorder.pause();
      clearInterval(ticker);
      store.setState({ phase: 'paused' });
    },

    resume() {
      if (current?.recorder?.state !== 'paused') return;
      current.recorder.resume();
      run();
    },

    stop,

    /** Drops the recording. */
    cancel() {
      if (current) end();
    },
  };
}

function switchOff(stream: MediaStream | undefined) {
  for (const track of stream?.getTracks() ?? []) track.stop();
}
