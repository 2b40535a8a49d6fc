import { useState } from 'react';
import { path } from '../../core/api/path';
import { Badge, type BadgeTone } from '../../core/ui/Card';
import { formatDateTime } from '../../core/ui/dates';
import { notify } from '../../core/ui/toasts';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { type Field, FilterBar } from '../kit/FilterBar';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { NumberCards } from '../kit/NumberCards';
import { PageLink } from '../kit/PageLink';
import { Pager } from '../kit/Pager';
import { RowButton } from '../kit/RowButton';
import { SmallLine } from '../kit/SmallLine';
import { useAdminList } from '../kit/useAdminList';
import type { Id } from '../kit/useSelection';
import { type CountedPage, countersOf, readCounted } from './countedPage';
import { DisputeDetails, DisputeStatus } from './DisputeDetails';
import { type AdminDispute, disputeStatusLabels, hasSaidNo } from './disputes';

const filters = { search: '', status: '', source: '' };

const fields: Field<typeof filters>[] = [
  { name: 'search', label: 'Search dispute title or username...' },
  { name: 'status', label: 'Status', options: { '': 'All Statuses', ...disputeStatusLabels } },
  {
    name: 'source',
    label: 'Source',
    options: { '': 'All Sources', task: 'Task Dispute', hire: 'Hire Dispute' },
  },
];

const counters = {
  total: 'All',
  opened: 'Pending',
  investigating: 'Investigating',
  arbitrating: 'Arbitrating',
  resolved: 'Resolved',
  hire_disputed: 'Hire Disputes',
};

const priorities: Record<string, [label: string, tone?: BadgeTone]> = {
  urgent: ['Urgent', 'error'],
  high: ['High', 'warn'],
  medium: ['Medium'],
};

function Priority({ value = '' }: { value: string | undefined }) {
  const [label, tone] = priorities[value] ?? ['Low'];
  return <Badge tone={tone}>{label}</Badge>;
}

interface PartyProps {
  id: Id | undefined;
  name: string | undefined;
  email: string | undefined;
}

function Party({ id, name, email }: PartyProps) {
  const line = email || (!name && id ? `User ID: ${id}` : '');
  return (
    <>
      {name || email || (id ? `User #${id}` : '-')}
      {line && <SmallLine>{line}</SmallLine>}
    </>
  );
}

function Related({ related_type, related_id = '', related_title = '' }: AdminDispute) {
  const text = `#${related_id} ${related_title}`;
  return related_type === 'task' ? (
    <PageLink to={path`/admin/tasks/${related_id}`}>{text}</PageLink>
  ) : (
    <PageLink to="/admin/skill-hires">{`Skill ${text}`}</PageLink>
  );
}

const columns: Column<AdminDispute>[] = [
  { head: 'Source', cell: ({ source_type }) => (source_type === 'hire' ? 'Hire' : 'Task') },
  { head: 'Title', cell: ({ title }) => title || '-' },
  {
    head: 'Initiator',
    cell: (row) => <Party id={row.initiator_id} name={row.initiator_name} email={row.initiator_email} />,
  },
  {
    head: 'Respondent',
    cell: (row) => <Party id={row.respondent_id} name={row.respondent_name} email={row.respondent_email} />,
  },
  { head: 'Related', cell: (row) => <Related {...row} /> },
  { head: 'Priority', cell: ({ priority }) => <Priority value={priority} /> },
  { head: 'Status', cell: ({ status }) => <DisputeStatus status={status} /> },
  { head: 'Created At', cell: ({ created_at }) => formatDateTime(created_at, 'zh') || '-' },
];

/** The disputes about tasks and hire orders: operators look into one and settle it. */
export function AdminDisputeManagement() {
  const list = useAdminList({
    load: (params) => adminClient.get<CountedPage<AdminDispute>>('/disputes', { params }),
    read: readCounted,
    filters,
    limit: 20,
    wait: ['search'],
    failed: (error) => !hasSaidNo(error) && notify('Failed to load dispute list'),
  });
  const [shown, setShown] = useState<AdminDispute>();

  return (
    <AdminPage lang="en" title="⚖️ Dispute Management" line="Manage all task and skill hire disputes">
      <FirstLoadFailure of={list} />
      <NumberCards cards={countersOf(counters, list.stats)} />
      <FilterBar list={list} fields={fields} button="Search" />
      <AdminTable
        rows={list.rows}
        rowKey={({ dispute_key }) => dispute_key}
        replacing={list.loading}
        empty="No disputes"
        columns={[
          ...columns,
          { head: 'Actions', cell: (row) => <RowButton onClick={() => setShown(row)}>Details</RowButton> },
        ]}
      >
        {(list.pages ?? 1) > 1 && (
          <Pager list={list} note={`Total ${list.total}`} position={`${list.page} / ${list.pages}`} />
        )}
      </AdminTable>
      {shown && (
        <DisputeDetails
          key={shown.dispute_key}
          source={shown.source_type ?? 'task'}
          id={shown.source_id}
          reloads={[list.key]}
          onClose={() => setShown(undefined)}
        />
      )}
    </AdminPage>
  );
}
