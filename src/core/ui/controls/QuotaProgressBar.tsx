import { PercentBar } from './PercentBar';

/** From here on a quota is nearly used up. */
export const QUOTA_WARN_PERCENT = 80;

interface QuotaProgressBarProps {
  percent: unknown;
  /** Nothing is left, whatever the per cents say. */
  exhausted?: boolean;
  /** Names the bar for those who don't see it. */
  label?: string;
  className?: string;
}

/** How much of a quota is used. */
export function QuotaProgressBar({ percent, exhausted = false, ...rest }: QuotaProgressBarProps) {
  const value = Math.min(100, Math.max(0, Number(percent) || 0));
  const tone = exhausted ? 'bg-kv-quota-out' : value >= QUOTA_WARN_PERCENT ? 'bg-kv-quota-low' : 'bg-kv-ink';
  return <PercentBar percent={Math.round(value)} fill={tone} {...rest} />;
}
