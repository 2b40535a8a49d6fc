import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { isRecord } from '../../core/records';
import type { Saves } from './createSaves';

interface LoadedFormOptions<Values> {
  /** Reads what is stored. */
  load: () => Promise<Partial<Values>>;
  /** What the form shows where the server leaves a field out. */
  defaults: Values;
  /** The saves that a load waits for. */
  saves?: Saves;
}

/**
 * The values of a form over what is stored. Nothing may be saved before they were loaded (`ready`), or the defaults
 * would take the place of the real ones. Fields that the page doesn't know are part of the values and go back as they
 * came. Another record is another form: give its component a key.
 */
export function useLoadedForm<Values extends object>({ load, defaults, saves }: LoadedFormOptions<Values>) {
  const [edits, setEdits] = useState<Partial<Values>>({});
  const query = useQuery({
    queryKey: ['console form', useId()],
    queryFn: async () => {
      await saves?.ended();
      const stored: unknown = await load();
      if (!isRecord(stored)) throw new Error('The answer holds no settings.');
      return stored as Partial<Values>;
    },
  });

  return {
    values: { ...defaults, ...query.data, ...edits },
    change: (changes: Partial<Values>) => setEdits((now) => ({ ...now, ...changes })),
    /** A load has succeeded. */
    ready: query.data !== undefined,
    /** The first load goes on. */
    loading: query.isLoading,
    /** The very first load goes on, unlike another try after a failure. */
    opening: !query.isFetched,
    /** Any load goes on, that after a save too. */
    fetching: query.isFetching,
    /** For `FirstLoadFailure`. */
    isLoadingError: query.isLoadingError,
    refetch: query.refetch,
    /** Fills the form anew, as the last step of a save. It keeps what was typed meanwhile, or all when that fails. */
    async reload() {
      const { isSuccess } = await query.refetch();
      if (!isSuccess) return;
      const isNewer = ([name, value]: [string, unknown]) => value !== edits[name as keyof Values];
      setEdits((now) => Object.fromEntries(Object.entries(now).filter(isNewer)) as Partial<Values>);
    },
  };
}
