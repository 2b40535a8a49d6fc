import { labelIn } from '../../kit/labelIn';
import { CAPABILITY_LABEL, type MonthTotal } from './gateway';

/** What a call to a model brought. */
export interface CapabilityTestResult {
  ok?: boolean;
  code?: string;
  ms?: number;
  note?: string;
  reply?: string;
  usage?: { inputTokens?: number; outputTokens?: number };
  /** The providers that were tried, in order. */
  attempts?: { provider?: string; model?: string; outcome?: string }[];
  /** A picture or a sound. */
  file?: { mimeType?: string; base64?: string };
  results?: { url?: string; title?: string }[];
}

export const seconds = (ms: unknown) => `${(Number(ms) / 1000).toFixed(1)} 秒`;

/** "测试结果：成功，耗时 1.2 秒（……）" */
export function outcomeOf({ ok, code = '', ms, note }: CapabilityTestResult) {
  const outcome = ok ? '成功' : `失败 ${code}`;
  return `测试结果：${outcome}${ms === undefined ? '' : `，耗时 ${seconds(ms)}`}${note ? `（${note}）` : ''}`;
}

export const modelOf = ({ provider, model = '' }: { provider?: string; model?: string }) =>
  provider ? `${provider} / ${model}` : '（没有模型成功）';

/** Counts come as numbers or as texts. */
export const count = (value: unknown) => Number(value) || 0;

/** "语音 3 分钟（2 个空间）" */
export function monthTotalText({ capability, units, teams }: MonthTotal) {
  const amount = capability === 'speech' ? `${Math.round(count(units) / 60)} 分钟` : count(units);
  return `${labelIn(CAPABILITY_LABEL, capability)} ${amount}（${count(teams)} 个空间）`;
}
