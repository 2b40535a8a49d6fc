/*
 * Checks the rules that place steps by reply or among the live ones, keep the list of known steps
 * short, and tell whether work still goes on. Times are minutes after ten o'clock, built on the
 * shared chat samples, so that each case sits just inside or just outside a tolerance.
 */
import { describe, expect, it } from 'vitest';
import { message, minute, reply } from '../../testing/chatSamples';
import { type DeviceActivity, isAtWork, placeDeviceActivities, withActivity } from './deviceActivities';

const at = (minutes: number, seconds = 0) =>
  new Date(Date.parse(minute(minutes)) + seconds * 1000).toISOString();

describe('the steps on a device', () => {
  // Asked at 10:00 and 10:20, answered twice in the first turn.
  const messages = [message(0), reply(1), reply(5), message(20)];
  // Adds the reply to the second question. Without it the latest turn is still open, which the
  // test of live steps needs.
  const answered = [...messages, reply(21)];

  // The replies at 5 and 21 minutes accept steps up to five seconds later: 5:03 still fits, 5:06
  // does not. A question takes in steps from two seconds before it: 19:59 goes on to reply 21,
  // while 19:57 stays in the earlier turn, whose last reply is far too old.
  it.each([
    ['goes to the last reply of its turn', at(0, 30), {}, '5'],
    ['may end a little after the reply', at(5, 3), {}, '5'],
    ['is gone when it came too late for the reply', at(5, 6), {}, 'nowhere'],
    ['stays for as long as it runs', at(5, 6), { status: 'running' }, 'live'],
    ['may begin a little before its question', at(19, 59), {}, '21'],
    ['belongs to the turn before when it ended there', at(19, 57), {}, 'nowhere'],
    ['waits for its reply in the latest turn', at(21, 6), {}, 'live'],
    ['without a time has no place', undefined, { status: 'running' }, 'nowhere'],
  ])('%s', (_, createdAt, more, place) => {
    const step = { id: 1, ...(createdAt && { createdAt }), ...more };
    const options = { isRunning: false, now: Date.parse(at(30)) };
    const { byReply, live } = placeDeviceActivities([step], answered, options);
    // Lists the places of both kinds together, so a step that landed in two of them would fail as
    // well.
    expect([...byReply.keys(), ...live.map(() => 'live')]).toEqual(place === 'nowhere' ? [] : [place]);
  });

  it('are live from the question on while the assistant works, then for ten minutes', () => {
    const steps = [at(20, 40), at(19, 56), at(0, 30)].map((createdAt, id) => ({ id, createdAt }));
    const live = (isRunning: boolean, now: string) =>
      placeDeviceActivities(steps, messages, { isRunning, now: Date.parse(now) }).live.map(({ id }) => id);
    // During a run, steps from five seconds before the question at 20:00 are live, so 19:56
    // counts, and the result is in order of time, not of input. The step at 0:30 belongs to reply
    // 5.
    expect(live(true, at(40))).toEqual([1, 0]);
    // After the run, 20:40 is 9:20 old at 30:00 and still shown; at 31:00 it is 10:20 old and
    // gone.
    expect(live(false, at(30))).toEqual([0]);
    expect(live(false, at(31))).toEqual([]);
  });

  it('replace what was known of them, and push out the oldest', () => {
    const steps = Array.from({ length: 80 }, (_, id): DeviceActivity => ({ id }));
    const replaced = withActivity(steps, { id: 5, status: 'error' });
    // The new record takes the place of the old one as a whole and moves to the end, so the count
    // stays at 80.
    expect([replaced.length, replaced.at(-1)]).toEqual([80, { id: 5, status: 'error' }]);
    const added = withActivity(steps, { id: 'new' });
    // The 81st step pushes out the one with id 0, which leaves id 1 in front.
    expect([added.length, added[0]?.id, added.at(-1)?.id]).toEqual([80, 1, 'new']);
  });

  it.each([
    [[{ status: 'done' }], false],
    [[{ status: 'running' }], true],
    [[{ status: 'running', runId: 'a' }], true],
    [
      [
        { status: 'running', runId: 'a' },
        { action: 'task_finished', runId: 'a' },
      ],
      false,
    ],
    [
      [
        { status: 'running', runId: 'b' },
        { action: 'task_finished', runId: 'a' },
      ],
      true,
    ],
    [[{ status: 'running' }, { action: 'task_finished' }], true],
  ])('%j are at work: %s', (steps, expected) => {
    // The cases leave out the ids, as `isAtWork` matches steps by `runId` alone. A finished task
    // without a `runId` therefore ends nothing, as the last case shows.
    expect(isAtWork(steps.map((step, id) => ({ id, ...step })))).toBe(expected);
  });
});
