import type { ReactNode } from 'react';
import { lookAgain } from '../../core/api/queries';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { useAction } from '../../core/ui/controls/useAction';
import type { Report } from '../../core/ui/controls/useReport';
import { ask as confirm, tell } from '../../core/ui/dialogs/browserDialogs';
import { type Prompt, withTyped } from '../../core/ui/dialogs/withTyped';
import { BottomBar } from './BottomBar';
import type { Id, Selection } from './useSelection';

export interface BatchAction {
  label: string;
  variant?: ButtonVariant;
  /** What has to be chosen first. */
  lack?: () => string | false;
  /** Asks the operator for a text first. */
  prompt?: Prompt;
  question?: (ids: Id[]) => string;
  send: (ids: Id[], typed: string | null) => Promise<{ message?: string }>;
  failure: string | ((error: unknown) => string);
}

interface SelectionBarProps {
  selection: Selection;
  /** What is counted: "个用户". */
  unit: string;
  actions: BatchAction[];
  /** Follows every batch that succeeded. */
  done: () => void;
  /** How outcomes are told; the server's message is that of a success. */
  report?: Report;
  /** Further controls, before the buttons. */
  children?: ReactNode;
}

/** What can be done with the ticked rows, also those of other pages. */
export function SelectionBar({ selection, unit, actions, done, report = tell, children }: SelectionBarProps) {
  const { ids, hidden } = selection;
  async function decide({ send }: BatchAction, typed: string | null) {
    await selection.expectShown();
    return send(ids, typed);
  }
  /** Those that a search or another page hides are named. */
  function ask({ question }: BatchAction) {
    if (!question || hidden.length === 0) return question?.(ids);
    return `${question(ids)}\n\n其中 ${hidden.length} 个不在当前页面上：${hidden.join('、')}`;
  }
  const { run, busy } = useAction(decide, {
    ask,
    confirm,
    failure: (error, { failure }) => (typeof failure === 'string' ? failure : failure(error)),
    report,
    success: ({ message }) => message ?? '',
    // The reason may lie in the rows. After a success `done` loads the page that is to be seen then.
    failed: () => void lookAgain([selection.list]),
    done: () => {
      selection.clear();
      done();
    },
  });

  function start(action: BatchAction) {
    if (busy) return;
    const lack = action.lack?.();
    if (lack) return tell(lack);
    const send = (typed: string | null) => run(action, typed);
    void (action.prompt ? withTyped(action.prompt, send) : send(null));
  }

  if (ids.length === 0) return null;
  return (
    <BottomBar aria-label="批量操作">
      <span className="mr-1 font-medium">
        已选 {ids.length} {unit}
      </span>
      {children}
      {actions.map((action) => (
        <Button
          key={action.label}
          variant={action.variant ?? 'outline'}
          size="sm"
          aria-disabled={busy}
          onClick={() => start(action)}
        >
          {action.label}
        </Button>
      ))}
    </BottomBar>
  );
}
