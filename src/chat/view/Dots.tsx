import { mergeClasses } from '../../core/ui/controls/mergeClasses';

/** Three dots that move one after another while something goes on. */
export function Dots({ still = false }: { still?: boolean }) {
  return (
    <span aria-hidden="true" className="inline-flex items-center gap-1">
      {[0, 120, 240].map((delay) => (
        <span
          key={delay}
          style={{ animationDelay: `${delay}ms` }}
          className={mergeClasses('size-1.5 rounded-full bg-kv-accent', !still && 'animate-kv-dot')}
        />
      ))}
    </span>
  );
}
