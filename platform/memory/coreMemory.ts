/*
 * Shows what is written down about an owner and switches the icebreaker of a private channel on or
 * off. Starting and stopping only note a wish in next; the errand pushed to the platform later
 * turns it into the status. Both sides share the stored object of the space, so the routes show a
 * wish as pending until the errand has run.
 */
import type { Context } from 'hono';
import { done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { coreMemories } from './coreMemorySamples.ts';

interface Icebreaker {
  status: 'active' | 'done' | 'off';
  /** What the next conversation begins with. */
  next?: 'active' | 'off' | undefined;
  learned: number;
}

/** What the assistants know about their owners, and whether they ask them questions to learn more. */
export const coreMemory: Feature = (api, platform) => {
  const icebreakers = new Map<number, Icebreaker>([[11, { status: 'active', learned: 12 }]]);

  function enter(c: Context): Space {
    const { space } = platform.enter(c);
    return space.conversationMode === 'private_agent' ? space : refuse(404, 'This channel does not exist.');
  }

  function icebreakerOf({ id }: Space): Icebreaker {
    const known = icebreakers.get(id) ?? { status: 'off', learned: 0 };
    // The default is stored, since callers change the object they get.
    icebreakers.set(id, known);
    return known;
  }

  const record = ({ status, next, learned }: Icebreaker) => ({
    icebreaker: {
      ...{ available: true, status, learned },
      startPending: next === 'active',
      stopPending: next === 'off',
    },
  });

  platform.errands.push({
    word: /(?:)/,
    async carryOut({ space }) {
      const icebreaker = icebreakerOf(space);
      // With status off, learned 0 and next active, this ends as active with learned 1; with next
      // off the count stays as it is.
      icebreaker.status = icebreaker.next ?? icebreaker.status;
      icebreaker.next = undefined;
      if (icebreaker.status === 'active') icebreaker.learned += 1;
    },
  });

  const base = '/private-agent-channels/:space';

  api.get(`${base}/core-memory`, (c) => {
    const content = coreMemories[enter(c).id];
    const timestamps = { updatedAt: new Date(platform.now() - 3_600_000).toISOString() };
    return done(c, null, { coreMemory: content ? { content, timestamps } : null });
  });

  api.get(`${base}/icebreaker`, (c) => done(c, null, record(icebreakerOf(enter(c)))));

  const change = (next: 'active' | 'off') => (c: Context) => {
    const icebreaker = icebreakerOf(enter(c));
    // A later wish replaces an earlier one that is still pending.
    icebreaker.next = next;
    return done(c, null, record(icebreaker));
  };
  api.post(`${base}/icebreaker/start`, change('active'));
  api.post(`${base}/icebreaker/stop`, change('off'));
};
