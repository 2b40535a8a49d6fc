import { type QueryKey, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { expectRecord } from '../../core/api/errors';
import { AdminPage } from './AdminPage';
import { Loaded } from './Loaded';
import { LoadingCover } from './LoadingCover';

interface RecordPageProps<Row> {
  title: string | ((record: Row | undefined) => string);
  /** The way back to the list that the record belongs to. */
  back: { to: string; label: string };
  /** What it reads where there is no such record: "评论不存在". */
  missing: string;
  queryKey: QueryKey;
  load: () => Promise<Row | null | undefined>;
  children: (record: Row) => ReactNode;
}

/** One record of a list on a page of its own, with the way back. */
export function RecordPage<Row extends object>({
  title,
  back,
  missing,
  queryKey,
  load,
  children,
}: RecordPageProps<Row>) {
  const query = useQuery<Row>({
    queryKey,
    queryFn: async () => {
      const record = await load();
      expectRecord(record);
      return record as Row;
    },
  });
  // After an action nobody reads the old record as the new one, or decides about it once more.
  const isOld = query.isFetching && query.data !== undefined;

  return (
    <AdminPage title={typeof title === 'string' ? title : title(query.data)} back={back}>
      <LoadingCover loading={isOld}>
        <div inert={isOld} className="flex flex-col gap-4">
          <Loaded of={query} missing={missing}>
            {children}
          </Loaded>
        </div>
      </LoadingCover>
    </AdminPage>
  );
}
