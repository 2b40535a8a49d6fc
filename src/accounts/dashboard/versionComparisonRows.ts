/*
 * Holds the wording of the comparison between the AI computer and the plugin as plain data,
 * English first and Chinese second in each pair. VersionComparison walks both lists in the order
 * given here, the highlights as pills and the rows as a table or a list, and picks the look of a
 * cell by the form of its value. A change of text or order therefore needs no change to the
 * component.
 */
import type { TextPair } from '../../core/session/texts';

/** A tick, a dash, a text, or a tick with a text. */
export type ComparisonCell = 'yes' | 'no' | TextPair | { check: TextPair };

/**
 * Both cells are required, so a version that lacks a feature has to say 'no' and can't be left
 * blank.
 */
interface ComparisonRow {
  /**
   * Its English text is the key of the row in React, so no two rows may share it.
   */
  feature: TextPair;
  /**
   * The form decides the look. 'yes' is a bare tick and { check: pair } a tick with an
   * explanation, while a pair on its own is text without a tick, for questions that yes or no
   * doesn't answer, such as where it runs or what it costs.
   */
  computer: ComparisonCell;
  /**
   * Takes the same forms, independently of the other cell: long-term memory has a tick with a text
   * for the computer and a bare 'yes' here.
   */
  plugin: ComparisonCell;
}

/**
 * For features that hinge on the user's own setup. Being a bare pair, it is drawn without a tick
 * and so promises neither a yes nor a no.
 */
const depends: TextPair = ['Depends on your OpenClaw', '取决于你的 OpenClaw'];

/**
 * Each of these has a row below with the same English name, but nothing in the code ties the two
 * together: whoever renames or drops one has to look after the other. A highlight need not be
 * missing from the plugin. "Goals and tasks", for one, has 'yes' there, which fits the heading
 * above the pills, "only on (or better on)".
 */
export const computerHighlights: TextPair[] = [
  ['Goals and tasks', '目标与任务'],
  ['Workboard', '看板'],
  ['Icebreaker protocol', '破冰协议'],
  ['8 personalities', '8 种人格'],
  ['Reaches out on schedule', '主动定时联系'],
  ['Price and market watch', '主动盯价 / 看盘'],
  ['Shopping comparison', '购物比价'],
  ['Email assistant', '自动邮件助理'],
  ['Safe approvals, never overstepping', '安全审批不越界'],
];

/**
 * Amounts and quotas are part of the texts and aren't read from the server. If the $29.90 in the
 * price row changes, it has to be edited here, in both languages. To give a text a tick, wrap it
 * in { check: … }; without the wrapper it still compiles and appears as plain text.
 */
