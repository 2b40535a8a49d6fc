/*
 * Plays sequences of events through the conversation reducer and checks the state they leave. Most
 * cases build a state from an empty conversation and then play further events onto it, often in an
 * awkward order: answers that come late, batches that overlap, drafts after the end of a run.
 * Where toBe compares states, the very same object is demanded, because an event without effect
 * must not cause a redraw.
 */
import { describe, expect, it } from 'vitest';
import { asked, message, minute, progressLine, reply } from '../../testing/chatSamples';
import { conversationReducer, newConversation } from './conversation';
import type { ConversationChange, ConversationState } from './conversationState';

/**
 * Folds the changes from left to right and addresses them to space "1"; events for another space
 * have to call the reducer directly.
 */
const play = (changes: ConversationChange[], start = newConversation('1')): ConversationState =>
  changes.reduce((state, change) => conversationReducer(state, { spaceId: '1', ...change }), start);

const ids = (state: ConversationState) => state.messages.map((item) => item.id);
const batch = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => message(from + index));
/**
 * Two messages are fewer than FIRST_BATCH, so a list begun with this default has nothing older to
 * fetch.
 */
const latest = (messages = [message(10), message(11)]) => ({ type: 'latest-loaded', messages }) as const;
/**
 * Its id is the clientMessageId, not a server number. The stored message with the same
 * clientMessageId later takes its place.
 */
const own = message('c1', { optimistic: true, clientMessageId: 'c1' });

