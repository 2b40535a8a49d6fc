import { type QueryKey, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { isRecord } from '../../core/records';
import { buttonClasses } from '../../core/ui/controls/Button';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { AdminPage } from '../kit/AdminPage';

interface RecordPageProps<Row> {
  title: string;
  /** The address of the list that the record belongs to. */
  list: string;
  queryKey: QueryKey;
  load: () => Promise<Row | null | undefined>;
  /** What stands there without a record. */
  missing: string;
  children: (record: Row) => ReactNode;
}

/** One record of a list on a page of its own, with the way back. */
export function RecordPage<Row extends object>({
  title,
  list,
  queryKey,
  load,
  missing,
  children,
}: RecordPageProps<Row>) {
  const { data, isFetching, refetch } = useQuery({
    queryKey,
    queryFn: async () => {
      const record = await load();
      if (!isRecord(record)) throw new Error('The answer holds no record.');
      return record as Row;
    },
  });

  return (
    <AdminPage
      title={title}
      actions={
        <ScreenLink to={list} className={buttonClasses('outline', 'sm')}>
          返回列表
        </ScreenLink>
      }
    >
      {data ? (
        <div className="flex flex-col gap-4">{children(data as Row)}</div>
      ) : isFetching ? (
        <LoadingLine>加载中...</LoadingLine>
      ) : (
        <LoadFailure language="zh" onRetry={refetch}>
          {missing}
        </LoadFailure>
      )}
    </AdminPage>
  );
}
