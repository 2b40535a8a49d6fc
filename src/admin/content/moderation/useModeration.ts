import { useEffect, useState } from 'react';
import { apply, unlessFoundDone } from '../../../core/api/queries';
import { recordsIn } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import {
  loadModerationSummary,
  type ModerationSettings,
  moderationSummary,
} from '../../kit/moderationSummary';
import { useAdminList } from '../../kit/useAdminList';
import { eventFilters, failureOf, type LoadedSummary, type ModerationEvent } from './records';

interface EventPage {
  items?: ModerationEvent[];
  total?: number;
}

const limit = 20;

const loadEvents = async (params: object) =>
  (await adminClient.get<EventPage | null>('/moderation/events', { params })).data;

interface Work {
  /** Nothing else begins under this key meanwhile; the rest of the page stays usable. */
  key: string;
  send: () => Promise<unknown>;
  success: string;
  /** The event that it is about. Should the answer get lost, that tells whether the work was done. */
  event?: {
    id: number;
    /** The review status that it then has. */
    status: string;
    isDone: (event: ModerationEvent) => boolean;
  };
  /** Follows a success, before the page loads again. */
  done?: () => void;
}

/** The events with the summary of the same moment, and what is done to them, with what came of it. */
export function useModeration() {
  const [error, setError] = useState('');
  const [success, setSuccess] = useState('');
  const [atWork, setAtWork] = useState<readonly string[]>([]);
  const [draft, setDraft] = useState<{ of?: number | undefined; settings: ModerationSettings }>();

  const list = useAdminList({
    load: async (query) => {
      const [summary, events] = await Promise.all([loadModerationSummary(), loadEvents(query)]);
      return { data: { events, summary: { ...summary, loadedAt: Date.now() } } };
    },
    read: ({ events, summary }): { rows?: ModerationEvent[]; total: number; stats: LoadedSummary } => ({
      rows: events?.items,
      total: events?.total ?? 0,
      stats: summary,
    }),
    filters: eventFilters,
    limit,
    // A decision's own failure says more.
    failed: (cause) => setError((now) => now || failureOf(cause, '加载失败')),
  });
  const { stats: summary, refresh } = list;

  // The badge in the sidebar follows each decision.
  useEffect(() => {
    if (summary) void apply(moderationSummary.queryKey, summary);
  }, [summary]);

  // Edits of the policy belong to the load that they began with.
  const isEdited = draft !== undefined && draft.of === summary?.loadedAt;
  const settings = (isEdited ? draft.settings : summary?.settings) ?? undefined;
  const hold = (held: ModerationSettings) => setDraft({ of: summary?.loadedAt, settings: held });

  /** Looks for the event on this page, else among the newest of its status: one that isn't found proves nothing. */
  async function isFoundDone({ id, status, isDone }: NonNullable<Work['event']>) {
    const isIt = (event: ModerationEvent) => event.id === id;
    const shown = (await refresh())?.find(isIt);
    if (shown) return isDone(shown);
    const found = await loadEvents({ page: 1, limit, status });
    return recordsIn<ModerationEvent>(found?.items).filter(isIt).some(isDone);
  }

  /** Gives the text of a failure. */
  async function act({ key, send, success: text, event, done }: Work) {
    if (atWork.includes(key)) return;
    setAtWork((keys) => [...keys, key]);
    setError('');
    setSuccess('');
    try {
      await unlessFoundDone(send(), async () => !!event && isFoundDone(event));
      setSuccess(text);
      done?.();
      const reloaded = refresh();
      // The policy needs nothing of the new events.
      if (event) await reloaded;
      return undefined;
    } catch (cause) {
      const failure = failureOf(cause);
      setError(failure);
      return failure;
    } finally {
      setAtWork((keys) => keys.filter((one) => one !== key));
    }
  }

  /** Ends the last failure, unlike the load that follows a decision: the failure may be that of another one. */
  const afresh =
    <Args extends unknown[]>(load: (...args: Args) => void) =>
    (...args: Args) => {
      setError('');
      load(...args);
    };

  return {
    list: { ...list, open: afresh(list.open), change: afresh(list.change) },
    summary,
    error,
    success,
    /** The policy as it is being edited. */
    settings,
    change: (changes: Partial<ModerationSettings>) => settings && hold({ ...settings, ...changes }),
    hold,
    act,
    isBusy: (key: string) => atWork.includes(key),
  };
}

export type Moderation = ReturnType<typeof useModeration>;
