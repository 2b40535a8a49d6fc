import type { Language, TextPair } from '../../core/session/texts';
import type { CapabilitiesSnapshot } from '../records';

/**
 * How an account is connected: by a sign-in at its provider, with an app password, in the browser of the AI computer,
 * or on one of the owner's devices.
 */
type ConnectionKind = 'oauth' | 'caldav' | 'browser' | 'device_local_calendar';

/** An outside account that the assistant can be given. The server knows it by the same id. */
export interface Connection {
  id: string;
  kind: ConnectionKind;
  label: TextPair;
}

interface ConnectionGroup {
  title: TextPair;
  items: readonly Connection[];
}

const entry =
  (kind: ConnectionKind) =>
  (id: string, english: string, chinese = english): Connection => ({ id, kind, label: [english, chinese] });
const oauth = entry('oauth');
const browser = entry('browser');

export const CONNECTION_CATALOG = {
  general: {
    title: ['Calendar', '日历'],
    items: [
      oauth('google_calendar', 'Google Calendar', 'Google 日历'),
      oauth('outlook_calendar', 'Outlook Calendar', 'Outlook 日历'),
      entry('caldav')('icloud_calendar', 'iCloud Calendar', 'iCloud 日历'),
      entry('device_local_calendar')('local_calendar', 'Local calendar', '本地日历'),
    ],
  },
  china: {
    title: ['Popular in China', '中国常用'],
    items: [
      oauth('feishu', 'Feishu', '飞书'),
      oauth('dingtalk', 'DingTalk', '钉钉'),
      oauth('baidu_netdisk', 'Baidu Netdisk', '百度网盘'),
      oauth('aliyun_drive', 'Aliyun Drive', '阿里云盘'),
      browser('taobao', 'Taobao', '淘宝'),
      browser('douyin', 'Douyin', '抖音'),
      browser('xiaohongshu', 'Xiaohongshu', '小红书'),
      browser('weibo', 'Weibo', '微博'),
    ],
  },
  global: {
    title: ['Popular worldwide', '海外常用'],
    items: [
      oauth('google_drive', 'Google Drive'),
      oauth('onedrive', 'OneDrive'),
      oauth('dropbox', 'Dropbox'),
      oauth('notion', 'Notion'),
      oauth('slack', 'Slack'),
      browser('x', 'X'),
      browser('meta', 'Meta (Facebook / Instagram / WhatsApp)', 'Meta（Facebook / Instagram / WhatsApp）'),
      browser('tiktok', 'TikTok'),
      browser('youtube', 'YouTube'),
      browser('linkedin', 'LinkedIn'),
      browser('icloud_drive', 'iCloud Drive'),
      browser('paypal', 'PayPal'),
      browser('amazon', 'Amazon'),
    ],
  },
} satisfies Record<string, ConnectionGroup>;

type Accounts = Pick<CapabilitiesSnapshot, 'oauthAccounts' | 'browserAccounts'>;

/** An account whose password is refused is connected all the same; a site that is being signed out no longer is. */
export function isConnected({ id, kind }: Connection, accounts: Accounts, hasLocalCalendar = false) {
  if (kind === 'device_local_calendar') return hasLocalCalendar;
  if (kind !== 'browser') return accounts.oauthAccounts[id] !== undefined;
  const site = accounts.browserAccounts[id];
  return site?.status === 'logged_in' && site.pendingAction !== 'logout';
}

/** The catalogue in the order of a language: what is connected comes first, the rest stays in its group. */
export function connectionSections(language: Language, isOn: (item: Connection) => boolean) {
  const { general, china, global } = CONNECTION_CATALOG;
  const groups: ConnectionGroup[] = language === 'zh' ? [general, china, global] : [general, global, china];
  const connected = groups.flatMap(({ items }) => items.filter(isOn));
  return [
    { title: ['Connected', '已连接'] as TextPair, items: connected, isCounted: true },
    ...groups.map(({ title, items }) => ({
      title,
      items: items.filter((item) => !isOn(item)),
      isCounted: false,
    })),
  ].filter(({ items }) => items.length > 0);
}
