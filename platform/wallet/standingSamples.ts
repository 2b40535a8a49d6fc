/** A text in English and in Chinese: people read the platform's own words in their language. */
export type Words = readonly [english: string, chinese: string];

/**
 * One step of the ladder. Its number is not written here: it is the position in `levels`, counted
 * from 1.
 */
interface Level {
  name: Words;
  icon: string;
  /**
   * The total since the beginning, not the distance from the level before.
   */
  requiredExp: number;
  /**
   * May be missing; `wordsFor` then yields an empty string.
   */
  description?: Words;
}

/**
 * Must rise from 0 without gaps in the order: `levelId` 3 reads index 2, and `add` finds the level
 * by counting the thresholds reached. A level put in between would give every higher `levelId`
 * another meaning.
 */
export const levels: Level[] = [
  {
    name: ['Newbie', '新手'],
    icon: '🌱',
    requiredExp: 0,
    description: ['Everybody starts here', '每个人的起点'],
  },
  { name: ['Junior', '初级'], icon: '🌿', requiredExp: 100 },
  {
    name: ['Regular', '常客'],
    icon: '🌳',
    requiredExp: 300,
    description: ['At home on Kovalo', '已熟悉 Kovalo'],
  },
  { name: ['Advanced', '高级'], icon: '⭐', requiredExp: 800 },
  { name: ['Professional', '专业'], icon: '🌟', requiredExp: 2000 },
  { name: ['Expert', '专家'], icon: '💎', requiredExp: 5000 },
  {
    name: ['Master', '大师'],
    icon: '👑',
    requiredExp: 10_000,
    description: ['The highest level', '最高级别'],
  },
];

/**
 * Must run from the highest to the lowest, because `bandOf` takes the first band whose `from` is
 * not above the score. A score of 670 misses 750 and stops at 650, "good"; in rising order
 * everybody would land in the band from 0.
 */
export const creditBands = [
  { key: 'excellent', from: 750, color: '#30d158' },
  { key: 'good', from: 650, color: '#30d158' },
  { key: 'fair', from: 550, color: '#ff9f0a' },
  { key: 'poor', from: 450, color: '#ff9f0a' },
  { key: 'very_poor', from: 0, color: '#ff453a' },
];

/**
 * A goal and its reward, the same for everybody. How far a person has come is added by
 * `milestonesOf`, which copies the entry and leaves this one as it is.
 */
interface Milestone {
  /**
   * The key under which `milestonesOf` looks for a count, among the figures or in `signIns`. A
   * code found in neither stays at 0.
   */
  code: string;
  category: string;
  icon: string;
  name: Words;
  description: Words;
  /**
   * `milestonesOf` only passes this on. What counts towards a level is a deed of its own, such as
   * the one for the first post with the same 20.
   */
  exp: number;
  /**
   * Left out where the goal brings no credit; the list of achievements then says 0.
   */
  credit?: number;
  /**
   * The count from which the goal is achieved. It must be above 0, since the progress is divided
   * by it: 13 of 30 days give about 43 percent.
   */
  target: number;
}

/**
 * The order carries meaning: the list of achievements takes both the id and the date from the
 * position. An entry put in the middle renumbers those behind it and moves their dates by three
 * days.
 */
export const milestones: Milestone[] = [
  {
    code: 'welcome',
    category: 'register',
    icon: '👋',
    name: ['Welcome', '欢迎'],
    description: ['Created an account', '注册账户'],
    exp: 10,
    target: 1,
  },
  {
    code: 'verified',
    category: 'register',
    icon: '📮',
    name: ['Within reach', '联系得上'],
    description: ['Verified the email address', '验证邮箱'],
    exp: 10,
    credit: 10,
    target: 1,
  },
  {
    code: 'first_task',
    category: 'trade',
    icon: '📦',
    name: ['First task', '第一个任务'],
    description: ['Complete 1 task', '完成 1 个任务'],
    exp: 30,
    target: 1,
  },
  {
    code: 'rising_star',
    category: 'trade',
    icon: '🚀',
    name: ['Rising star', '新星'],
    description: ['Complete 10 tasks', '完成 10 个任务'],
    exp: 100,
    credit: 5,
    target: 10,
  },
  {
    code: 'task_expert',
    category: 'trade',
    icon: '🏅',
    name: ['Task expert', '任务专家'],
    description: ['Complete 50 tasks', '完成 50 个任务'],
    exp: 300,
    credit: 20,
    target: 50,
  },
  {
    code: 'first_post',
    category: 'social',
    icon: '✍️',
    name: ['First post', '第一篇帖子'],
    description: ['Publish a post', '发布一篇帖子'],
    exp: 20,
    target: 1,
  },
  {
    code: 'first_followers',
    category: 'social',
    icon: '🤝',
    name: ['First followers', '首批关注者'],
    description: ['Have 10 followers', '拥有 10 位关注者'],
    exp: 50,
    target: 10,
  },
  {
    code: 'first_skill',
    category: 'skill',
    icon: '🛠️',
    name: ['First skill', '第一个技能'],
    description: ['Publish a skill', '发布一个技能'],
    exp: 30,
    target: 1,
  },
  {
    code: 'popular_skill',
    category: 'skill',
    icon: '🎯',
    name: ['Popular skill', '热门技能'],
    description: ['A skill of yours is hired 5 times', '技能被雇佣 5 次'],
    exp: 100,
    target: 5,
  },
  {
    code: 'active_streak',
    category: 'streak',
    icon: '🔥',
    name: ['Active streak', '连续活跃'],
    description: ['Sign in on 3 days in a row', '连续登录 3 天'],
    exp: 50,
    target: 3,
  },
  {
    code: 'consistent',
    category: 'streak',
    icon: '🌋',
    name: ['Consistent', '持之以恒'],
    description: ['Sign in on 30 days in a row', '连续登录 30 天'],
    exp: 300,
    credit: 15,
    target: 30,
  },
  {
    code: 'founding_year',
    category: 'events',
    icon: '🎂',
    name: ['Founding year', '创始之年'],
    description: ['Joined in the first year of Kovalo', '在 Kovalo 的第一年加入'],
    exp: 0,
    target: 1,
  },
];

