import { isRecord } from '../../core/records';
import { mailSignIns } from '../mail/mailProviders';
import type { CapabilitiesSnapshot } from '../records';
import type { TeamId } from '../useCapabilities';

/** What the page says to which a provider sends the owner back. */
export interface ConsentReport {
  ok: boolean;
  /** What was to be connected. */
  target: string;
}

const reportType = 'kovalo:oauth-done';

const parsed = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
};

/**
 * Hears how a consent page ended, until the returned stop. The page tells it in three ways, of which some may fail: to
 * the window that opened it, through the storage, and to everybody on a channel.
 */
export function onConsent(teamId: TeamId, handler: (report: ConsentReport) => void) {
  const ending = new AbortController();
  const { signal } = ending;
  const hear = (message: unknown) => {
    if (!isRecord(message) || message.type !== reportType) return;
    if (String(message.teamId ?? teamId) !== String(teamId)) return;
    handler({ ok: message.ok === true, target: String(message.target) });
  };

  const onMessage = ({ origin, data }: MessageEvent) => origin === window.location.origin && hear(data);
  window.addEventListener('message', onMessage, { signal });

  const onStorage = ({ key, newValue }: StorageEvent) => {
    const stored = key === reportType && newValue && parsed(newValue);
    if (isRecord(stored)) hear(stored.data);
  };
  window.addEventListener('storage', onStorage, { signal });

  const channel = openChannel();
  channel?.addEventListener('message', ({ data }) => hear(data), { signal });
  return () => {
    ending.abort();
    channel?.close();
  };
}

function openChannel() {
  try {
    return new BroadcastChannel('kovalo:oauth');
  } catch {
    return undefined;
  }
}

/**
 * Looks every so often, and as soon as somebody returns to this page, until there is nothing more to wait for. A look
 * that fails doesn't count.
 */
export function lookUntil(isOver: () => boolean | Promise<boolean>, every: number, signal: AbortSignal) {
  return new Promise<void>((resolve) => {
    let isLooking = false;
    async function look() {
      if (isLooking) return;
      isLooking = true;
      try {
        if (await isOver()) end();
      } catch {
        // The next look may tell.
      }
      isLooking = false;
    }
    function end() {
      clearInterval(timer);
      window.removeEventListener('focus', look);
      document.removeEventListener('visibilitychange', look);
      resolve();
    }
    const timer = setInterval(look, every);
    window.addEventListener('focus', look);
    document.addEventListener('visibilitychange', look);
    signal.addEventListener('abort', end);
    if (signal.aborted) end();
  });
}

/** What is connected is no account of the list, but the mailbox. */
export const isMailbox = (target: string) => mailSignIns.some((signIn) => signIn.target === target);

/** Changes whenever the account does that an authorization is for. */
export function connectionSignature({ email, oauthAccounts }: CapabilitiesSnapshot, target: string) {
  const { provider, address, status, updatedAt } = email.account ?? {};
  const account = oauthAccounts[target];
  const facts = isMailbox(target)
    ? [provider, address, status, updatedAt]
    : [account?.accountLabel, account?.status, account?.updatedAt];
  return JSON.stringify(facts.map((fact) => fact || null));
}
