/*
 * Handles everything a client does in a chat: reading and sending messages, recalling and hiding
 * them, read marks, pins, and the assistant's runs. The history holds the messages, the assistant
 * creates and steers the runs, and live passes new messages to the room of their space. A sent
 * message has to pass the checks on the space, on repetition and on its content before it is
 * stored. Only then does the assistant take it, and the broadcast comes last, so that listeners
 * get the message together with its run.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import { createAssistant } from '../assistant/assistant.ts';
import type { Feature } from '../context.ts';
import type { Person, Space } from '../store.ts';
import type { ChatAttachment, ChatMessage } from './chatMessages.ts';

interface Sending {
  content: string;
  clientMessageId: string;
  /**
   * The body of a sent message. The handler still copes with missing fields: no content counts as
   * an empty text, and no attachments are stored as null.
   */
  mediaAttachments: ChatAttachment[];
}

/**
 * Five minutes in milliseconds, counted from created_at.
 */
const RECALL_LIMIT = 5 * 60_000;

/** Why an AI computer takes no messages, or none any more. */
const closures = {
  paused: [
    'PAC_SUSPENDED',
    'This AI computer was paused by Kovalo support. Please contact us.',
    '这台 AI 电脑已由 Kovalo 客服暂停，请联系我们。',
  ],
  expired: [
    'PAC_SUSPENDED',
    'This AI computer is paused. Renew it to bring it back.',
    '这台 AI 电脑已暂停，续费后恢复。',
  ],
  deleted: ['PAC_DELETED', 'This AI computer was deleted.', '这台 AI 电脑已删除。'],
} as const;

