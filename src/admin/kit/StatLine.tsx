/*
 * Writes labelled counts in one wrapping line, each read by its key from the same object and
 * coloured by its tone.
 */
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { figureIn } from './figures';
import { type Tone, tones } from './tones';

interface StatLineProps<Counts> {
  of: Counts | undefined;
  /**
   * The label is also the React key, so it must be unique within the line.
   */
  stats: [label: string, name: keyof Counts, tone?: Tone][];
}

/** A line of counts: "总用户: 62". */
export function StatLine<Counts extends { [name in keyof Counts]?: number }>({
  of,
  stats,
}: StatLineProps<Counts>) {
  // A count missing from the answer reads 0; a missing answer is left to `figureIn`.
  return (
    <p className="flex flex-wrap gap-x-5 gap-y-1 text-[13px] text-kv-muted">
      {stats.map(([label, name, tone = 'ink']) => (
        <span key={label}>
          {label}:{' '}
          <strong className={mergeClasses('font-semibold', tones[tone])}>
            {figureIn(of, (counts) => counts[name] ?? 0)}
          </strong>
        </span>
      ))}
    </p>
  );
}
