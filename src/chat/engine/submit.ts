import { mediaErrorText, validateComposerItems } from '../model/media';
import { messagesIn } from '../model/outgoing';
import { lackOf } from '../model/slashCommands';
import type { Engine } from './engine';
import { activeRun } from './queue';
import { depart } from './sender';

/** Sends what the composer holds. While the assistant is at work, or may soon be, it waits in the queue. */
export function submit(engine: Engine) {
  const { composer, host, isPrivate } = engine;
  const messages = messagesIn(composer.store.getState());
  const files = messages.map((message) => message.files);
  const fault = files.map(validateComposerItems).find(Boolean);
  if (fault) {
    host.tell(mediaErrorText(fault, host.texts()) ?? fault.code);
    return;
  }
  const isReady = files.flat().every((file) => file.status === 'done' && file.observerAttachmentId);
  if (!messages.length || !isReady || messages.some(({ text }) => lacksWords(engine, text))) return;
  const isFree = !composer.store.getState().sending.length && !activeRun(engine);
  const now = isPrivate ? messages.slice(0, isFree ? 1 : 0) : messages;
  const later = messages.slice(now.length).map((message) => ({ ...message, text: message.text.trim() }));
  composer.submit(now, later);
  depart(engine, now, true);
}

/** A command stands alone that means nothing by itself: the user is asked for the rest. */
function lacksWords({ composer, isPrivate, host }: Engine, text: string): boolean {
  const lack = isPrivate && lackOf(text);
  if (!lack) return false;
  host.tell(host.texts()(...lack));
  composer.focus();
  return true;
}