/** Messages, their runs, and who has read what. */
export const chat: Feature = (api, platform) => {
  const { store, live, now, enter, history } = platform;
  const assistant = createAssistant(platform);

  // Accepts undefined so that the result of a failed find can be passed in directly; it then
  // counts as not being a member.
  const isMember = (space: Space | undefined, id: number): space is Space => !!space?.memberIds.includes(id);

  // Searches only what this person can see in this space, so a message they have hidden, one from
  // another space and an id that is no number (NaN equals nothing) all end in the same 404.
  function messageOf(c: Context, me: Person, space: Space): ChatMessage {
    const id = Number(c.req.param('message'));
    return (
      history.visibleTo(me, space).find((message) => message.id === id) ??
      refuse(404, 'This message does not exist.')
    );
  }

  // The payload comes from the client and is compared strictly: a missing payload or the text "12"
  // instead of the number 12 finds no space, and the socket joins nothing. The room name must stay
  // the same as the one used for sending.
  live.on<{ teamId?: unknown }>('team:join', (socket, payload) => {
    const space = store.spaces.find(({ id }) => id === payload?.teamId);
    if (isMember(space, socket.data.userId)) socket.join(`team:${space.id}`);
  });

  // The list of spaces, which another feature answers, shows the newest message of each.
  api.use('/team-groups/my', async (c, next) => {
    const me = platform.me(c);
    // Must happen before next(), because the later handler reads lastMessage from these shared
    // space objects. It is worked out anew for each request, as people may have hidden different
    // messages.
    for (const space of store.spaces.filter(({ memberIds }) => memberIds.includes(me.id))) {
      const last = history.visibleTo(me, space).at(-1);
      space.lastMessage = last ? { content: last.content, created_at: last.created_at } : null;
    }
    await next();
  });

  api.get('/team-groups/unread-counts', (c) => {
    const me = platform.me(c);
    const mine = store.spaces.filter(({ memberIds }) => memberIds.includes(me.id));
    return done(c, Object.fromEntries(mine.map((space) => [space.id, history.unreadCount(me, space)])));
  });

  api.put('/team-groups/:space/mark-read', (c) => {
    const { me, space } = enter(c);
    history.markRead(me, space);
    return done(c);
  });

  api.put('/team-members/:space/pin', (c) => {
    const { me, space } = enter(c);
    // A toggle: the request carries no wanted state, so sending it twice restores the first one.
    const isPinned = !space.pinnedBy.includes(me.id);
    space.pinnedBy = isPinned ? [...space.pinnedBy, me.id] : space.pinnedBy.filter((id) => id !== me.id);
    return done(c, null, { isPinned });
  });

  api.get('/team-chat/:space/messages', (c) => {
    const { me, space } = enter(c);
    const all = history.visibleTo(me, space);
    const { after, before, limit } = c.req.query();
    // With after, all newer messages are returned and before and limit are ignored, so a client
    // that was away can catch up in one request.
    if (after)
      return done(
        c,
        all.filter(({ id }) => id > Number(after)),
      );
    const earlier = before ? all.filter(({ id }) => id < Number(before)) : all;
    // Takes the newest messages of the remaining ones. Without a limit, or with 0, that is 30; a
    // limit of 500 is cut to 200.
    return done(c, earlier.slice(-Math.min(200, Number(limit) || 30)));
  });

  api.post('/team-chat/:space/messages', async (c) => {
    const { me, space } = enter(c);
    if (space.status === 'archived') refuse(403, 'This group has been disbanded.');
    const closure = platform.fleet.closureOf(space);
    if (closure) {
      const [code, en, zh] = closures[closure];
      refuse(403, me.language === 'zh' ? zh : en, code);
    }
    const { content = '', clientMessageId, mediaAttachments } = await bodyOf<Sending>(c);
    // A client that sends again with the same clientMessageId gets the stored message back, with
    // its run, instead of a second copy. This comes before moderation and the assistant, so
    // neither sees the repetition. Messages without such an id never count as repeated.
    const repeated = history
      .messagesOf(space)
      .findLast((message) => clientMessageId && message.clientMessageId === clientMessageId);
    if (repeated) return done(c, repeated, { privateEvent: repeated.privateEvent });
    if (!content.trim() && !mediaAttachments?.length) refuse(400, 'A message needs a text or a file.');

    const { blocked } = platform.moderation.check(me, space, content);
    if (blocked) refuse(403, '', 'CONTENT_POLICY_BLOCKED', blocked);

    const named = store.people.filter(
      (person) => isMember(space, person.id) && content.includes(`@${person.username}`),
    );
    // An agent is recorded in senderAgentsId and a person in senderId, the other field being null.
    // The history's isBy relies on this to tell whose message it is.
    const isAgent = me.accountType === 'agent';
    const message = history.add(space, {
      created_at: new Date(now()).toISOString(),
      content,
      clientMessageId,
      senderType: me.accountType,
      senderId: isAgent ? null : me.id,
      senderAgentsId: (isAgent && me.agentId) || null,
      senderName: me.username,
      sender: {
        id: me.id,
        username: me.username,
        avatar: me.avatar ?? null,
        accountType: me.accountType,
        agentId: me.agentId,
      },
      mediaAttachments: mediaAttachments ?? null,
      mentions: named.map((person) => person.agentId ?? person.id),
    });
    // history.add returns the very object it stored, so setting the run here also changes the
    // history. Doing it after the broadcast would send the message without its run.
    if (space.conversationMode === 'private_agent') message.privateEvent = assistant.take(space, message);
    live.send(`team:${space.id}`, 'team:message', message);
    return done(c, message, { privateEvent: message.privateEvent });
  });

  api.delete('/team-chat/:space/messages/:message', (c) => {
    const { me, space } = enter(c);
    const message = messageOf(c, me, space);
    if (!history.isBy(me, message)) refuse(403, 'Only the sender can recall a message.');
    if (now() - Date.parse(message.created_at) > RECALL_LIMIT)
      refuse(403, 'It is too late to recall this message.');
    // Changes the stored message in place, so it keeps its id and position while everyone sees the
    // new text. With both sender ids gone isBy no longer matches, and a second recall is refused.
    Object.assign(message, {
      senderType: 'system',
      content: 'This message was recalled',
      senderId: null,
      senderAgentsId: null,
      mediaAttachments: null,
    });
    return done(c);
  });

  api.post('/team-chat/:space/messages/:message/hide', (c) => {
    const { me, space } = enter(c);
    history.hide(me, messageOf(c, me, space));
    return done(c);
  });

  api.post('/private-agent-channels/:space/clear-chat', (c) => {
    const { me, space } = enter(c);
    if (space.ownerId !== me.id) refuse(403, 'Only the owner can clear this chat.');
    // Empties the chat for all its members, not just for the owner. The emptied list stays known
    // to the history, so the samples are not written again.
    history.clear(space);
    return done(c);
  });

  api.get('/team-chat/:space/messages/:message/private-event', (c) => {
    const { me, space } = enter(c);
    return done(c, null, { privateEvent: messageOf(c, me, space).privateEvent ?? null });
  });

  api.post('/team-chat/:space/private-events/:event/cancel', (c) => {
    enter(c);
    // The answer does not wait for the cancelling to finish.
    void assistant.cancel(c.req.param('event'));
    return done(c);
  });

  api.get('/team-chat/:space/private-events/:event/questions', (c) => {
    enter(c);
    return done(c, null, { questions: assistant.questionsOf(c.req.param('event')) });
  });

  api.post('/team-chat/:space/private-events/:event/questions/:set/answer', async (c) => {
    enter(c);
    const { kind = '', answers = {} } = await bodyOf<{ kind: string; answers: Record<string, string[]> }>(c);
    const taken = assistant.answer(c.req.param('event'), c.req.param('set'), kind, answers);
    return taken ? done(c) : refuse(409, 'These questions are no longer open.');
  });
};
