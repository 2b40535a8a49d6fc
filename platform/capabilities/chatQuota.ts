import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';
import { isWindow, type WindowName } from './gateway.ts';
import { firstQuotas } from './gatewaySamples.ts';

const second = 1000;
const hour = 60 * 60 * second;
const day = 24 * hour;

const lengths = { five_hour: 5 * hour, week: 7 * day };
const firstQuota = firstQuotas();

/** A window of the chat quota. A busy assistant uses one per cent every few seconds. */
interface UsageWindow {
  /** Used when it began to count. */
  start: number;
  since: number;
  secondsPerCent: number;
  endsAt: number;
}

/** The windows that limit chatting, and the cards that clear them. */
export function chatQuota(api: Hono, desk: Desk) {
  const { now, gateway } = desk.platform;
  const opened = now();

  const busy = (): Record<WindowName, UsageWindow> => ({
    five_hour: { start: 74, since: opened, secondsPerCent: 15, endsAt: opened + 2.2 * hour },
    week: { start: 38, since: opened, secondsPerCent: 60, endsAt: opened + 3.4 * day },
  });
  const hardlyUsed = (): Record<WindowName, UsageWindow> => ({
    five_hour: { start: 0, since: now(), secondsPerCent: 600, endsAt: now() + lengths.five_hour },
    week: { start: 0, since: now(), secondsPerCent: 6000, endsAt: now() + lengths.week },
  });
  const account = ({ createdAt }: Space) => ({
    windows: Date.parse(createdAt) < opened - day ? busy() : hardlyUsed(),
    /** The tries that took a card. */
    spent: new Set<string>(),
  });
  const accounts = new Map<number, ReturnType<typeof account>>();
  const accountOf = (space: Space) => {
    const known = accounts.get(space.id) ?? account(space);
    accounts.set(space.id, known);
    return known;
  };

  /** A larger quota makes the same use a smaller part of it. */
  function percentOf(space: Space, { start, since, secondsPerCent }: UsageWindow) {
    const plan = gateway.planOf(space);
    const growth = gateway.quotaOf(plan, 'chat') / gateway.quotaOf(plan, 'chat', firstQuota) || 0.01;
    return Math.min(100, Math.floor((start + (now() - since) / second / secondsPerCent) / growth));
  }

  const clear = (window: UsageWindow, endsAt: number) =>
    Object.assign(window, { start: 0, since: now(), endsAt });

  api.post('/personal-ai/:space/chat-quota/reset-card', async (c) => {
    const space = desk.enter(c);
    const { window, requestId } = await bodyOf<{ window: string; requestId: string }>(c);
    const { windows, spent } = accountOf(space);
    if (!isWindow(window) || !requestId) refuse(400, 'A card clears one of the windows.');
    if (!spent.has(requestId)) {
      const [card] = gateway.cardsFor(space, window);
      if (!card) refuse(409, 'No card is left.', 'NO_RESET_CARD');
      if (percentOf(space, windows[window]) === 0) refuse(409, 'Nothing was used.', 'NOTHING_TO_RESET');
      spent.add(requestId);
      Object.assign(card, { status: 'used', usedAt: now() });
      clear(windows.five_hour, now() + lengths.five_hour);
      if (window === 'week') clear(windows.week, now() + lengths.week);
    }
    return done(c, desk.record(space));
  });

  desk.tell((space) => {
    const { windows } = accountOf(space);
    const endsOf = (name: WindowName) => gateway.cardsFor(space, name).map(({ expiresAt }) => expiresAt);
    const each = <T>(read: (name: WindowName) => T) => ({ five_hour: read('five_hour'), week: read('week') });
    const groups = (ends: number[]) =>
      [...new Set(ends)].map((end) => ({
        expiresAt: end ? new Date(end).toISOString() : '',
        count: ends.filter((one) => one === end).length,
      }));
    return {
      chat: {
        enforced: true,
        windows: each((name) => {
          const window = windows[name];
          if (window.endsAt <= now()) clear(window, window.endsAt + lengths[name]);
          const percent = percentOf(space, window);
          return { percent, exhausted: percent >= 100, resetsAt: new Date(window.endsAt).toISOString() };
        }),
        resetCards: each((name) => endsOf(name).length),
        resetCardExpiry: each((name) => groups(endsOf(name))),
      },
    };
  });
}
