import { useQuery } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';
import { channelKey } from '../../chat/channel/channelRecord';
import { useChannelSettings } from '../../chat/channel/channelSettings';
import { useOpenChat } from '../../chat/view/openChat';
import { shellClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import {
  assertCatalogResponse,
  type CatalogKind,
  isCatalogSnapshotFresh,
  validateCatalogSnapshot,
} from './snapshot';

export const CATALOG_TIMEOUT_MS = 10_000;
const RELOAD_MS = 60_000;
const CLOCK_MS = 15_000;

export const catalogAddress = (teamId: string, kind: CatalogKind) =>
  path`/private-agent-channels/${teamId}/openclaw/${kind}`;

function watchClock(onTick: () => void) {
  const timer = setInterval(onTick, CLOCK_MS);
  return () => clearInterval(timer);
}

/** The tools or the skills of the open space's assistant, for its owner. What a new key finds begins with nothing. */
export function useRuntimeCatalog(kind: CatalogKind, enabled = true) {
  const { teamId } = useOpenChat().channel;
  const settings = useChannelSettings(teamId, enabled);
  const name = `${kind} ${settings.data?.tokenGeneration ?? ''}`;
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: [...channelKey(teamId), name],
    async queryFn({ signal }) {
      const options = { signal, timeout: CATALOG_TIMEOUT_MS };
      const answer = await shellClient.get(catalogAddress(teamId, kind), options);
      return validateCatalogSnapshot(assertCatalogResponse(answer));
    },
    enabled: enabled && !settings.isPending,
    refetchInterval: RELOAD_MS,
    refetchIntervalInBackground: true,
    refetchOnMount: 'always',
  });
  const isRecent = useSyncExternalStore(watchClock, () => isCatalogSnapshotFresh(data));

  return {
    /** Names the record: another key, another name. */
    name,
    /** What was reported last, also if it could not be read again. */
    snapshot: data,
    loading: isFetching,
    hasFailed: error !== null,
    /** The platform has no catalogue for this channel. */
    unavailable: statusOf(error) === 404,
    /** Whatever it offers works. */
    fresh: enabled && error === null && isRecent,
    refresh: refetch,
  };
}

export type RuntimeCatalog = ReturnType<typeof useRuntimeCatalog>;