describe('a conversation', () => {
  it('hears only of its own space, and stays the same when nothing changed', () => {
    // A message without an id must also be recognised when it comes again, or each reading would
    // add a copy.
    const nameless = { type: 'newer-loaded', messages: [message('', { createdAt: minute(3) })] } as const;
    const state = play([latest(), nameless, { type: 'run-progress', eventId: 'e', item: progressLine(1) }]);
    expect(conversationReducer(state, { spaceId: '2', type: 'cleared' })).toBe(state);
    // No listed message has run "e", so its progress line waits in the buffer; the same line again
    // must leave that buffer untouched.
    const repeated: ConversationChange[] = [
      latest(),
      nameless,
      { type: 'newer-loaded', messages: [message(11)] },
      { type: 'message-arrived', message: message(10) },
      { type: 'run-progress', eventId: 'e', item: progressLine(1) },
      { type: 'hidden', messageId: '99' },
      { type: 'older-failed' },
    ];
    for (const change of repeated) expect(play([change], state)).toBe(state);
  });

  it('keeps what is sent and what arrives while the first batch is on its way', () => {
    const state = play([
      { type: 'send-started', message: own, isWritten: true },
      { type: 'message-arrived', message: message(12) },
      latest(),
    ]);
    expect(ids(state)).toEqual(['10', '11', '12', 'c1']);
    // newestId is 11 although 12 is listed: only fetched batches move it, not messages that arrive
    // by themselves.
    expect(state).toMatchObject({ phase: 'ready', oldestId: 10, newestId: 11, hasOlder: false });
  });

  it('reads on from the last fetched message, not from those that came otherwise', () => {
    const answer = message(20, { clientMessageId: 'c1' });
    const state = play([
      latest(),
      { type: 'send-started', message: own, isWritten: true },
      { type: 'send-answered', message: answer },
    ]);
    // Had the answer moved newestId to 20, the next reading would start there and message 15 would
    // never be fetched.
    expect(state.newestId).toBe(11);
    expect(ids(play([{ type: 'newer-loaded', messages: [message(15), answer] }], state))).toEqual([
      '10',
      '11',
      '15',
      '20',
    ]);
  });

  it('puts older batches in front until one is not full', () => {
    // Thirty messages fill a first batch and a hundred an older one, so both promise more. The
    // fifty that follow don't, and hasOlder ends. Without "older-requested" before it, an older
    // batch is ignored.
    const state = play([
      latest(batch(200, 30)),
      { type: 'older-requested' },
      { type: 'older-loaded', messages: batch(100, 100) },
    ]);
    expect(state).toMatchObject({ hasOlder: true, oldestId: 100, loadingOlder: false });
    expect(state.messages).toHaveLength(130);
    const end = play([{ type: 'older-requested' }, { type: 'older-loaded', messages: batch(50, 50) }], state);
    expect(end).toMatchObject({ hasOlder: false, oldestId: 50 });
  });

  // The line is buffered under its eventId and replayed once the messages change; the buffer must
  // then be empty, or it would be replayed again.
  it('gives progress to a message that comes later', () => {
    const state = play([
      { type: 'run-progress', eventId: 'e', item: progressLine(1) },
      { type: 'message-arrived', message: asked(3, 'e') },
    ]);
    expect(state.messages[0]?.privateEvent?.progressMessages).toEqual([progressLine(1)]);
    expect(state.progressBuffer.size).toBe(0);
  });

  it('ends the draft of a reply that is new, not of one that is read again', () => {
    const old = reply(11, { connectorMessageId: 'ck_old_1' });
    const draft = { type: 'draft', payload: { eventId: 'e', text: 'Hel' }, now: 0 } as const;
    const state = play([latest([asked(10, 'old'), old]), draft]);
    // Reply 11 is already listed, so reading it again closes nothing.
    expect(play([{ type: 'newer-loaded', messages: [old] }], state).drafts.size).toBe(1);
    const anybodys = reply(9);
    // A first batch closes drafts by a stricter rule than later ones: reply 9 stands before the
    // question 10 and can't be its answer.
    expect(play([draft, latest([anybodys, asked(10, 'e')])]).drafts.size, 'the first batch is old').toBe(1);
    const answer = reply(12, { connectorMessageId: 'ck_e_1' });
    expect(play([{ type: 'newer-loaded', messages: [old, answer] }], state).drafts.size).toBe(0);
  });

  it('shows no draft of a run that has failed, whether it came before or after the end', () => {
    const draft = { type: 'draft', payload: { eventId: 'e', text: 'Hel' }, now: 0 } as const;
    const failed = asked(10, 'e', { agentRunStatus: 'failed' });
    const state = play([latest([asked(10, 'e')]), draft]);
    expect(state.drafts.size).toBe(1);
    // Message 10 is not newer than 10, so it isn't added; its copy only refreshes the run, and the
    // failure removes the draft. The draft that comes afterwards finds a settled run and starts
    // nothing.
    const back = play([{ type: 'caught-up', messages: [failed], newestId: 10 }], state);
    expect([back.drafts.size, play([draft], back)]).toEqual([0, back]);
  });

  it('does not set a run back when the answer to its message comes late', () => {
    // The answer carries the earlier statusUpdatedAt, minute 1 against 2, so its "pulled" must not
    // replace "agent_running".
    const stored = (minutes: number, agentRunStatus: string) => ({
      ...asked(20, 'e', { agentRunStatus, statusUpdatedAt: minute(minutes) }),
      clientMessageId: 'c1',
    });
    const state = play([
      { type: 'send-started', message: own, isWritten: true },
      { type: 'message-arrived', message: stored(2, 'agent_running') },
      { type: 'send-answered', message: stored(1, 'pulled') },
    ]);
    expect(state.messages).toMatchObject([{ id: '20', privateEvent: { agentRunStatus: 'agent_running' } }]);
  });

  it.each(['recalled', 'hidden'] as const)('keeps a message %s when its answer comes after that', (type) => {
    const stored = message(20, { clientMessageId: 'c1', content: 'secret' });
    const state = play([
      { type: 'send-started', message: own, isWritten: true },
      { type: 'message-arrived', message: stored },
      { type, messageId: '20' },
    ]);
    // A recalled message has become a system message and a hidden one has left the list, so the
    // answer finds no place and "secret" doesn't return.
    expect(play([{ type: 'send-answered', message: stored }], state)).toBe(state);
  });

  it('keeps a deleted message without its words while the assistant works on it', () => {
    const [open, ended] = ['agent_running', 'replied'].map((agentRunStatus, index) =>
      asked(10 + index, `e${index}`, { agentRunStatus }),
    );
    // Message 10 has an open run and stays, emptied, so that the user can still stop it; 11 has
    // been replied to and goes.
    const hide = ['10', '11'].map((messageId) => ({ type: 'hidden', messageId }) as const);
    const state = play([latest([open, ended].flatMap((one) => one ?? [])), ...hide]);
    expect(state.messages).toMatchObject([{ id: '10', content: '', senderType: 'system' }]);
  });

  it('notes at a loss what was open, and adds what came after it', () => {
    const open = asked(10, 'e', { agentRunStatus: 'pulled' });
    const lost = play([latest([open, message(11)]), { type: 'send-started', message: own, isWritten: true }]);
    // The second loss changes nothing: the first newestId is kept and open runs are noted once.
    // The unsent "c1" has no server number, so 11 is the newest.
    const state = play([{ type: 'disconnected' }, { type: 'disconnected' }], lost);
    expect(state.checkpoint).toEqual({ newestId: 11, openRuns: ['10'] });
    const fetched = [
      message(5),
      { ...open, privateEvent: { eventId: 'e', agentRunStatus: 'replied' } },
      message(11, { mediaAttachments: [{ attachmentId: 'plan', kind: 'image' }] }),
      message(12),
    ];
    // Only 12 lies above 11 and is added; 5 is dropped. The copies of 10 and 11 still count: one
    // brings the end of its run, the other the file that was missed.
    const back = play([{ type: 'caught-up', messages: fetched, newestId: 11 }], state);
    expect(ids(back)).toEqual(['10', '11', '12', 'c1']);
    expect(back.messages[0]?.privateEvent?.agentRunStatus).toBe('replied');
    expect(back.messages[1]?.mediaAttachments).toMatchObject([{ attachmentId: 'plan' }]);
  });
});
