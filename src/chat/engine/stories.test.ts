/*
 * Tests sending with made-up stories: fast-check draws the fates of a bad line and up to 20 steps
 * of a user, and a story plays them on a chat page with timers that the test moves on. Each line
 * or picture is noted in `written` with its user and space, and steps mark the notes whose arrival
 * is no longer certain or may be repeated. `end` mends the line, sends what is left and compares
 * the notes with the server's messages. Each story is then told again with words that repeat, and
 * has to end the same.
 */
import { setMaxListeners } from 'node:events';
import fc from 'fast-check';
import { afterEach, expect, it, vi } from 'vitest';
import { type Raw, recordsIn } from '../../core/records';
import { forgetUnsentTexts } from '../../core/session/unsentTexts';
import { allFates, createBadLine, type Fate } from '../../testing/badLine';
import { openBrowser, openTab, signInHere } from '../../testing/fakeBrowser';
import type { Box, Outgoing } from '../model/outgoing';
import { openChatPage } from './chatPage';
import type { Composer } from './composer';
import { unsentOf } from './unsent';

/** As many as an ordinary run of the tests has time for. Whoever changes how messages are sent tries 50,000. */
const STORIES = Number(process.env.STORIES) || 1000;

const spaces = [
  { id: 1, name: 'Weni', conversationMode: 'private_agent', role: 'owner' },
  { id: 2, name: 'Friends' },
  { id: 3, name: 'Studio' },
];

/** For each line another word, and one that may stand in many. */
const ownWord = (index: number) => `(${String.fromCharCode(97 + index)})`;
/**
 * Indexes 0 and 3 give "hm?", 1 and 2 give "yes", so the same line soon stands in several
 * messages.
 */
const shortWord = (index: number) => (index % 3 ? 'yes' : 'hm?');

/** A line that somebody has written, or the name of a picture. */
type Part = {
  name: string;
  user: string;
  space: string;
  /** It may have been sent before that, or not. */
  isGivenUp?: boolean;
  /** It has become part of another message, and may have arrived with the former one as well. */
  isMoved?: boolean;
  /** A text stood beside the picture when it was sent. */
  hasWords?: boolean;
};

/**
 * Gives the names under which parts are noted: the text "(a)\n\n(b)\n" with the file "picture 2"
 * gives "(a)", "(b)" and "picture 2".
 */
