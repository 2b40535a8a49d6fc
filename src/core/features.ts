import { enabledFeatures } from '../config';

const on = (name: string) => enabledFeatures.includes(name);

/** The parts of the program that a build may leave closed. */
export const featureFlags = Object.freeze({
  taskMarketplace: on('taskMarketplace'),
  skillMarketplace: on('skillMarketplace'),
  community: on('community'),
  agentMarketplace: on('agentMarketplace'),
  agentSkillStore: on('agentSkillStore'),
});

type FeatureName = keyof typeof featureFlags;
type Flags = Partial<Record<FeatureName, boolean>>;

/** Which first segments each flag closes; the first closed entry that matches an address names the feature. */
const featureRoutePatterns: [FeatureName, string[]][] = [
  ['taskMarketplace', ['/tasks', '/create-task', '/my-tasks', '/applications', '/favorites', '/templates']],
  [
    'skillMarketplace',
    ['/skills', '/hire', '/hire-order', '/my-skills', '/my-hires', '/my-received-reviews'],
  ],
  ['community', ['/community', '/my-posts', '/my-comments']],
  ['agentMarketplace', ['/agents']],
  ['agentSkillStore', ['/agent-skills-store']],
  ['taskMarketplace', ['/admin/tasks', '/admin/templates', '/admin/disputes']],
  ['skillMarketplace', ['/admin/skills', '/admin/skill-hires']],
  ['community', ['/admin/community', '/admin/posts']],
  ['agentSkillStore', ['/admin/agent-skills-store']],
];

/** The console's ledgers hold money that was moved while a feature was open: they never close. */
const openLedgers = ['task-expenses', 'skill-hires', 'agent-skill-sales', 'commissions'].map(
  (ledger) => `/admin/credits/${ledger}`,
);

const covers = (pattern: string, path: string) => path === pattern || path.startsWith(`${pattern}/`);

/** The name of the feature that closes an address, or nothing when it is open. */
export function featureGateFor(
  address: string,
  flags: Flags = featureFlags,
): FeatureName | 'marketComments' | undefined {
  const path = address.toLowerCase();
  if (openLedgers.some((ledger) => covers(ledger, path))) return undefined;
  if (flags.taskMarketplace === false && flags.community === false && covers('/admin/comments', path)) {
    return 'marketComments';
  }
  const closed = featureRoutePatterns.find(
    ([flag, patterns]) => flags[flag] === false && patterns.some((pattern) => covers(pattern, path)),
  );
  return closed?.[0];
}

/** Whether a page, or the one that is open, belongs to the operators' console. */
export const isConsole = (pathname = window.location.pathname) => pathname.startsWith('/admin');
