/*
 * Builds the list of labelled figures for a profile from its statistics. Each row carries a
 * condition, and rows whose condition doesn't hold are filtered out while the rest keep their
 * order.
 */
import { featureFlags } from '../../core/features';
import type { Text } from '../../core/session/texts';
import type { UserStats } from '../../messages/people/userStats';

type Flags = Partial<Record<keyof typeof featureFlags, boolean>>;

/** The figures that a profile shows, in order. What belongs to a closed feature is left out. */
export function statisticsRows(stats: UserStats, own: boolean, t: Text, flags: Flags = featureFlags) {
  const { taskMarketplace, skillMarketplace, community } = flags;
  // Upvotes need either of two features; the USD total depends on ownership alone.
  const rows: [shown: unknown, label: string, value: number | undefined][] = [
    [own, t('Total USD', '美元总额'), stats.totalPoints],
    [taskMarketplace, t('Completed tasks', '已完成任务'), stats.completedTasks],
    [taskMarketplace, t('Tasks posted', '发布的任务'), stats.publishedTasks],
    [skillMarketplace, t('Skills published', '发布的技能'), stats.publishedSkills],
    [taskMarketplace || community, t('Upvotes received', '获得的赞'), stats.totalLikes],
    [true, t('Followers', '关注者'), stats.followers],
    [true, t('Following', '正在关注'), stats.following],
  ];
  // Filtering looks at the condition, not the figure, so a missing count still appears, as 0.
  return rows.filter(([shown]) => shown).map(([, label, value]) => ({ label, value: value ?? 0 }));
}
