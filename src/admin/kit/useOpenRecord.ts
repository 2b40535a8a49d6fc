import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { useFailedLoad } from './useFailedLoad';
import type { Id } from './useSelection';

interface OpenRecordOptions {
  /** The dialog opens at once, and stays without a record when that can't be loaded. */
  atOnce?: boolean;
}

/**
 * The record that a list's row opens in a dialog: the one asked for last, once it is loaded. `id` is what was asked for,
 * as long as the dialog is open or about to open.
 */
export function useOpenRecord<Record, Key = Id>(
  load: (id: Key) => Promise<Record>,
  failed?: (error: unknown) => void,
  { atOnce = false }: OpenRecordOptions = {},
) {
  const [id, setId] = useState<Key>();
  const key = ['console record', useId(), id];
  const { data, error, isFetching } = useQuery({
    queryKey: key,
    queryFn: () => load(id as Key),
    enabled: id !== undefined,
  });
  const close = () => setId(undefined);

  useFailedLoad(error, (cause) => {
    if (!atOnce) close();
    failed?.(cause);
  });

  return { id, record: data, key, opening: isFetching ? id : undefined, open: setId, close };
}
