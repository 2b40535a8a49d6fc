/*
 * Covers the message list from raw record to gallery: ordering, merging what arrives, patching,
 * voice replies and the reading of records. Many cases use toBe on purpose, since callers get the
 * very same list or message back when nothing changed, and an equal copy would break that promise.
 * The samples are numbered, so message 1 has the id "1".
 */
import { describe, expect, it } from 'vitest';
import { message, reply } from '../../testing/chatSamples';
import { collectGalleryImages } from './gallery';
import { applyVoiceReplyStates, mergeMessagePatch, mergeMessages, orderMessages } from './messages';
import { readMessage, readSpace } from './readRecords';

const ids = (messages: readonly { id: string }[]) => messages.map((item) => item.id);
/**
 * The sender's own copy before the server has answered. The merge cases below pair it with the
 * server's message through clientMessageId.
 */
const own = message('c1', { optimistic: true, clientMessageId: 'c1' });

describe('the list of messages', () => {
  it('orders by number, then what has none, then what is being sent', () => {
    // "x" is no number and is placed after all that are; the own copy is placed at infinity,
    // behind even that.
    expect(ids(orderMessages([own, message(12), message(10), message('x')]))).toEqual([
      '10',
      '12',
      'x',
      'c1',
    ]);
  });

  it('is the same list when nothing new arrives', () => {
    const list = [message(1), message(2)];
    // Without the update option a listed message stays as it is, so the new content is dropped.
    expect(mergeMessages(list, [message(2, { content: 'again' })])).toBe(list);
    expect(mergeMessages(list, [])).toBe(list);
  });

  it('puts the server copy in the place of the own one, which keeps its identity', () => {
    // The own copy is removed and its id c1 lives on as the localId of message 5.
    const merged = mergeMessages([message(1), own], [message(5, { clientMessageId: 'c1' })]);
    expect(merged.map((item) => [item.id, item.localId])).toEqual([
      ['1', undefined],
      ['5', 'c1'],
    ]);
  });

  it('lets the answer to a send add to a copy that came first, and take nothing away', () => {
    const files = [{ attachmentId: 'a', kind: 'image' }];
    const live = message(5, {
      clientMessageId: 'c1',
      privateEvent: { eventId: 'e' },
      mediaAttachments: files,
    });
    const answer = message(5, { clientMessageId: 'c1', mediaAttachments: [], senderName: 'Ann' });
    // The empty file list of the answer doesn't clear the files, and the run stays because the
    // answer names none. Only the sender's name is new.
    expect(mergeMessages([live], [answer], { update: true })).toEqual([{ ...live, senderName: 'Ann' }]);
  });
});

describe('a patch', () => {
  const ready = reply(1, { voiceReply: { mode: true, state: 'ready', audioAttachmentId: 'a' } });

  it('never takes a finished voice reply back', () => {
    // The whole patch is refused, not just its voice state: the new content "x" is lost as well.
    expect(mergeMessagePatch(ready, { voiceReply: { state: 'pending' }, content: 'x' })).toBe(ready);
  });

  it('keeps the text and the files of a voice reply', () => {
    const files = [{ attachmentId: 'b', kind: 'image' }];
    // The state is the same as before, so this patch does go through. Its empty content falls back
    // to the old text, and the audio id it leaves out is kept.
    const patched = mergeMessagePatch(ready, {
      content: '',
      voiceReply: { state: 'ready' },
      mediaAttachments: files,
    });
    expect(patched).toMatchObject({
      content: 'message 1',
      voiceReply: ready.voiceReply,
      mediaAttachments: files,
    });
  });

  it('takes over only replies that were pending here and have ended there', () => {
    const pending = reply(2, { voiceReply: { mode: true, state: 'pending' } });
    const list = [ready, pending];
    // Nothing changes for two reasons: reply 1 is already final here, and the fetched copy of
    // reply 2 is still pending.
    expect(applyVoiceReplyStates(list, [reply(1, { voiceReply: { state: 'failed' } }), pending])).toBe(list);
    const [, after] = applyVoiceReplyStates(list, [
      reply(2, { voiceReply: { mode: true, state: 'failed' } }),
    ]);
    expect(after?.voiceReply?.state).toBe('failed');
  });
});

it('shows the pictures of the space in the gallery, each once, without voices and notices', () => {
  const picture = (attachmentId: string) => ({
    attachmentId,
    kind: 'image',
    fileName: `${attachmentId}.png`,
  });
  // Message 1 names the same picture twice and gives one entry. Message 2 belongs to another
  // space, 4 has only a local address and 5 is a notice. Message 3 has no attachment name, so it
  // is called "image".
  const images = collectGalleryImages(
    [
      message(1, { mediaAttachments: [picture('a'), picture('a')] }),
      message(2, { teamId: '2', mediaAttachments: [picture('b')] }),
      message(3, { attachmentUrl: '/uploads/c.png', attachmentType: 'image/png' }),
      message(4, { attachmentUrl: 'blob:x', attachmentType: 'image/png' }),
      message(5, { senderType: 'system', mediaAttachments: [picture('d')] }),
    ],
    '1',
  );
  expect(images.map((image) => [image.source, image.attachmentId, image.name])).toEqual([
    ['media', 'a', 'a.png'],
    ['legacy', '/uploads/c.png', 'image'],
  ]);
});

describe('reading records', () => {
  it('takes either spelling and ids as numbers or texts', () => {
    // Mixes both spellings in one record. Numbers come out as texts, in the content too, and a
    // missing sender type is read as human.
    expect(readMessage({ id: 7, team_id: 3, sender_id: '9', createdAt: 't', content: 5 })).toMatchObject({
      id: '7',
      teamId: '3',
      senderId: '9',
      createdAt: 't',
      content: '5',
      senderType: 'human',
    });
    expect(readSpace({ id: 4, conversation_mode: 'private_agent', owner_id: 2 })).toMatchObject({
      id: '4',
      conversationMode: 'private_agent',
      ownerId: '2',
      isPinned: false,
    });
  });

  it('leaves out what is missing or of another type, and what is no record', () => {
    // Comparing the keys is stricter than comparing values: a field that is present but undefined
    // would fail here.
    const read = readMessage({ id: 1, mediaAttachments: 'x', privateEvent: { eventId: 5 }, mentions: null });
    expect(Object.keys(read ?? {}).sort()).toEqual(['content', 'createdAt', 'id', 'senderType', 'teamId']);
    for (const value of [null, 'text', [], 5]) expect(readMessage(value)).toBeUndefined();
  });
});
