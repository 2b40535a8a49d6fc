import { refuse } from '../../answers.ts';
import type { Live } from '../../live.ts';
import type { Person } from '../../store.ts';

const hour = 3_600_000;

/** What operators choose from; whatever else is asked for lasts for ever. */
const lengths: Record<string, number> = {
  '1h': hour,
  '5h': 5 * hour,
  '24h': 24 * hour,
  '3d': 72 * hour,
  '1w': 168 * hour,
  '1m': 720 * hour,
};

interface Suspension {
  reason: string;
  /** None for those that don't end by themselves. */
  until: number | undefined;
}

/** Who may not use the service now. Who is in the chat reads why at once. */
export function createSuspensions(live: Live, now: () => number) {
  const running = new Map<number, Suspension>();

  function of(personId: number) {
    const suspension = running.get(personId);
    if (!suspension?.until || suspension.until > now()) return suspension;
    running.delete(personId);
    return undefined;
  }

  /** What the person is told of it. */
  function noticeOf({ reason, until }: Suspension) {
    return { reason, permanent: !until, banUntil: until ? new Date(until).toISOString() : null };
  }

  return {
    of,
    noticeOf,
    begin(personId: number, reason = '', duration = 'permanent', more: object = {}) {
      const length = lengths[duration];
      const suspension = { reason, until: length && now() + length };
      running.set(personId, suspension);
      live.send(`user:${personId}`, 'account:suspended', { ...noticeOf(suspension), ...more });
    },
    end: (personId: number) => void running.delete(personId),
    /** Ends a request of somebody who is suspended, and says why in the person's language. */
    refuse({ id, language }: Person, status: 401 | 403 = 403) {
      const suspension = of(id);
      if (!suspension) return;
      const { reason, until } = suspension;
      const end = until && `${new Date(until).toISOString().slice(0, 16).replace('T', ' ')} UTC`;
      const message =
        language === 'zh'
          ? `账号已暂停使用${end ? `，${end} 自动恢复` : ''}。原因：${reason}`
          : `This account is suspended${end ? ` until ${end}` : ''}. Reason: ${reason}`;
      refuse(status, message, 'ACCOUNT_SUSPENDED', noticeOf(suspension));
    },
  };
}
