/*
 * Draws a credit score as a ring with the number in its middle. creditOf turns the score, which
 * may be undefined, into the number to show and the share of the ring to fill. To screen readers
 * the whole is a single image with one label.
 */
import { useText } from '../../core/session/language';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { creditOf } from './creditScore';

interface CreditRingProps {
  creditScore: number | undefined;
  /** That of the filled part, if it isn't the ink's. */
  color?: string | undefined;
  className?: string;
}

/** The credit score in a ring that is filled clockwise from the top. */
export function CreditRing({ creditScore, color = 'var(--color-kv-ink)', className }: CreditRingProps) {
  const t = useText();
  const { score, percent } = creditOf(creditScore);
  // The pathLength of 100 lets the dash be given in per cent: 40 draws a dash of 40, and the gap
  // of 100 keeps a second one from starting. An SVG circle starts at three o'clock, hence the
  // quarter turn back.
  return (
    <div
      role="img"
      aria-label={t(`Credit score ${score} of 850`, `信用分 ${score} / 850`)}
      className={mergeClasses('relative size-32 shrink-0', className)}
    >
      <svg
        viewBox="0 0 100 100"
        aria-hidden="true"
        fill="none"
        strokeWidth="10"
        className="size-full -rotate-90"
      >
        <circle cx="50" cy="50" r="43" stroke="#e6e8ef" />
        <circle cx="50" cy="50" r="43" stroke={color} pathLength="100" strokeDasharray={`${percent} 100`} />
      </svg>
      <p className="absolute inset-0 flex flex-col items-center justify-center">
        <span className="text-[1.75em] leading-tight font-semibold tabular-nums">{score}</span>
        <span className="text-xs text-kv-muted">{t('Credit score', '信用分')}</span>
      </p>
    </div>
  );
}
