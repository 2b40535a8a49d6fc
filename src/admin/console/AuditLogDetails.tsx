import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { formatDateTime } from '../../core/ui/texts/dates';
import { type AuditLogEntry, actionLabel, actionTone, targetOf } from './auditLog';

export const ActionBadge = ({ action }: { action?: string }) => (
  <Badge tone={actionTone(action)}>{actionLabel(action)}</Badge>
);

export function AuditLogDetails({ log, onClose }: { log: AuditLogEntry; onClose: () => void }) {
  return (
    <Modal lang="en" title="Log Details" closeLabel="Close" dismiss="buttons" onClose={onClose}>
      <DetailRows
        rows={[
          ['Log ID', log.id],
          ['Action Time', formatDateTime(log.createdAt, 'zh')],
          ['Actor', log.admin?.username ?? 'System'],
          ['Action Type', <ActionBadge key="action" action={log.action} />],
          ['Target Object', targetOf(log)],
          ['IP Address', log.ip],
        ]}
      />
      {log.details !== undefined && log.details !== null && (
        <>
          <h3 className="mt-5 mb-2 text-sm font-normal text-kv-muted">Action Details</h3>
          <ScrollArea label="Action Details" className="rounded-xl bg-kv-soft p-3 text-xs">
            <pre>{JSON.stringify(log.details, null, 2)}</pre>
          </ScrollArea>
        </>
      )}
    </Modal>
  );
}
