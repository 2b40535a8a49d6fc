import { setMaxListeners } from 'node:events';
import fc from 'fast-check';
import { afterEach, expect, it, vi } from 'vitest';
import { forgetUnsentTexts } from '../../core/session/unsentTexts';
import { allFates, createBadLine, type Fate } from '../../testing/badLine';
import { openBrowser, openTab, signInHere } from '../../testing/fakeBrowser';
import { openChatPage } from './chatPage';
import { unsentOf } from './unsent';

/** As many as an ordinary run of the tests has time for. Whoever changes how messages are sent tries 50,000. */
const STORIES = Number(process.env.STORIES) || 300;

const spaces = [
  { id: 1, name: 'Weni', conversationMode: 'private_agent', role: 'owner' },
  { id: 2, name: 'Friends' },
  { id: 3, name: 'Studio' },
];

/** What somebody has written, on a line of its own. What was given up may have been sent before, or not. */
type Line = { text: string; user: string; space: string; file?: string; isGivenUp?: boolean };

const linesOf = ({ text }: { text: string }) => text.split('\n').filter(Boolean);
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** Two people who use the chat in one tab, one after the other. */
function createStory(fates: readonly Fate[]) {
  openBrowser('7');
  const server = createBadLine(spaces, fates);
  const { api, socket } = server;
  const written: Line[] = [];
  let [user, space] = ['7', '1'];

  const openPage = () =>
    openChatPage({
      ...{ api, files: api, socket, tell() {} },
      user: { userId: user, agentId: '', username: '', avatar: '' },
    });
  let page = openPage();

  async function open(spaceId = space) {
    await pass(0);
    page.openSpace(spaceId);
    space = spaceId;
    const { conversation } = page.store.getState();
    if (!conversation) throw new Error('No space is open.');
    return conversation;
  }

  function note(text: string, file?: string) {
    written.push({ text, user, space, ...(file && { file }) });
    return text;
  }
  function giveUp(lines: readonly Line[]) {
    for (const line of lines) line.isGivenUp = true;
  }
  const writtenIn = (texts: readonly string[]) => written.filter(({ text }) => texts.includes(text));

  async function write(file?: string) {
    const { composer } = await open();
    const { text } = composer.store.getState();
    composer.type([...linesOf({ text }), note(`(${written.length})`, file)].join('\n'), 0);
    return composer;
  }

  async function withQueued(act: 'sendNow' | 'editQueued' | 'removeQueued') {
    const conversation = await open();
    const message = conversation.composer.store.getState().queue.at(-1);
    if (!message) return;
    if (act === 'removeQueued') giveUp(writtenIn(linesOf(message)));
    conversation[act](message);
  }

  const steps = {
    write: () => write(),
    'press Enter': async () => (await open()).send(),
    async 'ask about a picture'() {
      const id = `picture ${written.length}`;
      // More than five pictures would be too many for one message.
      if (written.filter(({ file }) => file).length === 5) return;
      const composer = await write(id);
      const picture = { localId: id, file: new File(['x'], id), kind: 'image', progress: 100 };
      const stored = { status: 'done', observerAttachmentId: id, observerStatus: 'ready' } as const;
      composer.changeAttachments((files) => [...files, { ...picture, ...stored }]);
      (await open()).send();
    },
    async 'correct the first message'() {
      const { composer } = await open();
      const { text, returned } = composer.store.getState();
      const [first = ''] = linesOf({ text });
      const message = returned.find((one) => linesOf(one).includes(first));
      const lines = writtenIn(message ? linesOf(message) : [first]);
      giveUp(lines);
      const correct = (all: string, line: Line) => all.replace(line.text, note(`${line.text}!`, line.file));
      composer.type(lines.reduce(correct, text), 0);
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
      giveUp(written.filter((line) => line.user === user));
      page.close();
      user = user === '7' ? '8' : '7';
      signInHere(user);
      page = openPage();
    },
  };

  const copiesOf = ({ text }: Line) =>
    [...server.messages.values()]
      .flat()
      .filter(({ content }) => linesOf({ text: `${content}` }).includes(text));

  const isRight = (line: Line) => {
    const copies = copiesOf(line);
    const isOwn = copies.every(
      ({ teamId, senderId, mediaAttachments }) =>
        `${teamId} ${senderId}` === `${line.space} ${line.user}` &&
        JSON.stringify([mediaAttachments]).includes(line.file ?? ''),
    );
    return isOwn && (copies.length === 1 || (line.isGivenUp && !copies.length));
  };

  /** The line is well again, and what came back is sent. Gives what is wrong then. */
  async function end() {
    server.mend();
    const wrong: Line[] = [];
    for (const { id } of spaces) {
      const { composer, send } = await open(`${id}`);
      await pass(30_000);
      // What has arrived stands in no box any more.
      wrong.push(...writtenIn(linesOf(composer.store.getState())).filter((line) => copiesOf(line).length));
      send();
      await pass(60_000);
    }
    page.close();
    unsentOf('nobody');
    return [...wrong, ...written.filter((line) => !isRight(line))];
  }

  return { steps, end };
}

type Step = keyof ReturnType<typeof createStory>['steps'];

const howOften: Record<Step, number> = {
  write: 5,
  'press Enter': 5,
  'ask about a picture': 2,
  'correct the first message': 1,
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
    setMaxListeners(100);
    const story = fc.asyncProperty(fates, fc.array(step, { maxLength: 20 }), async (line, steps) => {
      const { steps: take, end } = createStory(line);
      for (const name of steps) await take[name]();
      expect(await end()).toEqual([]);
    });
    await fc.assert(story, { numRuns: STORIES });
  },
  10_000 + 20 * STORIES,
);
