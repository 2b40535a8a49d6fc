import { randomUUID } from 'node:crypto';
import type { Live, PlainSocket } from '../../live.ts';
import { serveRfb } from './rfb.ts';
import { createSignInPage, type SignInPage } from './signInPage.ts';

/** Somebody looks at the browser of an AI computer, or is asked to. */
interface Takeover {
  takeoverId: string;
  teamId: number;
  origin: 'owner' | 'assistant';
  reason: string;
  note?: string;
  status: 'pending' | 'active' | 'returned' | 'later' | 'expired' | 'ended';
  mode: 'view' | 'control';
  endReason?: string;
  createdAt: number;
  expiresAt: number;
  openedAt?: number;
  activeAt?: number;
  controlAt?: number;
  lastInputAt?: number;
}

const minute = 60_000;
export const isOpen = ({ status }: Takeover) => status === 'pending' || status === 'active';

/** The browsers of the AI computers, and who looks at them. */
export function createBrowsers(live: Live, now: () => number) {
  /** What each browser has open. Every site has a page of its own there, which remembers who has signed in. */
  const shown = new Map<number, SignInPage>();
  const sites = new Map<number, Map<string, SignInPage>>();
  const takeovers: Takeover[] = [];
  /** Each opens one socket. */
  const tokens = new Map<string, Takeover>();
  const sockets = new Map<Takeover, PlainSocket>();
  /** What goes on when a view or a request is over. */
  const waiting = new Map<Takeover, () => void>();

  const tell = ({ teamId }: Takeover) => live.send(`team:${teamId}`, 'team:browser-takeover', { teamId });

  /** What the browser of a space shows. */
  function pageOf(teamId: number, site?: string) {
    const known = site ? sitesOf(teamId).get(site) : shown.get(teamId);
    const page = known ?? createSignInPage(site);
    if (site) sitesOf(teamId).set(site, page);
    shown.set(teamId, page);
    return page;
  }

  function sitesOf(teamId: number) {
    const known = sites.get(teamId) ?? new Map<string, SignInPage>();
    sites.set(teamId, known);
    return known;
  }

  function close(takeover: Takeover, status: Takeover['status'], endReason?: string) {
    if (!isOpen(takeover)) return;
    Object.assign(takeover, { status, endReason });
    sockets.get(takeover)?.close();
    waiting.get(takeover)?.();
    tell(takeover);
  }

  function begin(teamId: number, more: Pick<Takeover, 'origin' | 'mode' | 'reason' | 'note'>) {
    const takeover: Takeover = {
      takeoverId: randomUUID(),
      teamId,
      status: 'pending',
      createdAt: now(),
      expiresAt: now() + 15 * minute,
      ...more,
    };
    takeovers.push(takeover);
    tell(takeover);
    return takeover;
  }

  /** The views and requests of a space; what has run out meanwhile is over. */
  function of(teamId: number) {
    const list = takeovers.filter((one) => one.teamId === teamId);
    for (const one of list) {
      const lastInput = one.lastInputAt ?? one.controlAt ?? one.activeAt ?? now();
      if (now() > one.expiresAt) close(one, 'expired');
      else if (one.mode === 'control' && now() > lastInput + 5 * minute) close(one, 'ended');
    }
    return list;
  }

  live.receive(/^\/api\/personal-ai\/[^/]+\/takeovers\/[^/]+\/view$/, (socket, address) => {
    const token = address.searchParams.get('token') ?? '';
    const takeover = tokens.get(token);
    tokens.delete(token);
    if (!takeover || !isOpen(takeover) || !address.pathname.includes(takeover.takeoverId)) {
      socket.close();
      return;
    }
    sockets.get(takeover)?.close();
    sockets.set(takeover, socket);
    Object.assign(takeover, { status: 'active', activeAt: now() });
    tell(takeover);
    const password = randomUUID().slice(0, 8);
    socket.send(JSON.stringify({ type: 'kovalo.vnc', password }));
    const hasControl = () => takeover.mode === 'control';
    serveRfb(socket, { password, screen: pageOf(takeover.teamId), hasControl }).catch(() => {});
  });

  return {
    pageOf,
    sitesOf,
    of,
    close,

    /** The owner looks at the browser, at the sign-in page of a site if one is named. */
    openForOwner(teamId: number, site?: string) {
      for (const one of of(teamId)) close(one, 'ended');
      pageOf(teamId, site);
      return begin(teamId, { origin: 'owner', mode: site ? 'control' : 'view', reason: 'other' });
    },

    /** The assistant needs its owner at the browser: an owner who is only looking on is sent to this request. */
    askForOwner(teamId: number, reason: string, note?: string) {
      for (const one of of(teamId)) close(one, 'ended', 'ai_requested');
      return begin(teamId, { origin: 'assistant', mode: 'control', reason, note });
    },

    /** Waits until the browser is the assistant's again, in whatever way. */
    handedBack: (takeover: Takeover) => new Promise<void>((resolve) => void waiting.set(takeover, resolve)),

    /** What opens a view: the record, and a token for one socket. */
    grant(takeover: Takeover) {
      const viewerToken = randomUUID();
      tokens.set(viewerToken, takeover);
      takeover.openedAt ??= now();
      return {
        ...takeover,
        viewerToken,
        tokenExpiresAt: now() + minute,
        takeoverExpiresAt: takeover.expiresAt,
      };
    },
  };
}
