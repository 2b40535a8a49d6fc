import { newId } from '../../core/newId';
import { composerSnapshot, mediaErrorText } from '../model/media';
import { isBareCapabilityCommand, isBareKnowledgeCommand } from '../model/slashCommands';
import type { Engine } from './engine';
import { send } from './sender';

/** Sends what the composer holds. */
export function sendFromComposer(engine: Engine) {
  const { composer, store, host, isPrivate } = engine;
  const { text, attachments } = composer.store.getState();
  const { validationError, hasPending, hasFailed, readyItems } = composerSnapshot(attachments);
  if (validationError) {
    host.tell(mediaErrorText(validationError, host.texts()) ?? validationError.code);
    return;
  }
  if (hasPending || hasFailed || readyItems.some((item) => !item.observerAttachmentId)) return;
  // The assistant may be at work as soon as the message before this one has arrived.
  if (isPrivate && store.getState().sendingId) enqueue(engine);
  else if ((text.trim() || readyItems.length) && !lacksWords(engine))
    send(engine, { content: composer.takeText(), files: composer.takeFiles() });
}

/** Moves the composer's text to the end of the queue. */
export function enqueue(engine: Engine) {
  const { composer, dispatch } = engine;
  const text = composer.store.getState().text.trim();
  if (!text || lacksWords(engine)) return;
  composer.takeText();
  dispatch({ type: 'queued', entry: { id: newId('cm'), text } });
}

/** A command stands alone that means nothing by itself: the user is asked for the rest. */
function lacksWords({ composer, isPrivate, host }: Engine): boolean {
  const { text } = composer.store.getState();
  const lacksName = isBareCapabilityCommand(text);
  if (!isPrivate || !(lacksName || isBareKnowledgeCommand(text))) return false;
  const t = host.texts();
  host.tell(
    lacksName
      ? t('Enter the name of a skill or tool after the command', '请在命令后输入技能或工具的名称')
      : t('Enter a question after the Knowledge Base command', '请在 Knowledge Base 命令后输入问题'),
  );
  composer.focus();
  return true;
}
