/*
 * Shows the scheduled tasks last reported by the assistant's computer and lets the owner pause,
 * resume, delete or permit them. A single report hook serves the whole panel: its list feeds the
 * cards, and its change function and the action under way go down to them. A card changes nothing
 * itself; it asks for an action and is drawn again from the list that comes back.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatMoment } from '../../core/ui/texts/dates';
import { useNow } from '../../core/ui/texts/useNow';
import { EntryActions, OldReportNote, ReportFrame } from '../reported/ReportedParts';
import { isBlocked, isReportOld, type ListChanges, reportPeriod } from '../reported/reportedList';
import { useReportedList } from '../reported/useReportedList';
import {
  describeSchedule,
  type ScheduledTask,
  type ScheduledTaskList,
  type TaskAction,
  taskSource,
} from './scheduledTasks';

/**
 * Three minutes, or 180,000 ms. A report exactly that old still counts as current.
 */
const REPORT_STALE_MS = 3 * 60_000;

/** The reminders and jobs that the assistant keeps, as its computer last told of them. */
export function ScheduledTasksPanel() {
  const t = useChatText();
  // Called once for the panel and not per card, so an action being sent for one task blocks the
  // buttons of the others too.
  const report = useReportedList(taskSource, {
    failure: t('Could not send this. Please retry.', '没能提交，请重试。'),
    // Before the first read there is no list, which gives the slow period of 30 seconds. One
    // pending task is enough to shorten it to 5 seconds, so its outcome shows soon.
    every: (list) => reportPeriod(list?.jobs ?? []),
    whileHidden: true,
  });
  const { list } = report;
  return (
    <ReportFrame
      report={report}
      lost={t('Could not load scheduled tasks. Please retry.', '没能读取定时任务，请重试。')}
    >
      {list && <ReportNote list={list} />}
      {!!list?.jobs.length && (
        <ul className="flex flex-col gap-3">
          {drawEach(list.jobs, (task) => (
            <TaskCard key={task.id} task={task} changes={report} />
          ))}
        </ul>
      )}
    </ReportFrame>
  );
}

/** How far the list can be trusted, and what an empty one means. */
function ReportNote({ list: { reportedAt, jobs } }: { list: ScheduledTaskList }) {
  const t = useChatText();
  // Ticks by itself, so the note about an old report can appear even if no new list arrives.
  const now = useNow(10_000);
  // Must come first: a missing date would otherwise count as 1970 and look outdated, and the empty
  // list would claim that there are no tasks when none have been reported yet.
  if (!reportedAt) {
    return (
      <p className="text-kv-muted">
        {t(
          'Waiting for your AI computer to report its scheduled tasks.',
          '正在等待你的 AI 电脑同步定时任务。',
        )}
      </p>
    );
  }
  // Both notes can show together: an old report may also be an empty one.
  return (
    <>
      {isReportOld(reportedAt, REPORT_STALE_MS, now) && <OldReportNote />}
      {jobs.length === 0 && (
        <p className="text-kv-muted">
          {t(
            'No scheduled tasks. Ask your AI in the chat, e.g. "remind me at 4 pm to buy milk".',
            '还没有定时任务。可以在对话里直接跟 AI 说，例如「下午4点提醒我买牛奶」。',
          )}
        </p>
      )}
    </>
  );
}

interface TaskCardProps {
  task: ScheduledTask;
  changes: ListChanges<ScheduledTask, TaskAction>;
}

/**
 * The reading permission is hidden only for kind at; a task without a schedule still gets it.
 * Delete has to stay the last offer because EntryActions styles the last button as the quiet one,
 * and Pause and Resume share the first place so that focus survives the switch.
 */
function TaskCard({ task, changes }: TaskCardProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  const { name, text, enabled, schedule, nextRunAt, deleteAfterRun } = task;
  // A paused task gives false here, so no next run is shown even if the report still holds a time.
  const next = enabled && formatMoment(nextRunAt, language);
  return (
    <Card as="li" className="flex flex-col items-start gap-3 sm:p-5">
      <div className="w-full break-words">
        <h5 className="text-[15px] font-medium">{name}</h5>
        <p className="mt-0.5 text-kv-muted">
          {describeSchedule(schedule, language)}
          {deleteAfterRun && t(' · removed after it runs', ' · 执行后自动删除')}
        </p>
        {text && <p className="mt-2 whitespace-pre-line text-kv-muted">{text}</p>}
      </div>
      <p>
        {enabled ? t('Active', '进行中') : t('Paused', '已暂停')}
        {next && ` · ${t('next', '下次')} ${next}`}
      </p>
      {schedule?.kind !== 'at' && <ReadingPermission task={task} changes={changes} />}
      <EntryActions
        entry={task}
        actions={taskSource.actions}
        offers={[
          enabled ? ['pause', ['Pause', '暂停']] : ['resume', ['Resume', '恢复']],
          ['delete', ['Delete', '删除']],
        ]}
        changes={changes}
      />
    </Card>
  );
}

/** Whether the task may read web pages by itself. */
function ReadingPermission({ task, changes: { sent, change } }: TaskCardProps) {
  const t = useChatText();
  // Only a literal true ticks the box. A missing value leaves it empty, and a click then asks for
  // allow.
  const isAllowed = task.unattendedRead === true;
  // True while any action is being sent or this task has one pending. The attribute aria-disabled
  // keeps the box focusable but doesn't stop clicks, so the handler has to check this as well. The
  // tick follows the reported list, not the click, and moves only when the task itself has
  // changed.
  const isWaiting = isBlocked(task, sent);
  return (
    <label className={mergeClasses('flex items-start gap-2.5', isWaiting && 'cursor-not-allowed opacity-60')}>
      <input
        type="checkbox"
        checked={isAllowed}
        aria-disabled={isWaiting}
        onChange={() => !isWaiting && change(task, isAllowed ? 'disallow' : 'allow')}
        className="mt-0.5"
      />
      {t(
        'Allow unattended web page reading: when it runs on schedule, your AI may run page scripts to read data without asking. Clicks, purchases and sending still ask you.',
        '允许无人值守读取网页：定时运行时，AI 可以不问你直接运行页面脚本读取数据。点击、购买、发送等仍会先问你。',
      )}
    </label>
  );
}
