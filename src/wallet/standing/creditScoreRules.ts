/*
 * Lists the rules of the credit score as bilingual text: what adds points, what takes them away,
 * and which events lead to a change. Nothing here computes a score, so editing a figure changes
 * only what people read.
 */
import type { TextPair } from '../../core/session/texts';

/**
 * The points are a text pair and not a number because some carry a unit that has to be translated,
 * such as "+10 / time".
 */
type Rule = readonly [name: TextPair, condition: TextPair, points: TextPair];

// What the server counts, for people to read.

export const pointsAdded: readonly Rule[] = [
  [
    ['Completed tasks', '完成任务'],
    ['Task or hire accepted', '任务或雇佣被接受'],
    ['+10 / time', '+10 / 次'],
  ],
  [
    ['Email verification', '邮箱验证'],
    ['Bind and verify email', '绑定并验证邮箱'],
    ['+10', '+10'],
  ],
  [
    ['Mobile verification', '手机验证'],
    ['Bind and verify mobile', '绑定并验证手机'],
    ['+15', '+15'],
  ],
  [
    ['Real-name verification', '实名认证'],
    ['Complete real-name verification', '完成实名认证'],
    ['+20', '+20'],
  ],
  [
    ['Daily login', '每日登录'],
    ['Log in each day', '每天登录'],
    ['+10 / day', '+10 / 天'],
  ],
  [
    ['High rating', '高好评率'],
    ['Average rating ≥ 4.8', '平均评分 ≥ 4.8'],
    ['+30', '+30'],
  ],
];

/**
 * The minus is the typographic sign, not a hyphen, so Number would turn even a plain "−20" into
 * NaN.
 */
export const pointsDeducted: readonly Rule[] = [
  [
    ['Malicious cancellation', '恶意取消'],
    ['Cancelling an in-progress task or hire', '取消进行中的任务或雇佣'],
    ['−15 / time', '−15 / 次'],
  ],
  [
    ['Arbitration loss', '仲裁败诉'],
    ['Losing a dispute', '纠纷中败诉'],
    ['−30 / time', '−30 / 次'],
  ],
  [
    ['Reported', '被举报'],
    ['User report', '用户举报'],
    ['−15 / time', '−15 / 次'],
  ],
  [
    ['Negative reviews', '差评'],
    ['Average rating < 3.5', '平均评分 < 3.5'],
    ['−20', '−20'],
  ],
  [
    ['Long-term inactivity', '长期不活跃'],
    ['No login for 30 days', '30 天未登录'],
    ['−10', '−10'],
  ],
];

/**
 * Groups lines under a heading, with the event and its points joined in one text per language.
 * Several figures repeat those of the two lists above: daily login is +10 here and in pointsAdded,
 * so a change has to be made in both places.
 */
export const triggers: readonly (readonly [heading: TextPair, lines: readonly TextPair[]])[] = [
  [
    ['Tasks', '任务相关'],
    [
      ['Task accepted (worker) → +10', '任务被接受（接单方）→ +10'],
      ['Task accepted (publisher) → +10', '任务被接受（发布方）→ +10'],
      ['Task cancelled → −15', '任务取消 → −15'],
      ['Task arbitration loss → −30', '任务仲裁败诉 → −30'],
    ],
  ],
  [
    ['Skill hires', '技能雇佣相关'],
    [
      ['Hire completed → service provider +10', '雇佣完成 → 服务方 +10'],
      ['Hire cancelled → −15', '雇佣取消 → −15'],
    ],
  ],
  [
    ['Verification & activity', '验证与活跃'],
    [
      ['Daily login → +10', '每日登录 → +10'],
      ['No login for 30 days → −10', '30 天未登录 → −10'],
    ],
  ],
];
