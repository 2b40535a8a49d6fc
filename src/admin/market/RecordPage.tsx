/*
 * Loads a single record, shows it, and lets an operator edit or delete it, whatever its type: the
 * caller supplies loading, saving, naming and the drawing of the fields. The changes state doubles
 * as the editing switch: undefined means reading, an object means editing. Edits are kept apart
 * from the loaded record, and both are handed to save, after which the record is fetched again.
 * Deletion runs in its own dialog and leads back to the list.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { Button } from '../../core/ui/Button';
import { LoadingSpinner } from '../../core/ui/Spinner';
import { absorbSecondClick } from '../../core/ui/secondClick';
import { notify } from '../../core/ui/toasts';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { FormDialog } from '../kit/FormDialog';
import { unlessGone } from '../kit/sendEach';
import { useAdminAction } from '../kit/useAdminAction';
import { useLeaveOnRefusal } from '../kit/useLeaveOnRefusal';

/** What an operator has changed, as it was typed. */
export type Changes<Row> = Partial<Record<keyof Row, unknown>>;

export interface FormProps<Row> {
  /**
   * Stays as loaded during editing; what was typed is found in changes only.
   */
  record: Row;
  /** Without them nobody edits. */
  changes: Changes<Row> | undefined;
  disabled: boolean;
  onChange: (change: Changes<Row>) => void;
}

interface RecordPageProps<Row> {
  /** What such a record is called: "模板". */
  noun: string;
  /** Where the console lists them, and the server keeps them: "/templates". */
  folder: string;
  /** Another record needs another React key. */
  id: string;
  load: (id: string) => Promise<Row>;
  /**
   * Gets the loaded record and the edited fields separately, so the caller decides how to combine
   * them.
   */
  save: (record: Row, changes: Changes<Row>) => Promise<unknown>;
  nameOf: (record: Row) => string | undefined;
  /** Stands beside "编辑". */
  link?: ReactNode;
  /** Draws the fields, to read or to edit. */
  children: (form: FormProps<Row>) => ReactNode;
}

/** One record with all its texts, which operators correct in their place. */
export function RecordPage<Row extends object>(props: RecordPageProps<Row>) {
  const { noun, folder, id, nameOf, link, children } = props;
  const leaveOnRefusal = useLeaveOnRefusal();
  // Includes the folder, since records of different kinds can share an id. The same key is
  // reloaded after a save.
  const key = ['console record', folder, id];
  const { data, error, isFetching } = useQuery({ queryKey: key, queryFn: () => props.load(id) });
  /** There are some, if only none yet, while somebody edits. */
  const [changes, setChanges] = useState<Changes<Row>>();
  const [isDeleting, setDeleting] = useState(false);

  // An effect event sees the latest noun and leaveOnRefusal without being a dependency, so the
  // effect below runs again only when the error itself changes, and one failure isn't announced on
  // each render.
  const fail = useEffectEvent((cause: unknown) => {
    leaveOnRefusal(cause);
    notify(`加载${noun}详情失败`);
  });
  useEffect(() => {
    if (error) fail(error);
  }, [error]);

  const save = useAdminAction((record: Row) => props.save(record, changes ?? {}), {
    report: notify,
    success: '更新成功',
    failure: '更新失败',
    // Dropping the changes ends editing, so the fields show the record itself again.
    done: () => setChanges(undefined),
    reloads: [key],
  });

  // A fetch hides the page only while nobody edits. During editing the fields stay mounted, so a
  // refetch in the background doesn't interrupt the typing.
  if (isFetching && !changes) return <LoadingSpinner size="lg" className="flex min-h-[70vh]" />;
  if (!data) return <p className="p-8 text-center text-kv-muted">{noun}不存在</p>;
  return (
    <AdminPage
      title={`${noun}详情 #${id}`}
      line={nameOf(data)}
      back={{ to: `/admin${folder}`, label: '← 返回列表' }}
      actions={
        <div className="flex flex-wrap gap-2">
          {changes ? (
            <>
              <Button size="sm" aria-disabled={save.busy} onClick={() => save.run(data)}>
                {save.busy ? '保存中...' : '保存修改'}
              </Button>
              <Button
                size="sm"
                variant="outline"
                aria-disabled={save.busy}
                onClick={(press) => {
                  // aria-disabled only announces the state and doesn't stop clicks, unlike the
                  // disabled attribute, so the handler has to refuse by itself while a save runs.
                  if (save.busy) return;
                  // Leaving the editing mode swaps the buttons in this row, delete among them, so
                  // the second half of a double click could otherwise land on a different one.
                  absorbSecondClick(press);
                  setChanges(undefined);
                }}
              >
                取消编辑
              </Button>
            </>
          ) : (
            <>
              <Button
                size="sm"
                onClick={(press) => {
                  absorbSecondClick(press);
                  // An empty object is truthy, so this opens editing although nothing has been
                  // changed yet.
                  setChanges({});
                }}
              >
                编辑{noun}
              </Button>
              {link}
              <Button size="sm" variant="danger" onClick={() => setDeleting(true)}>
                删除{noun}
              </Button>
            </>
          )}
        </div>
      }
    >
      {children({
        record: data,
        changes,
        disabled: save.busy,
        // Merges into the latest state, so changes made in quick succession all survive: { title:
        // "a" } followed by { price: 5 } gives both. A field changed twice keeps its last value.
        onChange: (change) => setChanges((now) => ({ ...now, ...change }) as Changes<Row>),
      })}
      {isDeleting && (
        <DeletionDialog {...{ noun, folder, id }} name={nameOf(data)} onClose={() => setDeleting(false)} />
      )}
    </AdminPage>
  );
}

interface DeletionDialogProps extends Pick<RecordPageProps<object>, 'noun' | 'folder' | 'id'> {
  name: string | undefined;
  onClose: () => void;
}

function DeletionDialog({ noun, folder, id, name, onClose }: DeletionDialogProps) {
  const navigate = useNavigate();
  // Encoding keeps the id within one path segment: "a/b" is sent as "a%2Fb". The folder goes in as
  // it is, because its slash is part of the path.
  const { run, busy } = useAdminAction(
    () => unlessGone(adminClient.delete(`${folder}/${encodeURIComponent(id)}`)),
    {
      report: notify,
      success: '删除成功',
      failure: '删除失败',
      // Goes to the list, as the page of a deleted record has nothing left to show.
      done: () => navigate(`/admin${folder}`),
    },
  );
  return (
    <FormDialog
      title="确认删除"
      confirm="确认删除"
      variant="danger"
      size="sm"
      busy={busy}
      onConfirm={run}
      onClose={onClose}
    >
      <p className="wrap-anywhere">
        确定要删除{noun} "{name}" 吗？此操作不可撤销。
      </p>
    </FormDialog>
  );
}
