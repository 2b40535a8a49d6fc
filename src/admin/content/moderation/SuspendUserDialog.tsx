import { useState } from 'react';
import { FieldTable } from '../../../core/ui/FieldTable';
import { FormDialog } from '../../kit/FormDialog';
import { durations, type ModerationEvent } from './records';

interface SuspendUserDialogProps {
  event: ModerationEvent;
  busy: boolean;
  onConfirm: (details: { duration: string; reason: string }) => void;
  onClose: () => void;
}

/** For how long somebody may not use the service, and why. */
export function SuspendUserDialog({ event, busy, onConfirm, onClose }: SuspendUserDialogProps) {
  const [details, setDetails] = useState({
    duration: '24h',
    reason: `违反使用准则：${event.categoryLabelZh ?? ''}`,
  });
  return (
    <FormDialog
      title={`冻结用户：${event.username || `#${event.userId}`}`}
      confirm={busy ? '处理中…' : '确认冻结'}
      variant="danger"
      dismiss="escape"
      busy={busy}
      onConfirm={() => onConfirm(details)}
      onClose={onClose}
    >
      <p className="text-kv-body">选中限时冻结后，用户当前会话将立即失效，到期访问时会自动解冻恢复正常。</p>
      <FieldTable
        fields={[
          { name: 'duration', label: '暂停/冻结时长', kind: 'select', options: durations, wide: true },
          { name: 'reason', label: '冻结原因（将通知用户并记入审计日志）', kind: 'textarea', required: true },
        ]}
        values={details}
        onChange={(change) => setDetails({ ...details, ...change })}
        disabled={busy}
      />
    </FormDialog>
  );
}
