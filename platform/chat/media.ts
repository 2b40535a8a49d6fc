/*
 * Keeps uploaded files in memory and serves them beside built-in samples, each within the space
 * that the request enters. No timer moves a file along: its status is worked out from its name and
 * age whenever somebody asks. The routes for one file go through the same lookup, which refuses
 * what is absent, belongs to another space or has expired. Two older paths serve samples only.
 */
import type { Context } from 'hono';
import { done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { type MediaSample, sampleMedia } from './mediaSamples.ts';

interface MediaFile extends MediaSample {
  teamId: number;
  /** When its processing began. */
  since: number;
  /** A file whose processing was paused once goes on for good when it is asked to. */
  retried?: boolean;
}

const MIB = 1024 * 1024;
/**
 * Sizes are in bytes. The keys are also the list of accepted kinds that the capability route
 * reports, so a kind added here is announced and accepted at once.
 */
const limits: Record<string, number> = {
  image: 10 * MIB,
  document: 15 * MIB,
  audio: 10 * MIB,
  web: 5 * MIB,
  archive: 25 * MIB,
  video: 25 * MIB,
};

/** How files of these types begin. */
const signatures: [name: RegExp, begins: string][] = [
  [/\.png$/i, '\x89PNG'],
  [/\.jpe?g$/i, '\xff\xd8\xff'],
  [/\.gif$/i, 'GIF8'],
  [/\.pdf$/i, '%PDF'],
  [/\.(zip|docx|xlsx|pptx)$/i, 'PK'],
];

/** The harmless text that every virus scanner reports. */
const testVirus = 'EICAR-STANDARD-ANTIVIRUS-TEST-FILE';

/**
 * Without a message of its own, the code stands in for it. Callers return the call, so that
 * TypeScript narrows the types after it.
 */
const refuseFile = (code: string, status: 404 | 410 | 413 | 422 = 422, message = code): never =>
  refuse(status, message, undefined, { detail: { code, message } });

/**
 * The media service. A file is scanned and processed for two seconds. Words in its name make it go another way:
 * "slow" takes twenty seconds, "quota" pauses until it is asked to go on, "broken" fails, "brief" expires a minute
 * after the upload.
 */
export const media: Feature = (api, platform) => {
  const files = new Map<string, MediaFile>();
  let lastId = 0;

  function fileOf(c: Context): MediaFile {
    const { space } = platform.enter(c, c.req.query('teamId'));
    const id = c.req.param('id') ?? '';
    const sample = sampleMedia(id);
    // A sample takes on the space that asks, so it can be read in every space. It is copied for
    // each request, and nothing that a route changes on it lasts.
    const file = sample ? { ...sample, teamId: space.id, since: 0 } : files.get(id);
    // A file of another space gets the same answer as one that doesn't exist.
    if (!file || file.teamId !== space.id) return refuseFile('attachment_not_found', 404);
    const isGone = /brief/i.test(file.name) && platform.now() - file.since > 60_000;
    return isGone ? refuseFile('attachment_expired', 410, 'Attachment has expired.') : file;
  }

  // An ordinary file is scanning at 500 ms, processing at 1500 ms and ready from 2000 ms. A
  // "quota" file stops at 2000 ms until `retried` is set.
  function statusOf({ name, since, retried }: MediaFile) {
    const age = platform.now() - since;
    if (age < 800) return 'scanning';
    if (age < (/slow/i.test(name) ? 20_000 : 2000)) return 'processing';
    if (/quota/i.test(name) && !retried) return 'quota_paused';
    return /broken/i.test(name) ? 'processing_failed' : 'ready';
  }

  api.get('/media/capability', (c) => {
    platform.me(c);
    return c.json({
      enabled: true,
      schema_version: 'b9-41-v1',
      accepted_kinds: Object.keys(limits),
      stt: true,
      tts: true,
      vision: true,
      file_return: true,
    });
  });

  api.post('/media/upload', async (c) => {
    const { space } = platform.enter(c, c.req.header('X-Team-Id'));
    const kind = c.req.header('X-Media-Kind') ?? '';
    const name = decodeURIComponent(c.req.header('X-Original-Filename') ?? '');
    const file = (await c.req.formData()).get('file');
    const limit = limits[kind];
    if (!limit) return refuseFile('attachment_unsupported_kind');
    if (!(file instanceof Blob) || !file.size) return refuseFile('corrupted_file');
    // The size is checked before the content is copied into an array.
    if (file.size > limit) return refuseFile('attachment_too_large', 413);
    const bytes = new Uint8Array(await file.arrayBuffer());
    // Each byte becomes the character with the same number, so the signatures can be compared as
    // text. The virus text is found only if it lies wholly within these 200 bytes.
    const beginning = String.fromCharCode(...bytes.subarray(0, 200));
    if (beginning.includes(testVirus)) return refuseFile('malware_detected');
    const begins = signatures.find(([pattern]) => pattern.test(name))?.[1] ?? '';
    if (!beginning.startsWith(begins)) return refuseFile('invalid_magic_bytes');

    // Counted after all checks, so a refused upload uses up no number.
    lastId += 1;
    const id = `file-${lastId}`;
    const transcript = kind === 'audio' ? 'Please order two more brass fittings.' : undefined;
    const stored = {
      name,
      kind,
      type: file.type,
      bytes,
      transcript,
      teamId: space.id,
      since: platform.now(),
    };
    files.set(id, stored);
    return c.json({
      attachment_id: id,
      status: statusOf(stored),
      size_bytes: bytes.length,
      media_kind: kind,
    });
  });

  api.post('/media/transcribe', async (c) => {
    const me = platform.me(c);
    const recording = (await c.req.formData()).get('file');
    if (!(recording instanceof Blob)) return refuseFile('corrupted_file');
    await new Promise((resolve) => setTimeout(resolve, 600));
    const text =
      me.language === 'zh'
        ? '提醒我明天早上九点给工作室打电话。'
        : 'Remind me to call the workshop tomorrow at nine.';
    // Half a second of sound holds no word.
    return c.json({ text: recording.size < 1000 ? '' : text });
  });

  api.get('/media/:id', (c) => {
    const file = fileOf(c);
    return c.json({
      attachment_id: c.req.param('id'),
      status: statusOf(file),
      safe_name: file.name,
      size_bytes: file.bytes.length,
      media_kind: file.kind,
      transcript: file.transcript,
      text_content: file.textContent,
    });
  });

  api.get('/media/:id/content', (c) => {
    const { bytes, type } = fileOf(c);
    // A Blob of unknown type has an empty string as its type, which `??` would let through.
    return c.body(bytes, 200, { 'Content-Type': type || 'application/octet-stream' });
  });

  api.post('/media/:id/retry', (c) => {
    // The new `since` sends the file through scanning and processing again, and a "brief" file
    // gets another minute.
    Object.assign(fileOf(c), { retried: true, since: platform.now() });
    return done(c);
  });

  api.delete('/media/:id', (c) => {
    // Called for its refusals: nobody deletes a file of another space.
    fileOf(c);
    files.delete(c.req.param('id'));
    return done(c);
  });

  // The single files of older messages.
  const legacy = (c: Context, id: string) => {
    platform.enter(c, c.req.query('teamId'));
    const file = sampleMedia(id) ?? refuse(404, 'File not found');
    return c.body(file.bytes, 200, { 'Content-Type': file.type });
  };
  api.get('/team-chat/:teamId/attachments/legacy', (c) =>
    legacy(c, c.req.query('messageId') ? 'sample-arc-lamp' : ''),
  );
  api.get('/upload/:id', (c) => legacy(c, c.req.param('id')));
};
