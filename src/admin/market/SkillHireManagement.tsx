/*
 * Shows the hire orders as a filtered, paged table with number cards above it and a details dialog
 * on top. useAdminList fetches a page and keeps filters, figures and page position, which the
 * cards, filter bar, table and pager read from the same list object. A row's button hands its id
 * to useOpenRecord, which loads the order separately; while that id is set, HireDetails is
 * mounted. The dialog gets the keys of both the list and the open order, so a change made there
 * can refresh the two.
 */
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, type FilterField } from '../kit/FilterBar';
import { FlowingText } from '../kit/FlowingText';
import { grouped } from '../kit/formats';
import { NumberCards } from '../kit/NumberCards';
import { RowButton } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { tellFailedLoad } from '../kit/useFailedLoad';
import { useOpenRecord } from '../kit/useOpenRecord';
import { type CountedPage, countersOf, readCounted } from './countedPage';
import { HireDetails, HireParty, HireStatus } from './HireDetails';
import { type AdminSkillHire, hireStatusLabels, loadAdminHireDetail } from './hires';

/**
 * Starting values of the filters; the empty status matches the key of the AllStatus option.
 */
const filters = { search: '', status: '' };

const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: 'SearchOrder ID/Skills/Username/Email...' },
  { name: 'status', label: 'Status', options: { '': 'AllStatus', ...hireStatusLabels } },
];

/**
 * Keys are looked up in the stats of the answer, and a state without a figure counts as 0: with {
 * total: 3, pending: 3 }, the Dispute card reads 0.
 */
const counters = countersOf({
  total: 'All',
  pending: 'Pending',
  in_progress: 'In Progress',
  delivered: 'Deliver',
  completed: 'Completed',
  disputed: 'Dispute',
});

const columns: Column<AdminSkillHire>[] = [
  { head: 'Order ID', cell: ({ id }) => `#${id}` },
  { head: 'Skills', cell: ({ skill_title }) => <FlowingText>{skill_title || '-'}</FlowingText> },
  { head: 'Buy', cell: (hire) => <HireParty name={hire.buyer_name} email={hire.buyer_email} /> },
  { head: 'Sell', cell: (hire) => <HireParty name={hire.seller_name} email={hire.seller_email} /> },
  { head: 'Price', figure: true, cell: ({ budget }) => grouped(budget) },
  { head: 'Status', cell: ({ status }) => <HireStatus status={status} /> },
  {
    head: 'CreateTime',
    cell: ({ created_at }) => (
      <FlowingText className="w-min min-w-min">{formatDateTime(created_at, 'zh') || '-'}</FlowingText>
    ),
  },
];

/**
 * Shown instead of ending the order when its status no longer equals the one on screen: an order
 * opened as in_progress and delivered since then stays delivered.
 */
const hasChanged = 'This order has changed meanwhile. Please look at it before you decide.';

/** All hire orders: operators look into one, and end it when it is stuck. */
export function SkillHireManagement() {
  const list = useAdminList({
    load: (params) => adminClient.get<CountedPage<AdminSkillHire>>('/skill-hires', { params }),
    read: readCounted,
    filters,
    limit: 20,
    wait: ['search'],
    failed: (error) => tellFailedLoad(error, 'GetHireListFailed'),
  });
  // Keeps the id of the order being looked at; undefined means that no dialog is open. A failed
  // load is reported here, and the dialog stays open without details.
  const order = useOpenRecord(loadAdminHireDetail, (error) => tellFailedLoad(error, 'GetDetailsFailed'), {
    atOnce: true,
  });

  return (
    <AdminPage lang="en" title="🤝 SkillsHireManage" line="ManagethatSkillsHireOrder">
      <NumberCards of={list.stats} cards={counters} />
      <FilterBar list={list} fields={fields} button="Search" />
      <AdminTable
        of={list}
        keeps="headings"
        empty="No data"
        columns={[
          ...columns,
          {
            head: 'operation',
            cell: ({ id }) => <RowButton onClick={() => order.open(id)}>Details</RowButton>,
          },
        ]}
      >
        {list.pages > 1 && (
          <ConsolePager
            list={list}
            note={String(list.total)}
            position={`${list.page} / ${list.pages}`}
            arrows
          />
        )}
      </AdminTable>
      {order.id !== undefined && (
        <HireDetails
          id={order.id}
          of={order.query}
          expectShown={() => order.expect(({ hire }) => hire.status, hasChanged)}
          reloads={[list.key, order.key]}
          onClose={order.close}
        />
      )}
    </AdminPage>
  );
}
