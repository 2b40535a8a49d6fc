import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useOpenChat } from '../openChat';

export type SoundControls = ReturnType<typeof useSound>;

/** A sound of the conversation, for as long as somebody sees it. `file`: what isn't uploaded yet. */
export function useSound(attachmentId: string, file?: Blob) {
  const sound = useOpenChat().conversation.sounds.of(attachmentId, file);
  useEffect(() => sound.show(), [sound]);
  return { ...useStore(sound.store), toggle: sound.toggle, pause: sound.pause };
}
