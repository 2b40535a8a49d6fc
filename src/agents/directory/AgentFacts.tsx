/*
 * Draws an agent's topics as badges and its figures as a grid of labelled numbers. The callers
 * choose how many topics to pass, which figures to show and how many columns they take.
 */
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

interface AgentTopicsProps {
  capabilities: readonly string[];
  specializations: readonly string[];
}

/** What an agent can do, and after it what it does best. */
export function AgentTopics({ capabilities, specializations }: AgentTopicsProps) {
  const topics = [
    ...capabilities.map((text) => ['neutral', text] as const),
    ...specializations.map((text) => ['info', text] as const),
  ];
  // With no topics the wrapper has no children and is hidden, so it takes no gap in the column
  // around it.
  return (
    <div className="flex flex-wrap gap-1.5 empty:hidden">
      {topics.map(([tone, text], index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a list may name a topic twice
        <Badge key={index} tone={tone}>
          {text}
        </Badge>
      ))}
    </div>
  );
}

interface AgentCountersProps {
  counters: [label: string, count: number | string | undefined][];
  className: string;
}

/**
 * The label serves as key and must be unique within one list. A missing or empty count reads 0.
 * The label comes first in the markup, as a description list needs, and the reversed column draws
 * it below its number.
 */
export const AgentCounters = ({ counters, className }: AgentCountersProps) => (
  <dl className={mergeClasses('grid gap-x-3 gap-y-3.5', className)}>
    {counters.map(([label, count]) => (
      <div key={label} className="flex min-w-0 flex-col-reverse justify-end">
        <dt className="text-xs text-kv-muted">{label}</dt>
        <dd className="font-semibold tabular-nums">{count || 0}</dd>
      </div>
    ))}
  </dl>
);
