/*
 * Draws one achievement as a card that opens its details, and the sign that stands for it. The
 * card takes the achievement and its progress record as they are given and keeps no state: a click
 * only calls onOpen, so whoever draws the card decides what opens. Whether the achievement is
 * earned picks between check mark and progress bar, and between the real icon and a lock.
 * AchievementDialog uses the same sign in a larger size.
 */
import { Check, Lock, Star, TrendingUp } from 'lucide-react';
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import type { Achievement, AchievementProgress } from './achievements';

interface AchievementCardProps {
  achievement: Achievement;
  /**
   * Undefined where no progress record shares the achievement's code; the card then leaves out the
   * bar.
   */
  progress: AchievementProgress | undefined;
  onOpen: () => void;
}

export function AchievementCard({ achievement, progress, onOpen }: AchievementCardProps) {
  const t = useText();
  // Rewards that are missing become 0 and fail the "> 0" checks below. Without either reward the
  // last row has no children, and empty:hidden takes it out of the layout.
  const { name, description, isAchieved, expReward = 0, creditReward = 0 } = achievement;
  // The whole card is one button, and HTML allows no block elements such as div or p in there,
  // which is why its layout is built from spans.
  return (
    <button
      type="button"
      aria-haspopup="dialog"
      onClick={onOpen}
      className={mergeClasses(
        'flex size-full flex-col gap-3 rounded-3xl border border-kv-line p-4 text-left transition-colors hover:border-kv-ink',
        isAchieved ? 'bg-white' : 'bg-kv-soft',
      )}
    >
      <span className="flex w-full items-start gap-3">
        <AchievementIcon achievement={achievement} className="size-12 text-2xl" />
        <span className="min-w-0 flex-1">
          <span className="flex items-center gap-1.5 font-semibold">
            <span className="min-w-0 wrap-anywhere">{name}</span>
            {isAchieved && (
              <Check role="img" aria-label={t('Earned', '已获得')} className="size-4 shrink-0 text-kv-ok" />
            )}
          </span>
          <span className="line-clamp-2 text-sm text-kv-body">{description}</span>
        </span>
      </span>
      {!isAchieved && progress && (
        <UsageBar
          value={progress.progress}
          label={t('Progress', '进度')}
          detail={`${progress.current ?? 0} / ${progress.target ?? 0}`}
        />
      )}
      <span className="mt-auto flex flex-wrap gap-x-4 gap-y-1 text-[13px] text-kv-muted empty:hidden">
        {expReward > 0 && (
          <span className="flex items-center gap-1">
            <TrendingUp aria-hidden="true" className="size-3.5" />+{expReward} EXP
          </span>
        )}
        {creditReward > 0 && (
          <span className="flex items-center gap-1">
            <Star aria-hidden="true" className="size-3.5" />+{creditReward} {t('credit score', '信用分')}
          </span>
        )}
      </span>
    </button>
  );
}

/** The sign of an achievement, which nobody sees before having earned it. */
export function AchievementIcon({
  achievement: { isAchieved, icon },
  className,
}: {
  achievement: Achievement;
  className?: string;
}) {
  const t = useText();
  // The lock is sized in em and so follows the text size in className, as the emoji does: text-2xl
  // on a card, text-5xl in the dialog.
  return (
    <span
      className={mergeClasses(
        'flex shrink-0 items-center justify-center rounded-2xl bg-kv-chip text-kv-muted',
        className,
      )}
    >
      {isAchieved ? (
        <span aria-hidden="true">{icon}</span>
      ) : (
        <Lock role="img" aria-label={t('Locked', '未解锁')} className="size-[0.9em]" />
      )}
    </span>
  );
}
