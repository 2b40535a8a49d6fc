import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar } from '../kit/FilterBar';
import { RowButton } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { useOpenRecord } from '../kit/useOpenRecord';
import { ActionBadge, AuditLogDetails } from './AuditLogDetails';
import { type AuditLogEntry, actionLabel, targetOf } from './auditLog';

interface AuditPage {
  logs: AuditLogEntry[];
  pagination: { totalPages: number };
}

const columns: Column<AuditLogEntry>[] = [
  { head: 'Time', cell: (log) => formatDateTime(log.createdAt, 'zh') },
  { head: 'Admin', cell: (log) => log.admin?.username ?? 'System' },
  { head: 'Action', cell: (log) => <ActionBadge action={log.action} /> },
  { head: 'Target', cell: targetOf },
  { head: 'IP Address', cell: (log) => log.ip || '-' },
];

export function AuditLogs() {
  const actions = useChoices('actions', actionLabel);
  const targets = useChoices('targets', String);
  const list = useAdminList({
    load: (params) => {
      void actions.refetch();
      void targets.refetch();
      return adminClient.get<AuditPage>('/audit', { params });
    },
    read: ({ logs, pagination }) => ({ rows: logs, totalPages: pagination.totalPages }),
    filters: { search: '', action: '', targetType: '' },
    keepPage: ['action', 'targetType'],
    wait: ['search'],
    failed: () => Toaster.error('Failed to load audit logs'),
  });
  const details = useOpenRecord(
    async (id) => (await adminClient.get<{ log: AuditLogEntry }>(path`/audit/${id}`)).data.log,
    () => Toaster.error('Failed to load log details'),
  );

  return (
    <AdminPage lang="en" title="Audit Logs" line="View system operation records">
      <FilterBar
        list={list}
        fields={[
          { name: 'search', label: 'Search action or details...' },
          { name: 'action', label: 'Action', options: { '': 'All Actions', ...actions.data } },
          { name: 'targetType', label: 'Target', options: { '': 'All Targets', ...targets.data } },
        ]}
        button="Search"
      />
      <AdminTable
        of={list}
        keeps="rows"
        columns={[
          ...columns,
          {
            head: 'Action',
            cell: ({ id }) => (
              <RowButton aria-busy={details.opening === id} onClick={() => details.open(id)}>
                Details
              </RowButton>
            ),
          },
        ]}
      >
        <ConsolePager list={list} position={`Page ${list.page} of ${list.pages}`} />
      </AdminTable>
      {details.record && <AuditLogDetails log={details.record} onClose={details.close} />}
    </AdminPage>
  );
}

/** The values that a filter offers, with their labels. */
const useChoices = (name: 'actions' | 'targets', label: (value: string) => string) =>
  useQuery({
    queryKey: ['console audit choices', name],
    queryFn: async () => {
      const { data } = await adminClient
        .get<Record<typeof name, string[]>>(`/audit/meta/${name}`)
        .catch(logFailure('Failed to load filter options:'));
      return Object.fromEntries(data[name].map((value) => [value, label(value)]));
    },
  });
