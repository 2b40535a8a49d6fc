/*
 * Shows disputes about tasks and about hires in one table, with counters and filters above it, and
 * opens one in a dialog. `useAdminList` supplies rows, counters and pages, while `useOpenRecord`
 * loads the chosen dispute, which is found by its source and id together. The dialog gets the keys
 * of both, so that a settled dispute is loaded again in the list as well as in the details. It
 * also gets a check that the dispute still has the status the operator saw.
 */
import { isFromPlatform } from '../../core/api/errors';
import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, type FilterField } from '../kit/FilterBar';
import { FlowingText } from '../kit/FlowingText';
import { NumberCards } from '../kit/NumberCards';
import { PageLink } from '../kit/PageLink';
import { RowButton } from '../kit/RowButton';
import { SmallLine } from '../kit/SmallLine';
import { useAdminList } from '../kit/useAdminList';
import { useOpenRecord } from '../kit/useOpenRecord';
import type { Id } from '../kit/useSelection';
import { type CountedPage, countersOf, readCounted } from './countedPage';
import { DisputeDetails, DisputeStatus, RelatedTask } from './DisputeDetails';
import { type AdminDispute, type DisputeSource, disputeStatusLabels, loadDispute } from './disputes';

/**
 * An empty value stands for no restriction, matching the `All` options below.
 */
const filters = { search: '', status: '', source: '' };

const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: 'Search dispute title or username...' },
  { name: 'status', label: 'Status', options: { '': 'All Statuses', ...disputeStatusLabels } },
  {
    name: 'source',
    label: 'Source',
    options: { '': 'All Sources', task: 'Task Dispute', hire: 'Hire Dispute' },
  },
];

const counters = countersOf({
  total: 'All',
  opened: 'Pending',
  investigating: 'Investigating',
  arbitrating: 'Arbitrating',
  resolved: 'Resolved',
  hire_disputed: 'Hire Disputes',
});

/**
 * Without a tone the badge keeps its default look, as for `medium`.
 */
const priorities: Record<string, [label: string, tone?: BadgeTone]> = {
  urgent: ['Urgent', 'error'],
  high: ['High', 'warn'],
  medium: ['Medium'],
};

function Priority({ value = '' }: { value: string | undefined }) {
  // Whatever is not in the table reads `Low`, a missing priority included.
  const [label, tone] = priorities[value] ?? ['Low'];
  return <Badge tone={tone}>{label}</Badge>;
}

/**
 * The fields may be `undefined` but not left out, so a caller can't forget one unnoticed.
 */
interface PartyProps {
  id: Id | undefined;
  name: string | undefined;
  email: string | undefined;
}

function Party({ id, name, email }: PartyProps) {
  // The small line has the email, or else the number if there is no name. With id 9004 alone the
  // cell reads `User #9004` above `User ID: 9004`; with a name but no email it is the name alone;
  // with nothing at all it is `-`.
  const line = email || (!name && id ? `User ID: ${id}` : '');
  return (
    <>
      {name || email || (id ? `User #${id}` : '-')}
      {line && <SmallLine>{line}</SmallLine>}
    </>
  );
}

/**
 * Everything that is not a task is shown as a skill hire, linked to the list of hires and not to
 * the single one. Missing parts of its text become empty instead of `undefined`.
 */
const Related = (dispute: AdminDispute) =>
  dispute.related_type === 'task' ? (
    <RelatedTask {...dispute} />
  ) : (
    <PageLink to="/admin/skill-hires">
      {`Skill #${dispute.related_id ?? ''} ${dispute.related_title ?? ''}`}
    </PageLink>
  );

/**
 * A row without a source counts as a task, in agreement with the default that its `Details` button
 * uses.
 */
const columns: Column<AdminDispute>[] = [
  { head: 'Source', cell: ({ source_type }) => (source_type === 'hire' ? 'Hire' : 'Task') },
  { head: 'Title', cell: ({ title }) => <FlowingText>{title || '-'}</FlowingText> },
  {
    head: 'Initiator',
    cell: (row) => <Party id={row.initiator_id} name={row.initiator_name} email={row.initiator_email} />,
  },
  {
    head: 'Respondent',
    cell: (row) => <Party id={row.respondent_id} name={row.respondent_name} email={row.respondent_email} />,
  },
  {
    head: 'Related',
    cell: (row) => (
      <FlowingText>
        <Related {...row} />
      </FlowingText>
    ),
  },
  { head: 'Priority', cell: ({ priority }) => <Priority value={priority} /> },
  { head: 'Status', cell: ({ status }) => <DisputeStatus status={status} /> },
  {
    head: 'Created At',
    // A date that formats to an empty text shows as `-`.
    cell: ({ created_at }) => (
      <FlowingText className="w-min min-w-min">{formatDateTime(created_at, 'zh') || '-'}</FlowingText>
    ),
  },
];

/** Where the server merely says no, what stands in place of the rows is enough. */
const tellFailure = (text: string) => (error: unknown) => {
  // Takes the text first and gives back the handler, so the list and the details can share it with
  // different words.
  if (!isFromPlatform(error)) Toaster.error(text);
};

/**
 * Told to the operator when the status is no longer the one on the screen.
 */
const hasChanged = 'This dispute has changed meanwhile. Please look at it before you decide.';

/** The disputes about tasks and hire orders: operators look into one and settle it. */
export function AdminDisputeManagement() {
  // `readCounted` also delivers the counters, which the cards get as `list.stats`. Status and
  // source load as soon as they are chosen; the search text waits for its button.
  const list = useAdminList({
    load: (params) => adminClient.get<CountedPage<AdminDispute>>('/disputes', { params }),
    read: readCounted,
    filters,
    limit: 20,
    wait: ['search'],
    failed: tellFailure('Failed to load dispute list'),
  });
  // An id alone doesn't say whether a task or a hire is meant, so the open record is identified by
  // the pair.
  const dispute = useOpenRecord(
    ({ source, id }: { source: DisputeSource; id: Id }) => loadDispute(source, id),
    tellFailure('Failed to load details'),
    { atOnce: true },
  );

  // `dispute.id` is the pair of source and id, an object, so the plain check holds for whatever id
  // is in it. Inside `expect`, the inner `dispute` is the one in the loaded answer and hides the
  // hook of that name. The pager appears from the second page on.
  return (
    <AdminPage lang="en" title="⚖️ Dispute Management" line="Manage all task and skill hire disputes">
      <NumberCards of={list.stats} cards={counters} />
      <FilterBar list={list} fields={fields} button="Search" />
      <AdminTable
        rowKey={({ dispute_key }) => dispute_key}
        of={list}
        keeps="headings"
        empty="No disputes"
        columns={[
          ...columns,
          {
            head: 'Actions',
            // The default has to be the same as in the `Source` column, or a row called `Task`
            // would be loaded as something else.
            cell: ({ source_type: source = 'task', source_id: id }) => (
              <RowButton onClick={() => dispute.open({ source, id })}>Details</RowButton>
            ),
          },
        ]}
      >
        {list.pages > 1 && (
          <ConsolePager list={list} note={`Total ${list.total}`} position={`${list.page} / ${list.pages}`} />
        )}
      </AdminTable>
      {dispute.id && (
        <DisputeDetails
          source={dispute.id.source}
          of={dispute.query}
          expectShown={() => dispute.expect(({ dispute }) => dispute.status, hasChanged)}
          reloads={[list.key, dispute.key]}
          onClose={dispute.close}
        />
      )}
    </AdminPage>
  );
}
