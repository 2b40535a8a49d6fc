import { hasVoiceDuration } from '../model/voice';

const FAR_BEYOND_THE_END = 1e101;
const MAX_SEEKS = 3;
const PATIENCE_MS = 3000;

/**
 * Recordings often don't know their length until somebody has looked for their end. Calls back when it is known or
 * can't be found, with the sound at its beginning again; the returned function ends the search.
 */
export function findLength(audio: HTMLAudioElement, done: () => void): () => void {
  const listening = new AbortController();
  let seeks = 0;

  const end = () => {
    if (listening.signal.aborted) return;
    listening.abort();
    clearTimeout(patience);
    if (audio.currentTime !== 0) audio.currentTime = 0;
    done();
  };
  const seek = () => {
    seeks += 1;
    audio.currentTime = FAR_BEYOND_THE_END;
  };
  const patience = setTimeout(end, PATIENCE_MS);
  const on = (event: string, handler: () => void) =>
    audio.addEventListener(event, handler, { signal: listening.signal });
  on('durationchange', () => (hasVoiceDuration(audio.duration) || seeks >= MAX_SEEKS ? end() : seek()));
  on('timeupdate', () => audio.currentTime > 0 && hasVoiceDuration(audio.duration) && end());
  seek();
  return end;
}
