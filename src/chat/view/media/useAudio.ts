import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { hasVoiceDuration } from '../../model/voice';
import { useOpenChat } from '../openChat';
import { findLength } from './findLength';

interface AudioState {
  playing: boolean;
  position: number;
  /** In seconds; unknown until the sound tells it. */
  length: number | undefined;
  /** The browser can't play it. */
  broken: boolean;
}

const silent: AudioState = { playing: false, position: 0, length: undefined, broken: false };

/** The sound that plays. There is never more than one on the page. */
let current: HTMLAudioElement | undefined;

const release = (audio: HTMLAudioElement) => {
  if (current === audio) current = undefined;
};

/** The sounds that have started by themselves: each does so once. */
const autoPlayed = new Set<string>();

interface AudioOptions {
  /** Names the sound. One that has just arrived in the conversation starts by itself. */
  id: string;
  onPlay?: () => void;
}

/** Plays a sound; whatever else plays stops. It belongs to the component and falls silent with it. */
export function useAudio(url: string | undefined, { id, onPlay }: AudioOptions) {
  const isNew = useStore(useOpenChat().conversation.store, ({ autoPlayId }) => autoPlayId === id);
  const element = useRef<HTMLAudioElement>(undefined);
  const stopLooking = useRef(() => {});
  const [state, setState] = useState(silent);
  const started = useEffectEvent(() => onPlay?.());

  useEffect(() => {
    if (!url) return;
    const audio = new Audio(url);
    const listening = new AbortController();
    let isLooking = false;
    audio.preload = 'metadata';
    element.current = audio;

    const update = () =>
      setState({
        playing: !audio.paused,
        position: isLooking ? 0 : audio.currentTime,
        length: hasVoiceDuration(audio.duration) ? audio.duration : undefined,
        broken: !!audio.error,
      });
    const on = (event: string, handler: () => void) =>
      audio.addEventListener(event, handler, { signal: listening.signal });
    for (const event of ['durationchange', 'timeupdate', 'play', 'pause', 'ended', 'error'])
      on(event, update);
    on('play', () => {
      if (current !== audio) current?.pause();
      current = audio;
    });
    on('playing', started);
    on('pause', () => release(audio));
    on('loadedmetadata', () => {
      if (hasVoiceDuration(audio.duration) || !audio.paused) return;
      isLooking = true;
      stopLooking.current = findLength(audio, () => {
        isLooking = false;
        update();
      });
    });

    return () => {
      listening.abort();
      stopLooking.current();
      stopLooking.current = () => {};
      audio.pause();
      release(audio);
      audio.removeAttribute('src');
      element.current = undefined;
      setState(silent);
    };
  }, [url]);

  function play() {
    stopLooking.current();
    // A browser may refuse to play what nobody has pressed.
    element.current?.play().catch(() => {});
  }

  const playOnce = useEffectEvent(() => {
    if (autoPlayed.has(id)) return;
    autoPlayed.add(id);
    play();
  });
  useEffect(() => {
    if (url && isNew) playOnce();
  }, [url, isNew]);

  return { ...state, toggle: () => (state.playing ? element.current?.pause() : play()) };
}

export type AudioControls = ReturnType<typeof useAudio>;
