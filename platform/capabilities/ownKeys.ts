import type { Context, Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';
import { modelProviders } from './modelProviders.ts';

const second = 1000;

interface KeySettings {
  provider: string;
  model: string | null;
  region: string | null;
  baseUrl: string | null;
  sealedKey: string;
  keyFingerprint: string;
}

interface SavedKey extends KeySettings {
  savedAt: number;
}

/** The month's quotas: what is left at first, how much there is, and how many seconds one lasts. */
const quotas = {
  image: { unit: 'image', remaining: 43, limit: 200, lasts: 20 },
  video: { unit: 'video', remaining: 0, limit: 10, lasts: 60 },
  speech: { unit: 'second', remaining: 2750, limit: 3600, lasts: 1 },
  music: { unit: 'track', remaining: 12, limit: 20, lasts: 90 },
};

const kinds = ['chat', 'image', 'video', 'speech', 'music', 'search'];
const isProvider = (id: unknown): id is keyof typeof modelProviders =>
  typeof id === 'string' && id in modelProviders;

/** What pictures, video, voice, music and search may use: a month's quota, or a key of the owner's. */
export function ownKeys(api: Hono, desk: Desk) {
  const { now } = desk.platform;
  const opened = now();
  const keys = new Map<string, SavedKey>();
  const nameOf = (space: Space, capability: string) => `${space.id} ${capability}`;

  /** The space, and the kind of key that the address names. */
  const enter = (c: Context) => {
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
    if (model && !/^[\w.:/-]+$/.test(model)) refuse(400, 'This is no model.', 'INVALID_MODEL');
    if (baseUrl && !baseUrl.startsWith('https://')) refuse(400, 'This is no address.', 'INVALID_BASE_URL');
    desk.checkEnvelope(space, sealedKey, keyFingerprint);
    keys.set(nameOf(space, capability), { ...(settings as KeySettings), savedAt: now() });
    return done(c, desk.record(space));
  });

  api.delete('/personal-ai/:space/capabilities/:capability/custom', (c) => {
    const { space, capability } = enter(c);
    keys.delete(nameOf(space, capability));
    return done(c, desk.record(space));
  });

  desk.tell((space) => {
    const stateOf = (capability: string) => {
      const saved = keys.get(nameOf(space, capability));
      if (!saved || !isProvider(saved.provider)) return null;
      const { provider, model, region, baseUrl, sealedKey, keyFingerprint, savedAt } = saved;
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

    const setting = (capability: string, mode: string, quota: object | null = null) => {
      const custom = stateOf(capability);
      const offer = custom ? { mode: 'custom', quota: null } : { mode, quota };
      return { capability, ...offer, custom, customAllowed: true };
    };
    const media = Object.entries(quotas).map(([capability, { unit, remaining, limit, lasts }]) => {
      const used = Math.floor((now() - opened) / second / lasts);
      // The smallest plan makes no music.
      const mode = capability === 'music' && space.tier === 'free' ? 'none' : 'platform';
      return setting(capability, mode, { unit, limit, remaining: Math.max(0, remaining - used) });
    });
    return {
      chatCustom: { allowed: true, custom: stateOf('chat') },
      capabilities: [...media, setting('search', 'duckduckgo')],
      customProviders: modelProviders,
    };
  });
}
