/*
 * Lists the outside accounts the assistant may need and builds for each a regular expression that
 * finds requests for it in a message. Lists of words are joined into alternatives, pairs of them
 * are put at a limited distance from each other, and the results become one pattern that ignores
 * case. Most accounts get theirs from a builder that mixes words shared by their kind with their
 * own; email, X and Meta have handwritten ones. accountActions tests the finished rules against
 * the question before a reply and keeps their order.
 */
import type { TextPair } from '../../core/session/texts';

/** Accounts are connected as a mailbox, by a sign-in at their provider, or in the browser of the AI computer. */
type AccountKind = 'mail' | 'oauth' | 'browser';

/**
 * AccountActionChips looks these names up in its table of icons, so both have to change together.
 */
type AccountIcon = 'mail' | 'calendar' | 'drive' | 'share' | 'shop' | 'globe';

/** An outside account, and how a message shows that the assistant needs it. */
export interface AccountNudgeRule {
  /** The settings know it by the same id. */
  id: string;
  /**
   * Decides how isConnected looks the account up: a mailbox needs an address, an oauth account the
   * status "ok" and a browser account the status "logged_in", the latter two found by the id of
   * the rule.
   */
  kind: AccountKind;
  icon: AccountIcon;
  /**
   * The text of the chip, which names the action and not just the account.
   */
  label: TextPair;
  /**
   * Must not have the g or y flag. The same object is tested against many messages, and with such
   * a flag it would remember where the last match ended and could miss the next one.
   */
  pattern: RegExp;
}

/** In all these texts "|" stands between words. */
interface Words {
  /** How the account is called in English, and otherwise. */
  names: readonly [english: string, chinese?: string];
  /** Followed by a name. */
  before?: string;
  /** Following a name. */
  after?: string;
  /** English words, followed by an English name. */
  verbs?: string;
}

/** What is said of every account of a kind. */
const sharedWords = {
  oauth: {
    before: '连|链|绑|接|同步|授权|看|查',
    after: '怎么|如何|能|可以|连|绑|授权|同步',
    verbs: 'connect|link|sync',
  },
  browser: {
    before: '连|链|绑|接|登|登录',
    after: '怎么|如何|能|可以|登录|连|绑',
    verbs: 'connect|link|login|log in|sign in',
  },
};

/**
 * Leaves out missing lists. An empty alternative, as in "connect|", would match anywhere and make
 * the rule fire on nearly any text that has the name. So either("a|b", undefined) gives "a|b".
 */
const either = (...words: (string | undefined)[]) => words.filter(Boolean).join('|');
/**
 * Keeps "connect" from matching in "connecting", and "notion" in "notions". It is for English
 * words: Chinese characters don't count as word characters for \b, so a boundary beside them would
 * often fail.
 */
const asWord = (words: string) => `\\b(?:${words})\\b`;
/** A blank in a name may be left out, or be several. */
const spaced = (names: string) => names.replaceAll(' ', '\\s*');
/** One after the other in the same line, with at most so many characters between them. */
const near = (gap: number, first: string, second: string) => `(?:${first}).{0,${gap}}(?:${second})`;
/**
 * Without the s flag the dot in near stops at a line break, so a verb on one line doesn't reach a
 * name on the next.
 */
const anyOf = (...patterns: string[]) => new RegExp(either(...patterns), 'i');

/**
 * Takes the kind first, which gives a builder for all accounts of that kind. Its pattern matches
 * in three ways: a word up to 8 characters before any name, a word up to 10 after it, or an
 * English verb up to 18 before the English name. "connect my Google Calendar" matches the third
 * way, with the 4 characters of " my " between verb and name.
 */
const account =
  (kind: keyof typeof sharedWords) =>
  (id: string, icon: AccountIcon, label: TextPair, { names, ...own }: Words): AccountNudgeRule => {
    // Shared and own words are added together, so an account's own list never replaces that of its
    // kind.
    const shared = sharedWords[kind];
    // Holds the English and the Chinese names for the first two ways. The third uses the first
    // entry alone, as only that one can stand between word boundaries.
    const anyName = spaced(either(...names));
    const pattern = anyOf(
      near(8, either(shared.before, own.before), anyName),
      near(10, anyName, either(shared.after, own.after)),
      near(18, asWord(either(shared.verbs, own.verbs)), asWord(spaced(names[0]))),
    );
    return { id, kind, icon, label, pattern };
  };

