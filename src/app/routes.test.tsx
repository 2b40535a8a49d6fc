import { expect, test, vi } from 'vitest';
import { featureGateFor } from '../core/features';
import { userScreens } from './routes';

test('a build without features lacks only the screens that it keeps closed', async () => {
  vi.resetModules();
  vi.stubEnv('VITE_FEATURES', 'community');
  const { userScreens: all } = await import('./routes');
  const missing = Object.keys(all).filter((address) => !(address in userScreens));
  expect(missing).toContain('/tasks');
  expect(missing.filter((address) => !featureGateFor(address))).toEqual([]);
});
