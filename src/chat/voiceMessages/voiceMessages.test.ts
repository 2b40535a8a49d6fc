/*
 * Drives a voice message through whole runs of sendVoiceMessage with a fake media service, and
 * checks when reconcileVoiceBubbles lets the stored message take its place. The helper run plays
 * the message list: it holds one entry, merges in whatever the run writes, and returns the entry's
 * last state with the number of calls made. resumePoint picks the first step from the entry, so a
 * table row can begin with a fresh recording or with a failed one. The timers are fake, so a run
 * of sixty looks needs no real waiting.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { TeamMessage } from '../model/records';
import { reconcileVoiceBubbles } from './handOver';
import { type LocalVoiceMessage, resumePoint } from './localVoiceMessage';
import { sendVoiceMessage } from './sendVoiceMessage';

const recording: LocalVoiceMessage = {
  localId: 'local-1',
  _voiceStatus: 'uploading',
  _voicePhase: 'none',
  _voiceFile: new Blob(['sound']),
  _voicePreviewUrl: 'blob:preview',
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Runs a message to its end. Each status is an answer of the media service, "lost" one that never came. */
async function run(
  statuses: string[],
  { entry = recording, ...answers }: { entry?: LocalVoiceMessage; upload?: unknown; message?: unknown } = {},
) {
  // A row names only the answer that it changes. A given answer replaces the default as a whole,
  // so an upload of {} has no attachment_id at all.
  const { upload = { attachment_id: 'a1', _teamId: '11' }, message = { data: { id: 9 } } } = answers;
  // As the function is async, the throw becomes a rejected promise, which is how a lost request
  // reaches the code under test.
  const reply = async (answer: unknown) => {
    if (answer === 'lost') throw new Error('No answer.');
    return answer as object;
  };
  let shown = entry;
  let locked = true;
  const asked: string[] = [];
  const api = {
    uploadFile: vi.fn(() => reply(upload)),
    pollAttachment: async () => {
      // The last status repeats once the list is used up: ['processing'] is read at index 0 for
      // all sixty looks. An empty list gives index -1 and so an empty status.
      const status = statuses[Math.min(asked.length, statuses.length - 1)] ?? '';
      asked.push(status);
      return reply(status === 'lost' ? status : { status });
    },
    retryProcessing: vi.fn(() => reply('lost')),
    sendMsg: vi.fn(() => reply(message)),
  };
  // A field that a write leaves out keeps its old value. That is why a message whose processing
  // was retried ends as sent and still carries the retry's error text.
  const merge = (fields: Partial<LocalVoiceMessage>) => {
    shown = { ...shown, ...fields };
  };
  // Only the step of resumePoint is used here, its entry is not merged. The run therefore starts
  // from the old fields of a failed message.
  const ended = sendVoiceMessage({
    localId: entry.localId,
    attachmentIdArg: entry._voiceAttachmentId,
    phase: resumePoint(entry).step,
    teamIdSelected: '11',
    api,
    entryUpdates: {
      setBubbleAll: merge,
      setBubbleAttachmentId: (_voiceAttachmentId) => merge({ _voiceAttachmentId }),
      setBubbleTeamId: (_voiceTeamId = '') => merge({ _voiceTeamId }),
      releaseLock: () => {
        locked = false;
      },
      // The entry stays, so that its last fields can be read after a successful send.
      removeBubble() {},
    },
  });
  // The run sleeps between looks. Without moving the fake clock first, the await below would never
  // end.
  await vi.runAllTimersAsync();
  await ended;
  expect(locked).toBe(false);
  const counts = [api.uploadFile, api.retryProcessing, api.sendMsg].map(({ mock }) => mock.calls.length);
  return { shown, looks: asked.length, counts, api };
}

const failedAt = (_voicePhase: LocalVoiceMessage['_voicePhase'], id = 'a1'): LocalVoiceMessage => ({
  ...recording,
  ...{ _voiceStatus: 'failed', _voicePhase, _voiceAttachmentId: id, _voiceTeamId: '11' },
});