/**
 * Blanks in verbs have to be written as a pattern, because only names pass through spaced. The
 * shared "log in" has a plain blank, and so "log  in to amazon" with two blanks finds nothing.
 */
const calendar = { before: '加', verbs: 'check|add\\s+to' };
const drive = { before: '存|找', verbs: 'access|search' };

const oauth = account('oauth');
const browser = account('browser');

/**
 * Unlike in the builder, some parts need three words in a row, made by nesting near. "Outlook
 * 邮箱怎么连" matches that way: the mailbox, then "怎么", then "连". In "my outlook has no integration"
 * the last part matches, with 8 of the allowed 18 characters in between.
 */
const email = anyOf(
  near(6, '连|链|绑|接|设置|配置', '邮箱|邮件|mailbox|email|gmail|outlook|qq邮箱|163邮箱'),
  near(6, '邮箱|邮件', near(6, '怎么|如何|能|可以', '连|链|绑|接|收|发|查|看')),
  near(6, '帮我|能不能|可以', near(4, '查|看|收|读|发|整理', '邮件|邮箱|收件箱')),
  near(
    18,
    asWord('connect|link|bind|setup|set up|check|read|send'),
    asWord('email|mail|mailbox|inbox|gmail|outlook'),
  ),
  near(18, asWord('email|mailbox|gmail|outlook'), asWord('connect|link|access|integration')),
);

/** The letter alone counts only where nothing else can be meant. */
const x = anyOf(
  near(
    6,
    either(sharedWords.browser.before, '发|看'),
    spaced('推特|twitter|x 账号|x 平台|\\bx\\b(?= (?:账号|账户|吗|呢|\\?|？|$))'),
  ),
  near(10, spaced('推特|twitter|x 账号|x 账户'), sharedWords.browser.after),
  near(16, asWord(sharedWords.browser.verbs), asWord('twitter|my\\s+x\\s+account|x\\.com')),
  near(16, asWord('twitter|x\\.com'), asWord('connect|link|login|sign in|account')),
);

/**
 * The short names "meta" and "ins" are common in other words, so they count only together with an
 * account word. "sign in to my meta account" matches, but "metaaccount" doesn't, as the English
 * form asks for a blank.
 */
const meta = anyOf(
  near(
    8,
    either(sharedWords.browser.before, '打开|发|看'),
    spaced('facebook|instagram|ins 账号|meta 账号|脸书'),
  ),
  near(10, 'facebook|instagram|脸书', either(sharedWords.browser.after, '账号')),
  near(18, asWord(sharedWords.browser.verbs), asWord('facebook|instagram|meta\\s+account')),
);

