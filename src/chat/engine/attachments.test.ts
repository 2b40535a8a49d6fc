import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ApiError } from '../../core/api/errors';
import type { Api } from './api';
import { createAttachments } from './attachments';
import { createComposer } from './composer';
import { createMedia } from './media';

/** The media service: `status` is what it says of every file. */
const service = { status: 'processing', requests: [] as string[], act: vi.fn() };
const http = {
  act: service.act,
  get: async (path: string) => {
    service.requests.push(`GET ${path}`);
    return { status: service.status };
  },
  delete: async (path: string) => service.requests.push(`DELETE ${path}`),
} as unknown as Api;

const MIB = 1024 * 1024;
/**
 * Without a type, the kind of a file has to come from its name: `a.txt` is taken, `notes` is
 * refused.
 */
const file = (name: string, size = 5, type = '') => new File([new Uint8Array(size)], name, { type });

let composer: ReturnType<typeof createComposer>;
let attachments: ReturnType<typeof createAttachments>;
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const items = () => composer.store.getState().attachments;
/**
 * An error hides the status, so a failed file shows up as its code, such as `poll_timeout`.
 */
const states = () => items().map(({ status, error }) => error ?? status);
const first = () => items()[0]?.localId ?? '';

beforeEach(() => {
  vi.useFakeTimers();
  service.status = 'processing';
  service.requests.length = 0;
  // The first answer is never `ready`, so an upload that succeeds goes on to polling. A retry of a
  // paused file gets this same answer.
  service.act.mockReset().mockImplementation(async (path: string) => {
    service.requests.push(`POST ${path}`);
    return { attachment_id: 'a1', status: 'scanning', size_bytes: 5 };
  });
  composer = createComposer(true);
  attachments = createAttachments({ media: createMedia(http, '3'), composer });
});

afterEach(() => {
  composer.close();
  // Counted while the fake timers are still in place: a sleep between two polls that outlives the
  // composer fails the test here.
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});

it('uploads a file at once and follows it until it is ready', async () => {
  attachments.add([file('Résumé (2).pdf')]);
  expect(states()).toEqual(['uploading']);
  await pass(1000);
  expect(states()).toEqual(['processing']);
  service.status = 'ready';
  await pass(1000);
  expect(items()).toMatchObject([{ status: 'done', observerAttachmentId: 'a1', observerStatus: 'ready' }]);
  // Another minute brings no third GET, which shows that polling ends with `ready`.
  await pass(60_000);
  expect(service.requests).toEqual(['POST /media/upload', 'GET /media/a1', 'GET /media/a1']);
  const [, form, { headers }] = service.act.mock.calls[0] ?? [];
  // Five characters become underscores: both é, the space and the two brackets. The name as the
  // user knows it travels percent-encoded in a header.
  expect(form.get('file').name).toMatch(/^upload_\d+_[a-z0-9]{6}_R_sum___2_\.pdf$/);
  expect(headers).toEqual({
    'X-Team-Id': '3',
    'X-Media-Kind': 'document',
    'X-Original-Filename': 'R%C3%A9sum%C3%A9%20(2).pdf',
  });
});

it('gives up on a file that is never ready, after 60 questions', async () => {
  attachments.add([file('a.txt')]);
  await pass(120_000);
  expect(states()).toEqual(['poll_timeout']);
  // One upload and 60 polls, a second apart; the 120 seconds leave twice the time they need.
  expect(service.requests).toHaveLength(61);
});

it('goes on with a file after the device has slept', async () => {
  attachments.add([file('a.txt')]);
  await pass(1000);
  // Moves the clock by an hour without firing a timer, as sleep does. Patience is counted in
  // polls, of which one is used up, so the file isn't given up.
  vi.setSystemTime(Date.now() + 3_600_000);
  service.status = 'ready';
  await pass(1000);
  expect([states(), service.requests.filter((one) => one.startsWith('POST'))]).toEqual([
    ['done'],
    ['POST /media/upload'],
  ]);
});

