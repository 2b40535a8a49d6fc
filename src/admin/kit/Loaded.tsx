import type { ReactNode } from 'react';
import { isNotFound } from '../../core/api/errors';
import { FailedLoad } from './FailedLoad';
import { WaitingLine } from './WaitingLine';

interface LoadedProps<Row> {
  /** The query that reads the record. */
  of: { data: Row | undefined; error: unknown; isFetching: boolean; refetch: () => unknown };
  /** What it reads where there is no such record. */
  missing?: string;
  children: (record: Row) => ReactNode;
}

/** A record, or what is known of it. One that can't be loaded again stays, unless it has gone. */
export function Loaded<Row>({ of, missing, children }: LoadedProps<Row>) {
  const { data, error, isFetching } = of;
  const hasFailed = error !== null && !isFetching;
  return (
    <>
      {hasFailed && <FailedLoad of={of} missing={missing} />}
      {data !== undefined && !(missing && hasFailed && isNotFound(error))
        ? children(data)
        : isFetching && <WaitingLine />}
    </>
  );
}
