import { reason } from '../../core/api/errors';
import { isLost } from '../../core/ui/focus/focusKeeper';
import type { Engine } from './engine';

/** Makes a recording into text and puts it into the box of its space, whichever is open by then. */
export async function dictate({ api, composer, host, signal }: Engine, recording: File | undefined) {
  composer.setVoiceMode(false);
  if (!recording) return;
  const t = host.texts();
  const tell = (notice: string, ms: number) => signal.aborted || composer.showNotice(notice, ms);
  composer.showNotice('', 0);
  composer.setTranscribing(true);
  try {
    const form = new FormData();
    form.append('file', recording, recording.name || `dictation_${Date.now()}.webm`);
    const answer = await api.act<unknown, { text?: unknown }>('/media/transcribe', form, {
      timeout: 60_000,
    });
    const text = String(answer.text ?? '').trim();
    if (text) {
      await composer.wordEnd();
      composer.say(text);
      // Whoever writes there or elsewhere goes on.
      if (isLost()) composer.focus();
    } else tell(t('No speech detected, please try again', '未识别到语音内容，请重试'), 3500);
  } catch (error) {
    console.warn('[TeamChat] voice dictation failed:', reason(error, String(error)));
    tell(t('Voice transcription failed, please try again', '语音转文字失败，请重试'), 4500);
  } finally {
    composer.setTranscribing(false);
  }
}
