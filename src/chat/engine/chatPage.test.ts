/*
 * Drives the whole chat page as a user would and reads the result from its stores, with a fake
 * browser, server, socket and clock around it. An action takes effect in the store at once; its
 * answer arrives with the next `pass`, so many tests look both before and after one. `fake.store`
 * puts a message on the server without telling the page, `fake.emit` plays a socket event, and
 * `fake.server.answer` steps in before the server's own answer, which stands where it returns
 * undefined. Space 1 is a private channel, where texts queue behind the assistant's work; space 2
 * is a group, where they go out one after the other.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Raw } from '../../core/records';
import { forgetUnsentTexts } from '../../core/session/unsentTexts';
import { openBrowser, signInHere } from '../../testing/fakeBrowser';
import { createFakeServer, lost, refused } from '../../testing/fakeChatServer';
import { findActiveOwnRun } from '../model/runs';
import { openChatPage } from './chatPage';
import { unsentOf } from './unsent';

/**
 * The page knows the user as the string `'7'`, while the server's messages carry the number 7.
 * Tests store messages with `senderId: 7` to make them the user's own.
 */
const user = { userId: '7', agentId: '', username: 'ann', avatar: '' };
const spaces = [
  { id: 1, name: 'Weni', conversationMode: 'private_agent', role: 'owner' },
  { id: 2, name: 'Friends' },
];

let page: ReturnType<typeof openChatPage>;
let fake: ReturnType<typeof createFakeServer>;
const tell = vi.fn();

/**
 * Returns before the list of spaces has been read; a `pass` has to follow before a space is
 * opened.
 */
const start = (who = user) =>
  openChatPage({
    ...{ api: fake.api, files: fake.api, socket: fake.socket },
    ...{ user: who, tell },
  });

/** Lets answers arrive and time pass. */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/**
 * Looked up anew at each call, because opening another space or page replaces the conversation. A
 * test that keeps an old one does so on purpose.
 */
const here = () => {
  const { conversation } = page.store.getState();
  if (!conversation) throw new Error('No space is open.');
  return conversation;
};
const texts = () =>
  here()
    .store.getState()
    .messages.map((message) => message.content);
const written = () => here().composer.store.getState();
/** Below what came back, a new line has begun. */
const box = () => written().text.replace(/\n$/, '');
const queued = () => written().queue.map(({ text }) => text);

/**
 * The `pass` lets the first page of messages arrive, or fail, before the test goes on.
 */
async function open(spaceId: string) {
  page.openSpace(spaceId);
  await pass();
  return here();
}

/** Puts a picture beside the text that the media service has. */
const attachPicture = (status: 'processing' | 'done' = 'done') =>
  here().composer.changeAttachments(() => [
    {
      ...{ localId: 'l', file: new File(['x'], 'a.png', { type: 'image/png' }), kind: 'image', status },
      ...{ progress: 100, observerAttachmentId: 'a', observerStatus: 'ready' },
    },
  ]);

/** Loads the page anew: only what the tab has stored is left. */
async function reload() {
  page.close();
  // Modules live on when a page closes, and so does what they hold in memory. Asking for another
  // user's texts makes them let go of it, as a real load would.
  unsentOf('somebody else');
  page = start();
  await pass();
}

/**
 * Replaces what stands in the box and sends it without waiting, so the caller can still see the
 * message on its way.
 */
function write(text: string) {
  here().composer.type(text, text.length);
  here().send();
}

beforeEach(async () => {
  openBrowser(user.userId);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  tell.mockClear();
  unsentOf('somebody else');
  fake = createFakeServer(spaces);
  page = start();
  await pass();
});

