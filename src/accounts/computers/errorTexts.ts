/*
 * Turns failed requests into texts for the user, in English and Chinese. The code of the error is
 * looked up in a table for the kind of action, and the pair found there is spread into t. Codes
 * without an entry end in a general sentence; those of a renewal try the purchase table first.
 */
import { codeOf, statusOf } from '../../core/api/errors';
import type { Text, TextPair } from '../../core/session/texts';

type Texts = Record<string, TextPair>;

/**
 * Spread first into the tables for buying and for changing the plan, so an entry of their own with
 * the same code would win.
 */
const shared: Texts = {
  INSUFFICIENT_BALANCE: [
    'Your wallet balance is not enough. Top up in Wallet first.',
    '钱包余额不足，请先在“钱包”中充值。',
  ],
  QUOTE_CHANGED: ['The price changed. Please check it and confirm again.', '价格已变化，请确认后重新提交。'],
  PLAN_UNAVAILABLE: ['This plan is not open for purchase yet.', '这个套餐暂未开放购买。'],
  PLAN_CHANGE_NOT_AVAILABLE: [
    'The plan can be changed only while your AI computer is available and within its period.',
    'AI 电脑可用且在有效期内才能更换套餐。',
  ],
  MAX_CANNOT_DOWNGRADE: ['Max cannot be downgraded.', 'Max 套餐不能降级。'],
};

const textFor = (texts: Texts, error: unknown) => {
  const code = codeOf(error) ?? '';
  // A plain index would also find inherited members: a code such as 'constructor' would yield a
  // function instead of a pair of texts.
  return Object.hasOwn(texts, code) ? texts[code] : undefined;
};

const purchase: Texts = {
  ...shared,
  INVALID_AI_NAME: ['Enter a name of up to 100 characters.', '请输入不超过 100 个字符的名称。'],
};

/** Why a computer could not be bought, renewed or moved to a smaller plan. */
export const aiComputerErrorText = (error: unknown, t: Text) =>
  t(
    ...(textFor(purchase, error) ?? [
      'Could not create it right now. Please retry shortly.',
      '暂时无法创建，请稍后重试。',
    ]),
  );

const renewal: Texts = {
  RENEWAL_NOT_AVAILABLE: [
    'Renewal is available once your AI computer is set up.',
    'AI 电脑开通完成后才能续费。',
  ],
};

export const renewalErrorText = (error: unknown, t: Text) => {
  // Checked before the code, so a 404 gets this text whatever code comes with it.
  if (statusOf(error) === 404) {
    return t(
      'This AI computer no longer exists. It was not renewed, and nothing was charged.',
      '这台 AI 电脑已不存在，没有续费，也没有扣款。',
    );
  }
  // The renewal table holds only what is special to renewing. INSUFFICIENT_BALANCE, for example,
  // isn't in it and gets its text from aiComputerErrorText.
  const text = textFor(renewal, error);
  return text ? t(...text) : aiComputerErrorText(error, t);
};

const planChange: Texts = {
  ...shared,
  IDEMPOTENCY_CONFLICT: ['Please check the new quote and confirm again.', '请检查新报价并重新确认。'],
};

/** Why a larger plan could not be had. */
export const planChangeErrorText = (error: unknown, t: Text) =>
  t(
    ...(textFor(planChange, error) ?? [
      'Could not upgrade right now. Please retry shortly.',
      '暂时无法升级，请稍后重试。',
    ]),
  );
