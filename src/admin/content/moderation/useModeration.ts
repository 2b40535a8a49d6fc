import { useEffect, useState } from 'react';
import { reason } from '../../../core/api/errors';
import { apply, lookAgain, reload } from '../../../core/api/queries';
import { useReport } from '../../../core/ui/controls/useReport';
import { adminClient } from '../../kit/adminClient';
import {
  loadModerationSummary,
  type ModerationSummary,
  moderationSummary,
} from '../../kit/moderationSummary';
import { useAdminList } from '../../kit/useAdminList';
import { eventFilters, failureOf, type ModerationEvent } from './records';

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

/** Also those of another visit: whoever left during a decision, and came back, sees what became of it. */
export const shownEvents = ['console list'];

/** The events with the summary of the same moment, and what is done to them, with what came of it. */
export function useModeration() {
  const [error, setError] = useState('');
  const [success, setSuccess] = useState('');
  const [atWork, setAtWork] = useState<readonly string[]>([]);

  const list = useAdminList({
    load: async (query) => {
      const [summary, events] = await Promise.all([
        loadModerationSummary(),
        adminClient.get<EventPage | null>('/moderation/events', { params: query }),
      ]);
      return { data: { events: events.data, summary } };
    },
    read: ({ events, summary }): { rows?: ModerationEvent[]; total: number; stats: ModerationSummary } => ({
      rows: events?.items,
      total: events?.total ?? 0,
      stats: summary,
    }),
    filters: eventFilters,
    limit: 20,
    // The table says that it failed, and a decision's own failure says more.
    failed: (cause) => setError((now) => now || reason(cause, '')),
  });
  const { stats: summary } = list;

  // The badge in the sidebar follows each decision.
  useEffect(() => {
    if (summary) void apply(moderationSummary.queryKey, summary);
  }, [summary]);

  function forgetOutcome() {
    setError('');
    setSuccess('');
  }

  const told = (text: string, look: 'success' | 'error') =>
    look === 'error' ? setError(text) : setSuccess(text);
  const { begin } = useReport<void>(told);

  async function decide({ key, send, success: text }: Decision) {
    if (atWork.includes(key)) return;
    setAtWork((keys) => [...keys, key]);
    forgetOutcome();
    const tell = begin();
    try {
      await send();
      tell(text, 'success');
      await reload(shownEvents);
    } catch (cause) {
      tell(failureOf(cause), 'error');
      // The rows are out of sight until they tell how things stand now.
      void lookAgain([shownEvents]);
    } finally {
      setAtWork((keys) => keys.filter((one) => one !== key));
    }
  }

  /** A suspension takes the place of the last one: it is decided about as it stands in the row. */
  const expectSuspension = (event: ModerationEvent) =>
    list.expect(event, ({ isBanned, banUntil }) => [isBanned, banUntil]);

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
    expectSuspension,
    decide,
    /** For the forms, whose outcome stands above the page as well. */
    told,
    forgetOutcome,
    isBusy: (key: string) => atWork.includes(key),
  };
}

export type Moderation = ReturnType<typeof useModeration>;
