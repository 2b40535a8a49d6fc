import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { codeOf, expectRecord } from '../../core/api/errors';
import { useShown } from '../../core/ui/controls/useShown';
import {
  type BrowserTakeover,
  endTakeover,
  isClosed,
  isOwnerView,
  loadTakeover,
  loadTakeovers,
  normalizeTakeover,
  openTakeover,
  requestOwnerView,
  type TakeoverViewerAccess,
} from './takeovers';
import type { ViewSource } from './useVncView';

const REFRESH_MS = 5000;

interface OwnerViewOptions {
  /** Where the assistant waits for its owner, the view shows that request instead. */
  joins?: boolean;
}

/** The owner's look at the browser of a space's AI computer: `view` is what the viewer shows, while there is something. */
export function useOwnerView(teamId: string, { joins = false }: OwnerViewOptions = {}) {
  const [opened, setOpened] = useState<{ teamId: string; takeover: BrowserTakeover }>();
  /** What opened the view, until the viewer takes it: its token is good for one socket. */
  const access = useRef<TakeoverViewerAccess>(undefined);
  const shown = useShown(teamId);

  async function join() {
    const request = (await loadTakeovers(teamId)).find((takeover) => !isOwnerView(takeover));
    expectRecord(request);
    if (shown.current !== teamId) return;
    access.current = undefined;
    setOpened({ teamId, takeover: request });
  }

  /** The record of a view; one that the assistant has ended counts as read only when its request is there. */
  async function load(signal: AbortSignal) {
    const record = await loadTakeover(teamId, takeoverId, signal);
    if (joins && record.endReason === 'ai_requested') await join();
    return record;
  }

  const takeover = opened?.teamId === teamId ? opened.takeover : undefined;
  const takeoverId = takeover?.takeoverId ?? '';
  const queryKey = ['browser-takeover', teamId, takeoverId];
  const { data: item = takeover, isError } = useQuery({
    queryKey,
    queryFn: ({ signal }) => load(signal),
    enabled: takeover !== undefined,
    initialData: takeover,
    staleTime: Number.POSITIVE_INFINITY,
    refetchInterval: ({ state }) => (state.data && isClosed(state.data) ? false : REFRESH_MS),
    refetchIntervalInBackground: true,
  });

  const view: ViewSource | undefined = takeover &&
    item && {
      teamId,
      item,
      isLost: isError,
      queryKey,
      async acquireViewer() {
        const held = access.current;
        access.current = undefined;
        return held?.takeoverId === takeoverId ? held : openTakeover(teamId, takeoverId);
      },
    };

  return {
    view,

    /** Opens a view, at the sign-in page of a site if one is named; fails with the error of the request. */
    async open(siteId?: string) {
      const answer = await requestOwnerView(teamId, siteId).catch((error) => {
        if (!joins || codeOf(error) !== 'TAKEOVER_BUSY') throw error;
      });
      if (!answer) return join();
      if (shown.current !== teamId) {
        // Nobody is there any more to look, or to end it.
        endTakeover(teamId, answer.takeoverId).catch(() => {});
        return;
      }
      access.current = answer;
      // The viewer ends what it shows, so it has to be there before anybody can leave.
      flushSync(() => setOpened({ teamId, takeover: normalizeTakeover(answer) }));
    },

    close() {
      access.current = undefined;
      setOpened(undefined);
    },
  };
}
