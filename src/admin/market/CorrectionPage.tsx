import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import { Button } from '../../core/ui/Button';
import type { Field } from '../../core/ui/FieldTable';
import { LoadingSpinner } from '../../core/ui/Spinner';
import { toasted } from '../../core/ui/toasts';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { BottomBar } from '../kit/BottomBar';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { addressOf, type Changes, type RecordPlace, useCorrectedRecord } from './useCorrectedRecord';

export interface FormProps<Row> {
  record: Row;
  /** Without them nobody edits. */
  changes: Changes<Row> | undefined;
  disabled: boolean;
  onChange: (change: Changes<Row>) => void;
}

/** The fields of such a form: until somebody edits, their value stands there to read, or what is `shown` for it. */
export const readUnlessEdited =
  <Row extends object>(values: Record<keyof Row, unknown>, changes: Changes<Row> | undefined) =>
  (field: Field<keyof Row & string>, shown: ReactNode = String(values[field.name] ?? '')) =>
    changes ? field : { ...field, shown: shown || '-' };

interface CorrectionPageProps<Row> extends RecordPlace {
  /** The record with its changes, where it takes more than to put them in. */
  saved?: (record: Row, changes: Changes<Row>) => object;
  nameOf: (record: Row) => string | undefined;
  /** Stands beside "编辑". */
  link?: ReactNode;
  /** Draws the fields, to read or to edit. */
  children: (form: FormProps<Row>) => ReactNode;
}

/** One record with all its texts, which operators correct in their place. */
export function CorrectionPage<Row extends object>({
  saved = (record, changes) => ({ ...record, ...changes }),
  nameOf,
  link,
  children,
  ...place
}: CorrectionPageProps<Row>) {
  const { noun, folder, id } = place;
  const { record, loading, changes, saving, ...form } = useCorrectedRecord(place, saved);
  const [isDeleting, setDeleting] = useState(false);

  const buttons = (
    <div className="flex flex-wrap gap-2">
      <Button size="sm" onClick={form.edit}>
        编辑{noun}
      </Button>
      {link}
      <Button size="sm" variant="danger" onClick={() => setDeleting(true)}>
        删除{noun}
      </Button>
    </div>
  );
  if (loading && !changes) return <LoadingSpinner size="lg" className="flex min-h-[70vh]" />;
  if (!record) return <p className="p-8 text-center text-kv-muted">{noun}不存在</p>;
  return (
    <AdminPage
      title={`${noun}详情 #${id}`}
      line={nameOf(record)}
      back={{ to: `/admin${folder}`, label: '← 返回列表' }}
      actions={!changes && buttons}
    >
      <form
        noValidate
        className="flex flex-col gap-4"
        onSubmit={(event) => {
          event.preventDefault();
          void form.save();
        }}
      >
        {children({ record, changes, disabled: saving, onChange: form.change })}
        {changes && (
          <BottomBar aria-label={`编辑${noun}`}>
            <Button type="submit" size="sm" aria-disabled={saving}>
              {saving ? '保存中...' : '保存修改'}
            </Button>
            <Button size="sm" variant="outline" aria-disabled={saving} onClick={form.cancel}>
              取消编辑
            </Button>
          </BottomBar>
        )}
      </form>
      {isDeleting && <DeletionDialog {...place} name={nameOf(record)} onClose={() => setDeleting(false)} />}
    </AdminPage>
  );
}

interface DeletionDialogProps extends RecordPlace {
  name: string | undefined;
  onClose: () => void;
}

function DeletionDialog({ name, onClose, ...place }: DeletionDialogProps) {
  const navigate = useNavigate();
  const { run, busy } = useAdminAction(() => adminClient.delete(addressOf(place)), {
    ...toasted,
    success: '删除成功',
    failure: '删除失败',
    done: () => navigate(`/admin${place.folder}`),
  });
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
        确定要删除{place.noun} "{name}" 吗？此操作不可撤销。
      </p>
    </FormDialog>
  );
}
