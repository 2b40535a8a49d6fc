import { unsentTexts } from '../../core/session/unsentTexts';
import { fromTab, putBack, toTab } from '../model/outgoing';
import type { TeamGroup } from '../model/records';
import { isPrivateAgentTeam } from '../model/spaces';
import type { Api } from './api';
import { createAttachments } from './attachments';
import { createComposer } from './composer';
import type { Engine } from './engine';
import { createMedia } from './media';

export type Writing = ReturnType<typeof createWriting>;

/** What somebody writes in one space. The tab keeps it as it has to stand in the box after a reload. */
export function createWriting(space: TeamGroup, files: Api, texts: ReturnType<typeof unsentTexts>) {
  const places = { text: space.id, rest: `${space.id} beside the text` };
  const kept = { text: texts.get(places.text), rest: texts.get(places.rest) };
  const left = { text: kept.text, ...fromTab(kept.rest) };
  const composer = createComposer(isPrivateAgentTeam(space), left);
  const stop = composer.store.subscribe((state) => {
    const { text, returned } = putBack(putBack(state, state.sending, 0), state.queue);
    const latest = { text, rest: toTab({ ...state, returned }) };
    for (const part of ['text', 'rest'] as const) {
      if (latest[part] !== kept[part]) texts.set(places[part], latest[part]);
      kept[part] = latest[part];
    }
  });
  const media = createMedia(files, space.id);
  return {
    composer,
    media,
    attachments: createAttachments({ media, composer }),
    close() {
      stop();
      composer.close();
    },
  };
}

/** Everything that one user has written and the server may not have. */
function createUnsent(userId: string) {
  const texts = unsentTexts(userId);
  const writings = new Map<string, Writing>();
  // A sign-out takes the mark away, as all that the tab keeps.
  const mark = 'is signed in';
  texts.set(mark, 'yes');
  return {
    isOf: (user: string) => user === userId && texts.get(mark) !== '',
    in(space: TeamGroup, files: Api) {
      const writing = writings.get(space.id) ?? createWriting(space, files, texts);
      writings.set(space.id, writing);
      return writing;
    },
    /** The conversation that is open, on whichever page. */
    open: undefined as Engine | undefined,
    close: () => writings.forEach((writing) => void writing.close()),
  };
}

let latest: ReturnType<typeof createUnsent> | undefined;

/** People leave the chat in the middle of a sentence: this outlives its page, until they sign out. */
export function unsentOf(userId: string) {
  if (!latest?.isOf(userId)) {
    latest?.close();
    latest = createUnsent(userId);
  }
  return latest;
}
