/*
 * Shows one record to read and lets operators edit, save or delete it in the same place. The
 * caller supplies where the record lives and how its fields are drawn; the form from useLoadedForm
 * holds the loaded record and the changes typed so far. Whether those changes are handed to the
 * fields decides between reading and editing. Saving sends the record, reloads it and returns to
 * reading, while a failure leaves everything as typed. Deletion goes through a dialog of its own,
 * which leads back to the list.
 */
import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import { path } from '../../core/api/path';
import { Button } from '../../core/ui/controls/Button';
import type { Field } from '../../core/ui/controls/FieldTable';
import { notify } from '../../core/ui/dialogs/notify';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { BottomBar } from '../kit/BottomBar';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import type { FieldName } from '../kit/edits';
import { FailedLoad } from '../kit/FailedLoad';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { tellFailedLoad, useFailedLoad } from '../kit/useFailedLoad';
import { useLoadedForm } from '../kit/useLoadedForm';

/** What an operator has changed, as it was typed. */
export type Changes<Row> = Partial<Record<keyof Row, unknown>>;

export interface FormProps<Row> {
  record: Row;
  /** Without them nobody edits. */
  changes: Changes<Row> | undefined;
  /**
   * True while a save is running.
   */
  disabled: boolean;
  onChange: (change: Changes<Row>, field?: FieldName) => void;
}

/** The fields of such a form: until somebody edits, their value stands there to read, or what is `shown` for it. */
export const readUnlessEdited =
  <Row extends object>(values: Record<keyof Row, unknown>, changes: Changes<Row> | undefined) =>
  (field: Field<keyof Row & string>, shown: ReactNode = String(values[field.name] ?? '')) =>
    changes ? field : { ...field, shown: shown || '-' };

interface RecordPlace {
  /** What such a record is called: "模板". */
  noun: string;
  /** Where the console lists them, and the server keeps them: "/templates". */
  folder: string;
  /** Another record needs another React key. */
  id: string;
}

/**
 * Loading, saving and deleting all use this one address: "/templates" and "500" give
 * "/templates/500". The folder is taken as it is, only the id passes through path.
 */
const addressOf = ({ folder, id }: RecordPlace) => folder + path`/${id}`;

/**
 * The place is part of the props, so the page can hand it on whole to the deletion dialog.
 */
interface CorrectionPageProps<Row> extends RecordPlace {
  /** The record as it is sent, where that isn't as it was typed. */
  prepare?: (record: Row) => object;
  nameOf: (record: Row) => string | undefined;
  /** Stands beside "编辑". */
  link?: ReactNode;
  /** Draws the fields, to read or to edit. */
  children: (form: FormProps<Row>) => ReactNode;
}

/** One record with all its texts, which operators correct in their place. */
export function CorrectionPage<Row extends object>({
  prepare = (record) => record,
  nameOf,
  link,
  children,
  ...place
}: CorrectionPageProps<Row>) {
  const { noun, folder, id } = place;
  const address = addressOf(place);
  // The address also names the form's place, so each record has its own changes.
  const form = useLoadedForm<Row, unknown>({
    place: address,
    // The data may be null, which leaves no record and brings up the note that it doesn't exist.
    load: async () => (await adminClient.get<Row | null>(address)).data,
    defaults: {} as Row,
    // Only here is the record put into the shape the server gets; until then changed fields hold
    // what was typed, such as a list as JSON text.
    send: (record) => adminClient.put(address, prepare(record)),
  });
  const { record } = form;
  useFailedLoad(form.error, (cause) => tellFailedLoad(cause, `加载${noun}详情失败`));
  // Whoever comes back to changes goes on with them.
  const [isEditing, setEditing] = useState(form.isChanged);
  // Undefined means reading. An edit in which nothing has been touched yet still counts as editing
  // and shows the bar with the save button.
  const changes = isEditing ? form.changes : undefined;
  const { run, busy: saving } = useAdminAction(form.save, {
    report: notify,
    success: '更新成功',
    failure: '更新失败',
    reloads: [form.key],
    // Runs after a success only, so a refused save leaves the fields open with their text.
    done: () => setEditing(false),
  });

  function cancel() {
    // The button is only marked with aria-disabled, which doesn't stop clicks, so the running save
    // has to be guarded here.
    if (saving) return;
    // Closing the fields alone would keep the changes, and they would be back at the next edit.
    form.forget();
    setEditing(false);
  }

  const [isDeleting, setDeleting] = useState(false);

  // For template 500 the title is "模板详情 #500" and the way back leads to /admin/templates.
  const frame = { title: `${noun}详情 #${id}`, back: { to: `/admin${folder}`, label: '← 返回列表' } };
  const buttons = (
    <div className="flex flex-wrap gap-2">
      <Button size="sm" onClick={() => setEditing(true)}>
        编辑{noun}
      </Button>
      {link}
      <Button size="sm" variant="danger" onClick={() => setDeleting(true)}>
        删除{noun}
      </Button>
    </div>
  );
  // A reload hides the page while somebody just reads, so nobody starts editing an outdated
  // record. During an edit or an open deletion dialog it must not, since the spinner would take
  // the fields or the dialog off the screen.
  if (form.loading || (form.fetching && !isEditing && !isDeleting))
    return <LoadingSpinner size="lg" className="flex min-h-[70vh]" />;
  // Comes after the check for loading, so a record that is merely on its way isn't reported as
  // missing.
  if (!record)
    return (
      <AdminPage {...frame}>
        <FailedLoad of={form} missing={`${noun}不存在`} />
      </AdminPage>
    );
  // The buttons for editing and deleting disappear during an edit, so a deletion can't be started
  // in the middle of one.
  return (
    <AdminPage {...frame} line={nameOf(record)} actions={!changes && buttons}>
      <form
        noValidate
        className="flex flex-col gap-4"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew.
          event.preventDefault();
          void run();
        }}
      >
        <ConsoleUnsavedNote of={form} />
        {children({
          record,
          changes,
          disabled: saving,
          onChange: form.change as FormProps<Row>['onChange'],
        })}
        {changes && (
          <BottomBar aria-label={`编辑${noun}`}>
            <Button type="submit" size="sm" aria-disabled={saving}>
              {saving ? '保存中...' : '保存修改'}
            </Button>
            <Button size="sm" variant="outline" aria-disabled={saving} onClick={cancel}>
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
  // A failure is reported and the dialog stays, so the operator can confirm again.
  const { run, busy } = useAdminAction(() => adminClient.delete(addressOf(place)), {
    report: notify,
    success: '删除成功',
    failure: '删除失败',
    // The record's page has nothing left to show after the deletion, so the operator goes to the
    // list it belonged to.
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
