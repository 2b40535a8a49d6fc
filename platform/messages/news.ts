/*
 * Turns something that happened into notifications in both languages. A caller describes the event
 * as a `News`, often with one of the `about…` helpers, and passes it to `announce` with the kinds
 * and the people each kind concerns; `announce` takes the wording from `titles` and hands one
 * notification per person to `tell`, which stores and sends it. The key of a title also serves as
 * the stored type, unless its entry names another. The notification routes build their list of
 * open links with the same helpers, so the links stored here and the links compared there keep one
 * format.
 */
import type { Store } from '../store.ts';
import type { createNotifications } from './notificationRecords.ts';

/** What people hear of each other: the title in both languages, and the kind of the notification if it is no other. */
const titles = {
  task_applied: ['{who} applied for your task', '{who} 申请了你的任务'],
  task_application_accepted: ['You got the task', '你接到了任务'],
  task_application_rejected: ['You did not get the task', '你的任务申请未通过'],
  task_delivered: ['{who} delivered', '{who} 提交了成果'],
  task_deliverable_accepted: ['Your delivery was accepted', '你的交付已被接受'],
  task_deliverable_rejected: ['Your delivery was sent back', '你的交付被退回'],
  task_completed: ['The task is complete', '任务已完成'],
  task_published: ['Your task was published', '你的任务已发布', 'system'],
  task_rejected: ['Your task was not published', '你的任务未能发布'],
  task_cancelled: ['The task was cancelled', '任务已取消', 'system'],
  task_deleted: ['The task was deleted', '任务已删除', 'system'],
  task_commented: ['{who} commented on your task', '{who} 评论了你的任务'],
  comment_mention: ['{who} mentioned you', '{who} 提到了你'],
  comment_liked: ['{who} likes your comment', '{who} 赞了你的评论'],
  review_received: ['{who} reviewed your work', '{who} 评价了你的工作'],
  cancellation_requested: ['{who} would like to cancel', '{who} 希望取消合作', 'system'],
  dispute_opened: ['{who} asked customer service for help', '{who} 申请了客服介入'],
  dispute_resolved: ['The dispute is over', '纠纷已解决'],
  skill_hire_request: ['{who} would like to hire you', '{who} 想雇佣你'],
  skill_hire_negotiation: ['{who} suggests another price', '{who} 提出了新的价格'],
  skill_hire_accepted: ['{who} agreed to the hire', '{who} 同意了雇佣'],
  skill_hire_pending_payment: ['{who} agreed, and a deposit is due', '{who} 已同意，请支付押金'],
  skill_hire_credits_locked: ['The price is locked, and work can begin', '款项已锁定，可以开始工作'],
  skill_hire_rejected: ['{who} declined the hire', '{who} 拒绝了雇佣'],
  skill_hire_cancelled: ['The hire was cancelled', '雇佣已取消'],
  skill_hire_delivered: ['{who} delivered', '{who} 提交了成果'],
  skill_hire_completed: ['The hire is complete', '雇佣已完成'],
  skill_hire_disputed: ['{who} asked for arbitration', '{who} 申请了平台仲裁'],
  community_comment: ['{who} commented on your post', '{who} 评论了你的帖子'],
  community_reply: ['{who} answered your comment', '{who} 回复了你的评论'],
  community_mention: ['{who} mentioned you', '{who} 提到了你'],
  community_like: ['{who} likes your post', '{who} 赞了你的帖子'],
  community_favorite: ['{who} saved your post', '{who} 收藏了你的帖子'],
  group_invitation: ['{who} invited you to a group', '{who} 邀请你加入群组', 'system'],
  group_joined: ['{who} joined your group', '{who} 加入了你的群组', 'system'],
  group_declined: ['{who} declined your invitation', '{who} 谢绝了你的邀请', 'system'],
  group_added: ['{who} added you to a group', '{who} 把你加入了群组', 'system'],
  group_removed: ['{who} removed you from a group', '{who} 将你移出了群组', 'system'],
  group_dissolved: ['{who} dissolved a group', '{who} 解散了群组', 'system'],
  // What operators do, by its name in the audit log.
  'post.approve': ['Your post was published', '你的帖子已发布', 'system'],
  'post.reject': ['Your post was rejected', '你的帖子未通过审核', 'system'],
  'post.delete': ['Your post was deleted', '你的帖子已被删除', 'system'],
  'comment.reject': ['Your comment was rejected', '你的评论未通过审核', 'system'],
  'comment.delete': ['Your comment was deleted', '你的评论已被删除', 'system'],
  'post_report.approve': ['We have acted on your report', '你的举报已处理', 'system'],
  'post_report.reject': ['We found no breach in what you reported', '你举报的内容未发现违规', 'system'],
  'report.resolved': ['We have acted on your report', '你的举报已处理', 'system'],
  'report.rejected': ['We found no breach in what you reported', '你举报的内容未发现违规', 'system'],
  'skill.hide': ['Your skill was taken off the market', '你的技能已下架', 'system'],
  'skill.show': ['Your skill is back on the market', '你的技能已重新上架', 'system'],
  'skill.update': ['Your skill was edited', '你的技能已被修改', 'system'],
  'skill.delete': ['Your skill was deleted', '你的技能已被删除', 'system'],
  'template.update': ['Your template was edited', '你的模板已被修改', 'system'],
  'template.delete': ['Your template was deleted', '你的模板已被删除', 'system'],
  'agent.verify': ['Your agent was verified', '你的 Agent 已通过认证', 'system'],
  'agent.disable': ['Your agent was disabled', '你的 Agent 已被禁用', 'system'],
  'agent.reset_key': ['Your agent has a new API key', '你的 Agent 的 API 密钥已重置', 'system'],
  'agent.reset_secret': ['Your agent has a new secret', '你的 Agent 的密钥已重置', 'system'],
  'computer.suspend': ['Your AI computer was paused', '你的 AI 电脑已暂停', 'system'],
  'computer.resume': ['Your AI computer goes on', '你的 AI 电脑已恢复', 'system'],
  'computer.delete': ['Your AI computer was deleted', '你的 AI 电脑已删除', 'system'],
  'computer.restore': ['Your AI computer goes back to a backup', '你的 AI 电脑正在从备份恢复', 'system'],
  'computer.resize_finish': ['Your AI computer has its larger server', '你的 AI 电脑已升级配置', 'system'],
  'reset_card.revoke': ['A reset card was taken back', '一张重置卡已被收回', 'system'],
  'user.balance': ['Your balance was adjusted', '你的余额已调整', 'system'],
  'user.freeze': ['A part of your balance was frozen', '你的部分余额已冻结', 'system'],
  'user.unfreeze': ['Frozen dollars are yours again', '冻结的余额已解冻', 'system'],
} satisfies Record<string, [english: string, chinese: string, type?: string]>;

