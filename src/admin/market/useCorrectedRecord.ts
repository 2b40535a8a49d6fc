import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import { toasted } from '../../core/ui/toasts';
import { adminClient } from '../kit/adminClient';
import { createSaves } from '../kit/createSaves';
import { useAdminAction } from '../kit/useAdminAction';
import { tellFailedLoad, useFailedLoad } from '../kit/useFailedLoad';
import { useLeaveOnRefusal } from '../kit/useLeaveOnRefusal';

/** What an operator has changed, as it was typed. */
export type Changes<Row> = Partial<Record<keyof Row, unknown>>;

export interface RecordPlace {
  /** What such a record is called: "模板". */
  noun: string;
  /** Where the console lists them, and the server keeps them: "/templates". */
  folder: string;
  /** Another record needs another React key. */
  id: string;
}

export const addressOf = ({ folder, id }: RecordPlace) => folder + path`/${id}`;

const saves = createSaves();

/** One record and its corrections. `saved` gives the record with its changes, all of which is sent. */
export function useCorrectedRecord<Row extends object>(
  place: RecordPlace,
  saved: (record: Row, changes: Changes<Row>) => object,
) {
  const { noun, folder, id } = place;
  const leaveOnRefusal = useLeaveOnRefusal();
  /** There are some, if only none yet, while somebody edits. */
  const [changes, setChanges] = useState<Changes<Row>>();
  const key = ['console record', folder, id];

  const { data, error, isFetching } = useQuery({
    queryKey: key,
    async queryFn() {
      await saves.ended();
      const { data } = await adminClient.get<Row | null>(addressOf(place));
      if (!isRecord(data)) throw new Error('The answer holds no record.');
      // It stays as it came, since all of it goes back.
      return data as Row;
    },
  });
  useFailedLoad(error, (cause) => {
    leaveOnRefusal(cause);
    tellFailedLoad(cause, `加载${noun}详情失败`);
  });

  const { run, busy } = useAdminAction(
    async (record: Row, changes: Changes<Row>) => {
      const body = saved(record, changes) as Row;
      await saves.follow(adminClient.put(addressOf(place), body));
      // Whether or not it can be loaded again: the next save would bring back the old values.
      await apply(key, body);
    },
    {
      ...toasted,
      success: '更新成功',
      failure: '更新失败',
      reloads: [key],
      done: () => setChanges(undefined),
    },
  );

  return {
    record: data,
    loading: isFetching,
    changes,
    edit: () => setChanges({}),
    change: (change: Changes<Row>) => setChanges((now) => ({ ...now, ...change }) as Changes<Row>),
    cancel: () => !busy && setChanges(undefined),
    save: () => data && changes && run(data, changes),
    saving: busy,
  };
}
