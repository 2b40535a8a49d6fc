/*
 * Draws the goals that are being worked on as strips above the text box, each with a stop button.
 * It holds no state: the caller passes the goals, the id of the stop being sent and the error, and
 * gets the goal back through onStop. Whether a goal counts as stopping comes from both that id and
 * the pending action in the reported goal.
 */
import { Target } from 'lucide-react';
import { Strip } from '../../chat/view/composer/Strip';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { activeGoals, type Goal, goalSource } from './goals';

interface ActiveGoalStripProps {
  /**
   * May hold goals of other kinds too, since activeGoals filters them here.
   */
  goals: readonly Goal[];
  /** The goal whose stop is on its way to the server. */
  busyGoalId: string | undefined;
  error: string | undefined;
  onStop: (goal: Goal) => void;
}

/** A line for each goal in progress, with a way to stop it. */
export function ActiveGoalStrip({ goals, busyGoalId, error, onStop }: ActiveGoalStripProps) {
  const t = useChatText();
  const active = activeGoals(goals);
  // Without an active goal the whole section goes, the error notice included.
  if (!active.length) return null;
  return (
    <section aria-label={t('Goals', '目标')}>
      {drawEach(active, (goal) => {
        // The id covers the time until the server answers; after that, the pending action in the
        // goal keeps the strip in this state. A pending pause reads as stopping too.
        const isStopping = goal.id === busyGoalId || goal.pending === 'drop' || goal.pending === 'pause';
        // One stop at a time: while goal A is being sent, B still reads "Stop" but doesn't react.
        // A button with aria-disabled still gets clicks, so the handler has to test this itself.
        const isBlocked = isStopping || !!busyGoalId;
        return (
          <Strip
            key={goal.id}
            icon={
              <span className="flex items-center gap-2.5">
                <span
                  className={mergeClasses(
                    'size-2 rounded-full',
                    isStopping ? 'bg-kv-faint' : 'animate-pulse bg-kv-accent',
                  )}
                />
                <Target className="size-4 text-kv-muted" />
              </span>
            }
            actions={
              // It keeps the keyboard until the goal is gone.
              <Button
                variant="outline"
                size="sm"
                aria-disabled={isBlocked}
                onClick={() => !isBlocked && onStop(goal)}
              >
                {isStopping ? t('Stopping…', '停止中…') : t('Stop', '停止')}
              </Button>
            }
          >
            {t('Goal in progress: ', '目标进行中：')}
            {goal.title}
            {!isStopping && goal.failed?.action === 'drop' && (
              <p role="alert" className="text-kv-err">
                {t(...goalSource.actions.drop.failure)}
              </p>
            )}
          </Strip>
        );
      })}
      {error && <Notice className="mb-2">{error}</Notice>}
    </section>
  );
}