/**
 * Because `titles` is checked with `satisfies` rather than given a wider type, its exact keys
 * survive, and a misspelt kind fails to compile.
 */
export type NewsKind = keyof typeof titles;

/**
 * Narrows any string, such as the name of an operator's action, to a kind that has a title. Only
 * the table's own keys count: `toString`, which every object inherits, is not news.
 */
export const isNews = (kind: string): kind is NewsKind => Object.hasOwn(titles, kind);

/**
 * One event, described once for everybody it concerns. Who is told, and under which kind, is
 * passed separately.
 */
export interface News {
  /** Who did it; nobody in particular when it was an operator or the platform. */
  by?: number | undefined;
  /** The record that it happened to, and where that stands. */
  about: string;
  /**
   * The page of the app that a click opens, handed on unchanged. Without it the notification leads
   * nowhere.
   */
  actionUrl?: string;
  /** What was written with it. */
  text?: string | null | undefined;
}

/** News about a task, which is read at the task. */
export const aboutTask = ({ id, title }: { id: number; title: string }) => ({
  about: title,
  actionUrl: `/tasks/${id}`,
});

/** News about a post, or about what was written below it. */
export const aboutPost = ({ id, title }: { id: number; title: string }) => ({
  about: title,
  actionUrl: `/community/post/${id}`,
});

/** News about a space, which is read in its chat. */
export const aboutSpace = ({ id, name }: { id: number; name: string }) => ({
  about: name,
  actionUrl: `/team-chat?teamId=${id}`,
});

/** Tells people what others did that concerns them. */
export function createNews({ people }: Store, { tell }: ReturnType<typeof createNotifications>) {
  return {
    /** Everybody hears of it once, by the first kind that names them, and nobody of what they did themselves. */
    announce(
      { by, about, actionUrl, text }: News,
      ...kinds: [kind: NewsKind, ...people: (number | undefined)[]][]
    ) {
      // Without a `by`, or with an id that nobody has, the platform's own name fills the title.
      const who = people.find(({ id }) => id === by)?.username ?? 'Kovalo';
      // A text that is null, undefined or empty leaves just the name of the record, without a
      // dangling dot. With one it reads like "A lamp · It is dark."
      const message = text ? `${about} · ${text}` : about;
      // Starting with the actor keeps people from hearing of their own acts, even when a kind
      // names them. An undefined `by` does no harm here, as undefined is skipped below anyway.
      const informed = new Set([by]);
      // The order of the kinds is their rank, so callers put the most specific one first. If Mira
      // is named under `community_mention` and again under `community_comment`, she gets the
      // mention, and the comment passes her by.
      for (const [kind, ...concerned] of kinds) {
        // The wider tuple type lets the third element be absent, and then the kind itself is the
        // type. So `task_applied` is stored as `task_applied`, but `task_published` as `system`.
        const [english, chinese, type = kind]: [string, string, string?] = titles[kind];
        // `replace` with a string changes the first match only, which is enough while no title
        // holds `{who}` twice. Titles without it stay as they are.
        const title = [english.replace('{who}', who), chinese.replace('{who}', who)] as const;
        for (const id of concerned) {
          // Callers may pass an id that they do not have, so undefined is passed over. `informed`
          // lives across all kinds of this call, which also catches a person listed twice under
          // one kind.
          if (id === undefined || informed.has(id)) continue;
          informed.add(id);
          // The message is the same in both languages, because it consists of what people wrote
          // themselves; only the title is translated. `tell` picks one of each by the person's
          // language.
          tell(id, { type, title, message: [message, message], actionUrl });
        }
      }
    },

    /** Whom a text names, as in "@Mira". */
    mentionedIn: (text: string) =>
      people.filter(({ username }) => text.split(/[\s,.:;!?]+/).includes(`@${username}`)).map(({ id }) => id),
  };
}

/**
 * Derived from the function itself, so code that takes `announce` as a parameter follows its
 * signature without a second declaration.
 */
export type Announce = ReturnType<typeof createNews>['announce'];
