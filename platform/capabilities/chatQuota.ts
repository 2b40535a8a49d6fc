/*
 * Keeps two usage windows for each space, five hours and a week, and charges every message of a
 * managed_vm space to both. The errand waits while either is used up, and the reset-card route, a
 * window's end or a larger quota lets it go on. Usage is stored against the first quota and turned
 * into a percentage of the present one when read. Accounts live in memory and are made on first
 * use.
 */
import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import { isChinese } from '../chat/chatWords.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';
import { isWindow, type WindowName } from './gatewayRecords.ts';
import { firstQuotas } from './gatewaySamples.ts';

const hour = 60 * 60 * 1000;
const day = 24 * hour;

const names = ['five_hour', 'week'] as const;
const lengths = { five_hour: 5 * hour, week: 7 * day };
const firstQuota = firstQuotas();

/** How many per cent of the first quota a message takes. */
const perMessage = { five_hour: 2, week: 0.5 };

interface UsageWindow {
  /** Per cent of the first quota. */
  used: number;
  endsAt: number;
}

/** The windows that limit chatting, and the cards that clear them. The assistant pauses while one is used up. */
export function chatQuota(api: Hono, desk: Desk) {
  const { now, gateway, errands } = desk.platform;
  const opened = now();

  // Older spaces start partly used. While the quota is still the first one, 13 more messages fill
  // the five-hour window: 74 + 13 × 2 = 100.
  const busy = (): Record<WindowName, UsageWindow> => ({
    five_hour: { used: 74, endsAt: opened + 2.2 * hour },
    week: { used: 38, endsAt: opened + 3.4 * day },
  });
  const unused = (): Record<WindowName, UsageWindow> => ({
    five_hour: { used: 0, endsAt: now() + lengths.five_hour },
    week: { used: 0, endsAt: now() + lengths.week },
  });
  const account = (space: Space) => ({
    windows: desk.isOld(space) ? busy() : unused(),
    /** The tries that took a card. */
    spent: new Set<string>(),
  });
  const accounts = new Map<number, ReturnType<typeof account>>();
  function accountOf(space: Space) {
    const known = accounts.get(space.id) ?? account(space);
    accounts.set(space.id, known);
    // No timer resets a window; reading the account does. The next end is counted from the old
    // end, not from now, so the rhythm holds: a five-hour window that ended at 10:00 and is read
    // at 10:20 ends next at 15:00.
    for (const name of names) {
      const window = known.windows[name];
      if (window.endsAt <= now()) clear(window, window.endsAt + lengths[name]);
    }
    return known;
  }

  /** A larger quota makes the same use a smaller part of it. */
  function percentOf(space: Space, name: WindowName) {
    const plan = gateway.planOf(space);
    // If the quota has doubled, growth is 2 and a use of 74 shows as 37 per cent. A quota of zero
    // would divide by zero below, so 0.01 stands in: an unused window still shows 0, while a use
    // of 1 or more shows 100.
    const growth = gateway.quotaOf(plan, 'chat') / gateway.quotaOf(plan, 'chat', firstQuota) || 0.01;
    return Math.min(100, Math.floor(accountOf(space).windows[name].used / growth));
  }

  const isUsedUp = (space: Space) => names.some((name) => percentOf(space, name) >= 100);

  // The empty pattern matches every text, so this errand applies to any message.
  errands.push({
    word: /(?:)/,
    async carryOut({ space, text, report, pause }) {
      if (space.runtimeKind !== 'managed_vm') return;
      if (isUsedUp(space)) {
        report(
          isChinese(text)
            ? '对话额度已用完，重置后我会继续'
            : 'The chat quota is used up. I go on when it is reset',
        );
      }
      // The percentages are worked out anew after each pause, which is how a reset or a changed
      // quota is noticed. The message is charged only after the wait.
      while (isUsedUp(space)) await pause();
      for (const name of names) accountOf(space).windows[name].used += perMessage[name];
    },
  });

  // Changes the window in place, so code that already holds the windows of an account sees the
  // reset.
  const clear = (window: UsageWindow, endsAt: number) => Object.assign(window, { used: 0, endsAt });

  api.post('/personal-ai/:space/chat-quota/reset-card', async (c) => {
    const space = desk.enter(c);
    const { window, requestId } = await bodyOf<{ window: string; requestId: string }>(c);
    const { windows, spent } = accountOf(space);
    if (!isWindow(window) || !requestId) refuse(400, 'A card clears one of the windows.');
    // A repeated request with the same id skips the spending and gets the current record, so a
    // retry costs no second card. The id is kept only after both checks pass, so a refused try can
    // be sent again.
    if (!spent.has(requestId)) {
      const [card] = gateway.cardsFor(space, window);
      if (!card) refuse(409, 'No card is left.', 'NO_RESET_CARD');
      // The percentage is rounded down: with the first quota, a single message takes 0.5 of the
      // week, which shows as 0 and is refused.
      if (percentOf(space, window) === 0) refuse(409, 'Nothing was used.', 'NOTHING_TO_RESET');
      spent.add(requestId);
      Object.assign(card, { status: 'used', usedAt: now() });
      // A card for either window restarts the five hours; only a week card restarts the week too.
      // Both run from now, not from the old end.
      clear(windows.five_hour, now() + lengths.five_hour);
      if (window === 'week') clear(windows.week, now() + lengths.week);
    }
    return done(c, desk.record(space));
  });

  desk.tell((space) => {
    const { windows } = accountOf(space);
    const endsOf = (name: WindowName) => gateway.cardsFor(space, name).map(({ expiresAt }) => expiresAt);
    const each = <T>(read: (name: WindowName) => T) => ({ five_hour: read('five_hour'), week: read('week') });
    // Cards with the same expiry are counted together, and an expiry of 0 becomes an empty text.
    // Ends of 0, 0 and T give two groups: an empty text with 2 and T with 1.
    const groups = (ends: number[]) =>
      [...new Set(ends)].map((end) => ({
        expiresAt: end ? new Date(end).toISOString() : '',
        count: ends.filter((one) => one === end).length,
      }));
    return {
      chat: {
        enforced: true,
        windows: each((name) => {
          const percent = percentOf(space, name);
          const resetsAt = new Date(windows[name].endsAt).toISOString();
          return { percent, exhausted: percent >= 100, resetsAt };
        }),
        resetCards: each((name) => endsOf(name).length),
        resetCardExpiry: each((name) => groups(endsOf(name))),
      },
    };
  });
}
