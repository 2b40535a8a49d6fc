/*
 * Tells for each capability of a space whether it runs on the plan's monthly quota or on the
 * owner's key, and how much of the quota is left. Two maps share one form of name: the errand adds
 * to the use, and the PUT and DELETE routes write the keys. The function given to the desk reads
 * both, together with the gateway's current quotas, and lets a saved key take the place of the
 * quota.
 */
import type { Context, Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import { asksForPicture, wantsSpeech } from '../chat/chatWords.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';
import { shares } from './gatewaySamples.ts';
import { modelProviders } from './modelProviders.ts';

interface KeySettings {
  provider: string;
  /**
   * May be null for everything but chat; it is then shown as empty text.
   */
  model: string | null;
  region: string | null;
  baseUrl: string | null;
  sealedKey: string;
  keyFingerprint: string;
}

interface SavedKey extends KeySettings {
  savedAt: number;
}

/** What the month's quotas are counted in, and how much an old Pro has used of them. */
const uses = {
  image: { unit: 'image', before: 157 },
  video: { unit: 'video', before: 10 },
  speech: { unit: 'second', before: 850 },
  music: { unit: 'track', before: 8 },
  search: { unit: 'request', before: 0 },
};

/**
 * Includes chat, which can have a key but is missing from uses, so its key is reported apart and
 * without a quota.
 */
const kinds = ['chat', 'image', 'video', 'speech', 'music', 'search'];
const isProvider = (id: unknown): id is keyof typeof modelProviders =>
  typeof id === 'string' && id in modelProviders;

/** What pictures, video, voice, music and search may use: a month's quota, or a key of the owner's. */
export function ownKeys(api: Hono, desk: Desk) {
  const { now, gateway, errands } = desk.platform;
  /** What was used since the stand-in was started, by space and capability. */
  const used = new Map<string, number>();
  const keys = new Map<string, SavedKey>();
  // Gives "11 image" for the images of space 11. Both maps must use it, or use and keys wouldn't
  // be found again.
  const nameOf = (space: Space, capability: string) => `${space.id} ${capability}`;

  errands.push({
    word: /(?:)/,
    // The two tests are independent, so one text can count as a picture and as 12 seconds of
    // speech.
    async carryOut({ space, text }) {
      const use = (capability: keyof typeof uses, amount: number) =>
        used.set(nameOf(space, capability), (used.get(nameOf(space, capability)) ?? 0) + amount);
      if (asksForPicture(text)) use('image', 1);
      if (wantsSpeech(text)) use('speech', 12);
    },
  });

  /** The space, and the kind of key that the address names. */
  const enter = (c: Context) => {
    // Checked before the space is entered, so an unknown capability gets a 404 first.
    const capability = c.req.param('capability') ?? '';
    if (!kinds.includes(capability)) refuse(404, 'There is no such capability.');
    return { space: desk.enter(c), capability };
  };

  api.put('/personal-ai/:space/capabilities/:capability/custom', async (c) => {
    const { space, capability } = enter(c);
    const settings = await bodyOf<KeySettings>(c);
    const { provider, model, baseUrl, sealedKey = '', keyFingerprint } = settings;
    if (!isProvider(provider)) refuse(400, 'This provider is not known.');
    if (capability === 'chat' && !model) refuse(400, 'A model is missing.', 'MODEL_REQUIRED');
    // Allows letters, digits and the signs _ . : / and -, so "aurora-2" passes and a name with a
    // space doesn't.
    if (model && !/^[\w.:/-]+$/.test(model)) refuse(400, 'This is no model.', 'INVALID_MODEL');
    if (baseUrl && !baseUrl.startsWith('https://')) refuse(400, 'This is no address.', 'INVALID_BASE_URL');
    desk.checkEnvelope(space, sealedKey, keyFingerprint);
    // Reached after every check, so a refused request leaves the earlier key in use. A capability
    // has one key, and a new one replaces it.
    keys.set(nameOf(space, capability), { ...(settings as KeySettings), savedAt: now() });
    return done(c, desk.record(space));
  });

  api.delete('/personal-ai/:space/capabilities/:capability/custom', (c) => {
    const { space, capability } = enter(c);
    // The capability goes back to its quota. Use was counted all along, so what is left doesn't
    // start afresh.
    keys.delete(nameOf(space, capability));
    return done(c, desk.record(space));
  });

  desk.tell((space) => {
    // Describes the saved key without giving the sealed key itself, or null when there is none.
    const stateOf = (capability: string) => {
      const saved = keys.get(nameOf(space, capability));
      if (!saved || !isProvider(saved.provider)) return null;
      const { provider, model, region, baseUrl, sealedKey, keyFingerprint, savedAt } = saved;
      // The wider type is needed because some providers have no labelZh, which then becomes empty
      // text.
      const option: { label: string; labelZh?: string } = modelProviders[provider];
      const status = desk.check({
        space,
        capability,
        provider,
        envelope: sealedKey,
        keyFingerprint,
        savedAt,
      });
      return {
        status,
        provider,
        providerLabel: option.label,
        providerLabelZh: option.labelZh ?? '',
        model: model ?? '',
        region: region ?? '',
        baseUrl: baseUrl ?? '',
      };
    };

    // A saved key wins over the mode and quota passed in, even where the plan has none: basic has
    // no music, but a key for it makes the mode "custom".
    const setting = (capability: string, mode: string, quota: object | null = null) => {
      const custom = stateOf(capability);
      const offer = custom ? { mode: 'custom', quota: null } : { mode, quota };
      return { capability, ...offer, custom, customAllowed: true };
    };
    const media = Object.entries(uses).map(([capability, { unit, before }]) => {
      // Read anew for each answer, so a change made with setQuota shows at once.
      const limit = gateway.quotaOf(gateway.planOf(space), capability);
      // Without a quota, the search is the free one.
      if (limit === 0) return setting(capability, capability === 'search' ? 'duckduckgo' : 'none');
      // The earlier use is given for Pro and scaled like the quotas: an old space on basic has
      // used floor(157 × 0.5) = 78 images.
      const usedBefore = desk.isOld(space) ? Math.floor(before * shares[gateway.planOf(space)]) : 0;
      // With basic's limit of 100 images, 78 used before and one picture since, 21 are left.
      const left = limit - usedBefore - (used.get(nameOf(space, capability)) ?? 0);
      // The remainder can fall below zero, as use is counted past the limit and a quota can be
      // lowered, so it is shown as 0 at least.
      return setting(capability, 'platform', { unit, limit, remaining: Math.max(0, left) });
    });
    return {
      chatCustom: { allowed: true, custom: stateOf('chat') },
      capabilities: media,
      customProviders: modelProviders,
    };
  });
}
