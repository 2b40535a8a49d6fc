/*
 * Checks the chat model's rules on files, times, voice lengths, markdown and spaces, mostly as
 * tables of inputs with the expected result. The functions are called directly, and the time rules
 * get the current time as an argument, so results do not move with the real clock. Space cases
 * first pass raw fields through `readSpace`, so they also depend on how it reads ids and roles.
 */
import { describe, expect, it } from 'vitest';
import { textIn } from '../../core/session/texts';
import { channelContext } from './channelContext';
import { boldCjkSpacing, hasOpenCodeFence, plainLine } from './markdown';
import { mediaErrorText, mediaKindOf, validateMediaBatch } from './media';
import { readSpace } from './readRecords';
import { spaceToOpen } from './spaces';
import { formatDuration, relativeTime, sidebarTime } from './times';
import { formatPlaybackTime, formatVoiceDuration, voiceBubbleWidth } from './voice';

const MIB = 1024 * 1024;
/**
 * `id: 1` stands before the spread so that a case can override it. If `readSpace` gives nothing,
 * `expect.fail` throws here instead of handing undefined to a case.
 */
const space = (fields: object) => readSpace({ id: 1, ...fields }) ?? expect.fail('no space');

describe('files', () => {
  // Neither name nor type decides alone: `.ogg` is audio although its type says video, while
  // `.webm` follows the type. A name without a dot, such as `pdf`, has no extension to go by.
  it.each([
    ['clip.ogg', 'video/ogg', 'audio'],
    ['clip.webm', 'video/webm', 'video'],
    ['voice.webm', 'audio/webm', 'audio'],
    ['report.PDF', 'application/pdf', 'document'],
    ['page.htm', 'text/html', 'web'],
    ['notes', 'text/plain', undefined],
    ['pdf', '', undefined],
  ])('%s of type "%s" is %s', (name, type, kind) => expect(mediaKindOf({ name, type })).toBe(kind));

  const files = (count: number, kind: string, sizeBytes: number) => Array(count).fill({ kind, sizeBytes });
  // Four documents of 15 MiB make 60 MiB and pass; five of 13 make 65 and break the total. Six
  // stickers fail on their number but one on its kind, so the count is checked first. `toString`
  // makes sure that no kind is found among inherited object properties.
  it.each([
    [files(1, 'image', 10 * MIB), undefined],
    [files(1, 'image', 10 * MIB + 1), 'attachment_too_large'],
    [files(4, 'document', 15 * MIB), undefined],
    [files(5, 'document', 13 * MIB), 'media_attachments_total_too_large'],
    [files(6, 'sticker', 0), 'media_attachments_too_many'],
    [files(1, 'sticker', 0), 'attachment_unsupported_kind'],
    [files(1, 'toString', 5), 'attachment_unsupported_kind'],
    [files(1, 'image', 1.5), 'attachment_invalid_metadata'],
  ])('%j together: %s', (batch, code) => expect(validateMediaBatch(batch)?.code).toBe(code));

  it('explains an error in the language of the chat', () => {
    expect(mediaErrorText('file_too_large', textIn('zh'), 'video')).toBe(
      '文件超过 25 MiB 上限，请缩小文件后重试。',
    );
    expect(mediaErrorText({ code: 'attachment_too_large' }, textIn('en'))).toMatch(/^Attachment too large/);
    expect(mediaErrorText('quota_paused', textIn('en'))).toBeUndefined();
  });
});

describe('times and lengths', () => {
  // Months count from zero, so this is 6 March 2026, 09:05 local time, which keeps the expected
  // texts the same in other time zones.
  const now = new Date(2026, 2, 6, 9, 5).getTime();
  const ago = (seconds: number) => new Date(now - seconds * 1000).toISOString();

  it('tells how long ago, how long, and when', () => {
    // Minus five seconds lies in the future and still reads as just now; 90,000 seconds are 25
    // hours, which gives the date of the day before.
    expect([-5, 59, 60, 7200, 90_000].map((seconds) => relativeTime(ago(seconds), now))).toEqual([
      'Just now',
      'Just now',
      '1 min ago',
      '2 hr ago',
      '3/5/2026',
    ]);
    expect([0, 45, 120, 200, 7500].map(formatDuration)).toEqual(['0s', '45s', '2m', '3m 20s', '2h 5m']);
    expect([sidebarTime(ago(0), 'en', now), sidebarTime(ago(90_000), 'en', now)]).toEqual(['09:05', 'Mar 5']);
    expect([
      sidebarTime(ago(90_000), 'zh', now),
      sidebarTime('?', 'zh', now),
      relativeTime('?', now),
    ]).toEqual(['3/5', '', '']);
  });

  it('writes days as English browsers do', () => {
    for (let month = 0; month < 12; month += 1) {
      const day = new Date(2025, month, month + 1);
      expect(relativeTime(day.toISOString(), now)).toBe(day.toLocaleDateString('en-US'));
      const short = day.toLocaleDateString('en-US', { month: 'short', day: 'numeric' });
      expect(sidebarTime(day.toISOString(), 'en', now)).toBe(short);
    }
  });

  it('draws a voice as wide as it is long', () => {
    // Zero is wider than one second, so it is not the low end of the scale; from 60 seconds on the
    // width stays at 440.
    expect([0, 1, 5, 10, 15, 30, 45, 60, 600].map(voiceBubbleWidth)).toEqual([
      158, 141, 186, 235, 285, 353, 397, 440, 440,
    ]);
    expect([formatVoiceDuration(0.2), formatVoiceDuration(65), formatVoiceDuration(null)]).toEqual([
      '0:01',
      '1:05',
      '--:--',
    ]);
    expect([formatPlaybackTime(0.2), formatPlaybackTime(-1)]).toEqual(['0:00', '--:--']);
  });
});

