/*
 * Asks for an amount and sends it one way or the other between two wallets. The direction picks
 * the texts and the server address from `transfers`, and also whose balance limits the input.
 * After a success the agents and balances are reloaded and the dialog closes.
 */
import { useState } from 'react';
import { useText } from '../../core/session/language';
import { FieldLabel } from '../../core/ui/controls/fields';
import { MoneyInput } from '../../core/ui/controls/MoneyInput';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { formatAmount, formatUsd } from '../../wallet/money';
import { ActionDialog } from './ActionDialog';
import {
  agentsKey,
  type BoundAgent,
  bindingFailure,
  overviewKey,
  useBalanceOverview,
  useBoundAgents,
} from './boundAgents';
import { type Direction, transfer, transfers } from './transfers';

interface TransferDialogProps {
  direction: Direction;
  /**
   * The agent as it was when the dialog was opened, possibly with balances that are out of date by
   * now.
   */
  agent: BoundAgent;
  onClose: () => void;
}

/** Moves dollars between the person's wallet and that of an agent. */
export function TransferDialog({ direction, agent: selected, onClose }: TransferDialogProps) {
  const t = useText();
  const agents = useBoundAgents();
  const overview = useBalanceOverview();
  const [amount, setAmount] = useState('');
  const { title, field, action, failure, moved } = transfers[direction];
  // Prefers the entry in the current list, matched by the id of the binding. If a reload lowers
  // `available` from 50 to 30, the limit follows to 30. The prop serves when the list is absent or
  // no longer has the agent.
  const agent = agents.data?.find(({ id }) => id === selected.id) ?? selected;
  const { username = '', available, locked } = agent;
  // Undefined while the overview has no data; the input then gets no maximum for adding funds.
  const own = overview.data?.human?.available;

  // The amount stays text until the request. For "12.50" the server gets 12.5, while the success
  // message repeats "12.50" as typed.
  const { run, busy } = useAction((typed: string) => transfer(direction, agent, Number(typed)), {
    failure: (error) => bindingFailure(error, t, failure),
    success: (_, typed) => t(...moved(typed)),
    report: notify,
    reloads: [agentsKey, overviewKey],
    done: onClose,
  });

  return (
    <ActionDialog
      title={t(...title)}
      description={
        direction === 'addFundsToAgent'
          ? t(
              `Agent: ${username} · your available: ${formatUsd(own)}`,
              `Agent：${username} · 你的可用余额 ${formatUsd(own)}`,
            )
          : t(
              `Agent available: US$${formatAmount(available)} · frozen: US$${formatAmount(locked)}`,
              `Agent 可用 US$${formatAmount(available)} · 冻结 US$${formatAmount(locked)}`,
            )
      }
      action={t(...action)}
      busy={busy}
      onSubmit={() => amount && run(amount)}
      onCancel={onClose}
    >
      <FieldLabel>
        {t(...field)}
        <MoneyInput
          max={direction === 'addFundsToAgent' ? own : available}
          placeholder={t('Amount', '金额')}
          value={amount}
          onChange={setAmount}
        />
        {direction === 'addFundsToAgent' && (
          <span className="font-normal text-kv-muted">
            {t(
              'Agent wallets are separate; add funds before the agent spends.',
              'Agent 钱包是独立的，需要先转入余额才能使用。',
            )}
          </span>
        )}
      </FieldLabel>
    </ActionDialog>
  );
}
