/*
 * Judges the settings of a build as raw strings, before anything relies on them. problemIn returns
 * the first reason it finds as a sentence, or undefined when there is none. Its checks build on
 * each other, so their order counts.
 */
import type { featureFlags } from '../src/core/features.ts';

export type Settings = Record<string, string | undefined>;

/**
 * The type refuses a name that featureFlags doesn't have, but not a flag that is left out here.
 */
const features: (keyof typeof featureFlags)[] = [
  'taskMarketplace',
  'skillMarketplace',
  'community',
  'agentMarketplace',
  'agentSkillStore',
];

/** Whether a page of this address would call it its origin. Slashes at the end don't count. */
const isOrigin = (address: string) =>
  /^https?:/.test(address) &&
  URL.canParse(address) &&
  new URL(address).origin === address.replace(/\/+$/, '');

/** Why a build with these settings would lock people out, or not do what they say. */
export function problemIn(settings: Settings): string | undefined {
  const {
    VITE_PLATFORM_ORIGIN: platform,
    VITE_CHAT_ORIGIN: chat,
    VITE_NATIVE_API_BASE: server,
    VITE_CHAT_REDIRECT: redirect,
    VITE_FEATURES: opened = '',
  } = settings;
  const origins = { VITE_PLATFORM_ORIGIN: platform, VITE_CHAT_ORIGIN: chat, VITE_NATIVE_API_BASE: server };
  for (const [name, origin] of Object.entries(origins)) {
    // Unset and empty addresses pass here.
    if (origin && !isOrigin(origin))
      return `${name} is "${origin}", but has to look like https://app.example.com`;
  }
  if (chat && !platform) {
    return 'VITE_CHAT_ORIGIN needs VITE_PLATFORM_ORIGIN: the chat borrows the session of the platform.';
  }
  // URL throws on a malformed address, so this has to stay below the loop that refuses those.
  if (chat && platform && new URL(chat).origin === new URL(platform).origin) {
    return 'VITE_CHAT_ORIGIN has to differ from VITE_PLATFORM_ORIGIN: nobody signs in on an origin for the chat alone.';
  }
  if (redirect && !['on', 'off'].includes(redirect)) {
    return `VITE_CHAT_REDIRECT is "${redirect}", but has to be "on" or "off".`;
  }
  // An unset server isn't enough: it has to be set, and empty.
  if (redirect === 'on' && !(chat && server === '')) {
    return 'VITE_CHAT_REDIRECT needs VITE_CHAT_ORIGIN and an empty VITE_NATIVE_API_BASE: else a sign-in finds no chat.';
  }
  // The empty name is known, so an empty list passes, and so does a comma at the end: ' community,
  // taskMarketplace,' gives three names, the last of them empty.
  const known = ['', ...features];
  const unknown = opened.split(',').find((name) => !known.includes(name.trim()));
  return unknown && `VITE_FEATURES opens "${unknown.trim()}", but there are only: ${features.join(', ')}.`;
}
