/*
 * Checks the sentence and the pending flag for each kind of reward, in both languages. One table
 * holds the reward with its English and Chinese text, and a single test body runs over it.
 */
import { expect, test } from 'vitest';
import { type PacReward, rewardStatusCopy } from './rewardStatus';

/**
 * The granted rows spread this and change one field: without a target_name the text falls back to
 * “AI computer 42”, without expires_at the date becomes a dash.
 */
const granted = { status: 'granted', target_team_id: 42, expires_at: '2026-03-05T12:00:00' };

// The reason toString is a name that plain objects inherit, so that row proves an inherited member
// isn't taken for a label.
test.each<[PacReward | null, string, string]>([
  [null, 'Registered · AI computer not activated yet', '已注册，尚未开通 AI 电脑'],
  [
    { status: 'pending_inviter_computer' },
    'AI computer activated · waiting for your AI computer',
    '已开通，等你开通 AI 电脑后发放',
  ],
  [
    { ...granted, target_name: 'Nox' },
    'AI computer activated · cards sent to “Nox” · expires 3/5/2026',
    '已开通，卡已发到「Nox」，2026/3/5 到期',
  ],
  [
    { ...granted, expires_at: undefined },
    'AI computer activated · cards sent to “AI computer 42” · expires —',
    '已开通，卡已发到「AI 电脑 42」，— 到期',
  ],
  [
    { status: 'skipped', skip_reason: 'dev_team' },
    'Not eligible: Test spaces are not eligible',
    '不符合：测试空间不参与奖励',
  ],
  [
    { status: 'skipped', skip_reason: 'toString' },
    'Not eligible: Not eligible for this reward',
    '不符合：不符合奖励规则',
  ],
])('the reward %o', (reward, english, chinese) => {
  const pending = reward?.status === 'pending_inviter_computer';
  // Leaving out the language must give English.
  expect(rewardStatusCopy(reward)).toEqual({ text: english, pending });
  expect(rewardStatusCopy(reward, 'zh')).toEqual({ text: chinese, pending });
});
