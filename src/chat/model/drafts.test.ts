/*
 * Follows stream drafts through their life: begun by a first payload, replaced by newer ones,
 * marked done, then pruned by age or closed by the arriving message. A table before that checks
 * which progress lines get an id.
 */
import { describe, expect, it } from 'vitest';
import { message, progressLine, reply } from '../../testing/chatSamples';
import { applyStreamDraft, closeDraftForReply, pruneDoneDrafts, type StreamDrafts } from './drafts';
import { normalizeProgressItem } from './progress';

// In UTF-8 字 takes three bytes, so 666 of them make 1998 bytes and pass, while 667 make 2001 and
// are refused.
it.each([
  [{ id: '7' }, 7],
  [{ id: 0 }, undefined],
  [{ id: 1.5 }, undefined],
  [{ messageKey: 'A'.repeat(64) }, undefined],
  [{ text: '' }, undefined],
  [{ text: '字'.repeat(667) }, undefined],
  [{ text: '字'.repeat(666) }, 3],
])('a progress line with %j is read as %s', (fields, id) =>
  expect(normalizeProgressItem({ ...progressLine(3), ...fields })?.id).toBe(id),
);

describe('a reply being written', () => {
  const take = (drafts: StreamDrafts, payload: object, now = 0) =>
    applyStreamDraft(drafts, { eventId: 'e-1', ...payload }, now);
  const started = take(new Map(), { seq: 5, text: 'five' });

  it('takes newer texts and ignores overtaken ones', () => {
    expect(take(started, { seq: 4, text: 'four' })).toBe(started);
    expect(take(started, { seq: 2, phase: 'done' })).toBe(started);
    // An equal seq is still taken; only a lower one counts as overtaken.
    expect(take(started, { seq: 5, text: 'again' }).get('e-1')?.text).toBe('again');
    expect(take(started, { seq: 6, text: ' ' }).size).toBe(0);
  });

  it('stays for a while after its end', () => {
    const done = take(started, { seq: 6, phase: 'done' }, 1000);
    expect(done.get('e-1')).toMatchObject({ text: 'five', done: true });
    // The end came at 1000 and the wait is 8000, so the draft is kept at 8999 and goes at exactly
    // 9000.
    expect(pruneDoneDrafts(done, 8999)).toBe(done);
    expect(pruneDoneDrafts(done, 9000).size).toBe(0);
  });

  it.each([
    ['by the run', reply(1, { eventId: 'e-1' }), 1],
    ['by its connector id', reply(1, { connectorMessageId: 'ck_e1_3' }), 1],
    ['for its space', reply(1), 0],
    ['without a space', reply(1, { teamId: '' }), 2],
    ['from a person', message(1), 2],
  ])('goes when the message arrives %s', (_, arrived, left) => {
    // Two drafts are open here: 1 left means only e-1 was matched, 0 that a reply naming no run
    // cleared both, 2 that nothing changed.
    const drafts = take(started, { eventId: 'e-2', text: 'other' });
    expect(closeDraftForReply(drafts, arrived).size).toBe(left);
  });
});
