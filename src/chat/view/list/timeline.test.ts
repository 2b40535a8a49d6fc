/*
 * Checks the order of the rows built from a list of messages, and which row objects outlive a
 * change. Short lists are compared by key or kind. A long one goes through a builder that
 * remembers its last call and through a new one, and both must agree after each step. The last
 * test goes on to the blocks that are cut from the rows.
 */
import { describe, expect, it } from 'vitest';
import { asked, message, minute, progressLine, reply } from '../../../testing/chatSamples';
import { blocksOf } from './blocks';
import { createTimeline, type PanelRows } from './timeline';

const lines = (count: number) => Array.from({ length: count }, (_, index) => progressLine(index + 1));
const progress = { showProgress: true };
/**
 * A new builder for each call has no seams and starts at the first message, so rows that two calls
 * share come from the caches by message and by progress line.
 */
const buildTimeline: ReturnType<typeof createTimeline> = (...given) => createTimeline()(...given);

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

  // Five lines stay single and a sixth folds them, but only once the run has ended.
  it.each([
    ['replied', 5, ['progress', 'progress', 'progress', 'progress', 'progress']],
    ['replied', 6, ['progress-group']],
    ['still_working', 6, ['progress', 'progress', 'progress', 'progress', 'progress', 'progress']],
    ['failed', 6, ['progress-group', 'run-end']],
  ])('shows a run "%s" with %i lines as %j', (agentRunStatus, count, kinds) => {
    const run = { agentRunStatus, progressMessages: lines(count), finishedAt: minute(9) };
    const rows = buildTimeline([asked(1, 'e', run)], progress);
    expect(rows.map((row) => row.kind)).toEqual(['message', ...kinds, 'drafts']);
    // Without progress even the end of a failed run is left out: the message and the drafts
    // remain.
    expect(buildTimeline([asked(1, 'e', run)], { showProgress: false })).toHaveLength(2);
  });

  it('takes rows of the panels around a message and at the end', () => {
    const rows = (...keys: string[]) => keys.map((key) => ({ kind: 'panel', key }));
    const panels: PanelRows[] = [
      { before: new Map([['2', rows('approval', 'denial')]]), atEnd: rows('last') },
      { after: new Map([['2', rows('chips')]]), before: new Map([['gone', rows('nowhere')]]) },
    ];
    // No message has the id 'gone', so its row is dropped.
    const keys = buildTimeline([message(1), message(2)], { ...progress, panels }).map((row) => row.key);
    expect(keys).toEqual(['1', 'approval', 'denial', '2', 'chips', 'drafts', 'last']);
  });

  it('is the same, whether it is built anew or goes on from before', () => {
    const build = createTimeline();
    const step = (id: number, run = {}) => asked(id, `e${id}`, { progressMessages: lines(id % 4), ...run });
    let list = Array.from({ length: 300 }, (_, index) => (index % 3 ? message(index + 1) : step(index + 1)));
    let after = new Map(list.slice(0, 200).map(({ id }) => [id, [{ kind: 'panel', key: `after-${id}` }]]));
    const isSame = () => {
      const options = { ...progress, panels: [{ after }] };
      expect(build(list, options)).toEqual(buildTimeline(list, options));
    };
    for (const index of [299, 120, 298, 51, 0, 250]) {
      // This line lands well below its own run: for index 120 it belongs to message 121 and stands
      // before message 140. A seam in between would lose it.
      const late = { progressMessages: [progressLine(index + 20)] };
      list = [...list.with(index, step(index + 1, late)), message(1000 + index)];
      isSame();
      after = new Map(after).set(String(index), [{ kind: 'panel', key: `new-${index}` }]);
      // For 120, 298 and 250 this takes the rows of 60, 149 and 125 away. For 0 it undoes the line
      // above, which leaves a new map with the same rows.
      after.delete(String(index / 2));
      isSame();
    }
    // The first message differs, so no seam survives, and the list is shorter than the remembered
    // one.
    list = [message(0), ...list.slice(0, 70)];
    isSame();
  });

  it('keeps every row and block that did not change', () => {
    const list = Array.from({ length: 400 }, (_, index) => asked(1000 + index, `e${index}`));
    const before = buildTimeline(list, progress);
    const changed = list.with(200, asked(1200, 'e200', { progressMessages: [progressLine(1)] }));
    const after = buildTimeline([message(999), ...changed, message(1400)], progress);
    // Compared by identity: message 999, the replaced 1200 with its progress line, and 1400 are
    // new.
    expect(after.filter((row) => !before.includes(row)).map((row) => row.kind)).toEqual([
      'message',
      'message',
      'progress',
      'message',
    ]);

    const blocks = blocksOf(before);
    const next = blocksOf(after, blocks);
    expect(next.flat()).toEqual(after);
    // With five blocks or more, losing two at most proves that some were kept.
    expect(blocks.length).toBeGreaterThan(4);
    expect(blocks.filter((block) => !next.includes(block)).length).toBeLessThanOrEqual(2);
  });
});
