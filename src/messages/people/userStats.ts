/** What the platform counts about a user; each figure may be missing. */
export interface UserStats {
  followers?: number;
  following?: number;
  completedTasks?: number;
  publishedTasks?: number;
  publishedSkills?: number;
  totalLikes?: number;
  /** US dollars. */
  totalPoints?: number;
  experience?: number;
  levelId?: number;
  levelInfo?: { icon?: string; name?: string; nextLevel?: { requiredExp?: number } | null };
  creditScore?: number;
  creditLevelInfo?: { color?: string };
  achievements?: { id: string | number; icon: string; name: string; description: string }[];
}

/** The record, wherever an answer carries it. */
export function statsIn(answer: object): UserStats {
  const { data, stats } = answer as { data?: { stats?: UserStats }; stats?: UserStats };
  return (data?.stats ?? stats ?? data ?? answer) as UserStats;
}
