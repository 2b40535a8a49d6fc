import type { ReactNode } from 'react';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';

export type CreditsEntry = readonly [key: string, label: ReactNode, path: string];

const ledgerEntries: CreditsEntry[] = [
  ['dashboard', '仪表盘', '/admin/credits'],
  ['leaderboard', '排行榜', '/admin/credits/leaderboard'],
  ['recharges', 'recharge记录', '/admin/credits/recharges'],
  ['withdrawals', 'withdrawal记录', '/admin/credits/withdrawals'],
  ['task-expenses', '任务支出', '/admin/credits/task-expenses'],
  ['commissions', '平台佣金', '/admin/credits/commissions'],
  ['skill-hires', '技能雇佣', '/admin/credits/skill-hires'],
  ['net-flow', '净流动', '/admin/credits/net-flow'],
  ['risk', '风控预警', '/admin/risk'],
];

interface CreditsSubNavProps {
  /** The key of the page that is shown. */
  current?: string;
  /** Other labels for some entries, by their keys. */
  labels?: Record<string, string>;
  /** A page's own list. Its entries stay in the program; the others load a new document. */
  entries?: CreditsEntry[];
}

/** The pages of the dollar ledger. */
export const CreditsSubNav = ({ current, labels = {}, entries }: CreditsSubNavProps) => (
  <nav aria-label="美元账本" className="flex flex-wrap gap-1 border-b border-kv-line pb-3 text-[13px]">
    {(entries ?? ledgerEntries).map(([key, label, path]) => (
      <ScreenLink
        key={key}
        to={path}
        reloadDocument={!entries}
        aria-current={key === current ? 'page' : undefined}
        className="flex min-h-9 items-center gap-1.5 rounded-full px-3 text-kv-body hover:bg-kv-chip hover:text-kv-ink aria-[current=page]:bg-kv-ink aria-[current=page]:text-white pointer-coarse:min-h-10"
      >
        {labels[key] ?? label}
      </ScreenLink>
    ))}
  </nav>
);
