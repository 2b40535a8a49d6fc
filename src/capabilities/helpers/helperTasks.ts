import { isRecord, recordsIn } from '../../core/records';
import { type Language, type Text, type TextPair, textIn } from '../../core/session/texts';
import { type DateValue, formatMoment, readDate } from '../../core/ui/texts/dates';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/** A piece of work that the assistant handed to a helper. */
export interface HelperTask {
  taskId: string;
  name: string;
  /** The helper's own name. */
  displayName?: string;
  role: string;
  status: string;
  progress?: string;
  createdAt?: DateValue;
  startedAt?: DateValue;
  endedAt?: DateValue;
  etaMinutes?: number;
  usage?: Partial<Record<TokenKind, unknown>> | null;
  resultSummary?: string;
  review?: { verdict: string; note?: string } | null;
  errorCode?: string;
  brief?: { goal?: string; criteria?: string; constraints?: string } | null;
  redoCount?: number;
  /** The AI computer hasn't received the request to stop yet. */
  pending?: boolean;
  /** The last request to stop came to nothing. */
  failed?: boolean;
}

export interface HelperReport {
  /** When the AI computer last told of its tasks. */
  reportedAt?: DateValue;
  tasks: HelperTask[];
}

/** The report as the server sends it; nothing when it is none. */
export function readHelperReport(raw: unknown): HelperReport | undefined {
  return isRecord(raw) ? { ...raw, tasks: recordsIn(raw.tasks) } : undefined;
}

interface StatusGroup {
  key: string;
  statuses: readonly string[];
  label: TextPair;
}

export const HELPER_STATUS_GROUPS: readonly StatusGroup[] = [
  { key: 'running', statuses: ['running'], label: ['Working', '正在做'] },
  { key: 'queued', statuses: ['queued'], label: ['Queued', '排队中'] },
  { key: 'complete', statuses: ['done', 'delivered'], label: ['Completed', '已完成'] },
  {
    key: 'failed',
    statuses: ['failed', 'stopped', 'timed_out'],
    label: ['Failed / stopped', '失败 / 已停止'],
  },
];

/** The task isn't over, so it can be stopped. */
export const isUnderWay = ({ status }: HelperTask) => status === 'running' || status === 'queued';

/** The next report will tell something new. */
export const isMoving = ({ tasks }: HelperReport) => tasks.some((task) => isUnderWay(task) || task.pending);

const tokenKinds = ['inputTokens', 'outputTokens', 'cacheReadTokens'] as const;
type TokenKind = (typeof tokenKinds)[number];

/** How many tokens of each kind a task has used. Whatever is no count is none. */
export const tokenCounts = ({ usage }: HelperTask) =>
  tokenKinds.map((kind) => {
    const count = usage?.[kind];
    return Number.isSafeInteger(count) ? Math.max(0, count as number) : 0;
  });

const sum = (counts: number[]) => counts.reduce((total, count) => total + count, 0);

export const helperTaskTokens = (task: HelperTask) => sum(tokenCounts(task));
export const helperReportTokens = ({ tasks }: HelperReport) => sum(tasks.map(helperTaskTokens));

const roles: Labels = {
  research: ['Research', '查资料'],
  write: ['Writing', '写文档'],
  plan: ['Planning', '做安排'],
};

const statuses: Labels = {
  queued: ['Queued', '排队中'],
  running: ['Working', '正在做'],
  done: ['Awaiting review', '待主 AI 验收'],
  delivered: ['Delivered', '已告知主人'],
  failed: ['Failed', '失败'],
  stopped: ['Stopped', '已停止'],
  timed_out: ['Timed out', '超时'],
};

const verdicts: Labels = {
  pass: ['Pass', '通过'],
  redo: ['Redo', '退回重做'],
  fail: ['Fail', '未通过'],
};

/** A word that the table doesn't know stands for itself. */
const wordFor = (labels: Labels, value: string, t: Text) => t(...labelOf(labels, value, [value, value]).text);

const isAccepted = ({ status, review }: HelperTask) => status === 'done' && review?.verdict === 'pass';

/** Who does the task, what kind of work it is, and how far it is. */
export function helperLine(task: HelperTask, t: Text) {
  const role = labelOf(roles, task.role, ['Other', '其他']);
  const status = isAccepted(task)
    ? t('Reviewed, awaiting delivery', '已验收，待送达')
    : wordFor(statuses, task.status, t);
  return [task.displayName, t(...role.text), status].filter(Boolean).join(' · ');
}

/** What the assistant said of the result. */
export const reviewText = ({ verdict, note }: NonNullable<HelperTask['review']>, t: Text) =>
  [t('Review: ', '验收：') + wordFor(verdicts, verdict, t), note].filter(Boolean).join(' · ');

export const notReported = (t: Text) => t('Not reported', '暂无记录');

export const helperTime = (value: DateValue, language: Language) =>
  formatMoment(value, language) || notReported(textIn(language));

/** When a task that goes on should be finished, as far as anybody said. */
export function estimatedFinish({ startedAt, etaMinutes, endedAt }: HelperTask) {
  const start = readDate(startedAt);
  return start && etaMinutes && !endedAt ? new Date(start.getTime() + etaMinutes * 60_000) : undefined;
}

export function elapsedText({ startedAt, createdAt, endedAt }: HelperTask, t: Text, now: number) {
  const start = readDate(startedAt) ?? readDate(createdAt);
  if (!start) return notReported(t);
  const end = readDate(endedAt)?.getTime() ?? now;
  const minutes = Math.max(0, Math.floor((end - start.getTime()) / 60_000));
  return t(`${minutes} min`, `${minutes} 分钟`);
}