// counts: uploads, further tries of the service, messages
it.each([
  [['processing', 'lost', '', 'ready'], {}, ['sent', 'done', undefined], 4, [1, 0, 1]],
  [
    ['processing_failed', 'processing_failed', 'ready'],
    {},
    ['sent', 'done', 'Processing failed — retrying'],
    3,
    [1, 1, 1],
  ],
  [['processing'], {}, ['failed', 'failed', 'Processing timeout'], 60, [1, 0, 0]],
  [['quota_paused'], {}, ['failed', 'retry-processing', 'quota_paused'], 1, [1, 0, 0]],
  [['processing', 'rejected'], {}, ['failed', 'failed', 'Attachment rejected'], 2, [1, 0, 0]],
  [[], { upload: 'lost' }, ['failed', 'none', 'Upload failed'], 0, [1, 0, 0]],
  [[], { upload: {} }, ['failed', 'none', 'Upload failed — no attachment_id'], 0, [1, 0, 0]],
  [['ready'], { message: 'lost' }, ['failed', 'ready', 'Send failed'], 1, [1, 0, 1]],
  [['ready'], { message: {} }, ['failed', 'ready', 'Send failed — no message'], 1, [1, 0, 1]],
  [[], { entry: failedAt('ready') }, ['sent', 'done', undefined], 0, [0, 0, 1]],
  [['ready'], { entry: failedAt('retry-processing') }, ['sent', 'done', undefined], 1, [0, 0, 1]],
])('after %j and %j a voice message is %j', async (statuses, answers, end, looks, counts) => {
  const result = await run(statuses, answers);
  const { _voiceStatus, _voicePhase, _voiceError } = result.shown;
  expect([_voiceStatus, _voicePhase, _voiceError]).toEqual(end);
  expect([result.looks, result.counts]).toEqual([looks, counts]);
});

it('uploads again what the service has given up, and sends under the same id each time', async () => {
  const { step, entry } = resumePoint(failedAt('failed'));
  expect([step, entry]).toEqual([
    'upload',
    { _voiceStatus: 'uploading', _voicePhase: 'none', _voiceError: '' },
  ]);
  // The old id a0 must not be sent: the new upload answers with a1, while localId stays the same.
  const { api, counts } = await run(['ready'], { entry: failedAt('failed', 'a0') });
  expect(counts).toEqual([1, 0, 1]);
  expect(api.sendMsg).toHaveBeenCalledWith({ attachmentId: 'a1', content: '', localId: 'local-1' });
});

it('hands over to the stored message once that can be heard', () => {
  const stored: TeamMessage = {
    ...{ id: '9', teamId: '11', content: '', senderType: 'human', senderId: '1', createdAt: '' },
    mediaAttachments: [{ attachmentId: 'a1', kind: 'audio' }],
  };
  const sent: LocalVoiceMessage = { ...failedAt('done'), _voiceStatus: 'sent' };
  const removed = (message: Partial<TeamMessage>, entry = sent, ready = ['a1']) =>
    reconcileVoiceBubbles([entry], [{ ...stored, ...message }], '11', '1', new Set(ready)).removed.length;
  // The unchanged pair has to match first. Only then does each 0 below come from the one thing
  // that its line changes.
  expect(removed({})).toBe(1);
  expect([
    removed({}, sent, []),
    removed({ teamId: '12' }),
    removed({ senderId: '2' }),
    removed({ senderType: 'agent' }),
    removed({ mediaAttachments: [{ attachmentId: 'a1', kind: 'image' }] }),
    removed({}, { ...sent, _voiceStatus: 'sending' }),
    removed({}, { ...sent, _voiceTeamId: '12' }),
  ]).toEqual([0, 0, 0, 0, 0, 0, 0]);
});