it('says of each file why it cannot go, and keeps the others', async () => {
  // The film is a single byte over 25 MiB. Refused files keep their places: four of five are
  // taken, so `b.txt` still fits and `c.txt` doesn't.
  attachments.add([
    file('empty.txt', 0),
    file('notes'),
    file('film.mp4', 25 * MIB + 1, 'video/mp4'),
    file('a.txt'),
  ]);
  expect(states()).toEqual(['empty_file', 'unsupported_media_type', 'file_too_large', 'uploading']);
  attachments.add([file('b.txt'), file('c.txt')]);
  expect([items().length, attachments.notice.getState().tooMany]).toEqual([5, true]);
});

it('counts what is queued', () => {
  // Four times 15 MiB make 60 and still pass; one more MiB is too much, though nothing has been
  // uploaded yet.
  attachments.add(['1', '2', '3', '4'].map((name) => file(`${name}.pdf`, 15 * MIB)));
  attachments.add([file('5.pdf', MIB)]);
  expect(states().slice(3)).toEqual(['uploading', 'media_attachments_total_too_large']);
});

it('resumes a paused file without a new upload, and uploads a refused one again', async () => {
  service.status = 'quota_paused';
  attachments.add([file('a.txt')]);
  await pass(1000);
  expect(states()).toEqual(['quota_paused']);
  service.status = 'ready';
  attachments.retry(first());
  await pass(1000);
  // The last request is the poll that finds the file ready, so the retry is the one before it.
  expect([states(), service.requests.at(-2)]).toEqual([['done'], 'POST /media/a1/retry']);

  const detail = { code: 'malware_detected' };
  // A refused upload leaves no attachment id, so there is nothing to resume and `retry` starts
  // from the file itself.
  service.act.mockRejectedValueOnce(new ApiError({ status: 422, body: { detail } }));
  attachments.add([file('b.txt')]);
  await pass();
  expect(states()).toEqual(['done', 'malware_detected']);
  attachments.retry(items()[1]?.localId ?? '');
  await pass(1000);
  expect(states()).toEqual(['done', 'done']);
});

it('ends the work on a removed file', async () => {
  attachments.add([file('a.png')]);
  // Lets the upload finish: without the id from its answer there would be nothing to delete.
  await pass();
  attachments.remove(first());
  await pass();
  expect(service.requests.at(-1)).toBe('DELETE /media/a1');
});

it('has room for the next message while the files of the last one are on their way, or have come back', async () => {
  const names = ['1', '2', '3', '4', '5'].map((name) => file(`${name}.txt`));
  attachments.add(names);
  const message = { id: 'm', text: '', files: items() };
  composer.submit([message], []);
  // This file has left the list with its message, so removing it changes nothing for the message
  // under way.
  attachments.remove(message.files[0]?.localId ?? '');
  attachments.add(names);
  await pass();
  expect([states().length, composer.store.getState().sending]).toEqual([5, [message]]);

  composer.takeBack(false);
  const returned = () => composer.store.getState().returned;
  expect([states().length, returned()]).toEqual([5, [{ ...message, at: 0 }]]);
  // The message may have arrived: its file stays with the service, and without it this is another message.
  attachments.remove(message.files[0]?.localId ?? '');
  expect(returned()[0]?.files).toEqual(message.files.slice(1));
  expect(returned()[0]?.id).not.toBe('m');
  // `remove` looks for a file to delete among the listed attachments, where those of a returned
  // message don't stand.
  expect(service.requests.filter((one) => one.startsWith('DELETE'))).toEqual([]);
});

it('takes pictures and documents from the clipboard, but no sound and no text', () => {
  // An array will do for a FileList, as `paste` just spreads it.
  const paste = (...files: File[]) => attachments.paste({ files: files as unknown as FileList });
  expect(paste()).toBe(false);
  expect(paste(file('a.png', 5, 'image/png'), file('b.mp3', 5, 'audio/mpeg'))).toBe(true);
  expect(items()).toMatchObject([{ kind: 'image' }]);
});
