import type { ReactNode } from 'react';
import { Button, type ButtonVariant } from '../../core/ui/Button';
import { useAction } from '../../core/ui/useAction';
import { tell } from './browserDialogs';
import type { Id, Selection } from './useSelection';

export interface BatchAction {
  label: string;
  variant?: ButtonVariant;
  /** Asks what there is to ask and sends the request; gives nothing when the operator changed their mind. */
  run: (ids: Id[]) => Promise<{ message?: string }> | false | undefined;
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
  report?: (text: string) => void;
  /** Further controls, before the buttons. */
  children?: ReactNode;
}

/**
 * What can be done with the ticked rows, also those of other pages. It keeps to the window's lower edge, so that no row
 * moves when it comes.
 */
export function SelectionBar({ selection, unit, actions, done, report = tell, children }: SelectionBarProps) {
  const { run, busy } = useAction(async (action: BatchAction) => action.run(selection.ids), {
    failure: (error, { failure }) => (typeof failure === 'string' ? failure : failure(error)),
    report,
    done: (answer) => {
      if (!answer) return;
      if (answer.message) report(answer.message);
      selection.clear();
      done();
    },
  });
  if (selection.ids.length === 0) return null;
  return (
    <section
      aria-label="批量操作"
      className="sticky bottom-3 z-10 flex flex-wrap items-center gap-2 rounded-2xl border border-kv-line bg-white px-4 py-2.5 text-[13px] shadow-kv-float"
    >
      <span className="mr-1 font-medium">
        已选 {selection.ids.length} {unit}
      </span>
      {children}
      {actions.map((action) => (
        <Button
          key={action.label}
          variant={action.variant ?? 'outline'}
          size="sm"
          disabled={busy}
          onClick={() => run(action)}
        >
          {action.label}
        </Button>
      ))}
    </section>
  );
}
