/*
 * Plays the browser's part for the script loader by firing the script's events by hand, through
 * two failures and then a success that several callers share.
 */
import { expect, test, vi } from 'vitest';
import { loadProvider, type ProviderClient } from './providerElements';

const scripts = () => [...document.head.querySelectorAll('script')];
/**
 * The loader appends its script before it first waits, so the element is already there when this
 * runs.
 */
const settle = (event: string) => scripts()[0]?.dispatchEvent(new Event(event));

test('the provider is loaded once, and again after a failure', async () => {
  const settings = { env: 'demo', origin: 'https://kovalo.test' };
  const blocked = loadProvider(settings);
  settle('error');
  await expect(blocked).rejects.toBeDefined();

  // An error page in the script's place loads as well.
  const empty = loadProvider(settings);
  settle('load');
  await expect(empty).rejects.toThrow();

  const client = { init: vi.fn() } as unknown as ProviderClient;
  // The second call joins the load under way but replaces the settings, so init later gets the
  // ones without a locale.
  const opened = [loadProvider({ ...settings, locale: 'zh' }), loadProvider(settings)];
  expect(scripts()).toHaveLength(1);
  // Has to stand before the load event, since the loader looks for the client right after it.
  window.Airwallex = client;
  settle('load');
  expect(await Promise.all([...opened, loadProvider(settings)])).toEqual([client, client, client]);
  expect(client.init).toHaveBeenCalledExactlyOnceWith(settings);
  expect(scripts()).toHaveLength(1);
});
