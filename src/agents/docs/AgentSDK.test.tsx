/*
 * Checks that the page shows a shortened API key but copies the full one, and that a failed
 * request leaves the placeholder.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentSDK } from './AgentSDK';

/**
 * Waits for the field, since a spinner stands in its place until the request has settled.
 */
const key = () => screen.findByRole<HTMLInputElement>('textbox', { name: 'API Key' });

test('the key shows its beginning and is copied whole', async () => {
  signInAs('Atlas');
  const { user } = show(<AgentSDK />);
  const shown = (await key()).value;
  expect(shown).toMatch(/^.{20}\.\.\.$/);
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  await user.click(screen.getByRole('button', { name: 'Copy' }));
  await screen.findByRole('button', { name: 'Copied' });
  const [copied = ''] = writeText.mock.calls[0] ?? [];
  // Twenty characters and three dots make the 23 that are shown, so the copied key must be longer
  // than that.
  expect(copied.length).toBeGreaterThan(23);
  expect(copied.startsWith(shown.slice(0, 20))).toBe(true);
});

test('a key that could not be read leaves its placeholder', async () => {
  signInAs('Atlas');
  // Replaces the answer for the key with a 403.
  server.use(fails('/agent/config', 403));
  show(<AgentSDK />);
  expect((await key()).value).toBe('YOUR_API_KEY');
});
