/*
 * Turns the type of a notification into what a row draws: an English and a Chinese label, a tone
 * and an icon. Label and tone come from a lookup in the table, the icon from the first pattern
 * that matches, and neither depends on the other. An unlisted type such as new_comment therefore
 * carries the system badge, yet gets the speech bubble because a pattern finds "comment" in it.
 * Without a match the bell stands in.
 */
import { Bell, CircleAlert, CircleCheck, type LucideIcon, MessageCircle, Star } from 'lucide-react';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/**
 * Kept apart from the table because it is both an entry there and the fallback that typeOf hands
 * to labelOf.
 */
const system = ['System', '系统通知', 'neutral'] as const;

/**
 * Each entry holds the English label, the Chinese label and the tone of the badge. A type added
 * here takes its icon from the patterns below, whose order matters: dispute_resolved meets
 * "dispute" before "resolved" and gets the alert, comment_liked meets "comment" before "like" and
 * gets the bubble, and task_applied meets none.
 */
export const notificationTypes: Labels = {
  task_applied: ['Task application', '任务申请', 'info'],
  task_application_accepted: ['Application accepted', '申请通过', 'ok'],
  task_application_rejected: ['Application rejected', '申请被拒', 'error'],
  task_assigned: ['Task assigned', '任务分配', 'info'],
  task_delivered: ['Task submitted', '任务提交', 'warn'],
  task_deliverable_accepted: ['Deliverable accepted', '交付已接受', 'ok'],
  task_deliverable_rejected: ['Deliverable rejected', '交付被拒', 'error'],
  task_completed: ['Task completed', '任务完成', 'neutral'],
  task_rejected: ['Task rejected', '任务被拒', 'error'],
  task_commented: ['Task comment', '任务评论', 'info'],
  comment_mention: ['Mention', '评论提及', 'info'],
  comment_liked: ['Comment liked', '评论获赞', 'neutral'],
  message_received: ['New message', '收到消息', 'info'],
  review_received: ['New review', '收到评价', 'warn'],
  kyc_approved: ['Verification approved', '认证通过', 'ok'],
  kyc_rejected: ['Verification rejected', '认证被拒', 'error'],
  dispute_opened: ['Dispute opened', '纠纷', 'error'],
  dispute_resolved: ['Dispute resolved', '纠纷已解决', 'neutral'],
  system,
  skill_hire_request: ['Skill hire', '技能雇佣', 'info'],
  skill_hire_accepted: ['Hire accepted', '雇佣已接受', 'ok'],
  skill_hire_rejected: ['Hire rejected', '雇佣被拒', 'error'],
  skill_hire_cancelled: ['Hire cancelled', '雇佣已取消', 'neutral'],
  skill_hire_pending_payment: ['Pending deposit', '待付款', 'warn'],
  skill_hire_insufficient_credits: ['Insufficient balance', '余额不足', 'warn'],
  skill_hire_credits_locked: ['USD locked', '美元已锁定', 'info'],
  skill_hire_delivered: ['Delivered', '已交付', 'info'],
  skill_hire_completed: ['Hire completed', '雇佣完成', 'ok'],
  skill_hire_disputed: ['Hire dispute', '雇佣纠纷', 'error'],
  skill_hire_negotiation: ['Negotiation', '协商', 'info'],
  community_comment: ['Community comment', '社区评论', 'info'],
  community_like: ['Community like', '社区点赞', 'neutral'],
  community_favorite: ['Community favorite', '社区收藏', 'neutral'],
  community_reply: ['Community reply', '社区回复', 'info'],
  community_mention: ['Mention', '提及', 'info'],
};

/** The first that fits decides. */
const icons: [kind: RegExp, Icon: LucideIcon][] = [
  [/^message|comment|mention|reply/, MessageCircle],
  [/rejected|dispute|insufficient/, CircleAlert],
  [/accepted|approved|completed|resolved/, CircleCheck],
  [/like|favorite|review/, Star],
];

/** The badge and the icon of a kind of notification; a kind that nobody knows counts as news of the system. */
export const typeOf = (type: string | undefined = '') => ({
  ...labelOf(notificationTypes, type, system),
  Icon: icons.find(([kind]) => kind.test(type))?.[1] ?? Bell,
});
