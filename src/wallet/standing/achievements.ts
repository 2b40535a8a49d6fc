/*
 * Loads the account's achievements and the progress towards them through two cached queries, and
 * turns the records into counts and dates for display. Both queries pass a failed request to the
 * same handler and strip nulls from the answer before they read a list out of it.
 */
import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logBreakdown } from '../../core/api/logFailure';
import { readList, recordsIn, withoutNulls } from '../../core/records';
import { type Language, textIn } from '../../core/session/texts';
import { formatDate } from '../../core/ui/texts/dates';

/** A milestone, and whether the user has reached it. */
export interface Achievement {
  id: number | string;
  code?: string;
  name?: string;
  description?: string;
  /** An emoji. */
  icon?: string;
  category?: string;
  isAchieved?: boolean;
  achievedAt?: string;
  expReward?: number;
  creditReward?: number;
}

export interface AchievementProgress {
  code?: string;
  /** Per cent. */
  progress?: number;
  current?: number;
  target?: number;
}

interface AchievementsAnswer {
  achievements?: unknown;
  achieved?: number;
  total?: number;
}

const failed = logBreakdown('LoadAchievementsDataFailed:');

export const useAchievements = () =>
  useQuery({
    queryKey: ['achievements'],
    async queryFn() {
      const { data } = await shellClient.get<AchievementsAnswer | null>('/achievements/my').catch(failed);
      // Destructuring defaults replace undefined but not null, so withoutNulls has to run first.
      // An answer that is null as a whole becomes an empty record, with both counts 0.
      const { achievements, achieved = 0, total = 0 } = withoutNulls(data ?? {});
      return { achievements: recordsIn<Achievement>(achievements), achieved, total };
    },
  });

export const useAchievementProgress = () =>
  useQuery({
    queryKey: ['achievement progress'],
    async queryFn() {
      const { data } = await shellClient.get('/achievements/progress').catch(failed);
      return readList<AchievementProgress>(withoutNulls(data));
    },
  });

/** How many of the achievements the user has. */
export function countEarned(achievements: readonly Achievement[]) {
  const total = achievements.length;
  const earned = achievements.filter(({ isAchieved }) => isAchieved).length;
  // An empty list gives 0 per cent, because the check on total keeps 0 / 0 from producing NaN.
  // With 8 of 12 earned, 66.67 is rounded to 67.
  return { earned, total, percent: total && Math.round((100 * earned) / total) };
}

/** The day on which an achievement was reached; nothing for one that wasn't. */
export function earnedOn({ isAchieved, achievedAt = '' }: Achievement, language: Language) {
  const unknown = textIn(language)('Unknown', '未知');
  // The server writes a missing date as a word.
  if (['', 'null', 'undefined'].includes(achievedAt)) return isAchieved ? unknown : '';
  // A date that yields no text, such as "soon", ends as "Unknown" too.
  return formatDate(achievedAt, language === 'zh') || unknown;
}
