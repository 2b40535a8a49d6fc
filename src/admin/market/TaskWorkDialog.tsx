/*
 * Puts a decision from TaskDialog into a form and sends it when confirmed. Title, fields and
 * button colour follow the work, and both answers sit in one state object that FieldTable changes
 * piece by piece. useAdminAction runs the request and is given the keys to reload and onDone for
 * the time after it.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { reason } from '../../core/api/errors';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { notify } from '../../core/ui/dialogs/notify';
import { FormDialog } from '../kit/FormDialog';
import { usd } from '../kit/formats';
import { useAdminAction } from '../kit/useAdminAction';
import { type AdminMarketTask, submitAdminTaskAction, type TaskWork } from './tasks';

const titles: Record<TaskWork, string> = {
  approve: '审核通过任务',
  reject: '审核拒绝任务',
  'force-complete': '强制完成任务',
  'force-cancel': '强制取消任务',
  delete: '删除任务',
};

interface TaskWorkDialogProps {
  task: AdminMarketTask;
  work: TaskWork;
  reloads: QueryKey[];
  onClose: () => void;
  onDone: () => void;
}

/** Asks for the reason of a decision, which may stay empty, and carries it out. */
export function TaskWorkDialog({ task, work, reloads, onClose, onDone }: TaskWorkDialogProps) {
  const [values, setValues] = useState({ reason: '', refund: false });
  // Decides two things that have to agree: whether the refund checkbox is shown, and whether
  // refund is part of the request. With nothing touched, a rejection sends { reason: '' } and a
  // forced cancellation { reason: '', refund: false }.
  const canRefund = work === 'force-cancel';
  // as const keeps 'reason' and 'textarea' as literal types instead of plain strings.
  const reasonField = {
    name: 'reason',
    label: work === 'delete' ? '操作原因' : '操作原因 (可选)',
    kind: 'textarea',
    placeholder: '请输入操作原因...',
  } as const;
  const refundField = {
    name: 'refund',
    label: `退还发布者预算（${usd(task.budget)}）`,
    kind: 'checkbox',
  } as const;
  const { run, busy } = useAdminAction(
    () => submitAdminTaskAction(task.id, work, canRefund ? values : { reason: values.reason }),
    {
      failure: (error) => reason(error, '操作失败'),
      report: notify,
      success: (message) => message,
      reloads,
      done: onDone,
    },
  );

  return (
    <FormDialog
      title={titles[work]}
      confirm="确认操作"
      variant={work === 'delete' ? 'danger' : undefined}
      size="sm"
      busy={busy}
      onConfirm={run}
      onClose={onClose}
    >
      <FieldTable
        fields={canRefund ? [reasonField, refundField] : [reasonField]}
        values={values}
        onChange={(change) => setValues({ ...values, ...change })}
      />
    </FormDialog>
  );
}
