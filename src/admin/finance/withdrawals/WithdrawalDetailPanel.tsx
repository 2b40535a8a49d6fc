/*
 * Shows one withdrawal request in a drawer and offers the decisions its status allows. The panel
 * carries nothing out: a pressed button only hands its decision to onDecide, and the owner takes
 * it from there. All that is shown comes from the entry passed in, so a newer entry changes the
 * details and the buttons together. The processing and action sections are left out when there is
 * nothing to put in them.
 */
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button, IconButton } from '../../../core/ui/controls/Button';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { Drawer } from '../../../core/ui/dialogs/Drawer';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { decimal } from '../../kit/formats';
import { StatusBadge } from '../cells';
import {
  type AdminWithdrawalEntry,
  type Decision,
  decisionsOn,
  entryStatuses,
  methodLabel,
} from './withdrawalEntries';

/**
 * The Record type demands a label for each Decision, so a new decision doesn't compile until it is
 * named here.
 */
const decisionLabels: Record<Decision, string> = {
  approve: '审核通过',
  reject: '拒绝申请',
  markPaid: '标记已支付',
};

interface WithdrawalDetailPanelProps {
  /**
   * The user may be missing from it, which is why the name is read with `?.`; the withdrawal must
   * be there.
   */
  entry: AdminWithdrawalEntry;
  /**
   * Called on the press itself, before anything has been confirmed or sent.
   */
  onDecide: (decision: Decision) => void;
  onClose: () => void;
}

/** One request with everything that is known of it. */
export function WithdrawalDetailPanel({ entry, onDecide, onClose }: WithdrawalDetailPanelProps) {
  const { withdrawal, user } = entry;
  // The optional values become rows only when they are filled: an empty array spread into the rows
  // adds none, and the tuple cast keeps a pair from being read as a plain string array.
  // processedAt rules its whole section, so a txHash or rejectionReason without it is not shown.
  const { status, bankName, processedAt, txHash, rejectionReason } = withdrawal;
  // A status that allows no decision gives an empty list, and the Actions section goes with its
  // heading.
  const decisions = decisionsOn(status);
  return (
    <Drawer label="Withdrawal Detail" side="right" onClose={onClose} className="w-[min(440px,100vw)]">
      <header className="sticky top-0 z-1 flex items-center justify-between border-b border-kv-line bg-white py-3 pr-3 pl-5">
        <h2 className="text-lg">Withdrawal Detail</h2>
        <IconButton label="关闭" size={40} onClick={onClose}>
          <X aria-hidden="true" className="size-5" />
        </IconButton>
      </header>
      <div className="flex flex-col divide-y divide-kv-line px-5">
        <Section title="Basic Info">
          <DetailRows
            rows={[
              ['ID:', withdrawal.id],
              ['User:', user?.username],
              ['Amount:', `$${decimal(withdrawal.amount)}`],
              [
                'Status:',
                <StatusBadge key="status" of={entryStatuses} value={status} other={[status, 'neutral']} />,
              ],
              ['Applied:', formatDateTime(withdrawal.createdAt, 'zh')],
            ]}
          />
        </Section>
        <Section title="Withdrawal Method">
          <DetailRows
            rows={[
              ['Method:', methodLabel(withdrawal.accountType)],
              ['Account Name:', withdrawal.accountName],
              ['Account:', withdrawal.accountNumber],
              ...(bankName ? [['Bank:', bankName] as [string, string]] : []),
            ]}
          />
        </Section>
        {processedAt && (
          <Section title="Processing Info">
            <DetailRows
              rows={[
                ['Processed:', formatDateTime(processedAt, 'zh')],
                ...(txHash ? [['交易哈希:', txHash] as [string, string]] : []),
                ...(rejectionReason ? [['Rejection Reason:', rejectionReason] as [string, string]] : []),
              ]}
            />
          </Section>
        )}
        {decisions.length > 0 && (
          <Section title="Actions">
            {decisions.map((decision) => (
              <Button
                key={decision}
                variant={decision === 'reject' ? 'outline' : 'primary'}
                onClick={() => onDecide(decision)}
              >
                {decisionLabels[decision]}
              </Button>
            ))}
          </Section>
        )}
      </div>
    </Drawer>
  );
}

/**
 * A constant can be used by the component above because that one runs only when it is rendered,
 * after the whole module has been evaluated.
 */
const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="flex flex-col gap-3 py-5">
    <h3 className="text-sm font-medium text-kv-muted">{title}</h3>
    {children}
  </section>
);
