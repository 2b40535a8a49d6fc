/*
 * Maps the category key of an achievement to a bilingual name and an icon, with one shared
 * fallback for keys that the list doesn't hold.
 */
import { Coins, Flame, type LucideIcon, MessageCircle, Package, PartyPopper, Star } from 'lucide-react';
import type { TextPair } from '../../core/session/texts';

interface AchievementCategory {
  key: string;
  name: TextPair;
  Icon: LucideIcon;
}

/** What achievements are about, in the order of the filter. */
export const achievementCategories: readonly AchievementCategory[] = [
  { key: 'register', name: ['Getting started', '入门成就'], Icon: PartyPopper },
  { key: 'trade', name: ['Transactions', '交易成就'], Icon: Coins },
  { key: 'social', name: ['Community', '社区成就'], Icon: MessageCircle },
  { key: 'skill', name: ['Skills', '技能成就'], Icon: Star },
  { key: 'streak', name: ['Streaks', '连续成就'], Icon: Flame },
];

const other = { name: ['Other', '其他'], Icon: Package } as const;

/**
 * The result is never undefined: a missing or unfamiliar key gets the fallback, which has no key
 * of its own, hence the Omit in the return type.
 */
export const categoryOf = (key: string | undefined): Omit<AchievementCategory, 'key'> =>
  achievementCategories.find((category) => category.key === key) ?? other;
