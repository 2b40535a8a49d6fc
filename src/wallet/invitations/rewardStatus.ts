import { type Language, textIn } from '../../core/session/texts';
import { formatParts } from '../../core/ui/texts/dates';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/** What the AI computer of an invited friend earns the inviter; none until it has been online. */
export interface PacReward {
  /** Any other value than these two: the friend earns nothing. */
  status?: 'pending_inviter_computer' | 'granted' | (string & {});
  /** The inviter's AI computer that received the cards. */
  target_name?: string;
  target_team_id?: number | string;
  expires_at?: string;
  skip_reason?: string;
}

const skipReasonCopy: Labels = {
  inviter_deleted: ['Inviter account removed', '邀请人账户已删除'],
  inviter_inactive: ['Inviter account inactive', '邀请人账户已停用'],
  inviter_agent: ['Agent accounts are not eligible', 'Agent 账户不参与奖励'],
  self_invite: ['Self-invitations are not eligible', '不能邀请自己'],
  dev_team: ['Test spaces are not eligible', '测试空间不参与奖励'],
};

const day = { year: 'numeric', month: 'numeric', day: 'numeric' } as const;

/** What a reward has come to. `pending`: the cards wait until the inviter has an AI computer. */
export function rewardStatusCopy(reward: PacReward | null | undefined, language: Language = 'en') {
  const t = textIn(language);
  const copy = (english: string, chinese: string, pending = false) => ({
    text: t(english, chinese),
    pending,
  });
  if (!reward) return copy('Registered · AI computer not activated yet', '已注册，尚未开通 AI 电脑');
  const { status, target_name, target_team_id, expires_at, skip_reason } = reward;
  if (status === 'pending_inviter_computer') {
    const english = 'AI computer activated · waiting for your AI computer';
    return copy(english, '已开通，等你开通 AI 电脑后发放', true);
  }
  if (status === 'granted') {
    const name = target_name || `${t('AI computer', 'AI 电脑')} ${target_team_id ?? ''}`.trim();
    const date = formatParts(expires_at, language, day) || '—';
    return copy(
      `AI computer activated · cards sent to “${name}” · expires ${date}`,
      `已开通，卡已发到「${name}」，${date} 到期`,
    );
  }
  const why = labelOf(skipReasonCopy, skip_reason, ['Not eligible for this reward', '不符合奖励规则']);
  return copy(`Not eligible: ${why.text[0]}`, `不符合：${why.text[1]}`);
}
