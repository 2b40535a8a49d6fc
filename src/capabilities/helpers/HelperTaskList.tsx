/*
 * Draws the reported tasks under the headings of HELPER_STATUS_GROUPS, in the order of that table
 * and, within a group, in the order of the report. The language and the stop props pass through to
 * the cards unchanged, so nothing is kept here.
 */
import { textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { HelperTaskCard, type HelperTaskCardProps } from './HelperTaskCard';
import { HELPER_STATUS_GROUPS, type HelperTask } from './helperTasks';

interface HelperTaskListProps extends Omit<HelperTaskCardProps, 'task'> {
  tasks: HelperTask[];
}

/** The reported tasks, by how far they are. */
export function HelperTaskList({ tasks, language, ...stopping }: HelperTaskListProps) {
  const t = textIn(language);
  return (
    <>
      {tasks.length === 0 && (
        <p>
          {t(
            'No helper tasks yet. Ask your AI to research, write or plan something for you.',
            '还没有小弟任务。可以让 AI 帮你查资料、写文档或做安排。',
          )}
        </p>
      )}
      {drawEach(HELPER_STATUS_GROUPS, ({ key, statuses, label }) => {
        // A status has to stand in one of the groups for its task to get a card. A group without
        // members still shows its heading, with (0) and no list.
        const members = tasks.filter(({ status }) => statuses.includes(status));
        return (
          <div key={key} className="flex flex-col gap-3">
            <h4 className="font-semibold">
              {t(...label)} <span className="font-normal text-kv-muted">({members.length})</span>
            </h4>
            {members.length > 0 && (
              <ul className="flex flex-col gap-3">
                {drawEach(members, (task) => (
                  <HelperTaskCard key={task.taskId} task={task} language={language} {...stopping} />
                ))}
              </ul>
            )}
          </div>
        );
      })}
    </>
  );
}
