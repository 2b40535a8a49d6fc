/*
 * Checks the settings of a build without making one. A table runs problemIn over whole settings
 * objects, where undefined means accepted and a pattern has to match the reason. A last test looks
 * into the string that policyOf returns.
 */
import { expect, test } from 'vitest';
import { policyOf } from './contentPolicy.ts';
import { problemIn } from './settings.ts';

const platform = { VITE_PLATFORM_ORIGIN: 'https://app.example.com' };
/**
 * The slash at the end has to pass, because isOrigin strips it before it compares.
 */
const both = { ...platform, VITE_CHAT_ORIGIN: 'https://chat.example.com/' };

test.each([
  [{}, undefined],
  [{ ...both, VITE_NATIVE_API_BASE: '', VITE_CHAT_REDIRECT: 'on' }, undefined],
  [{ VITE_FEATURES: ' community, taskMarketplace,', VITE_CHAT_REDIRECT: '' }, undefined],
  [{ VITE_PLATFORM_ORIGIN: 'app.example.com' }, /^VITE_PLATFORM_ORIGIN is "app.example.com"/],
  [{ ...platform, VITE_CHAT_ORIGIN: 'chat.example.com:443' }, /^VITE_CHAT_ORIGIN is/],
  [{ VITE_NATIVE_API_BASE: 'https://App.example.com' }, /^VITE_NATIVE_API_BASE is/],
  [{ VITE_PLATFORM_ORIGIN: 'https://example.com/app' }, /^VITE_PLATFORM_ORIGIN is/],
  [{ VITE_CHAT_ORIGIN: both.VITE_CHAT_ORIGIN }, /needs VITE_PLATFORM_ORIGIN/],
  [{ ...platform, VITE_CHAT_ORIGIN: 'https://app.example.com/' }, /has to differ/],
  [{ VITE_CHAT_REDIRECT: 'true' }, /"on" or "off"/],
  [{ ...both, VITE_CHAT_REDIRECT: 'on' }, /needs VITE_CHAT_ORIGIN and an empty/],
  [{ VITE_FEATURES: 'community,taskMarket' }, /"taskMarket".* taskMarketplace/],
])('a build with %j is made, or refused with a reason', (settings, reason) => {
  if (reason) expect(problemIn(settings)).toMatch(reason);
  else expect(problemIn(settings)).toBeUndefined();
});

test('commas between hosts end nothing in the policy', () => {
  // The list is split at a comma and the space after it together, so two hosts come out. A comma
  // left in the header would end the policy and start a second one.
  const policy = policyOf({ VITE_PAYMENT_HOSTS: 'https://pay.test, https://bank.test' }, '');
  expect(policy).toContain("frame-src 'self' https://pay.test https://bank.test;");
});
