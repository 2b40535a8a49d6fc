/*
 * Describes a moderation event and holds the words, colours and choices by which the console
 * presents it. The tables of severities, flags and statuses serve twice: the cells look up single
 * values in them, and `eventFields` builds its filter options from them, so a new entry appears in
 * both places. `durations` is shared by the policy form and the suspension dialog. `policyLine`
 * and `failureOf` turn settings and errors into text.
 */
import { reason, statusOf } from '../../../core/api/errors';
import type { BadgeTone } from '../../../core/ui/controls/Card';
import type { ModerationSettings } from '../../kit/moderationSummary';

/** Something that the safety check has found in a message. */
export interface ModerationEvent {
  id: number;
  /** Who wrote it. */
  userId: number;
  username?: string;
  email?: string;
  teamId?: number | null;
  /**
   * Decides whether somebody counts as suspended; `banUntil` alone cannot, since it is empty for a
   * permanent ban too.
   */
  isBanned?: boolean;
  /** Nothing for somebody who is banned for ever. */
  banUntil?: string | null;
  userViolationTotal?: number;
  userViolation72h?: number;
  repeatFlag?: string | null;
  severity: string;
  categoryLabelZh?: string;
  detectionStage?: string;
  riskScore?: number;
  excerpt?: string;
  l2Reason?: string | null;
  reviewStatus: string;
  actionTaken?: string;
  createdAt?: string;
}

/**
 * How a value appears as a badge. The parts besides `label` are passed on as the badge's props.
 */
interface Look {
  label: string;
  tone?: BadgeTone;
  className?: string;
}

const solid = 'bg-kv-err text-white';

/**
 * `satisfies` checks each entry against `Look` but keeps the exact keys, which `severityOf` needs
 * for its cast.
 */
const severities = {
  critical: { label: '极高危', className: solid },
  high: { label: '高危', tone: 'error' },
  medium: { label: '中危', tone: 'warn' },
  low: { label: '低危' },
} satisfies Record<string, Look>;

/**
 * A severity not listed above is shown as medium rather than breaking the table. `Object.hasOwn`
 * looks only at the table's own keys, so a value like `constructor` does not pick up something
 * inherited.
 */
export const severityOf = (value: string): Look =>
  Object.hasOwn(severities, value) ? severities[value as keyof typeof severities] : severities.medium;

export const repeatFlags: Record<string, Look> = {
  repeat_72h: { label: '72小时内反复再犯', tone: 'warn' },
  frequent_7d: { label: '7天内经常性违规', className: solid },
};

export const reviewStatuses: Record<string, string> = {
  pending: '待处理',
  confirmed: '已确认违规',
  suspended: '已冻结处置',
  false_positive: '已标误报',
};

const categories = {
  token_credential_extraction: '套取 Token / 密钥或越狱',
  cyber_hacking: '黑客攻击 / 恶意代码',
  csam_minor: '涉未成年人严重违规',
  sexual_nsfw: '色情低俗',
  violence_terrorism: '暴力 / 武器 / 恐怖主义',
  self_harm: '自残 / 自杀诱导',
  political_prohibited: '严重涉政违禁',
  illegal_fraud: '违法欺诈 / 恶意滥用',
  hate_harassment: '仇恨言论 / 严重骚扰',
};

/**
 * Reduces looks to value and label, the form that filter options have. `low: { label: '低危' }`
 * becomes `low: '低危'`.
 */
const labelsOf = (looks: Record<string, Look>) =>
  Object.fromEntries(Object.entries(looks).map(([value, { label }]) => [value, label]));

/** What the events can be chosen by. */
export const eventFilters = { status: '', severity: '', category: '', repeatFlag: '' };

/**
 * Each `name` must be a key of `eventFilters`. The option that stands for everything is written
 * first, before the values spread in from the tables.
 */
export const eventFields: {
  name: keyof typeof eventFilters;
  label: string;
  options: Record<string, string>;
}[] = [
  { name: 'status', label: '处理状态', options: { '': '全部处理状态', ...reviewStatuses } },
  { name: 'severity', label: '风险级别', options: { '': '全部风险级别', ...labelsOf(severities) } },
  { name: 'category', label: '类别', options: { '': '全部类别', ...categories } },
  { name: 'repeatFlag', label: '频次', options: { '': '全部频次', ...labelsOf(repeatFlags) } },
];

/**
 * The order counts: `PolicyForm` offers the first five only, so a new entry among them pushes `1w`
 * out of that form. Note that `1m` is labelled as 30 days, not a minute.
 */
export const durations = [
  ['1h', '暂停 1 小时'],
  ['5h', '暂停 5 小时'],
  ['24h', '暂停 24 小时（1 天）'],
  ['3d', '暂停 3 天'],
  ['1w', '暂停 7 天'],
  ['1m', '暂停 30 天'],
  ['permanent', '永久封禁'],
] as const;

/** The policy in force, in one line. */
export function policyLine(settings: Partial<ModerationSettings>) {
  // The two halves are independent, so automatic protection is still reported when checking is
  // off. With checking on, `block_high` and protection for `24h`, the line is `高危直拦 · 自动保护开
  // (24h)`; empty settings give `已关闭 · 人工冻结`.
  const { enabled, enforcementMode, autoProtectEnabled, autoProtectDuration } = settings;
  // A mode other than `block_high`, or none, reads as observing only.
  const mode = enforcementMode === 'block_high' ? '高危直拦' : '影子观察+弹窗提醒';
  return `${enabled ? mode : '已关闭'} · ${autoProtectEnabled ? `自动保护开 (${autoProtectDuration})` : '人工冻结'}`;
}

/** What a failure reads: the server's words, else its status. */
export const failureOf = (error: unknown) =>
  reason(error, statusOf(error) ? `请求失败 (${statusOf(error)})` : '网络错误，请稍后重试');
