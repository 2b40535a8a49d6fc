import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { expectUnchanged } from '../../core/api/queries';
import { useFailedLoad } from './useFailedLoad';
import type { Id } from './useSelection';

interface OpenRecordOptions {
  /** The dialog opens at once. It shows what `Loaded` makes of the `query`. */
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
  const source = { queryKey: ['console record', useId(), id], queryFn: () => load(id as Key) };
  const query = useQuery({ ...source, enabled: id !== undefined });
  const close = () => setId(undefined);

  useFailedLoad(query.error, (cause) => {
    if (!atOnce) close();
    failed?.(cause);
  });

  return {
    id,
    record: query.data,
    query,
    key: source.queryKey,
    opening: query.isFetching ? id : undefined,
    open: setId,
    close,
    /** For a decision that would replace another one: see `expectUnchanged`. */
    expect: (part: (record: Record) => unknown, changed?: string) =>
      expectUnchanged(source, query.data, part, changed),
  };
}
