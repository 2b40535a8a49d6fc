/*
 * Small pieces for showing a level: a disc with its number, and a line with its exposure and
 * withdrawal fee from benefitsOf.
 */
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { benefitsOf } from './userLevel';

interface LevelDiscProps {
  level: number | undefined;
  isDark?: boolean;
  className?: string;
}

/**
 * A level that isn't known shows a dash. "??" replaces just null and undefined, so a level 0 would
 * still read "Lv.0".
 */
export const LevelDisc = ({ level, isDark = false, className }: LevelDiscProps) => (
  <span
    className={mergeClasses(
      'flex shrink-0 items-center justify-center rounded-full font-semibold tabular-nums',
      isDark ? 'bg-kv-ink text-white' : 'bg-kv-chip text-kv-body',
      className,
    )}
  >
    Lv.{level ?? '–'}
  </span>
);

/** What a level is worth, on one line. */
export function LevelTerms({ level }: { level: number }) {
  const t = useText();
  const { exposure, fee } = benefitsOf(level);
  return (
    <p className="mt-1 text-kv-body">
      {t('Exposure', '曝光')}: {t(...exposure)} · {t('Withdrawal fee', '提现手续费')}: {fee}
    </p>
  );
}
