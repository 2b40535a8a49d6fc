import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useOpenChat } from '../openChat';

export type SoundControls = ReturnType<typeof useSound>;

/** A sound of the conversation, for as long as somebody sees it. */
export function useSound(attachmentId: string) {
  const sound = useOpenChat().conversation.sounds.of(attachmentId);
  useEffect(() => sound.show(), [sound]);
  return { ...useStore(sound.store), toggle: sound.toggle };
}