// The page is closed first and the timers are counted before the real ones return: polling that
// outlives its page fails whichever test started it. The stubs and spies that single tests set up
// are undone here too.
afterEach(() => {
  page.close();
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('sending', () => {
  /** Messages arrive in the first space, but from then on nothing comes back. */
  function loseAnswers() {
    // The reads fail as well as the POST, so the page can't find out that the message has arrived
    // and has to treat it as failed.
    fake.server.answer = ({ method, body }) => {
      if (method === 'POST') fake.store('1', { senderType: 'human', senderId: 7, ...(body as object) });
      return lost();
    };
  }

  it('shows the message at once and then the stored one, under the same identity', async () => {
    await open('1');
    write(' Hello ');
    const [own] = here().store.getState().messages;
    // Checked before any answer: the message already stands in the list, with its blanks
    // untouched, and the box is free.
    expect(own).toMatchObject({ content: ' Hello ', optimistic: true });
    expect(box()).toBe('');
    await pass();
    const { messages } = here().store.getState();
    // The stored message replaces the optimistic one and keeps that one's id as `localId`. Had the
    // two not been matched, there would be two messages here.
    expect(messages).toMatchObject([{ id: '101', localId: own?.id, senderId: '7' }]);
    expect([messages.length, messages[0]?.optimistic, written().sending]).toEqual([1, undefined, []]);
  });

  it('gives a failed text back before what was typed since', async () => {
    await open('1');
    // A refusal settles the fate of the message: it leaves the list and goes back into the box, on
    // a line above what was typed meanwhile.
    fake.server.answer = ({ method }) =>
      method === 'POST' ? refused(409, { code: 'attachment_not_owned' }) : undefined;
    write('first');
    here().composer.type('second', 6);
    await pass();
    expect([texts(), box()]).toEqual([[], 'first\nsecond']);
    expect(tell).toHaveBeenCalledWith('This attachment cannot be used in this chat. Upload it here again.');
  });

  it('gives a failed text back when the word that is being composed has ended, or rests', async () => {
    await open('1');
    fake.server.answer = lost;
    const { composer } = here();
    // Two ways out of a composition: the word is finished, or nothing is typed for five seconds.
    // Text put into the box before that would disturb the input method.
    for (const compose of [() => composer.type('你好', 2), () => pass(5000)]) {
      write('first');
      composer.type('ni', 2, true);
      await pass(1000);
      // The message failed a second ago, but `ni` is still being composed, so the box must stay as
      // it is.
      expect(box()).toBe('ni');
      await compose();
      await pass();
      expect(box()).toMatch(/^first\n(你好|ni)$/);
      // Empties the box, so that the second round doesn't start with what the first gave back.
      composer.type('', 0);
    }
    // Sending ends the composition too: the text is back within a second, without the five seconds
    // of rest.
    composer.type('sent half done', 14, true);
    here().send();
    await pass(1000);
    expect(box()).toBe('sent half done');
    composer.type('', 0);
  });

  it('takes a lost answer for a success when the message has arrived', async () => {
    await open('1');
    // Unlike in `loseAnswers`, reads still work. The page looks for the message after the lost
    // answer, finds it and gives nothing back.
    fake.server.answer = ({ method, body }) => {
      if (method !== 'POST') return undefined;
      fake.store('1', { senderType: 'human', senderId: 7, ...(body as object) });
      return lost();
    };
    write('once');
    await pass();
    expect([texts(), box()]).toEqual([['once'], '']);
  });

  it('does not send again what has arrived after all', async () => {
    await open('1');
    loseAnswers();
    write('once');
    await pass();
    expect([texts(), box()]).toEqual([[], 'once']);
    fake.server.answer = () => undefined;
    // Before it posts a returned message again, the page looks whether it is there already. The
    // count of POSTs stays at 1.
    here().send();
    await pass();
    expect([texts(), box(), fake.count('POST')]).toEqual([['once'], '', 1]);
  });

  it('sends again also while the messages can’t be read', async () => {
    await open('2');
    fake.server.answer = lost;
    write('one');
    await pass();
    // The look before the second attempt fails now. That must not block the user, so the message
    // goes out all the same.
    fake.server.answer = ({ method }) => (method === 'GET' ? lost() : undefined);
    here().send();
    await pass();
    expect([texts(), box()]).toEqual([['one'], '']);
  });

  it('lets go of what has arrived after all, and keeps what was typed since', async () => {
    await open('1');
    loseAnswers();
    write('once');
    await pass();
    here().composer.type('once\nmore', 9);
    fake.server.answer = () => undefined;
    // Nobody presses send here. A regular read finds `once` on the server, so its line is taken
    // out of the box and `more` stays.
    await pass(5000);
    expect([texts(), box()]).toEqual([['once'], 'more']);
  });

  // An answer counts as a success if it says so, even without an id. An empty one doesn't, and as
  // no read finds the message either, the text comes back.
  it.each([
    [{}, 'there?'],
    [{ data: {} }, 'there?'],
    [{ success: true }, ''],
  ])('after the answer %j without an id, the box holds %j', async (answer, left) => {
    await open('2');
    fake.server.answer = ({ method }) => (method === 'POST' ? answer : undefined);
    write('there?');
    await pass();
    expect(box()).toBe(left);
  });

  it('sends first what came back, as the message that it was, and then what was written since', async () => {
    await open('1');
    attachPicture();
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    write('one');
    await pass();
    await reload();
    await open('1');
    // The box still begins with the returned `one`, so that part remains the old message, with its
    // picture and its id. Just `two` is new.
    write('one\ntwo');
    await pass();
    fake.server.answer = () => undefined;
    here().send();
    await pass(5000);
    const sent = fake.requests.flatMap(({ method, body }) => (method === 'POST' ? [Object(body)] : []));
    // Three attempts at `one`: before the reload, after it, and when the server answers again.
    // `two` follows once `one` has arrived, and takes no picture along.
    expect(sent.map(({ content, mediaAttachments }) => [content, mediaAttachments?.length])).toEqual([
      ...Array(3).fill(['one', 1]),
      ['two', undefined],
    ]);
    // Four POSTs under two ids: the attempts at `one` share theirs, also across the reload.
    expect(new Set(sent.map(({ clientMessageId }) => clientMessageId)).size).toBe(2);
  });

  it('sends an unchanged text again under the same id, a changed one under a new id', async () => {
    await open('1');
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    // Writing the same text over the returned one leaves it the same message, so its id is used
    // again. With `other` in the box it has become a different one.
    for (const text of ['same', 'same', 'other']) {
      write(text);
      await pass();
    }
    const ids = fake.requests.flatMap(({ method, body }) =>
      method === 'POST' ? [Object(body).clientMessageId] : [],
    );
    expect([ids[0] === ids[1], ids[1] === ids[2]]).toEqual([true, false]);
  });

  it('shows a notice of the platform', async () => {
    await open('1');
    fake.server.answer = ({ method }) =>
      method === 'POST' ? refused(403, { code: 'ACCOUNT_SUSPENDED', reason: 'spam' }) : undefined;
    write('bad');
    await pass();
    // The notice lands in the store of the page, not in that of the conversation, since it
    // concerns the account.
    expect(page.store.getState().moderation).toMatchObject({ suspended: true, notice: { reason: 'spam' } });
  });

  it('sends files that are ready, and keeps those of a failed message', async () => {
    await open('1');
    const { composer, send, store } = here();
    // While the picture is still processing, `send` does nothing: no message appears and the
    // picture stays beside the text.
    attachPicture('processing');
    send();
    expect(store.getState().messages).toEqual([]);
    attachPicture();
    fake.server.answer = lost;
    send();
    await pass();
    // A message can consist of files alone. It comes back with an empty text, and sending the
    // empty box takes it along again.
    expect(composer.store.getState().returned).toMatchObject([{ text: '', files: [{ localId: 'l' }] }]);
    fake.server.answer = () => undefined;
    send();
    await pass();
    expect(composer.store.getState().returned).toEqual([]);
    const files = [
      { attachmentId: 'a', status: 'ready', kind: 'image', fileName: 'a.png', mimeType: 'image/png' },
    ];
    expect(fake.requests.findLast(({ method }) => method === 'POST')?.body).toMatchObject({
      mediaAttachments: files,
    });
  });
});

/** Holds back the answers to messages; each call lets the next one through, or fails it. */
function holdAnswers() {
  // First in, first out: the answers are let through in the order in which the messages were
  // posted.
  const held: ((error?: Error) => void)[] = [];
  fake.server.answer = ({ method, path, body }) => {
    if (method !== 'POST') return undefined;
    const message = { senderType: 'human', senderId: 7, ...(body as object) };
    // Stores the message when its answer is let through, not when it is posted. A failed one
    // therefore never reaches the server's list, and a read in between doesn't find it.
    const answer = () => ({ data: fake.store(path.split('/')[2] ?? '', message) });
    return new Promise((resolve, reject) =>
      held.push((error) => (error ? reject(error) : resolve(answer()))),
    );
  };
  return async (error?: Error) => {
    // With nothing held back, this just lets pending work run.
    held.shift()?.(error);
    await pass();
  };
}

describe('typing faster than the server answers', () => {
  it('sends each text of a group in its turn', async () => {
    await open('2');
    const answer = holdAnswers();
    // The same text twice is meant: two equal messages must stay two, each with an answer and an
    // id of its own.
    for (const text of ['one', 'two', 'one']) write(text);
    // The three are shown at once, but a single request is out. The next starts when the one
    // before it is answered, which keeps their order on the server.
    expect([texts(), box(), fake.count('POST')]).toEqual([['one', 'two', 'one'], '', 1]);
    await answer();
    expect(fake.count('POST')).toBe(2);
    await answer();
    await answer();
    const { messages } = here().store.getState();
    expect([texts(), written().sending]).toEqual([['one', 'two', 'one'], []]);
    expect(new Set(messages.map(({ id }) => id)).size).toBe(3);
  });

  it('gives back the failed one and those behind it, in their order', async () => {
    await open('2');
    const answer = holdAnswers();
    for (const text of ['one', 'two', 'three']) write(text);
    await answer();
    await answer(new Error('broken'));
    // `three` was never posted, hence two POSTs. It comes back with `two`, because sending it
    // alone would change the order.
    expect([texts(), box(), fake.count('POST')]).toEqual([['one'], 'two\nthree', 2]);
  });

  it('queues for the assistant what comes while a message is on its way, until that has arrived', async () => {
    await open('1');
    const answer = holdAnswers();
    for (const text of ['one', 'two']) write(text);
    await answer(new Error('broken'));
    // In a private channel the second text waits in the queue instead of going out next. It stays
    // there while the failed one stands in the box.
    expect([texts(), box(), queued()]).toEqual([[], 'one', ['two']]);
    here().send();
    await pass();
    // Both POSTs are attempts at `one`; `two` leaves the queue after the second has been answered.
    expect([texts(), fake.count('POST')]).toEqual([['one'], 2]);
    await answer();
    expect(texts()).toEqual(['one', 'two']);
    await answer();
  });
});

describe('changing the space while everything is in flight', () => {
  it('shows a message on its way again, and takes its answer there', async () => {
    await open('2');
    const answer = holdAnswers();
    for (const text of ['one', 'two']) write(text);
    await open('1');
    await open('2');
    expect([texts(), box()]).toEqual([['one', 'two'], '']);
    // A new page within the same tab, with the memory kept. The requests of the old page still
    // run, and their answers have to reach the new one.
    page.close();
    page = start();
    await pass();
    await open('2');
    await answer();
    await answer();
    const { messages } = here().store.getState();
    expect(messages.map(({ content, optimistic }) => [content, optimistic])).toEqual([
      ['one', undefined],
      ['two', undefined],
    ]);
    // Two POSTs for two texts: neither the change of space nor the new page has sent anything
    // twice.
    expect([written().sending, fake.count('POST')]).toEqual([[], 2]);
  });

  it('tells whoever comes back that a message failed, and has its files', async () => {
    await open('1');
    attachPicture();
    const answer = holdAnswers();
    write('with a file');
    await open('2');
    // Fails while space 2 is open, so the message has to be kept for its own space until the user
    // returns.
    await answer(new Error('broken'));
    const { composer } = await open('1');
    // `isReturned` marks a box that holds something given back; the first change by the user takes
    // the mark away.
    expect(composer.store.getState()).toMatchObject({
      text: 'with a file\n',
      isReturned: true,
      returned: [{ files: [{ localId: 'l' }] }],
    });
    composer.type('with a file!', 12);
    expect(composer.store.getState().isReturned).toBe(false);
  });

  it('keeps the files beside the text of each, and goes on with their upload', async () => {
    const { attachments, composer } = await open('1');
    const uploads: ((answer: Raw) => void)[] = [];
    fake.server.answer = ({ method, path }) => {
      if (method === 'POST' && path === '/media/upload')
        return new Promise((resolve) => uploads.push(resolve));
      return undefined;
    };
    attachments.add([new File(['x'], 'a.txt'), new File(['x'], 'b.exe')]);
    composer.type('with a file', 11);
    const files = () => here().composer.store.getState();
    await open('2');
    expect(files().attachments).toEqual([]);
    // The upload is answered while the other space is open. Work on a file belongs to its space
    // and doesn't end when the user looks elsewhere.
    uploads[0]?.({ attachment_id: 'a', status: 'ready' });
    await open('1');
    // `b.exe` was refused when it was added and keeps its place as a failed file. Nothing here was
    // sent, so the box isn't marked as returned.
    expect(files()).toMatchObject({
      text: 'with a file',
      isReturned: false,
      attachments: [{ status: 'done', observerAttachmentId: 'a' }, { status: 'failed' }],
    });
  });

  it('lands nothing in the wrong one, and loses nothing', async () => {
    fake.store('2', { content: 'hi friends' });
    await open('1');
    let fail = (_: unknown) => {};
    fake.server.answer = ({ method }) =>
      method === 'POST' ? new Promise((_, reject) => (fail = reject)) : undefined;
    write('for Weni');
    here().composer.type('more', 4);
    await open('2');
    // The message belongs to space 1, but space 2 is open. Its box must stay empty, and the text
    // must wait where it was written.
    fail(new Error('broken'));
    await pass();
    expect([texts(), box()]).toEqual([['hi friends'], '']);
    await open('1');
    expect([texts(), box()]).toEqual([[], 'for Weni\nmore']);
  });

  it('keeps the order of what was on its way and what was queued behind it', async () => {
    await open('1');
    const answer = holdAnswers();
    for (const text of ['one', 'two']) write(text);
    await open('2');
    await answer(new Error('broken'));
    await open('1');
    // One text failed after the space was left and the other had never gone out. They reach the
    // box by different ways and still stand in the order of writing.
    expect(box()).toBe('one\ntwo');
  });

  it('drops an answer that comes for a space that was left', async () => {
    let answer = (_: Record<string, unknown>) => {};
    fake.server.answer = ({ path }) =>
      path === '/team-chat/1/messages' ? new Promise((resolve) => (answer = resolve)) : undefined;
    const left = await open('1');
    await open('2');
    // The first page of space 1 arrives after the move. It must show up neither in the open
    // conversation nor in the one that was left.
    answer({ data: [{ id: 5, teamId: 1, content: 'late' }] });
    await pass();
    expect([texts(), here().store.getState().phase, left.store.getState().messages]).toEqual([
      [],
      'ready',
      [],
    ]);
  });
});

describe('leaving the chat', () => {
  it('keeps what was on its way when the page is loaded anew, and sends it under the same id', async () => {
    await open('2');
    const answer = holdAnswers();
    for (const text of ['one', 'two']) write(text);
    here().composer.type('half', 4);
    await reload();
    await open('2');
    // What was on its way, what waited behind it and what was half typed end up in the box, in
    // this order, from the tab's storage alone.
    expect(here().composer.store.getState()).toMatchObject({ text: 'one\ntwo\nhalf', isReturned: true });
    // The request from before the reload gets through after all. The next read finds `one`, which
    // therefore leaves the box.
    await answer();
    await pass(5000);
    expect([texts(), box()]).toEqual([['one'], 'two\nhalf']);

    here().composer.insert('', 'replace');
    write('three');
    // Twice, because the id has to survive being restored and stored again, not just the first
    // reload.
    for (const _ of [1, 2]) {
      await reload();
      await open('2');
    }
    here().send();
    await pass();
    const sent = fake.requests.flatMap(({ method, body }) => (method === 'POST' ? [body] : []));
    // Whole bodies are compared: the id of the message has to be the same as well as its text.
    expect(sent.at(-1)).toEqual(sent.at(-2));
    await answer();
    await answer();
  });

  it('keeps a text that the tab has no room for', async () => {
    const full = () => {
      throw new Error('QuotaExceededError');
    };
    // With the storage refusing every write, the text can survive the change of space in memory
    // alone.
    vi.spyOn(sessionStorage, 'setItem').mockImplementation(full);
    await open('1');
    here().composer.type('a long text', 11);
    await open('2');
    expect((await open('1')).composer.store.getState().text).toBe('a long text');
    here().composer.type('', 0);
  });

  it('keeps what was written there, also what fails after the user has come back', async () => {
    let fail = (_: unknown) => {};
    fake.server.answer = ({ method }) =>
      method === 'POST' ? new Promise((_, reject) => (fail = reject)) : undefined;
    await open('1');
    write('sent');
    here().composer.type('half', 4);
    page.close();
    page = start();
    await pass();
    await open('1');
    // `sent` is still on its way and isn't shown in the box. Its failure comes after the new page
    // has opened, and must put it above `half` there.
    expect(box()).toBe('half');
    fail(new Error('broken'));
    await pass();
    expect(box()).toBe('sent\nhalf');
  });

  it('sends no message that waited through a sign-out', async () => {
    await open('2');
    const answer = holdAnswers();
    for (const text of ['one', 'two']) write(text);
    // Somebody else signs in while the first message is out. The second would start after its
    // answer, but by then the session is no longer its sender's, so `apiOf` rejects the call.
    localStorage.setItem('userId', '8');
    await answer();
    expect(fake.count('POST')).toBe(1);
  });

  it('sends nothing in the name of somebody who signs in while it is looked for', async () => {
    await open('2');
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    write('Mira was here');
    await pass();
    let answer = (_: Raw) => {};
    // Holds the look for the returned message, so that the user can change between the look and
    // the POST that would follow.
    fake.server.answer = () => new Promise((resolve) => (answer = resolve));
    here().send();
    signInHere('8');
    // The answer says that the message isn't there, which would normally lead to a second POST.
    // The count stays at the first attempt.
    answer({ data: [] });
    await pass();
    expect(fake.count('POST')).toBe(1);
  });

  it('asks nothing about a message whose sender has signed out', async () => {
    await open('2');
    fake.server.answer = ({ method }) => {
      if (method !== 'POST') return undefined;
      // The session ends while the POST is being answered, so the error already meets a signed-out
      // user.
      localStorage.removeItem('userId');
      return refused(500, {});
    };
    const count = fake.requests.length;
    write('one');
    await pass();
    // The one request is the POST. Looking for the message would need a session that no longer
    // exists.
    expect(fake.requests).toHaveLength(count + 1);
  });

  it('sends and keeps nothing after a sign-out', async () => {
    await open('1');
    here().composer.type('half', 4);
    fake.emit('team:message', { id: 900, teamId: 1, senderType: 'agent', content: 'News' });
    // Without an id, nobody is signed in. What is typed from here on, and the closing of the page,
    // must neither send nor store anything.
    signInHere();
    const count = fake.requests.length;
    here().composer.type('half a sentence', 15);
    page.close();
    forgetUnsentTexts();
    expect(fake.requests).toHaveLength(count);

    signInHere(user.userId);
    page = start();
    await pass();
    await open('1');
    expect(box()).toBe('');
  });

  it('leaves nothing for the next user', async () => {
    await open('1');
    here().composer.type('secret', 6);
    page.close();
    // User 7's text has been kept by the closed page. User 8 opens the same space in the same tab
    // and must find an empty box.
    signInHere('8');
    page = start({ ...user, userId: '8' });
    await pass();
    await open('1');
    expect(box()).toBe('');
  });
});

describe('the queue', () => {
  // A run of the user's own message that is still going on: as long as it lasts, new texts in this
  // channel are queued.
  const running = { eventId: 'e1', agentRunStatus: 'agent_running' };
  // Tells the page by the socket how the run stands; the message stored on the server keeps its
  // old status.
  const status = (agentRunStatus: string) =>
    fake.emit('team:private-event:status', {
      teamId: 1,
      eventId: 'e1',
      privateEvent: { eventId: 'e1', agentRunStatus },
    });

  beforeEach(async () => {
    fake.store('1', { senderType: 'human', senderId: 7, content: 'do it', privateEvent: running });
    fake.emit('connect');
    await open('1');
    for (const text of ['one', 'two']) {
      write(text);
    }
  });

  it('refuses a command without its question, as sending does', () => {
    here().composer.type('/knowledge_base ', 16);
    here().send();
    // The command is held to the same rule in the queue as when it is sent directly: it stays in
    // the box, and the queue keeps its two texts.
    expect([queued().length, box()]).toEqual([2, '/knowledge_base ']);
    expect(tell).toHaveBeenCalledWith('Enter a question after the Knowledge Base command');
  });

  it('waits for the assistant and then sends one after the other, wherever the user reads', async () => {
    await pass(10_000);
    expect(fake.count('POST')).toBe(0);
    status('replied');
    await pass();
    expect(texts()).toEqual(['do it', 'one', 'two']);
    // What leaves the queue by itself sets no `writtenId`; a message sent straight from the box
    // does.
    expect(here().store.getState().writtenId).toBeUndefined();
    write('three');
    expect(here().store.getState().writtenId).toBeDefined();
    await pass();
  });

  it('takes files along, and gives them back', async () => {
    attachPicture();
    write('What is this?');
    // The picture moves with its text: it stands in the queued entry and no longer beside the box,
    // and editing that entry brings both back.
    const [, , question] = written().queue;
    expect([question?.files, written().attachments]).toMatchObject([[{ localId: 'l' }], []]);
    if (question) here().editQueued(question);
    expect(written()).toMatchObject({ text: 'What is this?', attachments: [{ localId: 'l' }] });
  });

  it('stops the run for a text that has to go now', async () => {
    const [, two] = written().queue;
    if (two) here().sendNow(two);
    // The run is already being stopped for `two`, so this second wish to stop it must not send
    // another request.
    here().cancelRun();
    await pass();
    // The one POST is the cancellation itself. No text goes out before the run is reported as
    // cancelled.
    expect([fake.count('POST'), fake.count('private-events/e1/cancel')]).toEqual([1, 1]);
    status('cancelled');
    await pass();
    // `two` has overtaken `one`, which keeps its place in the queue and follows.
    expect(texts()).toEqual(['do it', 'two', 'one']);
  });

  it('rests after a failure and returns the text', async () => {
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    status('replied');
    await pass(30_000);
    // In half a minute there is no second attempt. `two` doesn't go out past the failed text
    // either, as that would turn their order around.
    expect([fake.count('POST'), box(), queued()]).toEqual([1, 'one', ['two']]);
  });

  it('goes on as soon as the box is emptied, and nothing is left of what stood there', async () => {
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    status('replied');
    await pass(30_000);
    fake.server.answer = () => undefined;
    // Emptying the box gives up the returned message. With it gone nothing holds the queue any
    // longer, and `two` goes out without a press.
    here().composer.type('', 0);
    await pass();
    expect([texts(), queued(), written().returned]).toEqual([['do it', 'two'], [], []]);
  });

  it('lets nothing sent in between take the id of a message of unknown fate', async () => {
    fake.server.answer = ({ method }) => (method === 'POST' ? lost() : undefined);
    status('replied');
    await pass();
    fake.server.answer = () => undefined;
    const [two] = written().queue;
    if (two) here().sendNow(two);
    await pass();
    here().send();
    await pass();
    expect(texts()).toEqual(['do it', 'two', 'one']);
    // The POSTs are `one`, `two` and `one` again. The third has to carry the id of the first,
    // which may have arrived; `two` in between must not have used it up.
    const [first, , again] = fake.requests.filter(({ method }) => method === 'POST');
    expect(Object(again?.body).clientMessageId).toBe(Object(first?.body).clientMessageId);
  });

  it('goes back into the box when the space is left', async () => {
    await open('2');
    // A queue doesn't wait in a space that nobody has open: its texts return to the box, one to a
    // line.
    expect((await open('1')).composer.store.getState().text).toBe('one\ntwo\n');
  });
});

describe('staying current', () => {
  it('reads what the socket missed, and brings the runs up to date', async () => {
    const asked = fake.store('1', {
      senderType: 'human',
      senderId: 7,
      content: 'ask',
      privateEvent: { eventId: 'e' },
    });
    await open('1');
    fake.emit('connect');
    await pass();
    fake.emit('disconnect');
    for (let count = 0; count < 40; count += 1) fake.store('1', { content: `missed ${count}` });
    // Changes the stored message itself, without an event, so the page can learn of the end of the
    // run just by reading.
    asked.privateEvent = { eventId: 'e', agentRunStatus: 'replied', hasAgentReply: true };
    fake.emit('connect');
    await pass();
    const { messages, checkpoint } = here().store.getState();
    // The question and the 40 missed messages. A checkpoint that is left would mean that something
    // still has to be read when the line comes back.
    expect([messages.length, checkpoint]).toEqual([41, undefined]);
    expect(messages[0]?.privateEvent).toMatchObject({ agentRunStatus: 'replied' });
  });

  it('waits for no run of a chat that was cleared while the line was down', async () => {
    fake.store('1', { content: 'old' });
    fake.store('1', { senderType: 'human', senderId: 7, privateEvent: { eventId: 'e' } });
    await open('1');
    fake.emit('connect');
    fake.emit('disconnect');
    fake.messages.set('1', []);
    // The run can't be found and the list is empty. `every` holds for an empty list, so `catchUp`
    // takes the chat for cleared and reads it anew, which removes `old` as well.
    fake.server.answer = ({ path }) => (path.endsWith('/private-event') ? refused(404, {}) : undefined);
    fake.emit('connect');
    await pass();
    expect(texts()).toEqual([]);
  });

  it.each([
    ['only hidden here is worked on until it is stopped', true, true],
    ['hidden here while it was being stopped goes', true, false],
    ['really gone goes alone, with its half-written reply', false, false],
  ])('a message that is %s', async (_, isHidden, isWorkedOn) => {
    // With the question there are 41 messages; the first page doesn't bring them all, hence the
    // call of `loadOlder`.
    for (let count = 0; count < 40; count += 1) fake.store('1', { content: 'old' });
    const privateEvent = { eventId: 'e', agentRunStatus: 'agent_running' };
    const asked = fake.store('1', { senderType: 'human', senderId: 7, content: 'ask', privateEvent });
    const { loadOlder, hide, cancelRun, store } = await open('1');
    await loadOlder();
    fake.emit('connect');
    await pass();
    fake.emit('team:private-event:stream-draft', { teamId: 1, eventId: 'e', text: 'Hel' });
    const [message] = store.getState().messages.slice(-1);
    write('next');
    // Stopped before it is hidden: `catchUp` compares the run with `stoppingRun` to tell this case
    // from a message that is merely hidden.
    if (isHidden && !isWorkedOn) cancelRun();
    if (isHidden && message) await hide(message);
    fake.emit('disconnect');
    // From here on the server knows the question neither in its list nor by its run, whether it
    // was hidden or deleted. The page has to tell the cases apart by what it noted itself.
    fake.messages.set('1', fake.messages.get('1')?.filter((one) => one !== asked) ?? []);
    fake.server.answer = ({ path }) => (path.endsWith('/private-event') ? refused(404, {}) : undefined);
    fake.emit('connect');
    await pass();
    // A run that goes on keeps its draft and holds `next` back. In the other two cases the draft
    // goes with the question, and the queue moves.
    expect([queued(), store.getState().drafts.size]).toEqual(isWorkedOn ? [['next'], 1] : [[], 0]);
    cancelRun();
    await pass();
    // 40 old messages and `next` make 41. The hidden question whose run went on still stands in
    // the store, which makes it 42.
    expect([texts().length, texts().at(-1), queued()]).toEqual([isWorkedOn ? 42 : 41, 'next', []]);
  });

  it('asks often without the socket, seldom with it, and not while nobody looks', async () => {
    await open('2');
    fake.store('2', { content: 'first' });
    // Without the socket, a read every five seconds finds what no event has announced.
    await pass(5000);
    expect(texts()).toEqual(['first']);
    fake.emit('connect');
    fake.store('2', { content: 'just before the room was joined' });
    // The message was stored as the connection came up, too early for an event. One more read soon
    // after connecting closes that gap.
    await pass(5000);
    expect(texts()).toHaveLength(2);
    const count = fake.count('GET /team-chat/2/messages');
    // With the socket up, 24 seconds pass without a read and the next six bring a single one.
    await pass(24_000);
    expect(fake.count('GET /team-chat/2/messages')).toBe(count);
    await pass(6000);
    expect(fake.count('GET /team-chat/2/messages')).toBe(count + 1);
    // For a page that isn't visible, even the rare read is left out.
    vi.stubGlobal('document', { visibilityState: 'hidden' });
    await pass(60_000);
    expect(fake.count('GET /team-chat/2/messages')).toBe(count + 1);
  });

  it('says when the history could not be read, and reads it later', async () => {
    fake.store('2', { content: 'there' });
    fake.server.answer = lost;
    await open('2');
    // A failed read must not look like an empty chat. The phase tells them apart, and the next
    // regular read puts it right.
    expect(here().store.getState().phase).toBe('failed');
    fake.server.answer = () => undefined;
    await pass(5000);
    expect([here().store.getState().phase, texts()]).toEqual(['ready', ['there']]);
  });

  it('follows a run by itself while the socket is down', async () => {
    const asked = fake.store('1', { senderType: 'human', senderId: 7, privateEvent: { eventId: 'e' } });
    await open('1');
    // No event tells of this: with the socket down, the page has to ask for the run, and does so
    // within two seconds.
    asked.privateEvent = { eventId: 'e', agentRunStatus: 'agent_running' };
    await pass(2000);
    expect(findActiveOwnRun(here().store.getState().messages, '7')).toBeDefined();
    asked.privateEvent = { eventId: 'e', agentRunStatus: 'failed' };
    await pass(2000);
    // A failed run is closed. From here the number of questions about it must stand still.
    const count = fake.count('private-event');
    await pass(4000);
    expect(fake.count('private-event')).toBe(count);
  });

  it('tries a first page that failed again every five seconds', async () => {
    fake.emit('connect');
    fake.store('1', { content: 'hello' });
    // The opening read and the one after five seconds use up both failures; the one after ten
    // succeeds. The socket is connected, yet an unread first page isn't left to the slow rhythm.
    let failures = 2;
    fake.server.answer = ({ path }) => {
      if (!path.endsWith('/messages') || !failures) return;
      failures -= 1;
      return lost();
    };
    await open('1');
    await pass(5000);
    expect(texts()).toEqual([]);
    await pass(5000);
    expect([texts(), here().store.getState().phase]).toEqual([['hello'], 'ready']);
  });

  it('plays a voice reply as soon as it is ready, once', async () => {
    const play = vi.fn(async () => {});
    // Has just as much of an audio element as playback needs here, and counts the calls of `play`.
    class Player extends EventTarget {
      play = play;
      pause() {}
      removeAttribute() {}
    }
    vi.stubGlobal('Audio', Player);
    fake.api.bytes = async () => new File(['sound'], 'sound');
    const voiceReply = { mode: true, state: 'pending' };
    const answer = fake.store('1', { content: '', voiceReply });
    await open('1');
    answer.voiceReply = { mode: true, state: 'ready', audioAttachmentId: 'sound' };
    await pass(2000);
    expect(here().store.getState().messages[0]?.voiceReply?.state).toBe('ready');
    const attachments = [{ attachmentId: 'sound', kind: 'audio' }];
    // The page has already read that the reply is ready, and now the event brings its attachment.
    // Two pieces of news about one sound must start it once.
    fake.emit('team:message:attachments', { teamId: 1, messageId: answer.id, attachments });
    await pass();
    expect(play).toHaveBeenCalledTimes(1);
    // A voice reply that is ready is no longer asked for, so two more seconds bring no GET.
    const count = fake.count('GET');
    await pass(2000);
    expect(fake.count('GET')).toBe(count);
  });

  it('shows a reply while it is written, until the message takes its place', async () => {
    fake.emit('connect');
    await open('1');
    const draft = (fields: object) =>
      fake.emit('team:private-event:stream-draft', { teamId: 1, eventId: 'e', ...fields });
    draft({ seq: 1, text: 'Hel' });
    // A draft for another space arrives on the same socket and must not appear in this one.
    fake.emit('team:private-event:stream-draft', { teamId: 2, eventId: 'x', text: 'elsewhere' });
    expect([...here().store.getState().drafts.keys()]).toEqual(['e']);
    // The draft is finished, but no message follows. After eight seconds it has to be gone all the
    // same, or it would stay for good.
    draft({ seq: 2, phase: 'done' });
    await pass(8000);
    expect(here().store.getState().drafts.size).toBe(0);
  });
});

describe('the list of spaces', () => {
  // An answer without a list counts as a failure too, not as a user without spaces. The page from
  // `beforeEach` already has its list and is closed first.
  it.each([lost, () => ({})])('is asked for until it is here', async (answer) => {
    page.close();
    fake.server.answer = answer;
    page = start();
    await pass();
    expect(page.store.getState()).toMatchObject({ phase: 'failed', spaces: [] });
    fake.server.answer = () => undefined;
    await pass(5000);
    expect(page.store.getState()).toMatchObject({ phase: 'ready', spaces: [{ id: '1' }, { id: '2' }] });
  });

  const unread = () => page.store.getState().unread.get('2');
  const arrive = (fields: object) =>
    fake.emit('team:message', { id: 900, teamId: 2, senderType: 'agent', ...fields });

  it('counts what arrives elsewhere, and believes the server unless it knows better', async () => {
    fake.server.answer = ({ path }) =>
      (path.endsWith('unread-counts') ? { data: { 1: 4, 2: 9 } } : undefined) as never;
    await open('1');
    // Counts for space 2, as it mentions the user. The next one is the user's own message and adds
    // nothing.
    arrive({ mentions: [7] });
    arrive({ senderType: 'human', senderId: 7 });
    await pass(5000);
    // The page's own count still stands here; the 9 of the server takes over with a later read.
    expect(unread()).toBe(1);
    await pass(35_000);
    // The server reports 4 unread for space 1, but that space is open, so none are shown.
    expect([unread(), page.store.getState().unread.has('1')]).toEqual([9, false]);
    await open('2');
    expect(unread()).toBeUndefined();
  });

  it('is read again for news, and not for what the page opens with', async () => {
    // The one read comes from the start of the page. Opening a space with old messages must not
    // cause another, while news from the socket does within two seconds.
    const reads = () => fake.requests.filter(({ path }) => path === '/team-groups/my').length;
    fake.store('1', { content: 'old' });
    await open('1');
    await pass(2000);
    expect(reads()).toBe(1);
    arrive({ mentions: [] });
    await pass(2000);
    expect(reads()).toBe(2);
  });

  it.each([403, 404])(
    'loses a space that is closed to the user only when they leave it: %s',
    async (status) => {
      await open('2');
      fake.server.answer = ({ method, path }) => {
        if (path === '/team-groups/my') return { data: spaces.slice(0, 1) };
        return method === 'POST' ? refused(status, { message: 'No such space.' }) : undefined;
      };
      write('still there?');
      await pass(5000);
      expect(tell).toHaveBeenCalledWith('No such space.');
      // The list read since then has one space, yet the open one stays, and so does the text that
      // was refused. Taking it away would throw the user out in the middle of writing.
      expect([page.store.getState().spaces.length, box(), written().isRefused]).toEqual([
        2,
        'still there?',
        true,
      ]);
      await open('1');
      expect(page.store.getState().spaces.map(({ id }) => id)).toEqual(['1']);
    },
  );

  it('shows a pin whose answer got lost, and doesn’t take it off before somebody has seen it', async () => {
    // Both the pin and the read after it get no answer, so the page doesn't know whether the space
    // is pinned.
    fake.server.answer = lost;
    await page.togglePin('2');
    fake.server.answer = ({ method }) =>
      method === 'PUT' ? lost() : { data: spaces.map((space) => ({ ...space, isPinned: space.id === 2 })) };
    await page.togglePin('2');
    // The second press finds out first. The server has the pin already, so the page shows it and
    // sends no request, which would have taken it off unseen.
    expect(fake.count('/pin')).toBe(1);
    expect(page.store.getState().spaces.map(({ isPinned }) => isPinned)).toEqual([false, true]);
  });

  it('pins with the next press what the last one could not', async () => {
    fake.server.answer = lost;
    await page.togglePin('2');
    // Here the first request changed nothing: the list still shows no pin, so the second press
    // asks for it again.
    fake.server.answer = ({ method }) => (method === 'PUT' ? { isPinned: true } : undefined);
    await page.togglePin('2');
    expect(page.store.getState().spaces.map(({ isPinned }) => isPinned)).toEqual([false, true]);
  });

  it('joins the rooms again after every connection', async () => {
    fake.emit('connect');
    fake.emit('disconnect');
    fake.emit('connect');
    // Two connections with two spaces make four joins. Without the second pair, events would stop
    // after the line was down.
    expect(fake.requests.filter(({ path }) => path === 'team:join').map(({ body }) => body)).toEqual([
      { teamId: 1 },
      { teamId: 2 },
      { teamId: 1 },
      { teamId: 2 },
    ]);
  });
});

describe('what the user does with a message', () => {
  it('recalls, hides and copies', async () => {
    fake.store('1', { content: 'mine' });
    fake.store('1', {
      content: 'yours',
      mediaAttachments: [{ attachmentId: 'v', kind: 'audio', name: 'v.ogg' }],
    });
    await open('1');
    const [mine, yours] = here().store.getState().messages;
    if (!mine || !yours) throw new Error('The messages are missing.');
    // The transcript isn't part of the message. `asText` asks the media service for it, and the
    // copy holds it trimmed, on a line of its own.
    fake.server.answer = ({ path }) => (path === '/media/v' ? { transcript: ' hello ' } : undefined);
    expect(await here().asText(yours)).toBe('yours\n[file] v.ogg\n[transcript] hello');
    await here().hide(yours);
    await here().recall(mine);
    expect(texts()).toEqual(['This message was recalled']);
    fake.server.answer = () => refused(400, { message: 'too late' });
    // A refusal is passed on with the words of the server. A lost answer is another matter: there
    // the page looks for itself.
    await expect(here().recall(mine)).rejects.toThrow('too late');
  });

  it('shows a message as the server has it when the answer got lost', async () => {
    const messages = ['mine', 'yours', 'there'].map((content) => fake.store('1', { content }));
    await open('1');
    const [mine, yours, there] = here().store.getState().messages;
    if (!mine || !yours || !there) throw new Error('The messages are missing.');
    fake.server.answer = ({ method, params }) => {
      if (method !== 'GET') return lost();
      // What the server has afterwards: `mine` is recalled, `yours` is gone and `there` is
      // unchanged.
      const stored = [{ ...messages[0], senderType: 'system' }, messages[2] ?? {}];
      // Gives the newest stored message older than `before`. A read that ends just behind `yours`
      // thus finds `mine`, which shows that `yours` is no longer there.
      return { data: stored.filter(({ id }) => Number(id) < Number(params.before)).slice(-1) };
    };
    await here().recall(mine);
    await here().hide(yours);
    expect(texts()).toEqual(['This message was recalled', 'there']);
    // The read finds this message as it was, so neither wish has been carried out and the user has
    // to hear of it.
    await expect(here().recall(there)).rejects.toThrow();
    await expect(here().hide(there)).rejects.toThrow();
    expect(texts()).toEqual(['This message was recalled', 'there']);
  });

  // Each row has the text at the start of the speech, what is typed until the answer, and the
  // result; an empty entry sends the message. The place moves with the edits: `Dear Eva` cut to
  // `Dear B` leaves `Dear ` in front of it, so `Ann` lands before `Bob`. After sending, the box
  // starts from nothing and `Ann` comes first.
  it.each([
    ['Dear', ['Dear, how are'], 'Dear Ann, how are'],
    ['Deat', ['Dea', 'Dear'], 'Dear Ann'],
    ['Dear Eva', ['Dear B', 'Dear Bob'], 'Dear Ann Bob'],
    ['你好', ['你好，再'], '你好 Ann，再'],
    ['Dear', ['', 'How are'], 'Ann How are'],
  ])('puts what was said behind %j and before what was typed since: %j', async (text, typed, expected) => {
    const { composer, dictate, send } = await open('1');
    composer.type(text, text.length);
    composer.setVoiceMode(true);
    let answer = (_: Raw) => {};
    fake.server.answer = ({ path }) =>
      path === '/media/transcribe' ? new Promise((resolve) => (answer = resolve)) : undefined;
    const work = dictate(new File(['x'], 'r.webm'));
    // Speaking a text turns the voice mode off, and `speechAt` remembers the end of the text, 4
    // for `Dear`.
    expect(composer.store.getState()).toMatchObject({ voiceMode: false, speechAt: text.length });
    for (const now of typed) {
      if (now) composer.type(now, now.length);
      else send();
    }
    // The blanks around the answer are dropped. One is set between words where it is needed, and
    // none before a comma.
    answer({ text: ' Ann ' });
    await work;
    expect(composer.store.getState()).toMatchObject({ text: expected, speechAt: undefined });
  });
});
