import { applyUsage, type UsageAnswer } from '../../accounts/spaces/spaces';
import { apiClient } from '../../core/api/clients';
import { ApiError, codeOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { newId } from '../../core/newId';
import { isRecord, textOf } from '../../core/records';
import { readStored, removeStored, store } from '../../core/session/storage';
import type { Text, TextPair } from '../../core/session/texts';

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

/** With these words the server refuses the id of a purchase, not the purchase. */
const refusesId = (error: unknown) =>
  ['invalid_business_id', 'topup_business_conflict'].includes(codeOf(error) ?? '');

const underWay = new Map<string, { packageId: string; outcome: Promise<void> }>();

/** The package that is being bought for a space right now. */
export const packageUnderWay = (teamId: string) => underWay.get(teamId)?.packageId;

/** Buys tokens for a space, one package at a time: while one is on its way, this follows it to its end. */
export function buyTokens(teamId: string, packageId: string) {
  const known = underWay.get(teamId);
  if (known) return known.outcome;
  const outcome = pay(teamId, packageId).finally(() => underWay.delete(teamId));
  underWay.set(teamId, { packageId, outcome });
  return outcome;
}

/**
 * A purchase has its id before it is sent, and keeps it in this browser until the server has confirmed it: however often
 * it is sent meanwhile, it is paid once.
 */
async function pay(teamId: string, packageId: string) {
  const place = `token-topup-pending:${teamId}:${packageId}`;
  const businessId = readStored(place) ?? `token-topup:${newId('purchase')}`;
  store(place, businessId);
  try {
    const address = path`/team-chat/${teamId}/usage/topup`;
    const answer = await apiClient.act<unknown, UsageAnswer>(address, { packageId, businessId });
    // An empty answer confirms nothing.
    if (!isRecord(answer)) throw new ApiError({ lost: 'network' });
    removeStored(place);
    await applyUsage(teamId, answer);
  } catch (error) {
    if (refusesId(error)) removeStored(place);
    throw error;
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
