/*
 * Holds the bands and the scale of the credit score, and loads the account's score and its latest
 * changes. Band and scale work from separate inputs: creditLevelOf goes by the key in the answer,
 * creditOf by the number. The two can therefore disagree, and nothing here brings them into line.
 */
import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logBreakdown } from '../../core/api/logFailure';
import { readList, withoutNulls } from '../../core/records';
import type { TextPair } from '../../core/session/texts';

/** The account's score as the server counts it. */
export interface CreditScoreSummary {
  creditScore?: number;
  /** The key of one of the bands. */
  creditLevel?: string;
  /** Per cents. */
  completionRate?: number;
  disputeRate?: number;
  rating?: number;
  completedTasks?: number;
  rank?: number;
}

export interface CreditScoreLog {
  id: number | string;
  scoreChange?: number;
  reason?: string;
  createdAt?: string;
}

interface CreditLevel {
  key: string;
  from: number;
  name: TextPair;
  description: TextPair;
}

/**
 * Stands apart from the list because it is used twice: as one of the bands and as the fallback for
 * a key that none of them has.
 */
const fair: CreditLevel = {
  key: 'fair',
  from: 550,
  name: ['Fair', '一般'],
  description: ['Fair credit, observe with caution', '信用一般，需留意'],
};

/** The bands of the score, the best first. */
export const creditLevels: readonly CreditLevel[] = [
  {
    key: 'excellent',
    from: 750,
    name: ['Excellent', '优秀'],
    description: ['Excellent credit, highly trustworthy', '信用优秀，值得信赖'],
  },
  {
    key: 'good',
    from: 650,
    name: ['Good', '良好'],
    description: ['Good credit, ready for transactions', '信用良好，可正常交易'],
  },
  fair,
  {
    key: 'poor',
    from: 450,
    name: ['Poor', '较差'],
    description: ['Proceed with caution', '请谨慎交易'],
  },
  {
    key: 'very_poor',
    from: 300,
    name: ['Very poor', '很差'],
    description: ['Has credit issues', '存在信用问题'],
  },
];

/** The band that the server names, whatever the score. */
export const creditLevelOf = (key: string | undefined) =>
  creditLevels.find((level) => level.key === key) ?? fair;

const lowestScore = 300;
const highestScore = 850;

/** The score, which nobody is without, and how much of its scale it fills. */
export function creditOf(creditScore: number | undefined) {
  // With || a score of 0 counts as missing, just like undefined. Both become 500, which fills 100
  // * (500 - 300) / 550 = 36.36 per cent of the scale.
  const score = creditScore || 500;
  const percent = (100 * (score - lowestScore)) / (highestScore - lowestScore);
  // A score outside the scale keeps its number, and only the percentage is clamped: 900 would fill
  // 109 per cent and is cut to 100, while 1 would come out negative and becomes 0.
  return { score, percent: Math.min(100, Math.max(0, percent)) };
}

const failed = logBreakdown('Failed to load:');

export const useCreditScore = () =>
  useQuery({
    queryKey: ['credit score'],
    async queryFn() {
      const { data } = await shellClient.get<CreditScoreSummary | null>('/credit-score/score').catch(failed);
      // A null answer becomes an empty summary, so a successful query gives an object whose fields
      // may be undefined.
      return withoutNulls(data ?? {});
    },
  });

export const useCreditScoreLogs = () =>
  useQuery({
    queryKey: ['credit score logs'],
    async queryFn() {
      const { data } = await shellClient.get('/scoring/credit-logs', { params: { limit: 20 } }).catch(failed);
      return readList<CreditScoreLog>(withoutNulls(data));
    },
  });
