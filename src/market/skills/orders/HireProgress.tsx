/*
 * Draws the steps of an order as a horizontal list, with those up to the current one highlighted.
 * The position comes from progressOf and is compared with each step's index in progressSteps, so
 * the order of that array is the order of progress.
 */
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { progressOf } from './orderRules';
import type { SkillHireRequest } from './records';
import { progressSteps } from './vocabulary';

/** How far an order has come; nothing for one that took another way. */
export function HireProgress({ order }: { order: SkillHireRequest }) {
  const current = progressOf(order);
  // A negative position means the order has no place among the steps; 0 is a valid one, the first.
  if (current < 0) return null;
  return (
    <ol aria-label="Progress" className="flex">
      {progressSteps.map(({ status, icon, text }, place) => {
        // With current at 2, places 0, 1 and 2 count as reached, and only place 2 is marked as the
        // current step.
        const isReached = place <= current;
        // Every step but the first draws the line to its left neighbour. The 20px is half of the
        // 40px circle, so the line runs from edge to edge, and it takes the colour of the step it
        // leads to.
        return (
          <li
            key={status}
            aria-current={place === current ? 'step' : undefined}
            className="relative flex min-w-0 flex-1 flex-col items-center gap-2 text-center text-xs"
          >
            {place > 0 && (
              <span
                aria-hidden="true"
                className={mergeClasses(
                  'absolute top-5 right-[calc(50%+20px)] h-0.5 w-[calc(100%-40px)]',
                  isReached ? 'bg-kv-ink' : 'bg-kv-line',
                )}
              />
            )}
            <span
              aria-hidden="true"
              className={mergeClasses(
                'relative grid size-10 place-items-center rounded-full border-2 bg-white text-lg',
                isReached ? 'border-kv-ink' : 'border-kv-line [&>span]:opacity-40 [&>span]:grayscale',
              )}
            >
              <span>{icon}</span>
            </span>
            <span className={isReached ? 'font-medium' : 'text-kv-muted'}>{text}</span>
          </li>
        );
      })}
    </ol>
  );
}