const partsOf = ({ text = '', files = [] }: { text?: string; files?: readonly { localId: string }[] }) => [
  ...text.split('\n').filter(Boolean),
  ...files.map(({ localId }) => localId),
];
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** Two people who use the chat in one tab, one after the other. `wordFor` gives the words of each line. */
function createStory(fates: readonly Fate[], wordFor: (index: number) => string) {
  openBrowser('7');
  const server = createBadLine(spaces, fates);
  const { api, socket } = server;
  const written: Part[] = [];
  let [user, space] = ['7', '1'];

  const openPage = () =>
    openChatPage({
      ...{ api, files: api, socket, tell() {} },
      user: { userId: user, agentId: '', username: '', avatar: '' },
    });
  let page = openPage();

  // Without an argument it opens the current space again, which a step needs after the page has
  // been replaced. The wait of 0 ms first lets work that is already due finish.
  async function open(spaceId = space) {
    await pass(0);
    page.openSpace(spaceId);
    space = spaceId;
    const { conversation } = page.store.getState();
    if (!conversation) throw new Error('No space is open.');
    return conversation;
  }

  function note(name: string) {
    written.push({ name, user, space });
    return name;
  }
  // Finds notes by name alone. With repeating words it would also find other lines of the same
  // text, so only the telling with `ownWord` is judged by these marks.
  const writtenIn = (...places: Parameters<typeof partsOf>[0][]) => {
    const names = places.flatMap(partsOf);
    return written.filter(({ name }) => names.includes(name));
  };
  function mark(parts: readonly Part[], change: Partial<Part>) {
    for (const part of parts) Object.assign(part, change);
  }

  /** The user changes the text. A message in the box whose lines part is another one from then on. */
  function change(composer: Composer, text: string, caret: number) {
    // The added line ends make only whole lines match: "(a)\n(b)" is whole in "(a)\n(b)\n(c)", but
    // not in "(a)\n(c)\n(b)" or "(a)\n(b)(c)".
    const isWhole = (message: Outgoing) => `\n${text}\n`.includes(`\n${message.text.trimEnd()}\n`);
    const { returned } = composer.store.getState();
    mark(writtenIn(...returned.filter((message) => message.text && !isWhole(message))), { isMoved: true });
    composer.type(text, caret);
  }

  /** The words come first, and then the end of the line: for a moment they stand in one with those behind them. */
  async function writeLine(placeIn = ({ text }: Box) => text.length) {
    const { composer } = await open();
    const box = composer.store.getState();
    // The index is the number of notes so far, pictures included, so a line has the same index in
    // both tellings.
    const [{ text }, place, words] = [box, placeIn(box), note(wordFor(written.length))];
    // Both rounds start from the old text. Writing "(b)" above "(a)\n" gives first "(b)(a)\n" and
    // then "(b)\n(a)\n"; in between, "(a)" is no line of its own, and a returned message with it
    // counts as moved.
    for (const line of [words, `${words}\n`])
      change(composer, text.slice(0, place) + line + text.slice(place), place + line.length);
  }
  // A last line left open would join with the next one written, and the joined line would match no
  // note.
  async function endLine() {
    const { composer } = await open();
    const { text } = composer.store.getState();
    if (/[^\n]$/.test(text)) change(composer, `${text}\n`, text.length + 1);
  }

  async function pressEnter() {
    const { composer, send } = await open();
    const { text, attachments: files, returned } = composer.store.getState();
    if (files.length) mark(writtenIn(...returned), { isMoved: true });
    // Judged before `send`, from the box as the user sees it; `isRight` later rejects a picture
    // that arrived without its words.
    mark(writtenIn({ files }), { hasWords: text.trim() !== '' });
    send();
  }

  async function withQueued(act: 'sendNow' | 'editQueued' | 'removeQueued') {
    const conversation = await open();
    const message = conversation.composer.store.getState().queue.at(-1);
    if (!message) return;
    if (act === 'removeQueued') mark(writtenIn(message), { isGivenUp: true });
    conversation[act](message);
    // `submit` trims the text of queued messages, so one that comes back into the box may lack its
    // line end.
    if (act === 'editQueued') await endLine();
  }

  // The keys are the names that the generator draws. "write below the first message" looks for the
  // line end from the message's last character on: with "(a)" at 0 in "(a)\n(b)\n" it searches
  // from 2, finds 3 and writes at 4. Without a returned message it writes at the top.
  const steps = {
    write: () => writeLine(),
    'write at the top': () => writeLine(() => 0),
    'write below the first message': () =>
      writeLine(({ text, returned: [first] }) =>
        first ? text.indexOf('\n', first.at + first.text.trimEnd().length - 1) + 1 : 0,
      ),
    async dictate() {
      const { composer } = await open();
      composer.setTranscribing(true);
      composer.say(note(wordFor(written.length)));
      composer.setTranscribing(false);
      await endLine();
    },
    'press Enter': pressEnter,
    async 'add a picture'() {
      const { composer } = await open();
      // More than five would be too many for one message.
      if (written.filter(({ name }) => name.startsWith('picture')).length === 5) return;
      const id = note(`picture ${written.length}`);
      const picture = { localId: id, file: new File(['x'], id), kind: 'image', progress: 100 };
      // `submit` sends nothing while a file isn't done or has no such id, so the picture is given
      // both at once.
      const stored = { status: 'done', observerAttachmentId: id, observerStatus: 'ready' } as const;
      composer.changeAttachments((files) => [...files, { ...picture, ...stored }]);
    },
    async 'remove a picture'() {
      const { composer, attachments } = await open();
      const { returned, attachments: files } = composer.store.getState();
      // The first returned message with files comes before the box itself. Losing a file makes it
      // another message, so all its parts count as moved, and the file as given up too.
      const place = [...returned, { files }].find((one) => one.files.length);
      const [file] = place?.files ?? [];
      if (!place || !file) return;
      mark(writtenIn(place), { isMoved: true });
      mark(writtenIn({ files: [file] }), { isGivenUp: true });
      attachments.remove(file.localId);
    },
    async 'empty the box'() {
      const { composer } = await open();
      const { text, attachments: files, returned } = composer.store.getState();
      // Text that is given up may have arrived once or not at all. The files are marked as moved
      // as well, so for them several copies are accepted.
      mark(writtenIn({ text }), { isGivenUp: true });
      mark(writtenIn({ files }, ...returned.map((message) => ({ files: message.files }))), {
        ...{ isGivenUp: true, isMoved: true },
      });
      composer.type('', 0);
    },
    async 'correct the first line'() {
      const { composer } = await open();
      const { text } = composer.store.getState();
      const [first] = partsOf({ text });
      if (!first) return;
      // The old line may be on its way already, so it counts as given up, while "(a)!" is noted as
      // a new line that has to arrive.
      mark(writtenIn({ text: first }), { isGivenUp: true });
      change(composer, text.replace(first, note(`${first}!`)), text.indexOf(first) + first.length + 1);
    },
    'send a queued message now': () => withQueued('sendNow'),
    'edit a queued message': () => withQueued('editQueued'),
    'delete a queued message': () => withQueued('removeQueued'),
    'wait a moment': () => pass(500),
    'wait for long': () => pass(10_000),
    'go to the assistant': () => open('1'),
    'go to the friends': () => open('2'),
    'go to the studio': () => open('3'),
    async 'look at another page'() {
      page.close();
      await pass(500);
      page = openPage();
    },
    reload() {
      server.hangUp();
      // Copied before the page closes, so that nothing stored while closing gets into the new tab.
      // `unsentOf('nobody')` then drops the writings held in memory, which a real reload would
      // lose; only the copy brings them back.
      const tab = { ...sessionStorage };
      page.close();
      unsentOf('nobody');
      openTab(tab);
      page = openPage();
    },
    'lose or find the live channel': () => server.emit(socket.connected ? 'disconnect' : 'connect'),
    'sign out, and the other one signs in'() {
      signInHere();
      forgetUnsentTexts();
      // Has to come before `user` changes, since it picks the notes of whoever is leaving, in all
      // spaces.
      mark(
        written.filter((part) => part.user === user),
        { isGivenUp: true },
      );
      page.close();
      user = user === '7' ? '8' : '7';
      signInHere(user);
      page = openPage();
    },
  };

  // Looks through every space, so that a message in the wrong one is found too and `isRight` can
  // reject it. It counts messages, not lines: a name that stands twice in one message is one copy.
  const copiesOf = ({ name }: Part) =>
    [...server.messages.values()].flat().filter(({ content, mediaAttachments }) => {
      const files = recordsIn<Raw>(mediaAttachments).map(({ fileName }) => ({ localId: `${fileName}` }));
      return partsOf({ text: `${content}`, files }).includes(name);
    });

  // No copy is right only for what was given up, one is right for any part, and two or more only
  // for what has moved. Whatever their number, all copies must be in the part's space and from its
  // user.
  const isRight = (part: Part) => {
    const copies = copiesOf(part);
    const isOwn = copies.every(
      ({ teamId, senderId, content }) =>
        `${teamId} ${senderId}` === `${part.space} ${part.user}` &&
        (content || !part.hasWords || part.isGivenUp),
    );
    return isOwn && (copies.length ? copies.length === 1 || part.isMoved : part.isGivenUp);
  };

  /** The line is well again, and what came back is sent. Gives what is wrong then. */
  async function end() {
    server.mend();
    const wrong: Part[] = [];
    // Each space has its own box. The other user's notes need no visit, as signing out has marked
    // them as given up.
    for (const { id } of spaces) {
      const { composer } = await open(`${id}`);
      await pass(30_000);
      // What has arrived stands in no box any more.
      const waiting = writtenIn(composer.store.getState());
      // Checked before Enter is pressed: afterwards a line that stood in the box by mistake would
      // look like one that was rightly sent.
      wrong.push(...waiting.filter((part) => !part.isMoved && copiesOf(part).length));
      await pressEnter();
      await pass(60_000);
    }
    page.close();
    // The unsent writings are kept by the module and not by the page, so they would otherwise
    // reach into the next story.
    unsentOf('nobody');
    const told = [...server.messages.values()].map((messages) =>
      messages.map(({ content, mediaAttachments }) => [
        content,
        recordsIn<Raw>(mediaAttachments).map(({ fileName }) => fileName),
      ]),
    );
    return { wrong: [...wrong, ...written.filter((part) => !isRight(part))], told: JSON.stringify(told) };
  }

  return { steps, end };
}

