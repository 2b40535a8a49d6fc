import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { reload } from '../../core/api/queries';
import {
  type BrowserTakeover,
  endTakeover,
  isClosed,
  loadTakeover,
  loadTakeovers,
  normalizeTakeover,
  openTakeover,
  requestOwnerView,
  type TakeoverViewerAccess,
} from './takeovers';
import type { ViewSource } from './useVncView';

const REFRESH_MS = 5000;

/**
 * The owner's look at the browser of a space's AI computer. `open` and `join` fail with the error of their request;
 * `view` is what the viewer shows, as long as there is something.
 */
export function useOwnerView(teamId: string) {
  const [opened, setOpened] = useState<{ teamId: string; takeover: BrowserTakeover }>();
  /** What opened the view, until the viewer takes it: its token is good for one socket. */
  const access = useRef<TakeoverViewerAccess>(undefined);
  /** The space, while somebody looks at this screen. */
  const shown = useRef<string>(undefined);
  useEffect(() => {
    shown.current = teamId;
    return () => {
      shown.current = undefined;
    };
  }, [teamId]);

  const takeover = opened?.teamId === teamId ? opened.takeover : undefined;
  const takeoverId = takeover?.takeoverId ?? '';
  const key = ['browser-takeover', teamId, takeoverId];
  const { data: item = takeover, isError } = useQuery({
    queryKey: key,
    queryFn: ({ signal }) => loadTakeover(teamId, takeoverId, signal),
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
      reload: () => reload(key),
      async acquireViewer() {
        const held = access.current;
        access.current = undefined;
        return held?.takeoverId === takeoverId ? held : openTakeover(teamId, takeoverId);
      },
    };

  return {
    view,
    /** The record could not be read again. */
    isLost: isError,

    /** Opens a view, at the sign-in page of a site if one is named. */
    async open(siteId?: string) {
      const answer = await requestOwnerView(teamId, siteId);
      if (shown.current !== teamId) {
        // Nobody is there any more to look, or to end it.
        endTakeover(teamId, answer.takeoverId).catch(() => {});
        return;
      }
      access.current = answer;
      // The viewer ends what it shows, so it has to be there before anybody can leave.
      flushSync(() => setOpened({ teamId, takeover: normalizeTakeover(answer) }));
    },

    /** Shows the browser that the assistant has asked its owner to. */
    async join() {
      const request = (await loadTakeovers(teamId)).find(({ origin }) => origin !== 'owner');
      if (!request) throw new Error('The assistant waits for nobody.');
      if (shown.current !== teamId) return;
      access.current = undefined;
      setOpened({ teamId, takeover: request });
    },

    close() {
      access.current = undefined;
      setOpened(undefined);
    },
  };
}
