import { useEffect, useState } from 'react';
import { apply, lookAgain, reload } from '../../../core/api/queries';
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

interface Decision {
  /** Nothing else begins under this key meanwhile; the rest of the page stays usable. */
  key: string;
  send: () => Promise<unknown>;
  success: string;
}

/** The events with the summary of the same moment, and what is done to them, with what came of it. */
export function useModeration() {
  const [error, setError] = useState('');
  const [success, setSuccess] = useState('');
  const [atWork, setAtWork] = useState<readonly string[]>([]);
  const [draft, setDraft] = useState<{ of?: number | undefined; settings: ModerationSettings }>();

  const list = useAdminList({
    load: async (query) => {
      const [summary, events] = await Promise.all([
        loadModerationSummary(),
        adminClient.get<EventPage | null>('/moderation/events', { params: query }),
      ]);
      return { data: { events: events.data, summary: { ...summary, loadedAt: Date.now() } } };
    },
    read: ({ events, summary }): { rows?: ModerationEvent[]; total: number; stats: LoadedSummary } => ({
      rows: events?.items,
      total: events?.total ?? 0,
      stats: summary,
    }),
    filters: eventFilters,
    limit: 20,
    // A decision's own failure says more.
    failed: (cause) => setError((now) => now || failureOf(cause, '加载失败')),
  });
  const { stats: summary } = list;

  // The badge in the sidebar follows each decision.
  useEffect(() => {
    if (summary) void apply(moderationSummary.queryKey, summary);
  }, [summary]);

  // Edits of the policy belong to the load that they began with.
  const isEdited = draft !== undefined && draft.of === summary?.loadedAt;
  const settings = (isEdited ? draft.settings : summary?.settings) ?? undefined;
  const hold = (held: ModerationSettings) => setDraft({ of: summary?.loadedAt, settings: held });

  function forgetOutcome() {
    setError('');
    setSuccess('');
  }

  async function decide({ key, send, success: text }: Decision) {
    if (atWork.includes(key)) return;
    setAtWork((keys) => [...keys, key]);
    forgetOutcome();
    try {
      await send();
      setSuccess(text);
      await reload(list.key);
    } catch (cause) {
      setError(failureOf(cause));
      // The rows are out of sight until they tell how things stand now.
      void lookAgain([list.key]);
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
    decide,
    /** For the forms, whose outcome stands above the page as well. */
    told: { report: setError, reportSuccess: setSuccess },
    forgetOutcome,
    isBusy: (key: string) => atWork.includes(key),
  };
}

export type Moderation = ReturnType<typeof useModeration>;
