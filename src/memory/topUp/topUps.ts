import { applyUsage, type UsageAnswer } from '../../accounts/spaces/spaces';
import { apiClient } from '../../core/api/clients';
import { ApiError } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { newId } from '../../core/newId';
import { textOf } from '../../core/records';
import { pageText, type Text, type TextPair } from '../../core/session/texts';
import { newestMovements } from '../../wallet/credits/credits';

export interface TopUpPackage {
  id: string;
  /** In US dollars. */
  price: number;
  tokens: TextPair;
  label: TextPair;
  description: TextPair;
  /** The words of a group. */
  group: { tokens: string; label: string; description: string };
}

export const topUpPackages: readonly [TopUpPackage, ...TopUpPackage[]] = [
  {
    id: '5m',
    price: 10,
    tokens: ['5 million', '500万'],
    label: ['Small top-up', '基础充值包'],
    description: ['For light usage', '适合轻度使用'],
    group: { tokens: '500万', label: 'Basic Package', description: 'Suitable for light usage' },
  },
  {
    id: '12m',
    price: 20,
    tokens: ['12 million', '1200万'],
    label: ['Value top-up', '超值充值包'],
    description: ['For everyday usage', '适合日常使用'],
    group: { tokens: '1200万', label: 'Best Value Package', description: 'Recommended for moderate usage' },
  },
  {
    id: '23m',
    price: 39,
    tokens: ['23 million', '2300万'],
    label: ['Large top-up', '大额充值包'],
    description: ['For frequent usage', '适合高频使用'],
    group: { tokens: '2300万', label: 'Premium Package', description: 'Suitable for high-frequency usage' },
  },
];

const underWay = new Map<string, string>();

/** The package that is being bought for a space right now. */
export const packageUnderWay = (teamId: string) => underWay.get(teamId);

/** Buys tokens for a space. However often a purchase is sent until it was answered, it is paid once. */
export async function buyTokens(teamId: string, packageId: string) {
  const { price, tokens } = topUpPackages.find(({ id }) => id === packageId) ?? topUpPackages[0];
  underWay.set(teamId, packageId);
  try {
    const answer = await apiClient.pay<unknown, UsageAnswer>(
      path`/team-chat/${teamId}/usage/topup`,
      { packageId },
      {
        name: `${pageText(...tokens)} tokens, ${price} USD`,
        newest: newestMovements,
        idempotencyKey: { businessId: `token-topup:${newId('purchase')}` },
        keptAs: 'token-topup-pending',
      },
    );
    await applyUsage(teamId, answer);
  } finally {
    underWay.delete(teamId);
  }
}

/** Why nothing was bought, in the server's words where it has some. */
export function topUpFailure(error: unknown, t: Text) {
  const body = error instanceof ApiError ? error.body : undefined;
  const words = textOf(body?.error) || textOf(body?.message);
  if (words) return words;
  // What the platform itself answers is never empty.
  const isLost = body && Object.keys(body).length === 0;
  return isLost ? t('Network error, please try again', '网络错误，请重试') : t('Top-up failed', '充值失败');
}
