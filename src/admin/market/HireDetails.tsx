/*
 * Shows one hire order in a modal, with its parties, amounts, times and operation log, and lets an
 * operator set it to completed or cancelled. The query result comes from outside; Loaded hands its
 * data to Details, and the same data decides whether the two status buttons appear. Both buttons
 * go through override, which asks for confirmation, rechecks the order and then patches its
 * status. HireStatus and HireParty are exported for use beyond this modal.
 */
import type { QueryKey, UseQueryResult } from '@tanstack/react-query';
import { path } from '../../core/api/path';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { formatDateTime } from '../../core/ui/texts/dates';
import { adminClient } from '../kit/adminClient';
import { FormSection } from '../kit/FormSection';
import { grouped } from '../kit/formats';
import { Loaded } from '../kit/Loaded';
import { labelIn } from '../kit/labelIn';
import { SmallLine } from '../kit/SmallLine';
import { useAdminAction } from '../kit/useAdminAction';
import {
  type AdminSkillHire,
  type HireOutcome,
  hireStatusLabels,
  hireTones,
  isHireOver,
  type loadAdminHireDetail,
} from './hires';
import { TextSection } from './TextSection';

/**
 * Also draws the status of the escrow below, so that one shares the labels and tones of hires. An
 * undefined status is looked up as an empty string.
 */
export const HireStatus = ({ status = '' }: { status: string | undefined }) => (
  <Badge tone={hireTones[status]}>{labelIn(hireStatusLabels, status)}</Badge>
);

/**
 * A missing name shows as a dash, and the email gets a line of its own only if there is one.
 */
export const HireParty = ({ name, email }: { name: string | undefined; email: string | undefined }) => (
  <>
    {name || '-'}
    {email && <SmallLine>{email}</SmallLine>}
  </>
);

/**
 * Tied to the loader's return type, so Details is checked against what loadAdminHireDetail really
 * resolves to.
 */
type LoadedHire = Awaited<ReturnType<typeof loadAdminHireDetail>>;

interface HireDetailsProps {
  id: AdminSkillHire['id'];
  of: UseQueryResult<LoadedHire>;
  /** Refuses a decision about an order that has moved on. */
  expectShown: () => Promise<void>;
  reloads: QueryKey[];
  onClose: () => void;
}

/** An order with its money and its log, and the buttons that end it. */
export function HireDetails({ id, of, expectShown, reloads, onClose }: HireDetailsProps) {
  // The status is the only argument of a run, so override.pending[0] tells which of the two
  // buttons is at work. Unlike the dispute modal, this one passes no done callback and doesn't
  // close itself after an update.
  const override = useAdminAction(
    async (status: HireOutcome) => {
      // Comes before the patch on purpose: a rejection here ends the run without any request being
      // sent.
      await expectShown();
      return adminClient.patch(path`/skill-hires/${id}/status`, { status });
    },
    {
      // Receives the same argument as the run, so the question names both the order and the label
      // of the status it is about to get.
      ask: (status) => `ConfirmwillOrder #${id} Status "${hireStatusLabels[status]}"?`,
      report: notify,
      // An answer without a message yields an empty string instead of undefined.
      success: ({ message = '' }) => message,
      failure: 'UpdateStatusFailed',
      reloads,
    },
  );
  // Falsy until data has arrived, so neither status button shows while loading. It is worked out
  // anew on each render: once the query delivers a hire that isHireOver accepts, the buttons
  // disappear and only Close remains.
  const isOpen = of.data && !isHireOver(of.data.hire);

  return (
    <Modal lang="en" title={`HireOrder #${id}`} closeLabel="Close details" size="lg" onClose={onClose}>
      <Loaded of={of} missing="Order does not exist">
        {(loaded) => <Details {...loaded} />}
      </Loaded>
      <DialogActions className="items-center">
        <span className="mr-auto text-sm text-kv-muted">Manageoperation:</span>
        {isOpen && (
          <>
            <Button
              size="sm"
              loading={override.pending?.[0] === 'completed'}
              onClick={() => override.run('completed')}
            >
              Done
            </Button>
            <Button
              size="sm"
              variant="danger"
              loading={override.pending?.[0] === 'cancelled'}
              onClick={() => override.run('cancelled')}
            >
              Cancel
            </Button>
          </>
        )}
        <Button size="sm" variant="outline" onClick={onClose}>
          Close
        </Button>
      </DialogActions>
    </Modal>
  );
}

/**
 * Turns an empty result of formatDateTime into a dash, so a step that hasn't happened yet still
 * fills its row.
 */
const timeOf = (value: string | undefined) => formatDateTime(value, 'zh') || '-';

/**
 * The delivery time prefers last_delivered_at and falls back to first_delivered_at, so an order
 * delivered more than once shows its latest delivery. The escrow section appears only if there is
 * an escrow, and the log only if it has entries; a log entry without an operator is credited to
 * "System".
 */
function Details({ hire, operations, escrow }: LoadedHire) {
  return (
    <div className="mt-3 flex flex-col gap-4 text-sm">
      <DetailRows
        rows={[
          ['Skills', hire.skill_title],
          ['Status', <HireStatus key="status" status={hire.status} />],
          ['Buy (Hire)', <HireParty key="buyer" name={hire.buyer_name} email={hire.buyer_email} />],
          ['Sell (Service)', <HireParty key="seller" name={hire.seller_name} email={hire.seller_email} />],
          ['HireAmount', `${grouped(hire.budget)} USD`],
          ['CreateTime', timeOf(hire.created_at)],
        ]}
      />
      <FormSection title="Time">
        <DetailRows
          rows={[
            ['Create:', timeOf(hire.created_at)],
            ['Accept:', timeOf(hire.accepted_at)],
            ['Deliver:', timeOf(hire.last_delivered_at || hire.first_delivered_at)],
            ['Done:', timeOf(hire.completed_at)],
          ]}
        />
      </FormSection>
      <TextSection title="Description" text={hire.requirements} />
      <TextSection title="DeliverDescription" text={hire.delivery_message} />
      {escrow && (
        <FormSection title="Info">
          <DetailRows
            rows={[
              ['Amount:', escrow.amount],
              ['Status:', <HireStatus key="status" status={escrow.status} />],
            ]}
          />
        </FormSection>
      )}
      {operations.length > 0 && (
        <FormSection title="operationlog">
          <ul className="divide-y divide-kv-hair">
            {operations.map(({ operator_name, action, created_at }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two entries may be the same
              <li key={index} className="flex flex-wrap gap-x-3 py-1.5">
                <strong className="font-medium wrap-anywhere">{operator_name || 'System'}</strong>
                <span className="wrap-anywhere">{action}</span>
                <span className="ml-auto text-kv-muted">{timeOf(created_at)}</span>
              </li>
            ))}
          </ul>
        </FormSection>
      )}
    </div>
  );
}
