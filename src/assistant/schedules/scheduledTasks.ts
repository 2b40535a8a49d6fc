import { channelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord } from '../../core/records';
import { type Language, textIn } from '../../core/session/texts';
import { type DateValue, readDate } from '../../core/ui/texts/dates';
import { entriesIn, type ReportedEntry, type ReportedSource } from '../reported/reportedList';

/** When a task runs: once `at` a time, "every" so many milliseconds, or by a "cron" expression. */
export interface Schedule {
  kind: string;
  at?: DateValue;
  everyMs?: number;
  expr?: string;
  /** The time zone of the expression. */
  tz?: string;
}

/** A reminder or a recurring job that the assistant has set up. */
export interface ScheduledTask extends ReportedEntry {
  name: string;
  /** What it does or says. */
  text?: string;
  /** False: it is paused. */
  enabled: boolean;
  schedule?: Schedule | null;
  nextRunAt?: DateValue;
  deleteAfterRun?: boolean;
  /** When it runs, the assistant may read web pages with scripts of its own, without asking. */
  unattendedRead?: boolean;
}

export interface ScheduledTaskList {
  /** Missing: the computer has never told of its tasks. */
  reportedAt?: DateValue;
  jobs: readonly ScheduledTask[];
}

export type TaskAction = 'pause' | 'resume' | 'delete' | 'allow' | 'disallow';

const addressOf = (teamId: string) => path`/personal-ai/${teamId}/schedules`;

const readTasks = (data: unknown): ScheduledTaskList | undefined =>
  isRecord(data) ? { ...data, jobs: entriesIn(data.jobs) } : undefined;

export const taskSource: ReportedSource<ScheduledTaskList, ScheduledTask, TaskAction> = {
  record: channelRecord(
    'schedules',
    async (teamId, signal) => readTasks((await apiClient.get(addressOf(teamId), { signal })).data),
    { onShow: true },
  ),
  read: readTasks,
  send: (teamId, id, action) => apiClient.act(addressOf(teamId) + path`/${id}/${action}`),
  actions: {
    pause: {
      doing: ['Pausing…', '正在暂停…'],
      failure: ['Could not pause this task. Please retry.', '没能暂停这个任务，请重试。'],
    },
    resume: {
      doing: ['Resuming…', '正在恢复…'],
      failure: ['Could not resume this task. Please retry.', '没能恢复这个任务，请重试。'],
    },
    delete: {
      doing: ['Deleting…', '正在删除…'],
      failure: ['Could not delete this task. Please retry.', '没能删除这个任务，请重试。'],
      question: ({ name }) => [
        `Delete "${name}"? This cannot be undone.`,
        `删除「${name}」？删除后不能恢复。`,
      ],
    },
    allow: {
      doing: ['Allowing…', '正在开启…'],
      failure: [
        'Could not allow web page reading for this task. Please retry.',
        '没能开启网页读取这个任务，请重试。',
      ],
    },
    disallow: {
      doing: ['Turning off…', '正在关闭…'],
      failure: [
        'Could not turn off web page reading for this task. Please retry.',
        '没能关闭网页读取这个任务，请重试。',
      ],
    },
  },
};

const minute = { minutes: 1, english: 'minute', chinese: '分钟' };
const longerUnits = [
  { minutes: 1440, english: 'day', chinese: '天' },
  { minutes: 60, english: 'hour', chinese: '小时' },
];

function rhythmText(everyMs: number, language: Language) {
  const minutes = Math.max(1, Math.round(everyMs / 60_000));
  const unit = longerUnits.find((one) => minutes % one.minutes === 0) ?? minute;
  const count = minutes / unit.minutes;
  return textIn(language)(
    count === 1 ? `Every ${unit.english}` : `Every ${count} ${unit.english}s`,
    `每 ${count} ${unit.chinese}`,
  );
}

const startStyle = { month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' } as const;

/** When a task runs, in words. */
export function describeSchedule(schedule: Schedule | null | undefined, language: Language) {
  const t = textIn(language);
  const { kind, at, everyMs = 0, expr = '', tz } = schedule ?? {};
  const start = readDate(at)?.toLocaleString(t('en-GB', 'zh-CN'), startStyle) ?? '';
  if (kind === 'at') return t('Once: ', '一次：') + start;
  if (kind === 'every') return rhythmText(everyMs, language);
  if (kind === 'cron') return t('Schedule: ', '按计划：') + expr + (tz ? ` (${tz})` : '');
  return t('Other trigger', '其他触发方式');
}
