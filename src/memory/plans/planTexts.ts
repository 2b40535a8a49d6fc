/*
 * Holds the words of the memory plan dialog in two sets of the same shape, so the dialog picks one
 * and needs no further cases. The channel's set is built from the language function and from
 * whether the channel pays month by month; the group's set is a constant in English. Prices in the
 * plan lists are fixed text, while payment and question take their sums from the PlanChange they
 * are given. A new price therefore has to be changed here and in the calculation.
 */
import type { SpaceTier } from '../../accounts/spaces/spaceOrder';
import type { Text } from '../../core/session/texts';
import type { PlanChange } from './planPrices';

export interface MemoryPlan {
  /**
   * This is what a change sends and compares; the name is for reading only. The tier 'free' is
   * shown as Basic.
   */
  tier: SpaceTier;
  name: string;
  /**
   * Only shown, nothing is calculated from it.
   */
  price: string;
  /** How much is analysed, how far the memory looks back, and how many documents it holds. */
  scope: string;
  features: string;
  advantage: string;
  isRecommended?: boolean;
}

/** What the dialog says: a channel speaks its owner's language, a group has English words of its own. */
interface PlanTexts {
  title: string;
  intro: string;
  /** What the plans are not for. */
  limits?: string;
  /**
   * The dialog draws its buttons in this order.
   */
  plans: readonly MemoryPlan[];
  /** How long the present plan lasts, and what is left of it in whole dollars. */
  validity: (expiry: string, credit: number) => string;
  /** Stands with the present plan. */
  current: (expiry: string | undefined) => string;
  /** Stands with the others. */
  payment: (change: PlanChange) => string;
  /**
   * Asked before a tier change. A subscription asks in a sentence of its own, with the price the
   * server quoted.
   */
  question: (change: PlanChange) => string;
}

/**
 * Leaves out parts that are undefined, false, empty or 0, together with their separator.
 * ('Expires: 1 May', 0) gives just 'Expires: 1 May'.
 */
const inLine = (...parts: (string | number | false | undefined)[]) => parts.filter(Boolean).join(' · ');

/**
 * English comes first and Chinese second, as t takes them. The tuple type from "as const" is what
 * allows spreading it into t; groups use the first entry alone.
 */
const downgrade = [
  'Downgrade to Basic (free): No refund for current subscription, confirm downgrade?',
  '降级至基础版（免费）：当前订阅不退款，确认降级？',
] as const;

