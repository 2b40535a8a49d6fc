import { Children, Fragment, type ReactNode } from 'react';
import { path } from '../../../core/api/path';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { PageLink } from '../../kit/PageLink';
import { formatTokens } from './formats';
import type { AdminPersonalAiComputer, MemoryTokenBudget, PacUsageSummary } from './records';

/** The way to the page of a computer, by the name of its space. */
export const SpaceLink = ({ of: { teamId, name } }: { of: AdminPersonalAiComputer }) => (
  <PageLink to={path`/admin/personal-ai/${teamId}`}>{name || `空间 ${teamId}`}</PageLink>
);

/** What is known about one thing, in a line. */
export const Facts = ({ children }: { children: ReactNode }) =>
  Children.toArray(children).map((fact, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a line always has the same facts
    <Fragment key={index}>
      {index > 0 && ' · '}
      {fact}
    </Fragment>
  ));

/** An id that people copy and compare. */
export const Code = ({ children }: { children: string | undefined }) =>
  children ? <code className="text-[0.92em] select-all">{children}</code> : '—';

export const ACTIVITY_STYLE: Record<string, string> = {
  heavy: 'text-kv-err',
  active: 'text-kv-warn',
  light: 'text-kv-ok',
  idle: 'text-kv-muted',
};

export function ActivityBadge({ usage }: { usage: PacUsageSummary | undefined }) {
  if (!usage) return '—';
  const { level = '', label } = usage.activity;
  return <strong className={mergeClasses('font-semibold', ACTIVITY_STYLE[level])}>{label}</strong>;
}

export function MemoryTokens({ budget }: { budget: MemoryTokenBudget | undefined }) {
  if (!budget) return <span className="text-kv-muted">—</span>;
  const { used, quota, percent = 0, capped } = budget;
  const look = capped || percent >= 100 ? 'text-kv-err' : percent >= 80 ? 'text-kv-warn' : undefined;
  return (
    <span className={look}>
      {formatTokens(used)} / {formatTokens(quota)} · <strong className="font-semibold">{percent}%</strong>
      {capped && <strong className="block font-semibold">已用完，记忆分析已停止</strong>}
    </span>
  );
}
