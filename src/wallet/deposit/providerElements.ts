import { useEffect, useEffectEvent, useState } from 'react';
import { paymentElements } from '../../config';
import type { ProviderOrder } from './paymentPath';

interface Settings {
  env: string;
  origin: string;
  locale?: string;
}

export interface ProviderElement {
  mount(containerId: string): unknown;
  on(event: string, listener: (event?: { error?: { message?: string } | null }) => void): unknown;
}

/** What the program uses of the provider's script. */
export interface ProviderClient {
  init(settings: Settings): unknown;
  createElement(type: string, options: object): ProviderElement;
  confirmPaymentIntent(request: object): Promise<unknown>;
}

declare global {
  interface Window {
    Airwallex?: ProviderClient;
  }
}

export const log = (event: string, detail: unknown = '') => console.info(`[Airwallex] ${event}`, detail);

let loading: Promise<ProviderClient> | undefined;
let latestSettings: Settings;

/** The provider's client object. Its script comes once and is set up for whoever asked last. */
export async function loadProvider(settings: Settings): Promise<ProviderClient> {
  if (window.Airwallex && !loading) return window.Airwallex;
  latestSettings = settings;
  loading ??= loadScript().finally(() => {
    loading = undefined;
  });
  return loading;
}

async function loadScript() {
  const script = document.createElement('script');
  script.src = paymentElements;
  try {
    await new Promise((resolve, reject) => {
      script.onload = resolve;
      script.onerror = reject;
      document.head.append(script);
    });
    const client = window.Airwallex;
    if (!client) throw new Error('The script brought no client object.');
    client.init(latestSettings);
    log('script loaded');
    return client;
  } catch (error) {
    // The next attempt loads anew.
    script.remove();
    window.Airwallex = undefined;
    throw error;
  }
}

/**
 * Lets `fill` put the provider's elements into the page as soon as there is an order for them. `problem` is what the
 * person has to know of it.
 */
export function useProviderElements(
  order: ProviderOrder | undefined,
  { locale, fill }: { locale?: string; fill: (client: ProviderClient, order: ProviderOrder) => void },
) {
  const [problem, setProblem] = useState('');
  const setUp = useEffectEvent(fill);

  useEffect(() => {
    if (!order) return;
    let isOpen = true;
    const report = (text: string, error: unknown) => {
      log(text, messageOf(error));
      if (isOpen) setProblem(text);
    };
    const settings = { env: order.environment || 'demo', origin: window.location.origin, locale };
    loadProvider(settings).then(
      (client) => {
        if (!isOpen) return;
        try {
          setUp(client, order);
        } catch (error) {
          report(`InitializePaymentComponentFailed: ${messageOf(error)}`, error);
        }
      },
      (error) => report('LoadPaymentComponentFailed', error),
    );
    return () => {
      isOpen = false;
    };
  }, [order, locale]);

  return { problem, setProblem };
}

/** The provider's own words, where it has some. */
export function messageOf(error: unknown): string {
  const { message, error: inner } = (error ?? {}) as { message?: string; error?: { message?: string } };
  return message || inner?.message || '';
}