/** The texts of a private channel; one that is paid month by month pays for Basic as well. */
export const channelTexts = (t: Text, isPaid: boolean): PlanTexts => ({
  title: t('Switch memory plan', '切换记忆套餐'),
  intro: t(
    'Choose by analysis allowance, memory lookback and knowledge document capacity.',
    '按分析额度、记忆回溯时长和知识库文档容量选择。',
  ),
  limits: t(
    'For chat memory and analysis, not the connected Agent’s model allowance. Allowances follow the current plan configuration.',
    '用于聊天内容的记忆与分析，不包含已绑定 Agent 的模型额度。额度以当前套餐配置为准。',
  ),
  plans: [
    {
      tier: 'free',
      name: t('Basic', '基础版 (Basic)'),
      price: isPaid ? t('US$9.90/month', 'US$9.90/月') : t('Free', '免费'),
      scope: t('Basic analysis allowance · 30-day memory lookback', '基础分析额度 · 30 天记忆回溯'),
      features: isPaid
        ? t('Personal AI chat memory', '个人 AI 聊天记忆')
        : t('Try private Agent chat memory for free', '免费体验私人 Agent 的聊天记忆'),
      advantage: t('For light use and casual conversations', '适合轻度体验与日常交流'),
    },
    {
      tier: 'pro',
      name: t('Pro', '专业版 (Pro)'),
      price: t('US$29/month', 'US$29/月'),
      scope: t(
        'More analysis allowance · 90-day memory lookback · 1 knowledge document',
        '更多分析额度 · 90 天记忆回溯 · 知识库可存 1 份文档',
      ),
      features: t(
        'Build longer-term chat memory and add personal reference material',
        '更长时间积累聊天记忆，并加入个人资料供检索',
      ),
      advantage: t('For ongoing conversations and personal reference material', '适合持续交流与个人资料管理'),
      isRecommended: true,
    },
    {
      tier: 'max',
      name: t('Max', '旗舰版 (Max)'),
      price: t('US$59/month', 'US$59/月'),
      scope: t(
        'Higher analysis allowance · 180-day memory lookback · 3 knowledge documents',
        '更充足分析额度 · 180 天记忆回溯 · 知识库可存 3 份文档',
      ),
      features: t(
        'Longer memory lookback and room for more reference material',
        '更长的记忆回溯范围与更多资料空间',
      ),
      advantage: t(
        'For frequent conversations and long-term reference material',
        '适合高频交流与长期资料积累',
      ),
    },
  ],
  // A credit of 0 is dropped by inLine, so a used-up month shows its end date alone.
  validity: (expiry, credit) =>
    inLine(
      `${t('Expires', '到期时间')}: ${expiry}`,
      credit && `${t('Remaining credit value', '剩余抵扣价值')}: ${credit}USD`,
    ),
  // The hint to renew belongs to paid channels only, where a press on the present plan buys it
  // again instead of closing the dialog.
  current: (expiry) =>
    inLine(
      `✓ ${t('Current plan', '当前套餐')}`,
      expiry && `${t('Expires', '到期时间')} ${expiry}`,
      isPaid && t('Click to renew', '点击续费'),
    ),
  // A missing offset and one of 0 read the same, without brackets. A charge of 40 with an offset
  // of 19 gives 'Actual payment: 40 USD (Offset 19 USD)'.
  payment({ charge, offset }) {
    const payment = `${t('Actual payment', '实际支付')}: ${charge} USD`;
    return offset ? `${payment} (${t('Offset', '已抵扣')} ${offset} USD)` : payment;
  },
  question({ to, charge, offset }) {
    // Has to come first: planChange puts a charge of 29 on a change to free as well, and the last
    // sentence would name it.
    if (to === 'free') return t(...downgrade);
    // Only a change from Pro to Max carries an offset, so its presence selects this sentence. The
    // comparison with undefined matters: a Pro plan whose month is over has an offset of 0 and
    // still gets it, with 59 to pay.
    if (offset !== undefined) {
      return t(
        `Upgrade Pro → Max: Offset US$${offset}, actual payment US$${charge}.\n\nConfirm upgrade?`,
        `升级 Pro → Max：抵扣 US$${offset}，实际支付 US$${charge}。\n\n确认升级？`,
      );
    }
    // Reached by changes without an offset, such as free to Max, which reads 'Switch to MAX:
    // US$59/month.'
    const plan = to.toUpperCase();
    return t(
      `Switch to ${plan}: US$${charge}/month.\n\nConfirm subscription?`,
      `切换至 ${plan}：US$${charge}/月。\n\n确认订阅？`,
    );
  },
});

/**
 * Has no limits, so the dialog leaves that paragraph out.
 */
export const groupTexts: PlanTexts = {
  title: 'Switch Memory Tier',
  intro: 'Different tiers use different AI models with different analysis capabilities',
  plans: [
    {
      tier: 'free',
      name: 'Basic',
      price: 'Free',
      scope: 'Gemma 4 E2B Q4 (Local) + 30 days memory',
      features: 'Message importance scoring · Promise extraction · Basic memory storage',
      advantage: 'Zero cost, for light usage',
    },
    {
      tier: 'pro',
      name: 'Pro',
      price: 'US$29/month',
      scope: 'DeepSeek V3.2 + 90 days memory + 1 knowledge base (2M)',
      features:
        'Deep semantic understanding · Smart daily reports · Promise tracking · Relationship graph analysis',
      advantage: 'Deep analysis, for team collaboration',
    },
    {
      tier: 'max',
      name: 'Max',
      price: 'US$59/month',
      scope: 'Google Gemini Flash + 180 days memory + 3 knowledge bases (2M each)',
      features: 'Top-tier AI analysis · Multi-dimensional insights · Priority queue · Advanced reports',
      advantage: 'Best analysis, for enterprise',
    },
  ],
  validity: (expiry, credit) => inLine(`Expires: ${expiry}`, credit && `Remaining value: ${credit}USD`),
  current: (expiry) => inLine('✓ Current use', expiry && `Expire ${expiry}`),
  // With a charge of 40 and an offset of 19 this reads 'Actual payment: US$40 (Offset US$19)'; an
  // offset of 0 is not mentioned.
  payment: ({ charge, offset }) => `Actual payment: US$${charge}${offset ? ` (Offset US$${offset})` : ''}`,
  question({ from, to, charge, offset }) {
    if (to === 'free') return downgrade[0];
    // As in a channel, an offset of 0 still counts as an upgrade from Pro to Max.
    if (offset !== undefined) {
      return `Upgrade Pro→Max：Offset US$${offset}, actual payment US$${charge}.\n\nConfirm upgrade?`;
    }
    const question = from === 'max' ? 'Confirm upgrade?' : 'Confirm subscription?';
    return `Upgrade to ${to.toUpperCase()}: US$${charge}/month.\n\n${question}`;
  },
};
