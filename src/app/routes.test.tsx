/*
 * Tests modules that read build settings while they load. Each test therefore clears the module
 * cache, sets the variable and only then imports.
 */
import { render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { featureGateFor } from '../core/features';
import { userScreens } from './routes';

// The static import reflects the settings of the test run, the dynamic one a build with features.
// Each address found only in the latter must have a gate.
test('a build without features lacks only the screens that it keeps closed', async () => {
  vi.resetModules();
  vi.stubEnv('VITE_FEATURES', 'community');
  const { userScreens: all } = await import('./routes');
  const missing = Object.keys(all).filter((address) => !(address in userScreens));
  expect(missing).toContain('/tasks');
  expect(missing.filter((address) => !featureGateFor(address))).toEqual([]);
});

test.each([
  ['Google Inc.', '请选择聊天空间'],
  ['Apple Computer, Inc.', 'the chat'],
])('where chat links lead to the chat origin, a browser by %s shows "%s"', async (vendor, text) => {
  // Without this, a copy loaded earlier would keep its old setting.
  vi.resetModules();
  vi.stubEnv('VITE_CHAT_REDIRECT', 'on');
  vi.spyOn(navigator, 'vendor', 'get').mockReturnValue(vendor);
  const { ChatHostRedirect } = await import('./ChatHostRedirect');
  render(<ChatHostRedirect>the chat</ChatHostRedirect>, { wrapper: MemoryRouter });
  expect(screen.getByText(text)).toBeTruthy();
});
