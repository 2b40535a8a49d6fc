import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { safeLinkHref } from '../../core/links';
import { hasSystemBrowser, openExternal } from '../../core/native/shell';
import { textIn } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { CapabilityError, capabilityFailure } from '../failures';
import type { PanelPartProps } from '../panelParts';
import { loadCapabilities, needSealingKey, reloadCapabilities, type TeamId } from '../useCapabilities';
import { type ConsentReport, connectionSignature, isMailbox, lookUntil, onConsent } from './consent';

/** How long somebody may take in the system's browser. */
const LONGEST_VISIT_MS = 180_000;

/** The owner is at a provider's consent page, until `ending` is aborted. */
interface Visit {
  ending: AbortController;
  popup?: Window | undefined;
}

async function consentPage(teamId: TeamId, target: string, options: object) {
  const address = path`/personal-ai/${teamId}/oauth/${target}/start`;
  const { data } = await apiClient.act<{ authorizeUrl?: string } | null>(address, options);
  const page = safeLinkHref(data?.authorizeUrl);
  if (!page) throw new Error('The answer names no consent page.');
  return page;
}

/** An empty window, which browsers open only during the press. The page at the end speaks to the window that opened it. */
function openPopup() {
  const popup = window.open('about:blank', 'kovalo-oauth', 'width=560,height=700,noopener=no');
  if (!popup) throw new CapabilityError('POPUP_BLOCKED');
  return popup;
}

/**
 * Connects outside accounts, one at a time: sends the owner to the provider's consent page and notices how that ended.
 * `onMailbox` follows when the account is the mailbox.
 */
export function useAuthorization(
  { teamId, language, snapshot, report }: PanelPartProps,
  onMailbox: () => void,
) {
  const t = textIn(language);
  const visit = useRef<Visit>(undefined);
  const [isOutside, setOutside] = useState(false);

  function connected(target: string) {
    report('');
    if (isMailbox(target)) onMailbox();
  }

  /** No page can report from there: the record shows when the account has changed. */
  async function visitInSystemBrowser(page: string, target: string, signal: AbortSignal) {
    const before = connectionSignature(snapshot, target);
    const latestEnd = Date.now() + LONGEST_VISIT_MS;
    let isConnected = false;
    await openExternal(page);
    setOutside(true);
    await lookUntil(
      async () => {
        if (Date.now() > latestEnd) return true;
        const latest = await loadCapabilities(teamId, signal);
        isConnected = latest !== null && connectionSignature(latest, target) !== before;
        return isConnected;
      },
      2500,
      signal,
    );
    setOutside(false);
    if (isConnected) connected(target);
  }

  const { run, pending } = useAction(
    async (target: string, options: object = {}) => {
      report('');
      const ending = new AbortController();
      const { signal } = ending;
      const popup = hasSystemBrowser() ? undefined : openPopup();
      visit.current = { ending, popup };
      let page: string | undefined;
      try {
        await needSealingKey(teamId, snapshot);
        page = await consentPage(teamId, target, options);
      } finally {
        if (!page || signal.aborted) popup?.close();
      }
      if (signal.aborted) return;
      if (popup) {
        popup.location.replace(page);
        await lookUntil(() => popup.closed, 800, signal);
      } else await visitInSystemBrowser(page, target, signal);
      if (!signal.aborted) void reloadCapabilities(teamId);
    },
    {
      failure: (error) =>
        capabilityFailure(
          error,
          t,
          t('Could not start authorization. Please retry.', '无法启动授权，请稍后重试。'),
        ),
      report,
    },
  );

  // It may end a visit that began before a reload, or in another window, and it may be told three times.
  const hear = useEffectEvent(({ ok, target }: ConsentReport) => {
    visit.current?.popup?.close();
    visit.current?.ending.abort();
    if (!ok) {
      report(t('Authorization was not completed. Please retry.', '授权未完成或已取消，请重试。'));
      return;
    }
    connected(target);
    void reloadCapabilities(teamId);
  });
  useEffect(() => {
    const stop = onConsent(teamId, (news) => hear(news));
    return () => {
      stop();
      visit.current?.ending.abort();
    };
  }, [teamId]);

  return {
    start: run,
    /** What is being connected. */
    busy: pending?.[0],
    /** The owner is in the system's browser. */
    isOutside,
    cancel() {
      visit.current?.ending.abort();
      void reloadCapabilities(teamId);
    },
  };
}

export type Authorization = ReturnType<typeof useAuthorization>;
