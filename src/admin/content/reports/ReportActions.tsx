/*
 * Offers a button for each action that `actionsFor` allows on a report and opens a dialog to
 * confirm the chosen one. `ReportActions` owns the state: which action is open and what reason was
 * typed. The dialog below it only shows these and reports changes back. Confirming posts the
 * action with the reason, after which the dialog closes, the reason is cleared and the query
 * behind `queryKey` is reloaded.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { explain } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { Button } from '../../../core/ui/controls/Button';
import { FieldTable } from '../../../core/ui/controls/FieldTable';
import { adminClient } from '../../kit/adminClient';
import { FormDialog } from '../../kit/FormDialog';
import { useAdminAction } from '../../kit/useAdminAction';
import { type AdminReport, actionsFor, labelOfAction, type ReportAction } from './records';

/** The ways to settle a report, each with its dialog. What was typed for one of them stays for the next. */
export function ReportActions({ report, queryKey }: { report: AdminReport; queryKey: QueryKey }) {
  // Both whether a dialog is open and for which action; `undefined` means none.
  const [open, setOpen] = useState<ReportAction>();
  const [values, setValues] = useState({ reason: '' });
  // The action is handed to `run` instead of being read from `open`, while the reason is taken
  // from `values` when the request is made.
  const handle = useAdminAction(
    (action: ReportAction) => adminClient.act(path`/reports/${report.id}/handle`, { action, ...values }),
    {
      failure: explain('处理举报失败'),
      // The server words the success itself; an answer without a message gives an empty text.
      success: ({ message = '' }) => message,
      // Clearing the reason here keeps it from turning up in the next action. Closing the dialog
      // by `onClose` resets only `open`, so the text survives that.
      done() {
        setOpen(undefined);
        setValues({ reason: '' });
      },
      reloads: [queryKey],
    },
  );

  return (
    <div className="flex flex-wrap gap-3 empty:hidden">
      {actionsFor(report).map((action) => (
        <Button
          key={action}
          variant={action === 'ban_user' || action === 'delete_content' ? 'danger-outline' : 'outline'}
          onClick={() => setOpen(action)}
        >
          {labelOfAction(action)}
        </Button>
      ))}
      {open && (
        <ReportHandleDialog
          action={open}
          values={values}
          busy={handle.busy}
          onChange={setValues}
          onConfirm={() => handle.run(open)}
          onClose={() => setOpen(undefined)}
        />
      )}
    </div>
  );
}

interface ReportHandleDialogProps {
  action: ReportAction;
  values: { reason: string };
  busy: boolean;
  onChange: (values: { reason: string }) => void;
  onConfirm: () => unknown;
  onClose: () => void;
}

/**
 * `...dialog` carries `busy`, `onConfirm` and `onClose` straight to `FormDialog`, so a prop added
 * to the interface goes there as well unless it is taken out here. For `ignore` there is no field,
 * only the confirmation. A change is merged into `values` before it is passed up.
 */
const ReportHandleDialog = ({ action, values, onChange, ...dialog }: ReportHandleDialogProps) => (
  <FormDialog
    title={`处理举报 - ${labelOfAction(action)}`}
    confirm="确认处理"
    variant={action === 'ban_user' || action === 'delete_content' ? 'danger' : 'primary'}
    {...dialog}
  >
    {action !== 'ignore' && (
      <FieldTable
        fields={[
          {
            name: 'reason',
            label: '处理说明:',
            kind: 'textarea',
            placeholder: '填写处理原因或警告内容',
          },
        ]}
        values={values}
        onChange={(change) => onChange({ ...values, ...change })}
        disabled={dialog.busy}
      />
    )}
  </FormDialog>
);
