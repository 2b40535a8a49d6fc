import { channelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord, recordsIn } from '../../core/records';
import type { Text } from '../../core/session/texts';
import type { DateValue } from '../../core/ui/texts/dates';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import { entriesIn, type ReportedEntry, type ReportedSource } from '../reported/reportedList';

export interface Milestone {
  title: string;
  /** "done", "doing", or anything else for later. */
  status?: string;
  due?: string;
}

/** Something that the assistant works towards for a long time. */
export interface Goal extends ReportedEntry {
  /** In its owner's words. */
  title: string;
  status?: string;
  priority?: string;
  deadline?: string;
  /** How often the assistant checks in; nothing or "none" when it simply works on it. */
  cadence?: string;
  percent?: number;
  nextStep?: string;
  nextCheckIn?: string;
  openTasks?: number;
  blockers?: number;
  milestones?: readonly Milestone[];
}

export interface GoalList {
  /** False or missing: the assistant doesn't know goals yet. */
  available?: boolean;
  /** Null: the computer has never told of its goals. */
  reportedAt?: DateValue;
  goals?: readonly Goal[];
}

export type GoalAction = 'pause' | 'resume' | 'complete' | 'drop';

const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/goals`;

const readGoals = (data: unknown): GoalList | undefined =>
  isRecord(data)
    ? { ...data, goals: Array.isArray(data.goals) ? entriesIn(data.goals) : undefined }
    : undefined;

export const goalSource: ReportedSource<GoalList, Goal, GoalAction> = {
  record: channelRecord(
    'goals',
    async (teamId, signal) => readGoals((await apiClient.get(addressOf(teamId), { signal })).data),
    { onShow: true },
  ),
  read: readGoals,
  send: (teamId, id, action) => apiClient.act(addressOf(teamId) + path`/${id}/action`, { action }),
  actions: {
    pause: {
      doing: ['Pausing…', '正在暂停…'],
      failure: ['Could not pause this goal. Please retry.', '没能暂停这个目标，请重试。'],
    },
    resume: {
      doing: ['Resuming…', '正在恢复…'],
      failure: ['Could not resume this goal. Please retry.', '没能恢复这个目标，请重试。'],
    },
    complete: {
      doing: ['Completing…', '正在完成…'],
      failure: ['Could not complete this goal. Please retry.', '没能完成这个目标，请重试。'],
      question: ({ title }) => [`Mark "${title}" as achieved?`, `把「${title}」标为已完成？`],
    },
    drop: {
      doing: ['Dropping…', '正在放弃…'],
      failure: ['Could not drop this goal. Please retry.', '没能放弃这个目标，请重试。'],
      question: ({ title }) => [
        `Drop "${title}"? Your AI stops working on it.`,
        `放弃「${title}」？AI 将不再推进它。`,
      ],
    },
  },
};

const hasRhythm = ({ cadence }: Goal) => !!cadence && cadence !== 'none';

/** Those that the assistant works on now. One with a rhythm rests between its check-ins. */
export const activeGoals = (list: unknown): Goal[] =>
  recordsIn<Goal>(list).filter(
    (goal) => typeof goal.id === 'string' && goal.status === 'active' && !hasRhythm(goal),
  );

/** How soon the chat reads the goals again. */
export function chatPeriod(list: GoalList | undefined, isWorking: boolean) {
  const active = activeGoals(list?.goals);
  if (isWorking || active.some(({ pending }) => pending)) return 4000;
  return active.length ? 15_000 : 60_000;
}

/** It may still be reached. */
export const isInProgress = ({ status }: Goal) => status === 'active' || status === 'paused';

/** It was reached, or given up. */
export const isFinished = ({ status }: Goal) => status === 'done' || status === 'dropped';

const statuses: Labels = {
  active: ['In progress', '进行中'],
  paused: ['Paused', '已暂停'],
  done: ['Achieved', '已完成'],
  dropped: ['Dropped', '已放弃'],
};

const priorities: Labels = {
  high: ['High priority', '高优先级'],
  low: ['Low priority', '低优先级'],
};

const rhythms: Labels = {
  daily: ['daily', '每天'],
  weekdays: ['weekdays', '工作日'],
  weekly: ['weekly', '每周'],
  custom: ['custom', '自定义'],
};

const joined = (parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' · ');

/** How a goal stands, how much it matters, when it is due and how often the assistant checks in. */
export function goalFacts(goal: Goal, t: Text) {
  const { status, priority, deadline, cadence } = goal;
  const word = (labels: Labels, value: unknown) => t(...(labelOf(labels, value)?.text ?? ['', '']));
  const rhythm = word(rhythms, cadence) || cadence;
  return joined([
    word(statuses, status),
    word(priorities, priority),
    deadline && `${t('due', '截止')} ${deadline}`,
    hasRhythm(goal) && `${t('check-in', '跟进')} ${rhythm}`,
  ]);
}

/** When the assistant checks in next, and what is left to do. */
export const goalOutlook = ({ nextCheckIn, openTasks = 0, blockers = 0 }: Goal, t: Text) =>
  joined([
    nextCheckIn && `${t('next check-in', '下次跟进')} ${nextCheckIn}`,
    openTasks > 0 && t(`${openTasks} open tasks`, `${openTasks} 个待办任务`),
    blockers > 0 && t(`${blockers} blocked`, `${blockers} 个阻碍`),
  ]);