type Step = keyof ReturnType<typeof createStory>['steps'];

/**
 * The weights add up to 32, so Enter is drawn 5 times in 32. The type demands an entry for each
 * step, so a new one can't be left out of the stories.
 */
const howOften: Record<Step, number> = {
  write: 4,
  'write at the top': 1,
  'write below the first message': 1,
  'press Enter': 5,
  dictate: 1,
  'add a picture': 3,
  'remove a picture': 1,
  'empty the box': 1,
  'correct the first line': 1,
  'send a queued message now': 1,
  'edit a queued message': 1,
  'delete a queued message': 1,
  'wait a moment': 2,
  'wait for long': 2,
  'go to the assistant': 1,
  'go to the friends': 1,
  'go to the studio': 1,
  'look at another page': 1,
  reload: 1,
  'lose or find the live channel': 1,
  'sign out, and the other one signs in': 1,
};
const step = fc.oneof(
  ...Object.entries(howOften).map(([name, weight]) => ({ weight, arbitrary: fc.constant(name as Step) })),
);
const fates = fc.array(fc.constantFrom(...allFates), { minLength: 1, maxLength: 12 });

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it(
  'each text arrives once, with its files, where and from whom it was written, whatever happens',
  async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Without a target this sets Node's default limit, above which it warns of too many listeners.
    setMaxListeners(100);
    // Each step notes one part at most, so 20 steps stay within "(a)" to "(t)", single letters
    // that the pattern below can find.
    const story = fc.asyncProperty(fates, fc.array(step, { maxLength: 20 }), async (line, steps) => {
      async function tell(wordFor: (index: number) => string) {
        const { steps: take, end } = createStory(line, wordFor);
        for (const name of steps) await take[name]();
        return end();
      }
      const { wrong, told } = await tell(ownWord);
      expect(wrong).toEqual([]);
      // In other words, the story is the same.
      const inShort = told.replace(/\((.)\)/g, (_, letter) => shortWord(letter.charCodeAt() - 97));
      expect((await tell(shortWord)).told).toBe(inShort);
    });
    // For 1000 stories the time limit below is 10,000 + 20 × 1000 = 30,000 ms.
    await fc.assert(story, { numRuns: STORIES });
  },
  10_000 + 20 * STORIES,
);
