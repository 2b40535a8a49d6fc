import { readStored, store } from '../../core/session/storage';
import { voicePlayedKey } from '../model/voice';

type Reply = Parameters<typeof voicePlayedKey>[0];

export function isVoicePlayed(reply: Reply): boolean {
  const key = voicePlayedKey(reply);
  return !!key && readStored(key) === '1';
}

export function markVoicePlayed(reply: Reply) {
  const key = voicePlayedKey(reply);
  try {
    if (key) store(key, '1');
  } catch {
    // Without storage the reply counts as new again next time.
  }
}
