import { mergeClasses } from '../../core/ui/mergeClasses';
import { type Tone, tones } from './tones';

/** A line of counts: "总用户: 62". */
export function StatLine({ stats }: { stats: [label: string, value: number | undefined, tone?: Tone][] }) {
  return (
    <p className="flex flex-wrap gap-x-5 gap-y-1 text-[13px] text-kv-muted">
      {stats.map(([label, value = 0, tone = 'ink']) => (
        <span key={label}>
          {label}: <strong className={mergeClasses('font-semibold', tones[tone])}>{value}</strong>
        </span>
      ))}
    </p>
  );
}
