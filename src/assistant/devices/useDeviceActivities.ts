import { useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { channelRecord } from '../../chat/channel/channelRecord';
import type { Conversation } from '../../chat/engine/openConversation';
import { once } from '../../chat/model/lists';
import { composerRun } from '../../chat/model/runs';
import { timeOf } from '../../chat/model/times';
import { useOpenChat } from '../../chat/view/openChat';
import { apiClient } from '../../core/api/clients';
import { useAppEvent } from '../../core/realtime/events';
import { isRecord, recordsIn } from '../../core/records';
import { useNow } from '../../core/ui/texts/useNow';
import { type DeviceActivity, placeDeviceActivities, withActivity } from './deviceActivities';

async function loadActivities(teamId: string, signal: AbortSignal) {
  const askedAt = Date.now();
  const options = { params: { teamId, limit: 80 }, signal };
  const answer = await apiClient.get<unknown, { items?: unknown }>('/device-nodes/activities', options);
  const { data, items } = answer;
  const steps = recordsIn<DeviceActivity>((isRecord(data) && data.activities) || items);
  return { askedAt, steps: steps.sort((a, b) => timeOf(a) - timeOf(b)) };
}

const [useListedActivities] = channelRecord('device-activities', loadActivities, { onResume: true });

interface LiveActivity extends DeviceActivity {
  arrivedAt: number;
}

/** What was told live since the space was opened. */
const liveIn = once<Conversation, StoreApi<readonly LiveActivity[]>>(() => createStore(() => []));

/** Takes in what the devices report to the open space. */
export function useLiveActivities() {
  const { conversation, channel } = useOpenChat();
  useAppEvent('kovalo:device-activity', (detail) => {
    if (!isRecord(detail) || Number(detail.teamId) !== Number(channel.teamId)) return;
    const activity = { ...(detail as unknown as DeviceActivity), arrivedAt: Date.now() };
    liveIn(conversation).setState((activities) => withActivity(activities, activity), true);
  });
}

/** The steps of the open space: those that the server lists, and what has been told since it was asked. */
function useDeviceActivities() {
  const { conversation, channel } = useOpenChat();
  const enabled = channel.isComputerOwner;
  const { data } = useListedActivities(channel.teamId, enabled);
  const live = useStore(liveIn(conversation));
  return useMemo((): readonly DeviceActivity[] => {
    if (!enabled) return [];
    const { askedAt = 0, steps = [] } = data ?? {};
    // What came before the question is part of the answer.
    return live
      .filter(({ arrivedAt }) => arrivedAt >= askedAt)
      .reduce<readonly DeviceActivity[]>(withActivity, steps);
  }, [enabled, data, live]);
}

/** The steps by the reply that they belong to, and those without one; `isTicking`: as time goes by. */
export function usePlacedActivities(isTicking = false) {
  const { conversation, user } = useOpenChat();
  const steps = useDeviceActivities();
  const messages = useStore(conversation.store, (state) => state.messages);
  const isReady = useStore(conversation.store, (state) => state.phase === 'ready');
  const now = useNow(10_000, isTicking && steps.length > 0);
  return useMemo(() => {
    const isRunning = !!composerRun(messages, user.userId);
    return placeDeviceActivities(isReady ? steps : [], messages, { isRunning, now });
  }, [steps, messages, isReady, user, now]);
}
