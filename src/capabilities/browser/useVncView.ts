import type { QueryKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { reload } from '../../core/api/queries';
import {
  type BrowserTakeover,
  isClosed,
  isOwnerView,
  openTakeover,
  type TakeoverViewerAccess,
} from './takeovers';
import type { TakeoverDevice } from './useTakeoverDevice';
import type { Connection } from './viewerRules';
import { openTakeoverVncSession, type TakeoverView, type ViewSettings } from './vncSession';

export interface ViewSource {
  teamId: string;
  /** The record, kept up to date by whoever shows the viewer. */
  item: BrowserTakeover;
  /** The record could not be read the last time. */
  isLost?: boolean;
  /** That of the record. */
  queryKey: QueryKey;
  /** Gives the access to a view that has been opened already; without it the viewer opens one. */
  acquireViewer?: () => Promise<TakeoverViewerAccess>;
}

/** The connection to the remote screen, which is drawn in the element that gets `screen`. */
export function useVncView(
  { teamId, item, queryKey, acquireViewer }: ViewSource,
  { mobile, touch }: TakeoverDevice,
  zoomed: boolean,
) {
  const screen = useRef<HTMLDivElement>(null);
  const view = useRef<TakeoverView>(undefined);
  const [connection, setConnection] = useState<Connection>('connecting');
  const [attempt, setAttempt] = useState(0);

  const { takeoverId } = item;
  const ofOwner = isOwnerView(item);
  const isOver = isClosed(item);
  const viewOnly = item.mode === 'view';

  const settings = useEffectEvent((): ViewSettings => ({ viewOnly, mobile, zoomed, touch }));
  const acquire = useEffectEvent(() => acquireViewer?.() ?? openTakeover(teamId, takeoverId));
  const change = useEffectEvent((next: Connection) => {
    setConnection(next);
    // The record tells that the browser is live now, or why it no longer is.
    void reload(queryKey);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt is a connection of its own
  useEffect(() => {
    if (isOver) return;
    let isCurrent = true;
    const turn = (next: Connection) => isCurrent && change(next);
    const lose = () => turn('disconnected');

    async function connect() {
      const { VncClient } = await import('./vncClient');
      // Development mounts twice: the first time has asked for nothing by now.
      if (!isCurrent) return;
      const { viewerToken } = await acquire();
      if (!isCurrent || !screen.current) return;
      view.current = openTakeoverVncSession({
        ...settings(),
        ...{ target: screen.current, token: viewerToken, teamId, takeoverId, VncClient },
        metadataTimeoutMs: ofOwner ? 65_000 : 15_000,
        onConnected: () => turn('connected'),
        onDisconnected: lose,
        onError: lose,
      });
    }
    setConnection('connecting');
    connect().catch(lose);
    return () => {
      isCurrent = false;
      view.current?.close();
      view.current = undefined;
    };
  }, [attempt, teamId, takeoverId, ofOwner, isOver]);

  // That reading may have failed, or come too early.
  const isUnheard = connection === 'connected' && item.status !== 'active' && !isOver;
  const readAgain = useEffectEvent(() => void reload(queryKey));
  useEffect(() => {
    if (!isUnheard) return;
    const timer = setInterval(() => readAgain(), 3000);
    return () => clearInterval(timer);
  }, [isUnheard]);

  useEffect(() => view.current?.setViewOnly(viewOnly), [viewOnly]);
  useEffect(() => view.current?.setViewport({ mobile, zoomed, touch }), [mobile, zoomed, touch]);

  return { screen, view, connection, reconnect: () => setAttempt((count) => count + 1) };
}
