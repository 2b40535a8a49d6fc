/*
 * Asks for how long and why the writer of an event is to be suspended, and sends that decision.
 * The reason is kept in a waiting form under the event's id, while the duration is plain state of
 * the dialog. Confirming clears the old outcome, checks the suspension the operator saw and only
 * then sends the request. The result goes to the page's messages through `told`, and the event
 * lists are reloaded.
 */
import { useState } from 'react';
import { path } from '../../../core/api/path';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { FieldTable } from '../../../core/ui/controls/FieldTable';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { adminClient } from '../../kit/adminClient';
import { FormDialog } from '../../kit/FormDialog';
import { suspensionOf } from './EventCells';
import { durations, failureOf, type ModerationEvent } from './records';
import { type Moderation, shownEvents } from './useModeration';

interface SuspendUserDialogProps {
  event: ModerationEvent;
  moderation: Moderation;
  onClose: () => void;
}

/** For how long somebody may not use the service, and why. */
export function SuspendUserDialog({ event, moderation, onClose }: SuspendUserDialogProps) {
  // Only what was typed waits for whoever comes back.
  const { form, change, forget } = useWaitingForm(`suspension for event ${event.id}`, {
    reason: `违反使用准则：${event.categoryLabelZh ?? ''}`,
  });
  // Starts at 24 hours whenever the dialog is mounted. In the field table's `onChange`, a change
  // that carries a duration lands here, and any other goes to the waiting form.
  const [duration, setDuration] = useState('24h');
  // Serves both as the values of the fields and as the body of the request, so its keys must match
  // the field names and what the server expects.
  const details = { ...form, duration };
  const { list, told, forgetOutcome, expectSuspension } = moderation;
  const { run, busy } = useAction(
    async () => {
      forgetOutcome();
      // Has to come before the request: if it rejects, the suspension below is not sent. It hands
      // over the event as the dialog was given it, to be compared by `isBanned` and `banUntil`.
      await expectSuspension(event);
      await adminClient.act(path`/moderation/events/${event.id}/suspend-user`, details);
    },
    {
      failure: failureOf,
      success: '用户账号已按选定时长冻结，并已同步通知用户',
      report: told,
      reloads: [shownEvents],
      done: close,
      doneAtOnce: true,
    },
  );

  // Somebody else may have decided meanwhile.
  const now = list.rows.find(({ id }) => id === event.id);

  // Runs after a suspension and on cancelling alike, so both drop the typed reason. The reason
  // waits only when the dialog goes away without this call. As a function declaration it is
  // hoisted, which lets `useAction` above refer to it.
  function close() {
    forget();
    onClose();
  }

  // The warning about an existing suspension follows the row in the list as it is now, not the
  // `event` passed in. When the event is no longer among the loaded rows, `now` is undefined and
  // no warning shows.
  return (
    <FormDialog
      title={`冻结用户：${event.username || `#${event.userId}`}`}
      confirm={busy ? '处理中…' : '确认冻结'}
      variant="danger"
      busy={busy}
      // The server takes no blanks for a reason.
      disabled={!details.reason.trim()}
      onConfirm={run}
      onClose={close}
    >
      <p className="text-kv-body">选中限时冻结后，用户当前会话将立即失效，到期访问时会自动解冻恢复正常。</p>
      <FieldTable
        fields={[
          { name: 'duration', label: '暂停/冻结时长', kind: 'select', options: durations, wide: true },
          { name: 'reason', label: '冻结原因（将通知用户并记入审计日志）', kind: 'textarea', required: true },
        ]}
        values={details}
        onChange={({ duration, ...typed }) => (duration ? setDuration(duration) : change(typed))}
        disabled={busy}
      />
      {now?.isBanned && <Notice tone="warning">{suspensionOf(now)}</Notice>}
      {moderation.error && <Notice>{moderation.error}</Notice>}
    </FormDialog>
  );
}
