import { CAPABILITY_LABEL, type CapabilityGatewaySnapshot } from './gateway';

const mediaTexts = {
  line: '按顺序调用：第一个失败（超时、限流、余额不足、模型下线）自动切到下一个；内容违规不切换。用户界面显示第一个已启用、已配置 Key 的模型。',
  empty: '没有模型：这项能力的平台调用会失败（NO_PROVIDER）。',
};

const chatCost = '会产生一次很小的真实调用费用';

interface RouteKind {
  title: string;
  line: string;
  /** What no model at all means. */
  empty: string;
  /** What a test costs. */
  cost?: string;
}

/** What has a chain of models, in the order of the page. */
export const routeKinds: Record<string, RouteKind> = {
  chat: {
    title: '对话模型（Agent 的大脑）',
    line: '所有 Personal AI 的 Agent 对话都走这里。按顺序调用：第一个在开始回复之前失败（Key 无效、余额不足、限流、服务器错误）自动切到下一个；已经开始回复就不再切换。改动立即对所有 VM 生效，VM 不用重启。备用模型的上下文长度不要小于 VM 被告知的长度（默认 20 万 token）。',
    empty: '没有模型：所有 Personal AI 都无法对话（NO_MODEL_ROUTE）。',
    cost: chatCost,
  },
  helper_chat: {
    title: '小弟专用模型（长任务子 Agent）',
    line: '所有 Personal AI 的常驻小弟（长任务子 Agent）默认走这里（推荐 DeepSeek 放第一位、MiniMax 备用）。留空时自动回退到上方主对话模型链；用户开启自定义聊天模型时，小弟自动跟随用户的自定义模型。改动立即生效，VM 不用重启。',
    empty: '未单独配置：小弟将自动回退使用上方主对话模型链。',
    cost: chatCost,
  },
  image: { title: CAPABILITY_LABEL.image, ...mediaTexts },
  video: { title: CAPABILITY_LABEL.video, ...mediaTexts, cost: '会提交一条真实视频任务（约 US$0.3）' },
  speech: { title: CAPABILITY_LABEL.speech, ...mediaTexts },
  music: { title: CAPABILITY_LABEL.music, ...mediaTexts },
  search: { title: CAPABILITY_LABEL.search, ...mediaTexts },
};

/** A model in a chain as the server gets it. */
export interface ChainItem {
  provider: string;
  model: string;
  enabled: boolean;
}

/** One in a chain that is being edited. */
export interface ChainRow extends ChainItem {
  /** Tells the rows apart while they move. */
  key: number;
}

/** The chain of a kind as it is saved. */
export const chainOf = ({ routes }: CapabilityGatewaySnapshot, kind: string): ChainItem[] =>
  routes
    .filter(({ capability }) => capability === kind)
    .map(({ provider, model, enabled }) => ({
      provider: provider ?? '',
      model: model ?? '',
      enabled: Number(enabled) === 1,
    }));

/** What a provider offers for a kind; helpers chat like everybody else. */
export function offerOf({ providers }: CapabilityGatewaySnapshot, id: string, kind: string) {
  const capability = kind === 'helper_chat' ? 'chat' : kind;
  const offers = Object.hasOwn(providers, id) ? providers[id]?.capabilities : undefined;
  return offers && Object.hasOwn(offers, capability) ? offers[capability] : undefined;
}

export const providersFor = (gateway: CapabilityGatewaySnapshot, kind: string) =>
  Object.keys(gateway.providers).filter((id) => offerOf(gateway, id, kind));

/** A row of another provider begins with the model that this one suggests. */
export const choiceOf = (gateway: CapabilityGatewaySnapshot, kind: string, provider: string) => ({
  provider,
  model: offerOf(gateway, provider, kind)?.defaultModel ?? '',
});

/** The rows with one of them a place further up (-1) or down (1). */
export function moved<Row>(rows: Row[], index: number, by: -1 | 1) {
  const [row, other] = [rows[index], rows[index + by]];
  return row && other ? rows.with(index, other).with(index + by, row) : rows;
}

export const testQuestion = (kind: string, { provider, model }: ChainRow) =>
  `用固定提示词测试 ${provider} ${model}？${routeKinds[kind]?.cost ?? '会产生一次真实调用费用'}。`;
