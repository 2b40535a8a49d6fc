/*
 * Builds the data a gateway starts with: routes from capabilities to provider models, monthly
 * quotas per plan, and sample usage figures. Provider entries are derived from modelProviders
 * through one builder, and quota rows are derived from a table of Pro's amounts multiplied by each
 * plan's share. createGateway spreads firstRoutes into its own array and calls firstQuotas for its
 * rows, while ownKeys uses the same shares to scale earlier use, so a changed share moves both
 * limits and use.
 */
import type { Plan } from '../admin/fleet/records.ts';
import { modelProviders } from './modelProviders.ts';

export const plans: Plan[] = ['basic', 'pro', 'max'];

/** How much of everything a plan has, measured by Pro. */
export const shares: Record<Plan, number> = { basic: 0.5, pro: 1, max: 2 };

interface GatewayProvider {
  label: string;
  /** The gateway has a key for it. */
  configured: boolean;
  /**
   * Keyed by capability, such as "chat" or "image"; a capability that the provider lacks has no
   * entry.
   */
  capabilities: Record<string, { models: readonly string[]; defaultModel: string }>;
}

/**
 * Turns plain lists of model names into capability entries and takes the first name as the
 * default, so the order of a list matters: Northlight's chat list gives "aurora-2". An empty list
 * gives an empty default.
 */
const provider = (
  label: string,
  models: Record<string, readonly string[]>,
  configured = true,
): GatewayProvider => ({
  label,
  configured,
  capabilities: Object.fromEntries(
    Object.entries(models).map(([capability, names]) => [
      capability,
      { models: names, defaultModel: names[0] ?? '' },
    ]),
  ),
});

/** Those that owners can bring an account of, and one that the gateway has no key for. */
export const gatewayProviders: Record<string, GatewayProvider> = {
  ...Object.fromEntries(
    Object.entries(modelProviders)
      .filter(([id]) => id !== 'openline')
      .map(([id, { label, models }]) => [id, provider(label, models)]),
  ),
  tidewater: provider('Tidewater', { chat: ['tide-1', 'tide-1-long'], image: ['foam-2'] }, false),
};

export interface Route {
  capability: string;
  provider: string;
  model: string;
  /**
   * A number and not a boolean, so compare it with 0 or 1.
   */
  enabled: 0 | 1;
}

/**
 * A route is on unless 0 is passed. The one route that starts switched off is Tidewater's, the
 * provider without a key.
 */
const route = (capability: string, provider: string, model: string, enabled: 0 | 1 = 1): Route => ({
  capability,
  provider,
  model,
  enabled,
});

export const firstRoutes = [
  route('chat', 'northlight', 'aurora-2'),
  route('chat', 'northlight', 'aurora-2-mini'),
  route('chat', 'tidewater', 'tide-1', 0),
  route('image', 'northlight', 'lumen-1'),
  route('image', 'reelworks', 'still-3'),
  route('video', 'reelworks', 'reel-2'),
  route('video', 'reelworks', 'reel-2-fast'),
  route('speech', 'lark', 'lark-hd'),
  route('search', 'compass', 'compass-web'),
];

interface Quota {
  plan: Plan;
  capability: string;
  /**
   * 0 means that the plan has none of it; quotaOf also answers 0 when no row matches.
   */
  monthly_units: number;
  limits?: Record<string, unknown>;
}

/** What Pro has in a month: tokens, seconds of speech, or pieces. */
const monthly: [capability: string, units: number, limits?: Record<string, unknown>][] = [
  ['chat', 90_000_000],
  ['image', 200],
  ['video', 10, { maxDurationSec: 6, maxResolution: '768P' }],
  ['speech', 3600, { maxSingleSec: 300 }],
  ['music', 20],
  ['search', 0, { freeFirst: true }],
];

/**
 * Makes new rows on every call, one for each pair of capability and plan: six capabilities and
 * three plans give 18. Images start at 200 for Pro, so basic has 100 and max has 400. The three
 * rows of a capability share one limits object, so replace it instead of changing it in place.
 */
export const firstQuotas = (): Quota[] =>
  monthly.flatMap(([capability, units, limits]) =>
    plans.map((plan) => ({
      plan,
      capability,
      // The smallest plan makes no music.
      monthly_units: plan === 'basic' && capability === 'music' ? 0 : units * shares[plan],
      limits,
    })),
  );

/**
 * Derives failures and fallbacks from the number of successes, so the figures are the same on
 * every run: 8412 successes give 5 failures (8412 % 7) and 0 fallbacks (8412 % 4). Rows that need
 * other values override them after the spread.
 */
const calls = (capability: string, provider: string, model: string, succeeded: number, avg_ms: number) => ({
  ...{ capability, provider, model, succeeded, avg_ms },
  failed: succeeded % 7,
  fallbacks: succeeded % 4,
});

/** What was called lately. Counts come as the database writes them. */
export const usage = {
  stats24h: [
    calls('chat', 'northlight', 'aurora-2', 8412, 2310),
    calls('chat', 'northlight', 'aurora-2-mini', 61, 1480),
    calls('helper_chat', 'northlight', 'aurora-2', 940, 3120),
    calls('image', 'northlight', 'lumen-1', 233, 8740),
    { ...calls('video', '', '', 0, 0), failed: 2 },
    { ...calls('speech', 'lark', 'lark-hd', 0, 640), succeeded: '118' },
  ],
  monthTotals: [
    { capability: 'image', units: 3120, teams: 41 },
    { capability: 'speech', units: 20_870, teams: 17 },
    { capability: 'video', units: 64, teams: 12 },
  ],
  chatMonthTotals: [
    {
      ...{ provider: 'northlight', model: 'aurora-2', requests: 190_422, ok: 190_013, teams: 118 },
      ...{ inputTokens: 2_914_300_120, cacheReadTokens: 2_401_877_002, outputTokens: 84_120_551 },
    },
    {
      ...{ provider: '', model: '', requests: 37, ok: 0, teams: 9 },
      ...{ inputTokens: 0, cacheReadTokens: 0, outputTokens: 0 },
    },
  ],
};
