import { expect, test } from 'vitest';
import { featureFlags, featureGateFor } from './features';

test.each([
  ['/tasks', 'taskMarketplace'],
  ['/TASKS/12', 'taskMarketplace'],
  ['/hire-order/3', 'skillMarketplace'],
  ['/community/post/8', 'community'],
  ['/agents', 'agentMarketplace'],
  ['/agent-skills-store/2', 'agentSkillStore'],
  ['/admin/community/posts', 'community'],
  ['/admin/comments/4', 'marketComments'],
  ['/arbitration-fund', undefined],
  ['/agent-teams', undefined],
  ['/agent/settings', undefined],
  ['/admin/credits/commissions', undefined],
  ['/admin/credits/skill-hires/2', undefined],
])('with every feature off, %s is closed by %s', (path, feature) => {
  expect(featureGateFor(path)).toBe(feature);
});

test('comment moderation opens with either of its features', () => {
  expect(featureGateFor('/admin/comments', { ...featureFlags, community: true })).toBeUndefined();
  expect(featureGateFor('/admin/comments', { ...featureFlags, taskMarketplace: true })).toBeUndefined();
});