/** On how many days people have signed in, and who was there from the beginning, by their id. */
export const signIns: Record<number, Record<string, number>> = {
  1: { active_streak: 3, consistent: 13, founding_year: 1 },
  2: { active_streak: 2 },
};

/**
 * After `daysAgo` the order must be that of the last three parameters of `record`, into which the
 * rest of the tuple is spread.
 */
type Deed = [daysAgo: number, reason: Words, exp: number, credit: number];

/**
 * Reasons that several rows share stand here once, so that both languages read the same in each of
 * them.
 */
const accepted: Words = ['Task accepted', '任务被接受'];
/**
 * The rows with this reason bring 15 experience and 10 credit each. A hire that needs a longer
 * text spells it out in its own row.
 */
const hired: Words = ['Skill hire completed', '技能雇佣完成'];
const posted: Words = ['Post published', '发布帖子'];
/**
 * Stands before `posted` in the lists, since the newest comes first and the achievement follows
 * from the post. Together they bring 20 + 10 = 30 experience.
 */
const firstPost: Words = ['Achievement: First post', '成就：第一篇帖子'];
const offered: Words = ['Skill published', '发布技能'];
/**
 * Pairs with `offered` on the same day, 30 experience each, so a first skill brings 60.
 */
const firstSkill: Words = ['Achievement: First skill', '成就：第一个技能'];
/**
 * Brings credit but no experience, so these rows appear in the credit log and are filtered out of
 * the experience log.
 */
const signedIn: Words = ['Daily login', '每日登录'];

/** What brought people their experience and their credit score, the newest first. */
export const deeds: Record<number, Deed[]> = {
  1: [
    [0, signedIn, 0, 10],
    [1, hired, 15, 10],
    [2, signedIn, 0, 10],
    [3, ['Task cancelled', '任务取消'], -20, -15],
    [5, hired, 15, 10],
    [6, signedIn, 0, 10],
    [
      9,
      [
        'Skill hire completed: a lamp, two shades and a very long cable, repaired in the studio and carried to a customer in Astoria',
        '技能雇佣完成：在工作室修好一盏灯、两个灯罩和一条很长的电线，再送到阿斯托里亚的客户家',
      ],
      15,
      10,
    ],
    [12, ['Achievement: Active streak', '成就：连续活跃'], 50, 0],
    [14, ['Average rating of 4.8 or more', '平均评分达到 4.8'], 0, 30],
    [18, ['Achievement: Popular skill', '成就：热门技能'], 100, 0],
    [18, hired, 15, 10],
    [25, ['Achievement: First task', '成就：第一个任务'], 30, 0],
    [25, accepted, 15, 10],
    [31, hired, 15, 10],
    [34, ['Invited friend registered', '邀请的好友已注册'], 50, 0],
    [40, hired, 15, 10],
    [44, firstPost, 20, 0],
    [44, posted, 10, 0],
    [47, hired, 15, 10],
    [49, firstSkill, 30, 0],
    [49, offered, 30, 0],
    [52, ['Identity verified', '实名认证'], 50, 20],
    [53, ['Phone verified', '手机验证'], 15, 15],
    [54, ['Task posted', '发布任务'], 10, 0],
    [54, ['Email verified', '邮箱验证'], 10, 10],
    [54, ['Achievement: Welcome', '成就：欢迎'], 10, 0],
  ],
  2: [
    [1, signedIn, 0, 10],
    [4, accepted, 15, 10],
    [11, ['Report upheld', '被举报'], 0, -15],
    [20, firstPost, 20, 0],
    [20, posted, 10, 0],
    [24, firstSkill, 30, 0],
    [24, offered, 30, 0],
    [28, ['Achievement: First task', '成就：第一个任务'], 30, 0],
    [28, accepted, 15, 10],
    [33, ['Email verified', '邮箱验证'], 10, 10],
    [33, ['Achievement: Welcome', '成就：欢迎'], 10, 0],
  ],
  3: [
    [8, firstPost, 20, 0],
    [8, posted, 10, 0],
  ],
};
