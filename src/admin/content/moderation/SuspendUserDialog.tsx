import { useState } from 'react';
import { FieldTable } from '../../../core/ui/FieldTable';
import { Notice } from '../../../core/ui/Notice';
import { FormDialog } from '../../kit/FormDialog';
import { durations, type ModerationEvent } from './records';

interface SuspendUserDialogProps {
  event: ModerationEvent;
  busy: boolean;
  /** Gives the text of a failure. */
  onConfirm: (details: { duration: string; reason: string }) => Promise<string | undefined>;
  onClose: () => void;
}

/** For how long somebody may not use the service, and why. */
export function SuspendUserDialog({ event, busy, onConfirm, onClose }: SuspendUserDialogProps) {
  const [details, setDetails] = useState({
    duration: '24h',
    reason: `违反使用准则：${event.categoryLabelZh ?? ''}`,
  });
  const [refusal, setRefusal] = useState<string>();

  async function confirm() {
    setRefusal(undefined);
    setRefusal(await onConfirm(details));
  }

  return (
    <FormDialog
      title={`冻结用户：${event.username || `#${event.userId}`}`}
      confirm={busy ? '处理中…' : '确认冻结'}
      variant="danger"
      busy={busy}
      // The server takes no blanks for a reason.
      disabled={!details.reason.trim()}
      onConfirm={confirm}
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
      {refusal && <Notice>{refusal}</Notice>}
    </FormDialog>
  );
}
