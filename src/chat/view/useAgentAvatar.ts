/*
 * Loads the picture as bytes and hands out an object URL for it. The load is keyed by channel and
 * a counter, so a refresh event that raises the counter starts a new one.
 */
import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { useAppEvent } from '../../core/realtime/events';
import { useObjectUrl } from '../../core/ui/controls/useObjectUrl';

/** The picture of a private channel's assistant; none when it has none. */
export function useAgentAvatar(teamId: string | undefined, enabled = true) {
  const [round, setRound] = useState(0);
  useAppEvent('kovalo:agent-avatar-refresh', (asked) => {
    // An event without a `teamId` concerns every channel.
    if (!asked?.teamId || String(asked.teamId) === teamId) setRound(round + 1);
  });

  const isWanted = enabled && !!teamId;
  const load = async (signal: AbortSignal) => {
    const picture = await apiClient.bytes(path`/private-agent-channels/${teamId ?? ''}/agent-avatar`, {
      signal,
    });
    // An empty body is turned into an error, so it can't pass for a picture.
    if (!picture?.size) throw new Error('The assistant has no picture.');
    return picture;
  };
  const { url, state } = useObjectUrl(load, isWanted ? `${teamId} ${round}` : undefined);
  // Without the first test, a hook that is switched off would look as if it loaded, since idle
  // counts as loading.
  return { url, loading: isWanted && (state === 'idle' || state === 'loading') };
}
