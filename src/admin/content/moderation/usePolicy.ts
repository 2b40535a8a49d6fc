/*
 * Joins the policy in force, read from the shared moderation summary, to an editable form. Saving
 * sends the settings and then writes them into that same cached summary, so other readers of it
 * see the new policy too.
 */
import { useQuery } from '@tanstack/react-query';
import { apply, readNow } from '../../../core/api/queries';
import { adminClient } from '../../kit/adminClient';
import { type ModerationSettings, moderationSummary } from '../../kit/moderationSummary';
import { useRecordForm } from '../../kit/useRecordForm';

/** By which rules messages are checked: as it is in force, and as somebody edits it. */
export function usePolicy() {
  const { data: summary } = useQuery(moderationSummary);
  const stored = summary?.settings ?? undefined;
  const form = useRecordForm({
    place: 'moderation policy',
    shown: stored ?? ({} as ModerationSettings),
    read: async () => (await readNow(moderationSummary)).settings ?? undefined,
    // The thresholds are edited in input fields and may be text by now, so they are converted:
    // `'12'` goes out as `12`.
    async send(settings) {
      const { data } = await adminClient.put<ModerationSettings | null>('/moderation/settings', {
        ...settings,
        autoProtectHigh1hThreshold: Number(settings.autoProtectHigh1hThreshold),
        autoProtectHigh24hThreshold: Number(settings.autoProtectHigh24hThreshold),
      });
      // The server's answer wins over what was sent. If no summary is cached, `now &&` leaves it
      // so instead of making one that holds nothing but settings.
      await apply(moderationSummary.queryKey, (now) => now && { ...now, settings: data ?? settings });
    },
  });
  return { ...form, stored };
}

export type Policy = ReturnType<typeof usePolicy>;
