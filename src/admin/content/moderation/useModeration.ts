import { useEffect, useState } from 'react';
import { isAnswerLost } from '../../../core/api/errors';
import { apply } from '../../../core/api/queries';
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

async function loadEvents(query: object) {
  const { data } = await adminClient.get<EventPage | null>('/moderation/events', { params: query });
  return { ...data, page: (query as { page: number }).page };
}

/** The page that was asked for; the last one where decisions have left fewer pages. */
async function loadPage(query: object) {
  const answer = await loadEvents(query);
  const last = Math.max(1, Math.ceil((answer.total ?? 0) / limit));
  return answer.page > last ? loadEvents({ ...query, page: last }) : answer;
}

interface Work {
  /** Nothing else begins under this key meanwhile; the rest of the page stays usable. */
  key: string;
  send: () => Promise<unknown>;
  success: string;
  /** What the events show once it is done, should the answer get lost. */
  isDone?: (event: ModerationEvent) => boolean;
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
      setError('');
      const [summary, events] = await Promise.all([loadModerationSummary(), loadPage(query)]);
      return { data: { events, summary: { ...summary, loadedAt: Date.now() } } };
    },
    read: ({
      events,
      summary,
    }): { rows?: ModerationEvent[]; page: number; total: number; stats: LoadedSummary } => ({
      rows: events.items,
      page: events.page,
      total: events.total ?? 0,
      stats: summary,
    }),
    filters: eventFilters,
    limit,
    failed: (cause) => setError(failureOf(cause, '加载失败')),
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

  async function act({ key, send, success: text, isDone, done }: Work) {
    if (atWork.includes(key)) return;
    setAtWork((keys) => [...keys, key]);
    setError('');
    setSuccess('');
    try {
      await send().catch(async (cause) => {
        const isFound = isDone && isAnswerLost(cause) && (await refresh())?.every(isDone);
        if (!isFound) throw cause;
      });
      setSuccess(text);
      done?.();
      await refresh();
    } catch (cause) {
      setError(failureOf(cause));
    } finally {
      setAtWork((keys) => keys.filter((one) => one !== key));
    }
  }

  return {
    list,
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
