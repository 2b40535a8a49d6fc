import { mergeClasses } from '../../core/ui/mergeClasses';
import { type Tone, tones } from './tones';

interface StatLineProps {
  stats: [label: string, value: number | undefined, tone?: Tone][];
  /** They could not be loaded: nobody takes zeros for an answer. */
  unknown?: boolean;
}

/** A line of counts: "总用户: 62". */
export function StatLine({ stats, unknown }: StatLineProps) {
  return (
    <p className="flex flex-wrap gap-x-5 gap-y-1 text-[13px] text-kv-muted">
      {stats.map(([label, value = 0, tone = 'ink']) => (
        <span key={label}>
          {label}:{' '}
          <strong className={mergeClasses('font-semibold', tones[tone])}>{unknown ? '-' : value}</strong>
        </span>
      ))}
    </p>
  );
}
