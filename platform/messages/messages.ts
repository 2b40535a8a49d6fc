/*
 * Lets two people write to each other, read and delete messages, and block or report one another.
 * Threads are shared objects from the conversations store, changed in place, so both members see a
 * change at once. Thread routes find the person with me and search just that person's threads, so
 * a foreign thread looks the same as a missing one. Sent messages and the delayed automatic answer
 * both go through write, which stores the message and tells the other member.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { later } from '../later.ts';
import type { Person } from '../store.ts';
import type { Thread } from './messageSamples.ts';

const answerMs = 4000;

/** Direct messages between people, and who has blocked or reported whom. */
export const messages: Feature = (
  api,
  { store, notifications, reports, taskMarket, conversations: { threads, nextId, open }, me, now },
) => {
  // Falls back to 0 when nobody has the name, so the lists below can be built without that person.
  const idOf = (username: string) => store.people.find((person) => person.username === username)?.id ?? 0;
  /** Atlas answers after some seconds, and Harbor takes no messages. */
  const [answering, refusing] = [idOf('Atlas'), idOf('Harbor')];
  /** "1>5": the first has blocked the second. */
  const blocks = new Set([`${idOf('Mira')}>${idOf('Juno')}`]);

  // Takes an id as number or text. A missing one becomes NaN, equals no id and ends in the 404.
  const personOf = (id: unknown) =>
    store.people.find((person) => person.id === Number(id)) ?? refuse(404, 'User not found.');
  // Picks three fields, so the rest of a Person does not go out with threads and messages.
  const cardOf = ({ id, username, avatar = '' }: Person) => ({ id, username, avatar });
  const otherIn = ({ memberIds: [first, second] }: Thread, { id }: Person) => (first === id ? second : first);

  /** Adds a message, and the other one is told. */
  function write(thread: Thread, person: Person, content: string, replyToId?: number | null) {
    // Looks in this thread alone; an unknown id sends the message without a quote. The quoted text
    // is copied, so it remains when the original is deleted.
    const quoted = thread.messages.find(({ id }) => id === replyToId);
    const message = {
      id: nextId(),
      senderId: person.id,
      content,
      at: now(),
      isRead: false,
      ...(quoted && { replyToSnapshot: { senderId: quoted.senderId, content: quoted.content } }),
    };
    thread.messages.push(message);
    notifications.tell(otherIn(thread, person), {
      type: 'message_received',
      title: [`${person.username} wrote to you`, `${person.username} 给你发来消息`],
      message: [content, content],
      actionUrl: `/messages/${thread.id}`,
    });
    return message;
  }

  // filter returns a new array, so the route that sorts it leaves the shared list as it was.
  const threadsOf = ({ id }: Person) => threads.filter(({ memberIds }) => memberIds.includes(id));

  function enter(c: Context, threadId: unknown) {
    const person = me(c);
    const thread = threadsOf(person).find(({ id }) => id === Number(threadId));
    return { person, thread: thread ?? refuse(404, 'Conversation not found.') };
  }

  // One's own messages do not count as unread. The result holds the message objects themselves,
  // which lets markRead set their flag.
  const unreadIn = (thread: Thread, { id }: Person) =>
    thread.messages.filter(({ senderId, isRead }) => senderId !== id && !isRead);

  // A thread without messages, new or emptied by deletion, is dated by its start.
  const latest = ({ messages, startedAt }: Thread) => messages.at(-1)?.at ?? startedAt;

  function threadRecord(thread: Thread, person: Person) {
    const [userId1, userId2] = thread.memberIds;
    const last = thread.messages.at(-1);
    return {
      id: thread.id,
      type: thread.task ? 'task' : 'social',
      userId1,
      userId2,
      user1: cardOf(personOf(userId1)),
      user2: cardOf(personOf(userId2)),
      task: thread.task ?? null,
      lastMessagePreview: last?.content || last?.files?.[0]?.name || null,
      lastMessageAt: last ? new Date(last.at).toISOString() : null,
      updatedAt: new Date(latest(thread)).toISOString(),
      unreadCount: unreadIn(thread, person).length,
    };
  }

  // The defaults come before the message, so its own type, images and files win. `at` goes out as
  // createdAt, and isRead is held back.
  const messageRecord = ({ at, isRead, ...message }: Thread['messages'][number]) => ({
    type: 'text',
    images: [],
    files: [],
    ...message,
    sender: cardOf(personOf(message.senderId)),
    createdAt: new Date(at).toISOString(),
  });

  api.post('/messages/thread', async (c) => {
    const person = me(c);
    const { userId2, taskId } = await bodyOf(c);
    const other = personOf(userId2);
    if (other === person) refuse(400, 'You cannot write to yourself.');
    // Without a taskId, or with an unknown one, there is no task, and open looks for the social
    // thread of the two. An existing thread is returned, not doubled.
    const task = taskMarket.tasks.find(({ id }) => id === Number(taskId));
    return done(c, threadRecord(open(person.id, other.id, task), person));
  });

  api.get('/messages/threads', (c) => {
    const person = me(c);
    const type = c.req.query('type');
    const records = threadsOf(person)
      .sort((one, other) => latest(other) - latest(one))
      .map((thread) => threadRecord(thread, person));
    return done(
      c,
      records.filter((record) => !type || record.type === type),
    );
  });

  api.get('/messages/thread/:id', (c) => {
    const { person, thread } = enter(c, c.req.param('id'));
    // Cuts from the end, so the newest 50 come by default, still oldest first.
    const page = thread.messages.slice(-Number(c.req.query('limit') ?? 50));
    return done(c, page.map(messageRecord), { thread: threadRecord(thread, person) });
  });

  api.post('/messages/send', async (c) => {
    const { threadId, content, replyToId } = await bodyOf<{
      threadId: number;
      content: string;
      replyToId: number | null;
    }>(c);
    const { person, thread } = enter(c, threadId);
    const other = otherIn(thread, person);
    if (!content?.trim()) refuse(400, 'The message is empty.');
    // One's own block is checked first, so a sender who has blocked the other is told that, even
    // if the other has blocked them too.
    if (blocks.has(`${person.id}>${other}`)) refuse(403, 'You have blocked this user.');
    if (other === refusing || blocks.has(`${other}>${person.id}`))
      refuse(403, 'The other party refused: your messages are blocked.');
    const message = write(thread, person, content, replyToId);
    // The answer calls write directly and skips this route, so it does not set off a further
    // answer. It arrives four seconds later and quotes at most 40 characters.
    if (other === answering) {
      const answer = `I have read "${content.slice(0, 40)}" and will look into it.`;
      later(answerMs, () => write(thread, personOf(answering), answer));
    }
    return done(c, messageRecord(message));
  });

  const markRead = (thread: Thread, person: Person) => {
    for (const message of unreadIn(thread, person)) message.isRead = true;
  };

  api.put('/messages/thread/:id/read-all', (c) => {
    const { person, thread } = enter(c, c.req.param('id'));
    markRead(thread, person);
    return done(c);
  });

  api.put('/messages/threads/read-all', (c) => {
    const person = me(c);
    for (const thread of threadsOf(person)) markRead(thread, person);
    return done(c);
  });

  api.get('/messages/unread-count', (c) => {
    const person = me(c);
    // Counts messages, not threads: two unread in one thread and one in another give 3.
    return done(c, { count: threadsOf(person).flatMap((thread) => unreadIn(thread, person)).length });
  });

  api.delete('/messages/:id', (c) => {
    const person = me(c);
    const id = Number(c.req.param('id'));
    // Asks for the sender as well, so the other person's message gives the same 404 as one that
    // does not exist.
    const thread = threadsOf(person).find(({ messages }) =>
      messages.some((message) => message.id === id && message.senderId === person.id),
    );
    if (!thread) refuse(404, 'Message not found.');
    // The message goes for both members, since they share the thread.
    thread.messages = thread.messages.filter((message) => message.id !== id);
    return done(c);
  });

  // The direction counts: the caller stands first, so these routes read and change the caller's
  // own block and not the one against them. An unknown id ends in a 404.
  const blockOf = (c: Context) => `${me(c).id}>${personOf(c.req.param('id')).id}`;

  api.get('/social/blocks/:id/block', (c) => done(c, { iBlocked: blocks.has(blockOf(c)) }));
  // Blocks are kept in a Set, so blocking twice or lifting a block that is not there changes
  // nothing and is still answered as done.
  api.post('/social/blocks/:id/block', (c) => {
    blocks.add(blockOf(c));
    return done(c);
  });
  api.delete('/social/blocks/:id/block', (c) => {
    blocks.delete(blockOf(c));
    return done(c);
  });

  api.post('/social/reports', async (c) => {
    const reporter = me(c);
    const { reportedId, reason, description = '' } = await bodyOf<Record<string, string>>(c);
    const reported = personOf(reportedId);
    if (!reason) refuse(400, 'The reason is missing.');
    reports.add({ type: 'user', reporterId: reporter.id, userId: reported.id, reason, description });
    return done(c);
  });
};
