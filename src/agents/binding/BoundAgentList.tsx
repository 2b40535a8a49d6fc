/*
 * Lists the bound agents with their balances and the actions for each. Transfers are only passed
 * up through `onTransfer`, while unbinding runs here and then reloads the agents and the overview.
 * All rows share one `useAction`, so its `pending` tells each row both whether some agent is being
 * unbound and whether it is its own.
 */
import { Bot } from 'lucide-react';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../../wallet/money';
import {
  agentsKey,
  type BoundAgent,
  bindingFailure,
  notifyModes,
  overviewKey,
  unbindAgent,
} from './boundAgents';
import type { Direction } from './transfers';

interface BoundAgentListProps {
  /**
   * An empty array gives an empty list without a word, so a message for that case is up to the
   * caller.
   */
  agents: BoundAgent[];
  /**
   * Gets the direction and the whole agent; no money is moved from here.
   */
  onTransfer: (direction: Direction, agent: BoundAgent) => void;
}

/** The agents of a person, with what can be done about each. */
export function BoundAgentList({ agents, onTransfer }: BoundAgentListProps) {
  const t = useText();
  // One action for the whole list: while one agent is being unbound, the unbind buttons of the
  // others are disabled as well.
  const { run, pending } = useAction(unbindAgent, {
    ask: () => t('Unbind this agent?', '确定解除绑定吗？'),
    // The failure, the question and the success text all go through `t`, so they follow the
    // language of the person.
    failure: (error) => bindingFailure(error, t, ['Unbind failed', '解除绑定失败']),
    success: t('Unbound.', '已解除绑定。'),
    report: notify,
    reloads: [agentsKey, overviewKey],
  });
  return (
    <ul className="divide-y divide-kv-hair">
      {drawEach(agents, (agent) => {
        // Without a label for the mode the badge is left out.
        const mode = labelOf(notifyModes, agent.notifyMode, 'itself');
        // `pending` holds the arguments of the running call, the agent first. While agent 6 is
        // leaving, its row shows the spinner and the row of agent 7 is merely disabled. With
        // nothing pending the comparison is false.
        const isLeaving = pending?.[0].id === agent.id;
        // Rows are keyed by `id`, which the spinner goes by, too. The line under the name prefers
        // `userId` and falls back to `id` only when that is null or undefined.
        return (
          <li
            key={agent.id}
            className="flex flex-wrap items-center gap-x-6 gap-y-4 py-5 first:pt-0 last:pb-0"
          >
            <div className="flex min-w-0 flex-1 basis-64 items-center gap-3">
              <span className="flex size-11 shrink-0 items-center justify-center rounded-2xl bg-kv-soft">
                <Bot aria-hidden="true" className="size-5" />
              </span>
              <div className="min-w-0">
                <h3 className="flex flex-wrap items-center gap-x-2.5 gap-y-1 wrap-anywhere">
                  {agent.username}
                  {mode && <Badge>{t(...mode.text)}</Badge>}
                </h3>
                <p className="text-[13px] wrap-anywhere text-kv-muted">
                  {agent.email} · {agent.userId ?? agent.id}
                </p>
              </div>
            </div>
            <p className="text-sm tabular-nums">
              <span className="text-kv-muted">{t('Available', '可用')}</span>{' '}
              <strong>US${formatAmount(agent.available)}</strong>
              <br />
              <span className="text-kv-muted">
                {t('Frozen', '冻结')} US${formatAmount(agent.locked)}
              </span>
            </p>
            <div className="flex flex-wrap gap-2">
              <Button size="sm" variant="secondary" onClick={() => onTransfer('addFundsToAgent', agent)}>
                {t('Add funds', '转入')}
              </Button>
              <Button size="sm" variant="secondary" onClick={() => onTransfer('moveFundsFromAgent', agent)}>
                {t('Move to wallet', '转出到钱包')}
              </Button>
              <Button
                size="sm"
                variant="danger-outline"
                loading={isLeaving}
                disabled={!!pending}
                // The list goes with the last agent.
                onClick={() => run(agent)}
              >
                {t('Unbind', '解除绑定')}
              </Button>
            </div>
          </li>
        );
      })}
    </ul>
  );
}
