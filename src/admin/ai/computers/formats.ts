/*
 * Turns the codes, amounts and dates of computers into the short texts of the console. A missing
 * price, date or version reads as a dash, while a missing number of tokens or calls counts as 0.
 * timeLeft measures from the server's clock unless it is given a time.
 */
import { serverTime } from '../../../core/api/serverClock';
import { type DateValue, formatDateTime, readDate } from '../../../core/ui/texts/dates';
import { labelIn } from '../../kit/labelIn';
import type { PacPricing, PacProviderUsage, PacUsageSummary, Versions } from './records';

type Labels = Record<string, string>;

export const STATE_LABEL: Labels = {
  queued: '排队中',
  provisioning: '开通中',
  binding: '启动中',
  awaiting_ready: '启动中',
  active: '可用',
  suspended: '暂停',
  failed: '失败（已退款）',
  deleted: '已删除',
};

export const SUSPEND_LABEL: Labels = { expired: '到期未续费', admin: '管理员暂停' };

export const RESIZE_LABEL: Labels = { queued: '待扩容', in_progress: '扩容中', done: '已扩容' };

export const PLAN_LABEL: Labels = { basic: 'Basic', pro: 'Pro', max: 'Max' };

const PROVIDER_LABEL: Labels = { minimax: 'MiniMax', deepseek: 'DeepSeek', none: '未应答' };

/** 9,999 tokens are "10.0K", ten million "10M". */
export function formatTokens(tokens: unknown) {
  // Counts may come as text; whatever is no number becomes 0.
  const count = Number(tokens) || 0;
  const [unit, sign] = count >= 1_000_000 ? [1_000_000, 'M'] : [1000, 'K'];
  if (count < 1000) return String(count);
  // The unrounded count decides on the decimal: 10,000 is not below 10 × 1000 and reads "10K", and
  // 999,999 is still counted in thousands and reads "1000K".
  return (count / unit).toFixed(count < 10 * unit ? 1 : 0) + sign;
}

export function formatCny(amount: unknown) {
  // Number(null) would be 0 and show a missing amount as ¥0.00, so null becomes NaN first.
  const yuan = Number(amount ?? Number.NaN);
  return Number.isNaN(yuan) ? '—' : `¥${yuan.toFixed(yuan < 100 ? 2 : 0)}`;
}

export const formatTime = (value: DateValue) => formatDateTime(value, 'zh') || '—';

const MINUTE = 60_000;

/** How long it is until a deadline: "1 天 3 小时". */
export function timeLeft(deadline: DateValue, now = serverTime()) {
  const end = readDate(deadline)?.getTime();
  if (end === undefined) return '—';
  if (end <= now) return '已超时';
  // Started minutes are dropped: 90.5 minutes read as 1 hour 30, and the last 59 seconds as 0
  // hours 0.
  const minutes = Math.floor((end - now) / MINUTE);
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return `${hours} 小时 ${minutes % 60} 分钟`;
  return `${Math.floor(hours / 24)} 天 ${hours % 24} 小时`;
}

export function providerLabel(provider: string | undefined) {
  // "minimax#2" splits into the name and key 2; an empty or missing provider is looked up as
  // "none".
  const [name, key] = (provider || 'none').split('#');
  return labelIn(PROVIDER_LABEL, name) + (key ? `（key ${key}）` : '');
}

export function pricingText({ prices = {}, usdCny }: PacPricing) {
  const entries = Object.entries(prices).map(([provider, { currency, input, output, cacheRead }]) => {
    // Any currency but USD, a missing one too, is shown as yuan.
    const sign = currency === 'USD' ? '$' : '¥';
    return `${providerLabel(provider)} ${[input, output, cacheRead].map((price) => (price === undefined ? '—' : sign + price)).join('/')}`;
  });
  return [
    ...entries,
    `（输入/输出/缓存读取，每百万 token）1 美元 = ${usdCny === undefined ? '—' : `¥${usdCny}`}`,
  ].join('，');
}

export const providerCallsText = ({ providers }: { providers: PacProviderUsage[] }) =>
  providers.map(({ provider, calls }) => `${providerLabel(provider)} ${calls ?? 0}`).join(' / ');

export function installedSummary(usage: PacUsageSummary | undefined) {
  if (!usage) return '—';
  // The number of skills is shown even at 0; mail and own models appear only if there are some.
  const { skills, email, customModels } = usage.installed;
  const models = customModels.map(({ capability }) => capability).join('/');
  return [`技能 ${skills.length}`, email && `邮箱 ${email.provider}`, models && `自带模型 ${models}`]
    .filter(Boolean)
    .join(' · ');
}

const USAGE_CAPABILITY_LABEL: Labels = {
  image: '图片',
  video: '视频',
  music: '音乐',
  voice: '语音',
  search: '付费搜索',
  chat: '对话',
};

export const capabilityLabel = (capability: string | undefined) =>
  labelIn(USAGE_CAPABILITY_LABEL, capability);

export const versionsText = ({ image, openclaw, plugin }: Versions = {}) =>
  [image, openclaw, plugin].map((version) => version || '—').join(' / ');
