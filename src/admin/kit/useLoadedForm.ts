import { useQuery } from '@tanstack/react-query';
import { expectRecord } from '../../core/api/errors';
import { apply } from '../../core/api/queries';
import { useRecordForm } from './useRecordForm';

interface LoadedFormOptions<Values, Result> {
  /** Names the record among all of the console. Another record is another form: give its component a key. */
  place: string;
  /** Reads what is stored. */
  load: () => Promise<Partial<Values> | null | undefined>;
  /** What the form shows where the server leaves a field out. */
  defaults: Values;
  /** Sends the whole record. */
  send: (record: Values) => Promise<Result>;
}

/**
 * A form over a record that it reads itself. Nothing may be saved before it was loaded (`ready`), or the defaults would
 * take the place of the real values. Fields that the page doesn't know are part of them and go back as they came.
 */
export function useLoadedForm<Values extends object, Result>({
  place,
  load,
  defaults,
  send,
}: LoadedFormOptions<Values, Result>) {
  const key = ['console form', place];
  async function read() {
    const stored: unknown = await load();
    expectRecord(stored);
    return { ...defaults, ...(stored as Partial<Values>) };
  }
  const { data, isLoading, isFetched, isFetching, isLoadingError, error, refetch } = useQuery({
    queryKey: key,
    queryFn: read,
  });

  const form = useRecordForm({
    place,
    shown: data ?? defaults,
    async read() {
      const now = await read();
      await apply(key, now);
      return now;
    },
    send,
    keep: (record) => apply(key, record),
  });

  return {
    ...form,
    /** What is stored, without the changes. */
    record: data,
    /** For the `reloads` of an action. */
    key,
    /** A load has succeeded. */
    ready: data !== undefined,
    /** The first load goes on. */
    loading: isLoading,
    /** The very first load goes on, unlike another try after a failure. */
    opening: !isFetched,
    /** Any load goes on, that after a save too. */
    fetching: isFetching,
    error,
    /** For `FirstLoadFailure`. */
    isLoadingError,
    refetch,
  };
}
