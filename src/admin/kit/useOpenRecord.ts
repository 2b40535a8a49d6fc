import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { useFailedLoad } from './useFailedLoad';
import type { Id } from './useSelection';

/** The record that a list's row opens in a dialog: the one asked for last, once it is loaded. */
export function useOpenRecord<Record>(load: (id: Id) => Promise<Record>, failed?: (error: unknown) => void) {
  const [id, setId] = useState<Id>();
  const key = ['console record', useId(), id];
  const { data, error, isFetching } = useQuery({
    queryKey: key,
    queryFn: () => load(id as Id),
    enabled: id !== undefined,
  });
  const close = () => setId(undefined);

  useFailedLoad(error, (cause) => {
    close();
    failed?.(cause);
  });

  return { record: data, key, opening: isFetching ? id : undefined, open: setId, close };
}
