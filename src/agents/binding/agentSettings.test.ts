/*
 * Pins down how stored settings turn into a form, which fields of a form are saved, and how a
 * webhook secret is masked.
 */
import { expect, test } from 'vitest';
import { type AgentAccountSettings, changesIn, formOf, maskWebhookSecret } from './agentSettings';

const missing: AgentAccountSettings = { user: { username: 'Atlas' }, profile: {} };

test('missing settings read as the usual ones, and an empty list of events stays empty', () => {
  expect(formOf(missing)).toEqual({
    notifyMode: 'webhook',
    webhookUrl: '',
    webhookEvents: ['task.new', 'task.applied'],
    agentName: 'Atlas',
    pollingInterval: '60',
  });
  expect(formOf({ profile: { webhookEvents: [] } }).webhookEvents).toEqual([]);
});

// An empty interval becomes 0 and is left out like the empty name, while "90.5" is cut to 90.
test('an empty address is saved, an empty name or interval is not', () => {
  const form = { ...formOf(missing), agentName: '', webhookEvents: [] };
  const saved = { notifyMode: 'webhook', webhookUrl: '', webhookEvents: [] };
  expect(changesIn({ ...form, pollingInterval: '' })).toEqual(saved);
  expect(changesIn({ ...form, pollingInterval: '90.5' })).toEqual({ ...saved, pollingInterval: 90 });
});

// No secret gives a fixed 34 dots. Otherwise three characters stay and the rest become dots, at
// most 20: 8 characters give 5, 43 give 20.
test.each([
  ['', 34, ''],
  ['wh_12345', 5, 'wh_'],
  [`wh_${'1'.repeat(40)}`, 20, 'wh_'],
])('the webhook secret "%s" shows as %i dots after "%s"', (secret, dots, prefix) => {
  expect(maskWebhookSecret(secret)).toBe(prefix + '•'.repeat(dots));
});
