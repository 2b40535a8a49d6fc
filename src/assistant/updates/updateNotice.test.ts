/*
 * These tables pin down what the owner reads about updates: the notice with the key under which it
 * is closed, the date of a deadline, and the terms of a release. Each notice row gives a view with
 * the text and news expected of it, and is then asked again with that news closed. The language is
 * English and the time is fixed there, so the rows about age don't depend on the day they run.
 */
import { describe, expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { formatUpgradeDeadline, releaseTerms } from './releases';
import { updateNotice } from './updateNotice';
import type { ComputerUpdateView, UpdateJob } from './updates';

/**
 * A success is told for a day, so the limit falls on March 4 at 12:00:00Z. The row that ended at
 * 12:00:01 is still told; the one at 11:59:59 is not.
 */
const now = Date.parse('2026-03-05T12:00:00Z');
const target = { id: 9, version: '2.5.0' };
const deadline = { deadline: '2026-03-08T08:00:00Z', timeZone: 'Asia/Shanghai' };
/**
 * The same moment as the deadline above: 08:00Z is 16:00 in Shanghai, eight hours ahead.
 */
const until = 'Mar 8, 2026, 4:00 PM GMT+8';
const current = { pluginVersion: '2.5.0' };
/**
 * The id 7 comes back in the keys, as in "7:failed".
 */
const job = (status: string, more: Partial<UpdateJob> = {}) => ({ job: { id: 7, status, ...more } });
/**
 * Steps count from 0, so step 6 reads 7/7, and step 9 is held at 7/7. Of the minutes, 61 seconds
 * round up to 2.
 */
const running = (more: Partial<UpdateJob>) => job('installing', { totalSteps: 7, ...more });
const rest = 'min remaining; chat resumes automatically.';

describe('the notice about updates', () => {
  const tell = (view: ComputerUpdateView, closed: string[] = [], isKnown = true) =>
    updateNotice(view, { closed, isKnown }, 'en', now);

  test.for<[text: string | undefined, news: string | undefined, view: ComputerUpdateView]>([
    [undefined, undefined, { current }],
    ['An update is available.', '9', { target }],
    [
      `Installing (Plugin) · Step 7/7 · About 2 ${rest}`,
      undefined,
      { target, ...running({ step: 6, currentComponent: 'plugin', estimatedSeconds: 61 }) },
    ],
    [
      `Installing · Step 7/7 · About 1 ${rest}`,
      undefined,
      running({ step: 9, currentComponent: 'fan', estimatedSeconds: 30 }),
    ],
    [`Installing · Step 1/7 · About 1 ${rest}`, undefined, { required: true, ...job('installing') }],
    [
      'Update failed. Previous version is retained.',
      '7:failed',
      { target, ...job('failed', { releaseId: 9, rollback: 'restored' }) },
    ],
    ['Update failed. Recovery needs support.', '7:failed', job('failed')],
    [
      `Update failed. Recovery needs support. · Update required after: ${until}`,
      undefined,
      { required: true, ...deadline, ...job('failed') },
    ],
    ['An update is available.', '9', { target, ...job('failed', { releaseId: 8 }) }],
    [
      `Update required · 2.5.0 · Automatic overnight installation after ${until}`,
      undefined,
      { required: true, security: true, target, ...deadline },
    ],
    [
      'Security update available · Contact support to update this older computer.',
      'older-computer',
      { security: true, incompatible: true },
    ],
    [
      'A newer version is available. Contact support to update this older computer.',
      'older-computer',
      { incompatible: true },
    ],
    [
      'Updated to 2.5.0',
      '7:succeeded',
      { current, ...job('succeeded', { endedAt: '2026-03-04T12:00:01Z' }) },
    ],
    ['Updated to 2.5.0', '7:succeeded', { current, ...job('succeeded') }],
    [undefined, undefined, { current, ...job('succeeded', { finishedAt: '2026-03-04T11:59:59Z' }) }],
  ])('%s', ([text, news, view]) => {
    const notice = tell(view);
    expect(notice?.text).toBe(text);
    // A row without news closes "9", the key of its target's release, which proves that a required
    // update ignores the closed list.
    expect(notice?.news).toBe(news);
    // Once closed it stays away, unless the owner has to know it.
    expect(tell(view, [news ?? '9'])?.text).toBe(news ? undefined : text);
  });

  test('tells of a success only when it is known what was closed elsewhere', () => {
    // While it isn't known what was closed elsewhere, a success is held back, but an available
    // update is not.
    expect(tell({ current, ...job('succeeded') }, [], false)).toBeUndefined();
    expect(tell({ target }, [], false)?.text).toBe('An update is available.');
  });
});

// Without a zone, 08:00Z reads 4:00 AM rather than 3:00, because US clocks went forward an hour
// earlier, at 07:00Z. A zone that doesn't exist still gives a date, and a deadline that can't be
// parsed gives an empty text.
test.for<[ComputerUpdateView, 'en' | 'zh', string]>([
  [deadline, 'zh', '2026年3月8日 16:00 GMT+8'],
  [{ deadline: deadline.deadline }, 'en', 'Mar 8, 2026, 4:00 AM EDT'],
  [{ ...deadline, timeZone: 'Moon/Crater' }, 'zh', '2026年3月8日 16:00 GMT+8'],
  [{ deadline: 'soon' }, 'en', ''],
])('the deadline %o reads in %s: %s', ([view, language, text]) => {
  expect(formatUpgradeDeadline(view, language)).toBe(text);
});

// Minutes given by the release win over those of its level: 20 instead of 8. Level D asks for
// consent to a reboot even when the release doesn't mention one.
test.for([
  [{}, /^About 1 minute/, undefined],
  [{ level: 'C' }, /about 8 minutes/, /will pause during this component/],
  [{ level: 'C', requiresReboot: true, estimatedMinutes: 20 }, /about 20 minutes/, /pause and reboot/],
  [{ level: 'D' }, /about 15 minutes/, /pause and reboot/],
] as const)('a release %o says how long it takes and what it asks for', ([release, text, consent]) => {
  const terms = releaseTerms({ id: 1, ...release }, textIn('en'));
  expect(terms.text).toMatch(text);
  if (consent) expect(terms.consent).toMatch(consent);
  else expect(terms.consent).toBeUndefined();
});
