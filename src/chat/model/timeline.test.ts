/*
 * Checks how messages, progress lines and drafts turn into rows, and that unchanged objects
 * survive a change. The builder that goes on from its last list is compared with a fresh build of
 * the same list, so both paths must agree. Where drawing depends on object identity, the tests use
 * toBe or includes, because toEqual would also accept a needless copy. Reading a single progress
 * line and the life of a draft are tested apart from the timeline.
 */
import { describe, expect, it } from 'vitest';
import { asked, message, minute, progressLine, reply } from '../../testing/chatSamples';
import { applyStreamDraft, closeDraftForReply, pruneDoneDrafts, type StreamDrafts } from './drafts';
import { normalizeProgressItem } from './progress';
import { blocksOf, buildTimeline, createTimeline } from './timeline';

const lines = (count: number) => Array.from({ length: count }, (_, index) => progressLine(index + 1));
const progress = { showProgress: true };

describe('the timeline', () => {
  it('places each line before the first message that came after it', () => {
    const list = [
      asked(1, 'e', { progressMessages: [progressLine(2), progressLine(6)] }),
      message(5),
      reply(9),
    ];
    expect(buildTimeline(list, progress).map((row) => row.key.slice(-3))).toEqual([
      '1',
      '002',
      '5',
      '006',
      '9',
      'fts',
    ]);
  });

  // Five lines stay open and the sixth folds them, but only once the run has ended: six lines of a
  // working run remain six rows. A failed run gets its end as a row after the group.
  it.each([
    ['replied', 5, ['progress', 'progress', 'progress', 'progress', 'progress']],
    ['replied', 6, ['progress-group']],
    ['still_working', 6, ['progress', 'progress', 'progress', 'progress', 'progress', 'progress']],
    ['failed', 6, ['progress-group', 'run-end']],
  ])('shows a run "%s" with %i lines as %j', (agentRunStatus, count, kinds) => {
    const run = { agentRunStatus, progressMessages: lines(count), finishedAt: minute(9) };
    const rows = buildTimeline([asked(1, 'e', run)], progress);
    expect(rows.map((row) => row.kind)).toEqual(['message', ...kinds, 'drafts']);
    // With progress hidden, the message and the place for drafts remain; even the "run-end" row of
    // a failed run goes.
    expect(buildTimeline([asked(1, 'e', run)], { showProgress: false })).toHaveLength(2);
  });

  it('takes rows of the panels around a message and at the end', () => {
    const at = (index: number, side: 'before' | 'after', key: string) => ({
      index,
      side,
      row: { kind: 'panel', key },
    });
    // Indexes count from 0, so 1 is the second message. Index 2 equals the number of messages,
    // which puts "last" behind the drafts.
    const extra = [at(1, 'before', 'approval'), at(1, 'after', 'chips'), at(2, 'before', 'last')];
    const keys = buildTimeline([message(1), message(2)], { ...progress, extra }).map((row) => row.key);
    expect(keys).toEqual(['1', 'approval', '2', 'chips', 'drafts', 'last']);
  });

  // The changed places jump up and down the list, so the builder must drop its seams below a
  // change and set them again later. The late lines belong well below their own message, where a
  // wrongly placed seam would lose or repeat them.
  it('is the same, whether it is built anew or goes on from before', () => {
    const build = createTimeline();
    const step = (id: number, run = {}) => asked(id, `e${id}`, { progressMessages: lines(id % 4), ...run });
    let list = Array.from({ length: 300 }, (_, index) => (index % 3 ? message(index + 1) : step(index + 1)));
    for (const index of [299, 120, 298, 51, 0, 250]) {
      const late = { progressMessages: [progressLine(index + 20)] };
      list = [...list.with(index, step(index + 1, late)), message(1000 + index)];
      expect(build(list, progress)).toEqual(buildTimeline(list, progress));
    }
    // A shorter list differs from the known one at its own end, 70, so rows left over from the
    // longer list have to go.
    expect(build(list.slice(0, 70), progress)).toEqual(buildTimeline(list.slice(0, 70), progress));
  });

  it('keeps every row and block that did not change', () => {
    const list = Array.from({ length: 400 }, (_, index) => asked(1000 + index, `e${index}`));
    const before = buildTimeline(list, progress);
    const changed = list.with(200, asked(1200, 'e200', { progressMessages: [progressLine(1)] }));
    const after = buildTimeline([message(999), ...changed, message(1400)], progress);
    // The two lists come from separate builders, so equal rows can be the same objects only
    // because they are remembered by message. New are 999, the replaced 1200 with its progress
    // line, and 1400.
    expect(after.filter((row) => !before.includes(row)).map((row) => row.kind)).toEqual([
      'message',
      'message',
      'progress',
      'message',
    ]);

    const blocks = blocksOf(before);
    const next = blocksOf(after, blocks);
    expect(next.flat()).toEqual(after);
    expect(blocks.length).toBeGreaterThan(4);
    // Cuts fall on multiples of 19, so 1200 lies in the block that starts at 1197. That block and
    // the last one, where 1400 comes in before the drafts, are replaced; 999 gets a block of its
    // own and moves no cut.
    expect(blocks.filter((block) => !next.includes(block)).length).toBeLessThanOrEqual(2);
  });
});

// The sample's own id is 3, so undefined in the rows about key and text means that the line is
// refused as a whole. The sign takes three bytes in UTF-8: 666 of them make 1998 bytes and pass,
// 667 make 2001 and don't.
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
  // Shared by the tests below, so applying, pruning or closing must give a new map and leave this
  // one as it is.
  const started = take(new Map(), { seq: 5, text: 'five' });

  // Getting the very same map back means that nothing changed. An equal number still replaces the
  // text, an overtaken "done" doesn't end the draft, and a blank text removes it.
  it('takes newer texts and ignores overtaken ones', () => {
    expect(take(started, { seq: 4, text: 'four' })).toBe(started);
    expect(take(started, { seq: 2, phase: 'done' })).toBe(started);
    expect(take(started, { seq: 5, text: 'again' }).get('e-1')?.text).toBe('again');
    expect(take(started, { seq: 6, text: ' ' }).size).toBe(0);
  });

  // The end carries no text, so "five" is kept. Ended at 1000, the draft is still there at 8999
  // and gone at 9000: eight seconds.
  it('stays for a while after its end', () => {
    const done = take(started, { seq: 6, phase: 'done' }, 1000);
    expect(done.get('e-1')).toMatchObject({ text: 'five', done: true });
    expect(pruneDoneDrafts(done, 8999)).toBe(done);
    expect(pruneDoneDrafts(done, 9000).size).toBe(0);
  });

  // The number is how many of the two drafts are left. A reply that names its run closes one, a
  // reply that names only its space closes both, and one without a space or from a person closes
  // none.
  it.each([
    ['by the run', reply(1, { eventId: 'e-1' }), 1],
    ['by its connector id', reply(1, { connectorMessageId: 'ck_e1_3' }), 1],
    ['for its space', reply(1), 0],
    ['without a space', reply(1, { teamId: '' }), 2],
    ['from a person', message(1), 2],
  ])('goes when the message arrives %s', (_, arrived, left) => {
    const drafts = take(started, { eventId: 'e-2', text: 'other' });
    expect(closeDraftForReply(drafts, arrived).size).toBe(left);
  });
});
