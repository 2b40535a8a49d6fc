/*
 * Turns fields of a team record into small pieces of display: how the space came about, whether it
 * is active, and when it ends.
 */
import { Badge } from '../../../core/ui/controls/Card';
import { shanghaiTime } from '../../kit/formats';
import { type AdminTeamRecord, sourceOf, sources } from './records';

/**
 * The keys are the results of `sourceOf`, which also index `sources`, so another origin needs an
 * entry in both.
 */
const looks = {
  normal: {},
  task: { tone: 'info' },
  hire: { className: 'bg-kv-accent-bg text-kv-accent' },
} as const;

export function SourceBadge({ of: team }: { of: AdminTeamRecord }) {
  const source = sourceOf(team);
  return <Badge {...looks[source]}>{sources[source]}</Badge>;
}

export const StateBadge = ({ of: { status } }: { of: AdminTeamRecord }) =>
  status === 'active' ? <Badge tone="ok">活跃</Badge> : <Badge>已解散</Badge>;

/** When the space ends by itself. */
export function DismissTime({ of: { scheduledDismissAt } }: { of: AdminTeamRecord }) {
  const time = shanghaiTime(scheduledDismissAt);
  return time ? <span className="text-kv-warn">{time}</span> : '-';
}