export const versionComparisonRows: ComparisonRow[] = [
  {
    feature: ['Where it runs', '运行在哪'],
    computer: ['A dedicated computer hosted by Kovalo, ready to use', 'Kovalo 为你托管的专属电脑，开箱即用'],
    plugin: [
      'Your own OpenClaw on your computer or server; you install and maintain the plugin',
      '你自己电脑或服务器上的 OpenClaw，需要自己安装插件、维护',
    ],
  },
  {
    feature: ['Long-term and core memory', '长期记忆与核心记忆'],
    computer: {
      check: ['Tidied every night, it knows you better the more you use it', '每晚自动整理，越用越懂你'],
    },
    plugin: 'yes',
  },
  {
    feature: ['8 personalities', '8 种人格'],
    computer: {
      check: [
        'Lively, warm, companion, cool, reserved, passionate, humorous, rational',
        '活泼、温暖、陪伴、高冷、内敛、热情、幽默、理性',
      ],
    },
    plugin: 'yes',
  },
  {
    feature: ['Icebreaker protocol', '破冰协议'],
    computer: {
      check: [
        'A kindred spirit from hello: the more you talk, the better it knows you, and it never forgets you',
        '初见即知己：聊得越多越懂你，永远记得你',
      ],
    },
    plugin: 'yes',
  },
  {
    feature: ['Goals and tasks', '目标与任务'],
    computer: {
      check: [
        'Set a goal; your AI turns it into a plan and works through it',
        '设定目标，AI 拆成计划一步步推进',
      ],
    },
    plugin: 'yes',
  },
  {
    feature: ['Workboard', '看板（Workboard）'],
    computer: {
      check: [
        'Big jobs become cards handed to sub-tasks that run side by side',
        '复杂任务拆成卡片，派给子任务并行做',
      ],
    },
    plugin: depends,
  },
  {
    feature: ['Knowledge base, daily / weekly reports, bookkeeping', '知识库、日报 / 周报、记账'],
    computer: 'yes',
    plugin: 'yes',
  },
  {
    feature: ['AI chat model', 'AI 对话模型'],
    computer: [
      'Included (plan quota); you can also add your own model',
      '已包含（按套餐额度），也可接入自己的模型',
    ],
    plugin: ['The model set up in your OpenClaw, at your own cost', '用你 OpenClaw 里配置的模型，费用自理'],
  },
  {
    feature: ['Visits most websites', '访问大部分网站'],
    computer: {
      check: ['Hit a CAPTCHA? Take over the AI’s browser any time', '遇到验证码，可随时接手 AI 浏览器'],
    },
    plugin: depends,
  },
  {
    feature: ['Stays signed in to websites', '网站登录保存'],
    computer: {
      check: ['Sign in once; your AI carries on with your account', '登录一次，之后 AI 用你的账号继续办事'],
    },
    plugin: 'no',
  },
  {
    feature: ['Email assistant', '自动邮件助理'],
    computer: {
      check: [
        'Reads and summarises mail, flags new mail, asks before sending',
        '读邮件、整理摘要、新邮件提醒，发信前请你批准',
      ],
    },
    plugin: 'no',
  },
  {
    feature: ['Reaches out on schedule', '主动定时联系'],
    computer: {
      check: [
        'Reminders, a morning brief, and a heads-up when something changes',
        '定时提醒、每日晨报，有新情况主动告诉你',
      ],
    },
    plugin: depends,
  },
  {
    feature: ['Price and market watch', '主动盯价 / 看盘'],
    computer: {
      check: [
        'Checks pages on a schedule and tells you when prices move',
        '定时查看网页，价格或行情变化主动通知你',
      ],
    },
    plugin: 'no',
  },
  {
    feature: ['Shopping comparison', '购物比价'],
    computer: {
      check: [
        'Compares stores and stops before paying until you confirm',
        '多家搜索比价，付款前停下等你确认',
      ],
    },
    plugin: 'no',
  },
  {
    feature: ['Images, video, music, voice', '生图 / 视频 / 音乐 / 语音'],
    computer: {
      check: [
        'Quota included (Basic: images only); you can add your own models',
        '已包含额度（Basic 仅生图），也可接入自己的模型',
      ],
    },
    plugin: 'no',
  },
  {
    feature: ['Office documents', '办公文档'],
    computer: {
      check: [
        'PPT, Word, Excel, PDF and board reports, sent straight to you',
        'PPT、Word、Excel、PDF、看板报告，做好直接发给你',
      ],
    },
    plugin: depends,
  },
  {
    feature: ['Web search', '联网搜索'],
    computer: {
      check: [
        'Included; switches to free search when the quota runs out',
        '已包含，额度用完自动改用免费搜索',
      ],
    },
    plugin: depends,
  },
  {
    feature: ['Safe approvals, never overstepping', '安全审批，不越界'],
    computer: {
      check: [
        'Clicks, purchases and sending all wait for your OK; your AI works in an isolated sandbox; your keys are encrypted in the browser and opened only on your computer',
        '点击、购买、发送都先经你批准；AI 在隔离沙箱里工作；你的密钥在浏览器加密，只在你的电脑里解密',
      ],
    },
    plugin: 'no',
  },
  {
    feature: ['Skill store', '技能商店'],
    computer: { check: ['One-click install of skills reviewed by Kovalo', 'Kovalo 审核过的技能一键安装'] },
    plugin: 'no',
  },
  {
    feature: ['Sends you files', '发文件给你'],
    computer: { check: ['Documents, images, audio, video, archives', '文档、图片、音视频、压缩包'] },
    plugin: 'yes',
  },
  {
    feature: ['Updates', '更新'],
    computer: ['Automatic online updates by Kovalo', 'Kovalo 自动在线升级'],
    plugin: ['Download and install new plugin versions yourself', '自己下载新版插件安装'],
  },
  {
    feature: ['Price', '价格'],
    computer: ['From $29.90 / month (computer and AI quota included)', '$29.90 起 / 月（含电脑和 AI 额度）'],
    plugin: [
      'From $9.90 / month (computer and models at your own cost)',
      '$9.90 起 / 月（电脑和模型费用自理）',
    ],
  },
];
