import { useEffect, useEffectEvent, useRef } from 'react';
import { apiBase } from '../../config';
import { apiClient, platformHeader } from '../../core/api/clients';
import { readStored } from '../../core/session/storage';
import { useAction } from '../../core/ui/controls/useAction';
import { endTakeover, isClosed, isOwnerView, takeoverPath } from './takeovers';
import type { ViewSource } from './useVncView';

type Decision = 'control' | 'return' | 'end';

interface DecisionOptions extends ViewSource {
  failure: string;
  onClose: () => void;
}

/** Taking over, handing back and ending. An owner's view ends exactly once, also when the viewer or the page goes away. */
export function useDecisions({ teamId, item, queryKey, failure, onClose }: DecisionOptions) {
  const { takeoverId } = item;
  const address = takeoverPath(teamId, takeoverId);
  const isOver = isClosed(item);
  const endsOnLeaving = isOwnerView(item);
  /** It is over, or the word that ends it is on its way. */
  const ended = useRef(false);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);

  const endOnce = useEffectEvent((end: () => Promise<unknown>) => {
    if (ended.current || isOver) return;
    ended.current = true;
    end().catch(() => {});
  });

  useEffect(() => {
    if (!endsOnLeaving) return;
    clearTimeout(leaving.current);
    const onPageHide = () => endOnce(() => endWithPage(address));
    window.addEventListener('pagehide', onPageHide);
    return () => {
      window.removeEventListener('pagehide', onPageHide);
      // Development mounts twice: the second time comes before this.
      leaving.current = setTimeout(() => endOnce(() => endTakeover(teamId, takeoverId)));
    };
  }, [address, endsOnLeaving, teamId, takeoverId]);

  return useAction(
    async (decision: Decision) => {
      if (isOver) return;
      ended.current = decision !== 'control';
      try {
        await apiClient.act(`${address}/${decision}`);
      } catch (error) {
        ended.current = false;
        throw error;
      }
    },
    {
      failure,
      reloads: [queryKey],
      done: (_, decision) => decision !== 'control' && onClose(),
      doneAtOnce: true,
    },
  );
}

/** A request that outlives the page, which the clients have none of. */
async function endWithPage(address: string) {
  const token = readStored('accessToken');
  if (!token) return;
  await fetch(`${apiBase}${address}/end`, {
    method: 'POST',
    keepalive: true,
    credentials: 'same-origin',
    headers: { ...platformHeader, Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: '{}',
  });
}
