/*
 * Shows one goal as a list item with its progress, facts, outlook, milestones and actions. The
 * texts come from goalFacts and goalOutlook, while EntryActions gets the offers that fit the
 * status together with the wording in goalSource.actions. A click therefore goes through the
 * changes that the panel passes down, and the card itself keeps no state.
 */
import { useChatText } from '../../chat/view/openChat';
import { recordsIn } from '../../core/records';
import { Card } from '../../core/ui/controls/Card';
import { PercentBar } from '../../core/ui/controls/PercentBar';
import { EntryActions } from '../reported/ReportedParts';
import type { ListChanges } from '../reported/reportedList';
import {
  type Goal,
  type GoalAction,
  goalFacts,
  goalOutlook,
  goalSource,
  isInProgress,
  type Milestone,
} from './goals';

/**
 * The changes belong to the whole list, so the cards of a panel share them.
 */
interface GoalCardProps {
  goal: Goal;
  changes: ListChanges<Goal, GoalAction>;
}

/** A goal: how far it is, what comes next, and what its owner can do about it. */
export function GoalCard({ goal, changes }: GoalCardProps) {
  const t = useChatText();
  // A goal without a percentage is drawn at 0%, in the number and in the bar alike.
  const { title, percent = 0, nextStep, status } = goal;
  // An empty string when there is no next check-in, open task or blocker, and then the paragraph
  // is left out.
  const outlook = goalOutlook(goal, t);
  // The milestones come from the report unchecked, and recordsIn leaves out what is no record.
  const milestones = recordsIn<Milestone>(goal.milestones);
  // Only a goal in progress gets offers. That status is either active or paused, so whatever isn't
  // active can be offered "Resume". A finished goal gets an empty list and stays as a plain
  // record.
  return (
    <Card as="li" className="flex flex-col items-start gap-3 sm:p-5">
      <div className="w-full">
        <div className="flex items-baseline justify-between gap-4">
          <h5 className="min-w-0 text-[15px] font-medium break-words">{title}</h5>
          <span className="tabular-nums">{percent}%</span>
        </div>
        <p className="mt-0.5 mb-3 break-words text-kv-muted">{goalFacts(goal, t)}</p>
        <PercentBar percent={percent} label={title} fill="bg-kv-accent" className="h-1.5" />
      </div>
      {nextStep && (
        <p className="w-full break-words">
          {t('Next: ', '下一步：')}
          {nextStep}
        </p>
      )}
      {outlook && <p className="w-full break-words text-kv-muted">{outlook}</p>}
      {milestones.length > 0 && (
        <ul className="flex w-full flex-col gap-1">
          {milestones.map((milestone, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: milestones have nothing else of their own
            <MilestoneLine key={index} milestone={milestone} />
          ))}
        </ul>
      )}
      <EntryActions
        entry={goal}
        actions={goalSource.actions}
        offers={
          isInProgress(goal)
            ? [
                status === 'active' ? ['pause', ['Pause', '暂停']] : ['resume', ['Resume', '恢复']],
                ['complete', ['Mark achieved', '标为完成']],
                ['drop', ['Drop', '放弃']],
              ]
            : []
        }
        changes={changes}
      />
    </Card>
  );
}

function MilestoneLine({ milestone: { title, status, due } }: { milestone: Milestone }) {
  const isDone = status === 'done';
  // Any status besides "done" and "doing", a missing one included, counts as not begun and gets
  // the empty circle.
  const mark = isDone ? '✓' : status === 'doing' ? '◐' : '○';
  return (
    <li className="flex gap-2 text-kv-body">
      <span className="w-4 shrink-0 text-center">{mark}</span>
      <span className="min-w-0 break-words">
        {isDone ? <s className="text-kv-muted">{title}</s> : title}
        {due && ` · ${due}`}
      </span>
    </li>
  );
}