describe('message texts', () => {
  // CommonMark counts the zero-width space U+200B as neither space nor punctuation, so asterisks
  // beside it can open or close bold next to a bracket. Text in backticks stays as it is.
  it.each([
    ['**中文**', '**中文**'],
    ['**「重点」**。', '**\u200B「重点」\u200B**。'],
    ['**（a** `**「x」**`', '**\u200B（a** `**「x」**`'],
  ])('bold in %j is seen', (text, spaced) => expect(boldCjkSpacing(text)).toBe(spaced));

  it.each([
    ['```js\ncode', true],
    ['```js\ncode\r\n```', false],
    ['    ```', false],
  ])('%j is inside a code block: %s', (text, open) => expect(hasOpenCodeFence(text)).toBe(open));

  // Markers go even when bold was left open, but the asterisks in `2**8` and the underscores in
  // `snake_case_name` are content and stay.
  it.each([
    ['**Plan a three-day trip', 'Plan a three-day trip'],
    ['## Lamps\n\nSee [the *new* one](https://a.example/b) or `arc-2`:', 'Lamps See the new one or arc-2:'],
    ['```js\nrun()\n```', 'run()'],
    ['2**8 is 2 * 128 - snake_case_name', '2**8 is 2 * 128 - snake_case_name'],
    ['| When | Cost |\n|---|:-:|\n| Noon | a || b |', 'When Cost Noon a b'],
  ])('%j reads in one line: %s', (text, line) => expect(plainLine(text)).toBe(line));
});

describe('a space', () => {
  it('is chosen by the address, then by order, and never when deleted', () => {
    const spaces = [space({ id: 1, privateChannelStatus: 'deleted' }), space({ id: 2 }), space({ id: 3 })];
    expect(spaceToOpen(spaces, '3', undefined)?.id).toBe('3');
    // An address that names no known space opens nothing; the third argument does not step in.
    expect(spaceToOpen(spaces, '9', '2')).toBeUndefined();
    expect(spaceToOpen(spaces, null, undefined)?.id).toBe('2');
    expect(spaceToOpen(spaces, null, '3')?.id).toBe('3');
  });

  const user = { userId: '7', agentId: '', username: '', avatar: '' };
  const channel = space({ conversationMode: 'private_agent', role: 'owner', ownerId: 7 });
  const computer = { teamId: '1', runtimeKind: 'managed_vm', languagePreference: ' ZH ' };

  // `toMatchObject` compares just the listed keys. The user's preference beats onboarding while
  // `ownerId` is the user's id, and is ignored when it is '8', although the role still says
  // `owner`. Settings count when their `teamId` is the space's id, given as a string or a number.
  it.each([
    [
      'a group is English',
      space({ role: 'owner' }),
      { user, preference: 'zh' },
      { language: 'en', showsProgress: false },
    ],
    [
      'settings of another space',
      channel,
      { user, settings: { teamId: 2 } },
      { kind: undefined, showsProgress: true },
    ],
    [
      'an AI computer',
      channel,
      { user, settings: computer },
      { language: 'zh', isComputerOwner: true, hasApprovals: true },
    ],
    [
      "a member of an AI computer's channel",
      { ...channel, role: 'member' },
      { user, settings: computer },
      { kind: 'computer', isComputerOwner: false, hasApprovals: false },
    ],
    ['a plug-in', channel, { user, settings: { teamId: 1 } }, { kind: 'plugin', showsProgress: false }],
    [
      "the owner's choice",
      channel,
      { user, preference: 'zh', onboarding: { language: 'en' } },
      { language: 'zh' },
    ],
    [
      "a member's channel",
      { ...channel, ownerId: '8' },
      { user, preference: 'zh', onboarding: { language: 'en' } },
      { language: 'en' },
    ],
  ] as const)('%s', (_, open, sources, context) =>
    expect(channelContext(open, sources)).toMatchObject(context),
  );
});
