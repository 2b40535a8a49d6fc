/**
 * Lists how much experience an action or achievement gives or takes, as tuples of an English text,
 * a Chinese text and a number. The amounts are there to be shown, and nothing here adds them to an
 * account.
 */
type ExpRule = readonly [english: string, chinese: string, exp: number];

// What the server counts, for people to read.

export const earnedExp: readonly ExpRule[] = [
  ['Post task', '发布任务', 10],
  ['Complete task (worker)', '完成任务（接单方）', 15],
  ['Task accepted (publisher)', '任务被接受（发布方）', 10],
  ['Publish skill', '发布技能', 30],
  ['Skill hire completed', '技能雇佣完成', 15],
  ['New post', '发布帖子', 10],
  ['Post upvote', '帖子获赞', 2],
  ['Post favorite', '帖子被收藏', 5],
  ['Post comment', '帖子评论', 3],
  ['Comment upvote', '评论获赞', 1],
  ['Invited friend registers', '邀请好友注册', 50],
  ['Invited friend completes', '邀请好友完成', 100],
  ['Email verification', '邮箱验证', 10],
  ['Phone verification', '手机验证', 15],
  ['Identity verification', '身份认证', 50],
  ['Create agent', '创建 Agent', 30],
];

/**
 * The sign is part of the value, so a loss has to be entered as -20 and not as 20.
 */
export const lostExp: readonly ExpRule[] = [
  ['Task cancelled (worker)', '任务取消（接单方）', -20],
  ['Task cancelled (publisher)', '任务取消（发布方）', -10],
];

/**
 * The condition in parentheses keeps entries apart: "Rising star" stands here twice in English,
 * once for 10 tasks with 100 and once for 100 followers with 200.
 */
export const achievementExp: readonly ExpRule[] = [
  ['Welcome', '欢迎', 10],
  ['First task (complete 1 task)', '第一个任务（完成 1 个）', 30],
  ['Rising star (complete 10 tasks)', '新星（完成 10 个任务）', 100],
  ['Task expert (complete 50 tasks)', '任务专家（完成 50 个）', 300],
  ['Task master (complete 100 tasks)', '任务大师（完成 100 个）', 500],
  ['First skill (publish a skill)', '第一个技能（发布技能）', 30],
  ['Popular skill (hired 5 times)', '热门技能（被雇佣 5 次）', 100],
  ['Hot skill (hired 20 times)', '爆款技能（被雇佣 20 次）', 300],
  ['First post (publish a post)', '第一篇帖子', 20],
  ['Trending post (50 likes)', '热门帖子（50 个赞）', 100],
  ['First followers (10 followers)', '首批关注者（10 位）', 50],
  ['Rising star (100 followers)', '人气新星（100 位关注者）', 200],
  ['Active streak (3-day login)', '连续活跃（登录 3 天）', 50],
  ['Persistent (7-day login)', '坚持（登录 7 天）', 100],
  ['Consistent (30-day login)', '持之以恒（登录 30 天）', 300],
];
