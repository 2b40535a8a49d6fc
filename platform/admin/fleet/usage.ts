/*
 * Makes up token usage for a computer from its team id, its plan and the number of days ago, so
 * the same inputs give the same figures and nothing is stored. Each day gets rows per provider;
 * these are summed into the day, and the days into month, average and activity level. The memory
 * budget is worked out separately from the same plan table.
 */
import { type Computer, day } from './records.ts';

/** Tokens each month: those that people on a plan chat away, and those that it has for its memory. */
const monthly = { basic: [45e6, 2e6], pro: [90e6, 6e6], max: [180e6, 20e6] } as const;

/**
 * Highest threshold first, because the first match wins. Shares are whole percentages, so 0.01
 * lets everything from 1 up count as light and leaves 0 to idle.
 */
const levels = [
  [80, 'heavy', '高频'],
  [30, 'active', '活跃'],
  [0.01, 'light', '普通'],
  [0, 'idle', '不活跃'],
] as const;

/** Public prices of a million tokens: input, output, and what was read from the cache. */
export const pricing = {
  prices: {
    minimax: { currency: 'CNY', input: 2.1, output: 8.4, cacheRead: 0.21 },
    deepseek: { currency: 'CNY', input: 2, output: 8, cacheRead: 0.5 },
    openai: { currency: 'USD', input: 1.25, output: 10, cacheRead: 0.125 },
  },
  usdCny: 7.12,
};

/**
 * The Totals type and the summing both follow this list, so a new figure has to be added here to
 * be totalled.
 */
const parts = ['calls', 'input', 'output', 'cacheRead', 'cacheWrite', 'counted', 'costCny'] as const;
type Totals = Record<(typeof parts)[number], number>;

const sum = (rows: Totals[]) =>
  Object.fromEntries(
    parts.map((part) => [part, rows.reduce((total, row) => total + row[part], 0)]),
  ) as Totals;

/** How much of its quota a computer uses, always the same for the same one. */
const thirstOf = ({ teamId }: Computer) => (teamId % 11 === 4 ? 0 : ((teamId * 37) % 100) / 90);

function providersOf(one: Computer, ago: number) {
  // A day's even share of the plan, times the computer's thirst, times a swing from 0.6 to 1.4.
  // Team 3001 on basic today: 1,500,000 × 37/90 × 1.0, about 616,667 tokens.
  const daily = (monthly[one.plan][0] / 30) * thirstOf(one) * (0.6 + ((one.teamId + ago * 7) % 9) / 10);
  // Without this the minimum of one call below would make an idle computer look used.
  if (daily === 0) return [];
  const row = (provider: string, part: number) => {
    const tokens = Math.round(daily * part);
    const [output, cacheWrite, cacheRead] = [0.12, 0.08, 2.4].map((share) => Math.round(tokens * share));
    const [written = 0, stored = 0, read = 0] = [output, cacheWrite, cacheRead];
    // Cache reads count a tenth: 100 input tokens bring 12 output, 8 written and 240 read, which
    // counts as 100 + 12 + 8 + 24 = 144.
    return {
      provider,
      calls: Math.max(1, Math.round(tokens / 24_000)),
      ...{ input: tokens, output: written, cacheRead: read, cacheWrite: stored },
      counted: Math.round(tokens + written + stored + read / 10),
      costCny: (tokens * 2.1 + written * 8.4 + read * 0.21) / 1e6,
    };
  };
  const rows = [row('minimax', 0.55), row('deepseek#2', 0.2)];
  const silent = { input: 0, output: 0, cacheRead: 0, cacheWrite: 0, counted: 0, costCny: 0 };
  // Every sixth day adds two calls without tokens; for team 3001, whose remainder is 1, that is 1,
  // 7, 13 days ago.
  return ago % 6 === one.teamId % 6 ? [...rows, { provider: 'none', calls: 2, ...silent }] : rows;
}

type ProviderRow = Totals & { provider: string };

function byProvider(rows: ProviderRow[]) {
  const names = [...new Set(rows.map(({ provider }) => provider))];
  return names.map((provider) => ({
    provider,
    ...sum(rows.filter((row) => row.provider === provider)),
  }));
}

/** What a computer used of its chat quota, and what is installed on it. */
export function usageOf(one: Computer, quota: number, now: number) {
  const age = Math.ceil((now - one.orderedAt) / day);
  // At most 30 days, newest first, and none before the order. Thirst doesn't change by day, so the
  // filter on calls keeps all days or drops all, and the first entry left is today.
  const days = Array.from({ length: Math.min(30, age) }, (_, ago) => {
    const providers = providersOf(one, ago);
    // Adding eight hours before cutting the UTC date gives the calendar day at UTC+8.
    const date = new Date(now + 8 * 3_600_000 - ago * day).toISOString().slice(0, 10);
    return { day: date, ...sum(providers), providers };
  }).filter(({ calls }) => calls > 0);
  const thisMonth = days.slice(0, 11).flatMap(({ providers }) => providers);
  // Divides by seven even when the computer is younger, so a new one starts with a low average.
  const averageDaily = Math.round(sum(days.slice(0, 7)).counted / 7);
  // With a quota of 45,000,000 a day's part is 1,500,000; an average of 600,000 makes 40, which is
  // active.
  const share = Math.round((averageDaily / (quota / 30)) * 100);
  const [, level, label] = levels.find(([from]) => share >= from) ?? levels[3];
  const month = sum(thisMonth);
  // An idle or just ordered computer has no days, so today falls back to zeros.
  const { counted = 0, calls = 0, costCny = 0, providers = [] } = days[0] ?? {};

  return {
    activity: { level, label },
    today: { counted, calls, costCny, providers },
    month: {
      ...month,
      quota,
      percent: Math.round((month.counted / quota) * 100),
      providers: byProvider(thisMonth),
    },
    last7: { averageDaily, dailySharePercent: share, activeDays: Math.min(7, days.length) },
    days,
    capabilities: one.teamId % 3 ? { image: 14, search: 52, voice: 3 } : {},
    installed: {
      builtIn: { plugins: ['kovalo', 'browser'], skills: ['calendar', 'mail', 'documents'] },
      skills: one.teamId % 2 ? [{ name: 'invoice-reader', version: '1.4.0', risk: 'low' }] : [],
      skillsReportedAt: new Date(now - 90_000).toISOString(),
      email: one.teamId % 4 ? null : { provider: 'gmail', status: 'connected' },
      customModels:
        one.teamId % 5
          ? []
          : [{ capability: 'image', provider: 'openai', model: 'gpt-image-1', status: 'ready' }],
    },
  };
}

/** The budget for analysing memories; nobody can read it for some. */
export function memoryTokensOf({ plan, teamId }: Computer) {
  if (teamId % 17 === 5) return null;
  const [, quota] = monthly[plan];
  // Team 3019 gets the full 100 and is capped; the others stay below 84. Team 3001 gets 37, or
  // 740,000 of basic's 2,000,000.
  const percent = teamId % 29 === 3 ? 100 : (teamId * 13) % 84;
  return { used: Math.round((quota * percent) / 100), quota, percent, capped: percent >= 100 };
}
