import { useState } from 'react';
import { isAnswerLost } from '../../core/api/errors';
import { useFreshTries, useIsGrowing } from '../../core/api/lostAnswers';
import { useText } from '../../core/session/language';
import { FieldLabel } from '../../core/ui/fields';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { MoneyInput } from '../../core/ui/MoneyInput';
import { Notice } from '../../core/ui/Notice';
import { unclearAmount } from '../../core/ui/plainAmount';
import { notify } from '../../core/ui/toasts';
import { useAction } from '../../core/ui/useAction';
import { formatAmount } from '../../wallet/money';
import { ActionDialog } from './ActionDialog';
import {
  type BoundAgent,
  failureText,
  loadBoundAgents,
  useBalanceOverview,
  useBoundAgents,
} from './boundAgents';
import { type Direction, transfer, transfers, walletMovesKey } from './transfers';

interface TransferDialogProps {
  direction: Direction;
  agent: BoundAgent;
  onClose: () => void;
}

/** Moves dollars between the person's wallet and that of an agent. */
export function TransferDialog({ direction, agent: selected, onClose }: TransferDialogProps) {
  const t = useText();
  const agents = useBoundAgents();
  const overview = useBalanceOverview();
  const [amount, setAmount] = useState('');
  const [isUnclear, setUnclear] = useState(false);
  const { title, field, action, failure, moved } = transfers[direction];
  const agent = agents.data?.find(({ id }) => id === selected.id) ?? selected;
  const { username = '', available, locked } = agent;
  const own = overview.data?.human?.available;

  const { run, busy: isRunning } = useAction(
    async (typed: string) => {
      setUnclear(false);
      await transfer(direction, agent, Number(typed));
      notify(t(...moved(typed)));
    },
    {
      failure(error) {
        setUnclear(isAnswerLost(error));
        return failureText(error, t, failure);
      },
      report: notify,
      done: onClose,
    },
  );
  useFreshTries(walletMovesKey);
  // A former visit may have left a transfer on its way.
  const isSending = useIsGrowing(walletMovesKey);
  // Nobody tries again before the balances have told what became of the first try.
  const isInTheDark = isUnclear && (agents.isError || overview.isError);

  return (
    <ActionDialog
      title={t(...title)}
      description={
        direction === 'addFundsToAgent'
          ? t(
              `Agent: ${username} · your available: US$${formatAmount(own)}`,
              `Agent：${username} · 你的可用余额 US$${formatAmount(own)}`,
            )
          : t(
              `Agent available: US$${formatAmount(available)} · frozen: US$${formatAmount(locked)}`,
              `Agent 可用 US$${formatAmount(available)} · 冻结 US$${formatAmount(locked)}`,
            )
      }
      action={t(...action)}
      busy={isRunning || isSending}
      blocked={isInTheDark}
      onSubmit={() => (Number.isNaN(Number(amount)) ? notify(t(...unclearAmount)) : amount && run(amount))}
      onCancel={onClose}
    >
      <FieldLabel>
        {t(...field)}
        <MoneyInput
          max={(direction === 'addFundsToAgent' ? own : available) ?? 0}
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
      {isInTheDark ? (
        <LoadFailure onRetry={loadBoundAgents}>
          {t(
            'The dollars may have moved all the same, but the balances can’t be read. Load them before you try again.',
            '美元可能已经转出，但暂时无法读取余额。请先重新加载余额，再决定是否重试。',
          )}
        </LoadFailure>
      ) : (
        isUnclear && (
          <Notice tone="warning">
            {t(
              'The dollars may have moved all the same. Look at the balance above before you try again.',
              '美元可能已经转出。再次尝试前，请先核对上方的余额。',
            )}
          </Notice>
        )
      )}
    </ActionDialog>
  );
}
