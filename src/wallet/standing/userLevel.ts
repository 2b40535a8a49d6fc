/*
 * Works out what an account level brings, and loads the levels, the account's own level and the
 * experience log. The list of support priorities also sets which levels are known: benefitLevels
 * is counted from it, and benefitsOf treats a number without an entry as unknown. The three
 * queries share one failure handler and strip nulls from their answers.
 */
import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { logBreakdown } from '../../core/api/logFailure';
import { readList, withoutNulls } from '../../core/records';
import type { TextPair } from '../../core/session/texts';
import { feeRateOf, percent } from '../withdrawals/withdrawalFees';

export interface LevelDefinition {
  id: number | string;
  level?: number;
  name?: string;
  requiredExp?: number;
  description?: string;
}

/** How far the account has come. */
export interface UserLevelInfo {
  currentLevel?: {
    level?: number;
    name?: string;
    currentExp?: number;
    /** Towards the next level, in per cent. */
    progress?: number;
  };
  nextLevel?: { name?: string; requiredExp?: number };
  isMaxLevel?: boolean;
}

export interface ExpLogEntry {
  id: number | string;
  expChange?: number;
  reason?: string;
  createdAt?: string;
}

const low: TextPair = ['Low', '低'];
const high: TextPair = ['High', '高'];
const exclusive: TextPair = ['Exclusive', '专属'];

/** How soon support answers, from the first level on. */
const supportPriorities: readonly TextPair[] = [
  low,
  ['Medium', '中'],
  high,
  high,
  high,
  exclusive,
  exclusive,
];

/** What a level brings; one that nobody knows brings as much as the first. */
export function benefitsOf(level = 1) {
  // Level 1 has index 0. A level such as 0 or 9 finds no entry, and the undefined result leads to
  // the fallbacks below.
  const support = supportPriorities[level - 1];
  // Level 5 reads "5x". Level 1 has an entry but still reads "Normal", and so does 9, which is
  // above 1 but has none.
  const exposure: TextPair = support && level > 1 ? [`${level}x`, `${level} 倍`] : ['Normal', '普通'];
  // Number drops trailing zeros, so a text like "1.00" would read "1%".
  return { exposure, fee: `${Number(percent(feeRateOf(level).rate))}%`, support: support ?? low };
}

/**
 * Seven priorities give the levels 1 to 7; another entry in the list adds a level here by itself.
 */
export const benefitLevels = supportPriorities.map((_, index) => index + 1);

const failed = logBreakdown('Failed to load:');

export const useLevels = () =>
  useQuery({
    queryKey: ['levels'],
    async queryFn() {
      const { data } = await apiClient.get('/scoring/levels-info').catch(failed);
      return readList<LevelDefinition>(withoutNulls(data));
    },
  });

export const useUserLevel = () =>
  useQuery({
    queryKey: ['user level'],
    async queryFn() {
      const { data } = await apiClient.get<UserLevelInfo | null>('/user-level/my-level').catch(failed);
      // A null answer is passed on as null, which TanStack Query accepts as data, unlike
      // undefined. The level page then draws no card for it.
      return data && withoutNulls(data);
    },
  });

export const useExpLogs = () =>
  useQuery({
    queryKey: ['exp logs'],
    async queryFn() {
      const { data } = await apiClient.get('/scoring/exp-logs', { params: { limit: 20 } }).catch(failed);
      return readList<ExpLogEntry>(withoutNulls(data));
    },
  });