/** In the order in which they are offered. */
export const ACCOUNT_NUDGE_RULES: readonly AccountNudgeRule[] = [
  {
    id: 'email',
    kind: 'mail',
    icon: 'mail',
    label: ['Connect my email', '去连接我的邮箱'],
    pattern: email,
  },
  oauth('google_calendar', 'calendar', ['Connect Google Calendar', '去授权连接 Google 日历'], {
    names: ['google calendar', 'google 日历|谷歌日历'],
    ...calendar,
  }),
  oauth('outlook_calendar', 'calendar', ['Connect Outlook Calendar', '去授权连接 Outlook 日历'], {
    names: ['outlook calendar', 'outlook 日历|微软日历'],
    ...calendar,
  }),
  oauth('icloud_calendar', 'calendar', ['Connect iCloud Calendar', '去连接 iCloud 日历'], {
    names: ['icloud calendar', 'icloud 日历|苹果日历'],
    ...calendar,
  }),
  oauth('google_drive', 'drive', ['Connect Google Drive', '去授权连接 Google Drive'], {
    names: ['google drive', '谷歌云盘|谷歌网盘'],
    ...drive,
  }),
  oauth('onedrive', 'drive', ['Connect OneDrive', '去授权连接 OneDrive'], {
    names: ['onedrive'],
    ...drive,
  }),
  oauth('dropbox', 'drive', ['Connect Dropbox', '去授权连接 Dropbox'], {
    names: ['dropbox'],
    ...drive,
  }),
  oauth('notion', 'share', ['Connect Notion', '去授权连接 Notion'], {
    names: ['notion'],
    before: '写|搜',
    verbs: 'search|read',
  }),
  oauth('slack', 'share', ['Connect Slack', '去授权连接 Slack'], {
    names: ['slack'],
    before: '发',
    verbs: 'post|send',
  }),
  oauth('feishu', 'share', ['Connect Feishu', '去授权连接飞书'], {
    names: ['feishu|lark', '飞书'],
    before: '搜|发',
    after: '文档',
    verbs: 'search',
  }),
  oauth('dingtalk', 'share', ['Connect DingTalk', '去授权连接钉钉'], {
    names: ['dingtalk', '钉钉'],
    before: '发',
  }),
  oauth('aliyun_drive', 'drive', ['Connect Aliyun Drive', '去授权连接阿里云盘'], {
    names: ['aliyun drive|alipan', '阿里云盘'],
    before: '存|找',
    after: '文件',
    verbs: 'search',
  }),
  oauth('baidu_netdisk', 'drive', ['Connect Baidu Netdisk', '去授权连接百度网盘'], {
    names: ['baidu netdisk', '百度网盘|百度云盘'],
    before: '存|找',
    after: '文件',
    verbs: 'search',
  }),
  browser('taobao', 'shop', ['Sign in to Taobao in AI browser', '去 AI 浏览器登录淘宝'], {
    names: ['taobao|tmall', '淘宝|天猫'],
    before: '打开|逛|查|买|帮我',
    after: '账号|订单|购物车',
    verbs: 'open|check',
  }),
  browser('douyin', 'globe', ['Sign in to Douyin in AI browser', '去 AI 浏览器登录抖音'], {
    names: ['douyin', '抖音'],
    before: '打开|看|查|发|刷',
    after: '账号',
    verbs: 'open',
  }),
  browser('xiaohongshu', 'globe', ['Sign in to Xiaohongshu in AI browser', '去 AI 浏览器登录小红书'], {
    names: ['xiaohongshu|rednote', '小红书'],
    before: '打开|看|查|发|搜',
    after: '账号|笔记',
    verbs: 'open',
  }),
  browser('weibo', 'share', ['Sign in to Weibo in AI browser', '去 AI 浏览器登录微博'], {
    names: ['weibo', '微博'],
    before: '打开|看|查|发',
    after: '账号',
    verbs: 'open',
  }),
  {
    id: 'x',
    kind: 'browser',
    icon: 'share',
    label: ['Sign in to X in AI browser', '去 AI 浏览器登录 X'],
    pattern: x,
  },
  {
    id: 'meta',
    kind: 'browser',
    icon: 'share',
    label: ['Sign in to Meta in AI browser', '去 AI 浏览器登录 Meta'],
    pattern: meta,
  },
  browser('tiktok', 'globe', ['Sign in to TikTok in AI browser', '去 AI 浏览器登录 TikTok'], {
    names: ['tiktok'],
    before: '打开|看|查|发',
    after: '账号',
    verbs: 'open',
  }),
  browser('youtube', 'globe', ['Sign in to YouTube in AI browser', '去 AI 浏览器登录 YouTube'], {
    names: ['youtube', '油管'],
    before: '打开|看|查',
    after: '账号|订阅',
  }),
  browser('linkedin', 'share', ['Sign in to LinkedIn in AI browser', '去 AI 浏览器登录 LinkedIn'], {
    names: ['linkedin', '领英'],
    before: '打开|看|查',
    after: '账号',
  }),
  browser(
    'icloud_drive',
    'drive',
    ['Sign in to iCloud Drive in AI browser', '去 AI 浏览器登录 iCloud Drive'],
    {
      names: ['icloud drive', 'icloud 云盘|icloud 网盘'],
      before: '打开|查',
    },
  ),
  browser('paypal', 'shop', ['Sign in to PayPal in AI browser', '去 AI 浏览器登录 PayPal'], {
    names: ['paypal', '贝宝'],
    before: '打开|查',
    after: '账号|账单',
  }),
  browser('amazon', 'shop', ['Sign in to Amazon in AI browser', '去 AI 浏览器登录 Amazon'], {
    names: ['amazon', '亚马逊'],
    before: '打开|查|买',
    after: '账号|订单',
  }),
];
