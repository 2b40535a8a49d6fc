import { useQuery } from '@tanstack/react-query';
import type { Envelope } from '../../../core/api/client';
import { applyAnswer } from '../../../core/api/queries';
import { isRecord, partOf, recordsIn, textOf, textsOf, withoutNulls } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import { consoleFailure } from '../../kit/consoleFailure';
import { dataAnyhow } from '../../kit/dataAnyhow';

type Numeric = number | string;

/** Somebody who runs models, and what they offer for each capability. The key itself stays on the server. */
export interface GatewayProvider {
  label: string;
  configured: boolean;
  capabilities: Record<string, { models: string[]; defaultModel: string }>;
}

/** A model in the chain of a capability; the first that works answers. */
export interface CapabilityRoute {
  capability: string;
  provider: string;
  model: string;
  enabled: unknown;
}

export interface PlanQuota {
  plan: string;
  capability: string;
  /** Tokens for chat, seconds for speech, else pieces. */
  monthly_units: Numeric;
  limits?: { maxDurationSec?: Numeric; maxResolution?: string; maxSingleSec?: Numeric; freeFirst?: unknown };
}

export interface ResetCard {
  id: Numeric;
  team_id: Numeric;
  team_name?: string;
  chat_window: string;
  status: string;
  source?: string;
  granted_at?: string;
  expires_at?: string;
  used_at?: string;
  note?: string;
}

interface ChatQuotaInfo {
  /** The AI computers that run, by plan and in all. */
  availableSpaces?: Record<string, number>;
  cacheReadPercent?: number;
  resetCards: ResetCard[];
}

export interface RecentCalls {
  capability: string;
  /** Empty where no model has answered. */
  provider?: string;
  model?: string;
  succeeded?: Numeric;
  failed?: Numeric;
  fallbacks?: Numeric;
  avg_ms?: Numeric;
}

export interface MonthTotal {
  capability: string;
  units: Numeric;
  teams: Numeric;
}

export interface ChatMonthTotal {
  provider?: string;
  model?: string;
  requests?: Numeric;
  ok?: Numeric;
  inputTokens?: Numeric;
  /** The part of the input that came from the provider's cache. */
  cacheReadTokens?: Numeric;
  outputTokens?: Numeric;
  teams?: Numeric;
}

/** All that operators see of the gateway. Every change is answered with it anew. */
export interface CapabilityGatewaySnapshot {
  providers: Record<string, GatewayProvider>;
  routes: CapabilityRoute[];
  quotas: PlanQuota[];
  chatQuota: ChatQuotaInfo;
  gatewayAvailable: boolean;
  stats24h: RecentCalls[];
  period: string;
  monthTotals: MonthTotal[];
  chatMonthTotals: ChatMonthTotal[];
}

export const GATEWAY_ERROR_TEXT = {
  PROVIDER_NOT_CONFIGURED: '该供应商还没有在 /etc/kovalo/gateway.env 配置 Key，不能启用',
  PROVIDER_NOT_SUPPORTED: '该供应商不支持这项能力',
  DUPLICATE_ROUTE: '同一个模型重复出现',
  GATEWAY_UNAVAILABLE: '能力网关没有响应',
  INVALID_MODEL: '模型名称不合法',
  INVALID_LIMITS: '单次限制不合法',
  INVALID_QUOTA: '额度不合法',
  INVALID_WINDOW: '请选择重置卡类型',
  INVALID_COUNT: '数量必须是 1 到 20',
  INVALID_EXPIRY: '有效天数必须是 1 到 3650，或留空表示不过期',
  TEAM_NOT_FOUND: '没有这个 Personal AI 空间',
  RESET_CARD_NOT_AVAILABLE: '这张卡已经用掉或已作废',
  CHAT_QUOTA_NOT_ENFORCED: '对话额度未启用',
};

export const gatewayErrorText = (error: unknown) => consoleFailure(error, GATEWAY_ERROR_TEXT);

/** What is paid for by the piece, in the order of the page. */
export const CAPABILITY_LABEL = {
  image: '生图',
  video: '视频',
  speech: '语音',
  music: '音乐',
  search: '付费搜索',
};

const readProvider = (value: unknown): GatewayProvider => {
  const { label, configured, capabilities } = partOf(value);
  return {
    label: textOf(label) ?? '',
    configured: configured === true,
    capabilities: Object.fromEntries(
      Object.entries(partOf(capabilities)).map(([name, offer]) => {
        const { models, defaultModel } = partOf(offer);
        return [name, { models: textsOf(models), defaultModel: textOf(defaultModel) ?? '' }];
      }),
    ),
  };
};

export function readGateway(answer: unknown): CapabilityGatewaySnapshot {
  if (!isRecord(answer)) throw new Error('服务器没有返回数据');
  const raw = partOf(withoutNulls(answer));
  const chatQuota = partOf(raw.chatQuota);
  return {
    providers: Object.fromEntries(
      Object.entries(partOf(raw.providers)).map(([id, provider]) => [id, readProvider(provider)]),
    ),
    routes: recordsIn(raw.routes),
    quotas: recordsIn(raw.quotas),
    chatQuota: { ...chatQuota, resetCards: recordsIn(chatQuota.resetCards) },
    gatewayAvailable: raw.gatewayAvailable === true,
    stats24h: recordsIn(raw.stats24h),
    period: textOf(raw.period) ?? '',
    monthTotals: recordsIn(raw.monthTotals),
    chatMonthTotals: recordsIn(raw.chatMonthTotals),
  };
}

const gatewayKey = ['console gateway'];

export const gatewayQuery = {
  queryKey: gatewayKey,
  queryFn: async () => readGateway(await dataAnyhow(adminClient.get('/pac-capabilities'))),
};

export const useGateway = () => useQuery(gatewayQuery);

/** Waits for a change and shows the gateway as its answer tells it. */
export const changeGateway = (request: Promise<Envelope<unknown>>) =>
  applyAnswer<unknown, CapabilityGatewaySnapshot>(gatewayKey, request, (answer) =>
    isRecord(answer) ? readGateway(answer) : undefined,
  );
