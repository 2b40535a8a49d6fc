/*
 * Keeps the state of buying more days for a chat space: whether the dialog is open, the days
 * chosen and the payment under way. Paying reads the context afresh and checks its dissolution
 * time against the one shown before the request is sent.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { reason, wasDeclined } from '../../core/api/errors';
import { expectUnchanged } from '../../core/api/queries';
import { taskTeamAPI } from '../../core/api/services';
import { useAction } from '../../core/ui/controls/useAction';
import { formatDateTime } from '../../core/ui/texts/dates';
import { contextKey, type TeamContext } from './teamContext';

/**
 * Only an error that doesn't count as declined gets the text that invites to retry.
 */
const explain = (error: unknown) =>
  reason(error, wasDeclined(error) ? 'Extension failed' : 'Extension failed, Please Retry');

/** More days for a chat space, for a dollar each. */
export function useExtension(teamId: string, { data: context, refetch }: UseQueryResult<TeamContext>) {
  const [isOpen, setOpen] = useState(false);
  const [days, setDays] = useState(1);
  const key = contextKey(teamId);

  const paying = useAction(
    async () => {
      // Without throwOnError a failed refetch would resolve with the old data, and the check would
      // compare the context with itself.
      const readNow = async () => (await refetch({ throwOnError: true })).data;
      // Somebody else may have paid.
      await expectUnchanged(
        { queryKey: [...key, 'now'], queryFn: readNow },
        context,
        (now) => now?.scheduledDismissAt,
      );
      const tell = (now?: TeamContext) => `Dissolution on ${formatDateTime(now?.scheduledDismissAt, 'en')}`;
      await taskTeamAPI.extendDismiss(teamId, days, {
        name: `${days} more days; ${tell(context)}`,
        newest: async () => [tell(await readNow())],
      });
    },
    {
      failure: explain,
      reloads: [key],
      // Sets the days back to 1 for the next purchase; closing through Cancel keeps the chosen
      // number.
      done: () => {
        setOpen(false);
        setDays(1);
      },
    },
  );

  return {
    isOpen,
    open() {
      // Otherwise the error of the last attempt would still stand in the reopened dialog.
      paying.clearError();
      setOpen(true);
    },
    close: () => setOpen(false),
    days,
    setDays,
    pay: () => void paying.run(),
    busy: paying.busy,
    error: paying.error,
  };
}

export type Extension = ReturnType<typeof useExtension>;
