import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { reason, wasRefused } from '../../core/api/errors';
import { reload, unlessDone } from '../../core/api/queries';
import { taskTeamAPI } from '../../core/api/services';
import { useAction } from '../../core/ui/useAction';
import { contextKey, type TeamContext } from './teamContext';

const DAY_MS = 86_400_000;

const moved = new Error('The dissolution time has changed meanwhile. Please check it before you pay.');

const explain = (error: unknown) =>
  error === moved
    ? moved.message
    : reason(error, wasRefused(error) ? 'Extension failed' : 'Extension failed, Please Retry');

/** More days for a chat space, for a dollar each. */
export function useExtension(teamId: string, { data: context, refetch }: UseQueryResult<TeamContext>) {
  const [isOpen, setOpen] = useState(false);
  const [days, setDays] = useState(1);
  const key = contextKey(teamId);

  const paying = useAction(
    async () => {
      // An earlier payment may have got through without an answer, or somebody else has paid.
      const { data: known } = await refetch({ throwOnError: true });
      const end = context?.scheduledDismissAt ?? '';
      if (known?.scheduledDismissAt !== end) throw moved;
      await unlessDone<unknown, TeamContext>(
        taskTeamAPI.extendDismiss(teamId, days),
        key,
        (now) => Date.parse(now?.scheduledDismissAt ?? '') >= Date.parse(end) + days * DAY_MS,
      );
      await reload(key);
    },
    {
      failure: explain,
      done: () => {
        setOpen(false);
        setDays(1);
      },
    },
  );

  return {
    isOpen,
    open() {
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
