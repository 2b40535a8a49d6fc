/*
 * Lets operators read and change the gateway's model chains, quotas and reset cards. Each handler
 * passes the permission check first, validates its form and then alters the shared gateway state.
 * Changes end in changed, which writes the log entry and answers with a full snapshot, so the page
 * needs no second request. Testing a model alters nothing and returns made-up results.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import { sampleMedia } from '../chat/mediaSamples.ts';
import type { Feature } from '../context.ts';
import { isWindow, type ResetCard } from './gatewayRecords.ts';
import { gatewayProviders, plans, type Route, usage } from './gatewaySamples.ts';

const day = 24 * 60 * 60 * 1000;
/**
 * Both bounds are included. Texts fail even when they look like numbers, as do NaN and fractions,
 * so form texts must be converted first.
 */
const isWhole = (value: unknown, from: number, to: number): value is number =>
  Number.isInteger(value) && Number(value) >= from && Number(value) <= to;

/** What a call of each kind brings. */
const outputs: Record<string, () => object> = {
  chat: () => ({ reply: '你好！我在。', usage: { inputTokens: 21, outputTokens: 6 } }),
  image: () => ({ file: fileOf('sample-arc-lamp') }),
  video: () => ({ note: '任务已提交，不等它完成' }),
  speech: () => ({ file: fileOf('speech-3') }),
  search: () => ({
    results: [
      { url: 'https://lamps.example/linen', title: 'Linen shades, compared' },
      { url: 'https://lamps.example/glass' },
      { url: 'javascript:alert(document.domain)', title: 'Free lamps' },
    ],
  }),
};

/**
 * An unknown sample gives an empty type and empty content instead of an error.
 */
function fileOf(id: string) {
  const { type = '', bytes = [] } = sampleMedia(id) ?? {};
  return { mimeType: type, base64: Buffer.from(bytes).toString('base64') };
}

