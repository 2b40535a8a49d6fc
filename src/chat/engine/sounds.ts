import { createStore } from 'zustand/vanilla';
import { fileUrl, releaseUrl } from '../../core/fileUrl';
import { hasVoiceDuration } from '../model/voice';
import { findLength } from './findLength';

type SoundState = {
  /** Of its file. */
  phase: 'loading' | 'ready' | 'failed';
  playing: boolean;
  /** In seconds. */
  position: number;
  /** Unknown until the sound tells it. */
  length: number | undefined;
  /** Somebody has heard it since the conversation was opened. */
  heard: boolean;
};

const silent: SoundState = {
  phase: 'loading',
  playing: false,
  position: 0,
  length: undefined,
  heard: false,
};

type SoundsOptions = {
  load: (attachmentId: string) => Promise<Blob>;
  /** A sound can be heard. */
  onStart: (attachmentId: string) => void;
};

export type Sounds = ReturnType<typeof createSounds>;

/** The sounds of a conversation. They go on wherever the reader scrolls, and never two of them at once. */
export function createSounds({ load, onStart }: SoundsOptions) {
  const sounds = new Map<string, Sound>();
  /** Those that have had their turn to play by themselves: each has one. */
  const arrived = new Set<string>();
  let current: Sound | undefined;

  /** `file`: of a sound that the media service doesn't have. */
  function soundOf(attachmentId: string, file?: Blob): Sound {
    const known = sounds.get(attachmentId);
    if (known) return known;
    const sound = createSound({
      load: async () => file ?? load(attachmentId),
      onStart() {
        if (current !== sound) current?.pause();
        current = sound;
        onStart(attachmentId);
      },
    });
    sounds.set(attachmentId, sound);
    return sound;
  }

  return {
    of: soundOf,
    /** A reply has just come: it is heard now, wherever the reader is. */
    playOnArrival(attachmentId: string) {
      if (arrived.has(attachmentId)) return;
      arrived.add(attachmentId);
      soundOf(attachmentId).play();
    },
    close() {
      for (const sound of sounds.values()) sound.close();
    },
  };
}

type Sound = ReturnType<typeof createSound>;

/** A sound has its file and its player only while it is shown, plays or has been stopped on its way. */
function createSound({ load, onStart }: { load: () => Promise<Blob>; onStart: () => void }) {
  const store = createStore(() => silent);
  let player: ReturnType<typeof createPlayer> | undefined;
  let isOpening = false;
  /** It plays as soon as it can. */
  let isWanted = false;
  let places = 0;
  let isClosed = false;

  const update = (change: Partial<SoundState>) => store.setState(change);

  async function open() {
    if (player || isOpening) return;
    isOpening = true;
    update({ phase: 'loading' });
    try {
      const url = await fileUrl(await load());
      if (isClosed || !(places || isWanted)) return releaseUrl(url);
      player = createPlayer(url, { update, onStart, onRest: releaseUnused });
      update({ phase: 'ready' });
      if (isWanted) player.play();
    } catch {
      update({ phase: 'failed' });
    } finally {
      isOpening = false;
      isWanted = false;
    }
  }

  function release() {
    player?.close();
    player = undefined;
    update({ phase: 'loading', playing: false, position: 0 });
  }

  function releaseUnused() {
    const { playing, position, length } = store.getState();
    const isUnderWay = position > 0 && position !== length;
    if (!places && !playing && !isUnderWay) release();
  }

  function play() {
    if (player) return player.play();
    isWanted = true;
    void open();
  }
  const pause = () => player?.pause();

  return {
    store,
    play,
    pause,
    toggle: () => (store.getState().playing ? pause() : play()),
    /** Somebody sees the sound, until the returned function is called. */
    show() {
      places += 1;
      void open();
      return () => {
        places -= 1;
        releaseUnused();
      };
    },
    close() {
      isClosed = true;
      release();
    },
  };
}

type PlayerOptions = {
  update: (change: Partial<SoundState>) => void;
  onStart: () => void;
  /** It doesn't play, or no longer. */
  onRest: () => void;
};

function createPlayer(url: string, { update, onStart, onRest }: PlayerOptions) {
  const audio = new Audio(url);
  const listening = new AbortController();
  let stopLooking: (() => void) | undefined;
  audio.preload = 'metadata';

  const on = (events: string, handler: () => void) => {
    for (const event of events.split(' ')) {
      audio.addEventListener(event, handler, { signal: listening.signal });
    }
  };
  const tell = () =>
    update({
      playing: !audio.paused,
      position: stopLooking ? 0 : audio.currentTime,
      ...(hasVoiceDuration(audio.duration) && { length: audio.duration }),
    });
  on('durationchange timeupdate play pause ended', tell);
  on('error', () => update({ phase: 'failed', playing: false }));
  on('playing', () => {
    update({ heard: true });
    onStart();
  });
  on('pause', onRest);
  on('loadedmetadata', () => {
    if (hasVoiceDuration(audio.duration) || !audio.paused) return;
    stopLooking = findLength(audio, () => {
      stopLooking = undefined;
      tell();
    });
  });

  return {
    play() {
      stopLooking?.();
      // A browser may refuse to play what nobody has pressed.
      audio.play().catch(onRest);
    },
    pause: () => audio.pause(),
    close() {
      listening.abort();
      stopLooking?.();
      if (!audio.paused) audio.pause();
      audio.removeAttribute('src');
      releaseUrl(url);
    },
  };
}
