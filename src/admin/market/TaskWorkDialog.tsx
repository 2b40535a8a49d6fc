import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { reason } from '../../core/api/errors';
import { FieldLabel, Textarea } from '../../core/ui/fields';
import { Toaster } from '../../core/ui/toasts';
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
  const [text, setText] = useState('');
  const [refund, setRefund] = useState(false);
  const canRefund = work === 'force-cancel';
  const { run, busy } = useAdminAction(
    () => submitAdminTaskAction(task.id, work, { reason: text, ...(canRefund && { refund }) }),
    {
      failure: (error) => reason(error, '操作失败'),
      report: (message) => void Toaster.error(message),
      reloads,
      done: (message) => {
        if (message) Toaster.success(message);
        onDone();
      },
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
      <div>
        <FieldLabel htmlFor="work-reason">操作原因 {work !== 'delete' && '(可选)'}</FieldLabel>
        <Textarea
          id="work-reason"
          rows={3}
          placeholder="请输入操作原因..."
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      </div>
      {canRefund && (
        <label className="flex items-center gap-2">
          <input type="checkbox" checked={refund} onChange={(event) => setRefund(event.target.checked)} />
          退还发布者预算（{usd(task.budget)}）
        </label>
      )}
    </FormDialog>
  );
}