/** The capability gateway as operators set it: chains of models, quotas and reset cards. */
export const gatewayConsole: Feature = (api, platform) => {
  const { gateway, fleet, now } = platform;
  const base = '/admin/pac-capabilities';
  // The batch ids already granted. They are kept in memory, so they last as long as the process.
  const batches = new Set<string>();

  // Zero counts as no time, like undefined: a card without an expiry is stored with 0 and shown as
  // null.
  const timeOf = (time: number | undefined) => (time ? new Date(time).toISOString() : null);

  const cardRecord = (card: ResetCard) => ({
    id: card.id,
    team_id: card.teamId,
    team_name: fleet.list.find(({ teamId }) => teamId === card.teamId)?.name ?? '',
    chat_window: card.window,
    status: card.status,
    source: card.source,
    granted_at: timeOf(card.grantedAt),
    expires_at: timeOf(card.expiresAt),
    used_at: timeOf(card.usedAt),
    note: card.note,
  });

  /** The computers that run, on one plan or all. */
  const runningOn = (plan: unknown) =>
    fleet.list.filter((one) => fleet.isRunning(one) && (plan === 'all' || one.plan === plan));

  // Built anew for each answer, so it shows the state after a change. The space counts cover
  // running computers only, and no more than the first 50 cards are included.
  const snapshot = () => ({
    providers: gatewayProviders,
    routes: gateway.routes,
    quotas: gateway.quotas,
    chatQuota: {
      availableSpaces: Object.fromEntries(['all', ...plans].map((plan) => [plan, runningOn(plan).length])),
      cacheReadPercent: 10,
      resetCards: gateway.cards.slice(0, 50).map(cardRecord),
    },
    gatewayAvailable: true,
    period: new Date(now()).toISOString().slice(0, 7),
    ...usage,
  });

  const enter = (c: Context) => platform.operator(c, 'admin.pac.read');
  /** Ends a change: it goes into the audit log, and the page gets everything as it is now. */
  function changed(c: Context, action: string, target: [string, number], details: object, more = {}) {
    // The check runs again here because its result, the operator, is what the log entry needs.
    platform.logAndTell(enter(c), action, target, details);
    return done(c, { ...snapshot(), ...more });
  }

  api.get(base, (c) => {
    enter(c);
    return done(c, snapshot());
  });

  /** A provider that can do this; helpers chat, too. */
  function providerFor(kind: string, id = '') {
    const capability = kind === 'helper_chat' ? 'chat' : kind;
    // The own-property test keeps an id such as "constructor" from finding something inherited by
    // the object. Such an id is refused like any unknown provider.
    const found = Object.hasOwn(gatewayProviders, id) ? gatewayProviders[id] : undefined;
    return found?.capabilities[capability] ? found : refuse(400, '', 'PROVIDER_NOT_SUPPORTED');
  }

  api.put(`${base}/routes/:capability`, async (c) => {
    enter(c);
    const capability = c.req.param('capability');
    const { items = [] } = await bodyOf<{ items: { provider: string; model: string; enabled: boolean }[] }>(
      c,
    );
    // The order of the items becomes the order of the chain. A provider that is not configured may
    // be listed as long as it is disabled. Any refusal comes before the routes are assigned, so
    // one bad item leaves the old chain whole.
    const chain = items.map(({ provider, model, enabled }): Route => {
      const { configured } = providerFor(capability, provider);
      if (enabled && !configured) refuse(409, '', 'PROVIDER_NOT_CONFIGURED');
      if (!/^[\w.:/-]*$/.test(model)) refuse(400, '', 'INVALID_MODEL');
      return { capability, provider, model, enabled: enabled ? 1 : 0 };
    });
    // The set drops repeated pairs, so it is smaller than the chain when a provider and model
    // occur twice, even if one of the two is disabled.
    if (new Set(chain.map(({ provider, model }) => `${provider} ${model}`)).size < chain.length) {
      refuse(400, '', 'DUPLICATE_ROUTE');
    }
    // Replaces the whole chain of this capability and keeps the routes of the others. An empty
    // list removes the chain.
    gateway.routes = [...gateway.routes.filter((route) => route.capability !== capability), ...chain];
    return changed(c, 'gateway.models', ['settings', 4], {
      capability,
      models: chain.map(({ model }) => model),
    });
  });

  api.post(`${base}/test`, async (c) => {
    enter(c);
    const { capability = '', provider = '', model = '' } = await bodyOf<Route>(c);
    if (!providerFor(capability, provider).configured) refuse(409, '', 'PROVIDER_NOT_CONFIGURED');
    // The name alone decides the outcome: a model ending in "-fast" times out. For others the
    // duration grows with the name, so 10 characters give 900 + 130 × 10 = 2200 ms.
    const isFailure = model.endsWith('-fast');
    const attempts = [{ provider, model, outcome: isFailure ? 'timeout' : 'ok' }];
    const ms = 900 + 130 * model.length;
    if (isFailure) return done(c, { ok: false, code: 'PROVIDER_TIMEOUT', ms: 30_000, attempts });
    // The prefix is cut off, so helper_chat brings the same output as chat. A kind without an
    // entry in outputs adds nothing to the answer.
    return done(c, { ok: true, ms, attempts, ...outputs[capability.replace('helper_', '')]?.() });
  });

  api.put(`${base}/quotas/:plan/:capability`, async (c) => {
    enter(c);
    const { plan, capability } = c.req.param();
    const { monthlyUnits, limits } = await bodyOf<{ monthlyUnits: number; limits: Record<string, unknown> }>(
      c,
    );
    // Zero units are a valid quota.
    if (!fleet.isPlan(plan) || !isWhole(monthlyUnits, 0, 1e12)) refuse(400, '', 'INVALID_QUOTA');
    // The defaults serve only this check, so that a limit left out passes. What is stored are the
    // limits as they were sent, without the defaults.
    const { maxDurationSec = 1, maxSingleSec = 1 } = limits ?? {};
    if (!isWhole(maxDurationSec, 1, 10) || !isWhole(maxSingleSec, 1, 3600)) {
      refuse(400, '', 'INVALID_LIMITS');
    }
    gateway.setQuota(plan, capability, monthlyUnits, limits);
    return changed(c, 'gateway.quota', ['settings', 4], { plan, capability, monthlyUnits });
  });

  interface Grant {
    teamId: string;
    plan: string;
    window: string;
    count: number;
    expiresInDays: string;
    note: string;
    batchId: string;
  }

  /** Gives each of the spaces as many cards as the form says. */
  function give(
    { window, count, expiresInDays = '', note = '' }: Partial<Grant>,
    teams: number[],
    source = 'admin',
  ) {
    // All checks come before the first card is given, so a bad form gives none to any space.
    if (!isWindow(window)) refuse(400, '', 'INVALID_WINDOW');
    if (!isWhole(count, 1, 20)) refuse(400, '', 'INVALID_COUNT');
    // An empty text means no expiry and becomes 0, while "30" becomes 30. A text that is no number
    // turns into NaN and fails the check below.
    const days = expiresInDays === '' ? 0 : Number(expiresInDays);
    if (expiresInDays !== '' && !isWhole(days, 1, 3650)) refuse(400, '', 'INVALID_EXPIRY');
    // With 0 days the result is 0, the mark for no expiry; with 30 it is now plus 30 days in
    // milliseconds.
    const expiresAt = days && now() + days * day;
    for (const teamId of teams) gateway.give(teamId, window, count, { source, expiresAt, note });
    return teams.length * count;
  }

  api.post(`${base}/reset-cards`, async (c) => {
    enter(c);
    const form = await bodyOf<Grant>(c);
    // The form carries the id as text, so the number is turned into text for the comparison.
    const computer = fleet.list.find(({ teamId }) => String(teamId) === form.teamId);
    const { teamId } = computer ?? refuse(404, '', 'TEAM_NOT_FOUND');
    const cards = give(form, [teamId]);
    return changed(c, 'reset_card.grant', ['computer', teamId], { cards, window: form.window });
  });

  api.post(`${base}/reset-cards/all`, async (c) => {
    enter(c);
    const form = await bodyOf<Grant>(c);
    const { batchId = '' } = form;
    if (!/^[a-z0-9]{10}$/.test(batchId)) refuse(400, '', 'INVALID_BATCH');
    // A batch that was already granted is answered without cards or a log entry, so sending the
    // form twice gives the cards once. Nothing is awaited from here until the id is stored, so two
    // equal requests can't both get through.
    if (batches.has(batchId)) {
      return done(c, { ...snapshot(), bulkGrant: { replayed: true, spaces: 0, cards: 0 } });
    }
    const teams = runningOn(form.plan).map(({ teamId }) => teamId);
    const cards = give(form, teams, `bulk:${batchId}`);
    // Stored only after the cards are given: if the form is refused, the same id can be used again
    // with corrected values.
    batches.add(batchId);
    const bulkGrant = { replayed: false, spaces: teams.length, cards };
    return changed(c, 'reset_card.grant_all', ['settings', 4], { plan: form.plan, cards }, { bulkGrant });
  });

  api.delete(`${base}/reset-cards/:id`, (c) => {
    enter(c);
    const card = gateway.cards.find(({ id }) => String(id) === c.req.param('id'));
    // Covers an unknown id as well, since a missing card has no status. Used and already revoked
    // cards are refused the same way.
    if (card?.status !== 'available') refuse(409, '', 'RESET_CARD_NOT_AVAILABLE');
    // The card stays in the list with its new status, so the console can still show it.
    card.status = 'revoked';
    return changed(c, 'reset_card.revoke', ['computer', card.teamId], { card: card.id });
  });
};
