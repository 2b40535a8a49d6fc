/*
 * Holds the guidance for getting an app password at each mail provider, and sorts out which
 * providers connect by password and which by signing in. passwordHint looks up a provider id and
 * gives an English and Chinese pair, which PasswordFields spreads into its translator.
 * passwordProviders works on the providers in the snapshot instead of the hint table, so a
 * provider can be offered without a hint of its own. Its first entry is also what firstMailForm
 * preselects for a new mailbox. The two routes may overlap: gmail has both a password hint and an
 * entry in mailSignIns.
 */
import type { TextPair } from '../../core/session/texts';
import type { CapabilitiesSnapshot, MailProvider } from '../records';

/** Where the owner names the servers. */
export const ownServers = 'custom';

/** How to get an app password. */
const MAIL_PROVIDER_HINTS = {
  gmail: [
    'Turn on 2-Step Verification, then create an app password in your Google account and paste it here.',
    '先开启两步验证，再在 Google 账号里生成「应用专用密码」，填在这里。',
  ],
  icloud: [
    'Create an app-specific password on account.apple.com and paste it here.',
    '在 account.apple.com 生成「App 专用密码」，填在这里。',
  ],
  yahoo: [
    'Turn on 2-Step Verification in Yahoo Account Security, then generate an app password and paste it here.',
    '在 Yahoo 账号安全设置中开启两步验证，生成 16 位「应用专用密码」填在这里。',
  ],
  aol: [
    'In AOL Account Security, generate an app password for third-party mail clients and paste it here.',
    '在 AOL 账号安全设置中生成第三方客户端「应用专用密码」，填在这里。',
  ],
  zoho: [
    'In Zoho Accounts → Security → App Passwords, generate a new app-specific password and paste it here.',
    '在 Zoho 账号「安全 → 应用密码」中生成应用专用密码，填在这里。',
  ],
  fastmail: [
    'In Fastmail Settings → Privacy & Security → Integrations, create an app password with IMAP/SMTP access.',
    '在 Fastmail「设置 → 隐私与安全 → 应用密码」中创建带 IMAP/SMTP 权限的应用密码。',
  ],
  gmx: [
    'Enable POP3/IMAP access in GMX Settings and generate an application-specific password.',
    '在 GMX 设置中开启 POP3/IMAP 访问并生成应用专用密码，填在这里。',
  ],
  yandex: [
    'Enable IMAP in Yandex Mail settings and generate an app password in Yandex ID Security.',
    '在 Yandex 邮箱开启 IMAP，并在 Yandex ID 安全设置中生成应用密码填在这里。',
  ],
  qq: [
    'In QQ Mail Settings → Account, enable IMAP/SMTP and generate a 16-digit authorization code (not your QQ password).',
    '在网页版 QQ 邮箱「设置 → 账号」开启 IMAP/SMTP 服务并生成 16 位授权码（不是 QQ 登录密码）。',
  ],
  foxmail: [
    'Foxmail shares QQ Mail’s settings: on mail.qq.com, enable IMAP/SMTP under Settings → Account and paste the 16-digit code here.',
    'Foxmail 与 QQ 邮箱共用设置：在 mail.qq.com「设置 → 账号」开启 IMAP/SMTP 服务，把 16 位授权码填在这里。',
  ],
  exmail_qq: [
    'In Tencent Exmail web Settings → Account Security, generate a client authorization password.',
    '在腾讯企业邮箱网页端「设置 → 账户安全」中生成客户端专用密码，填在这里。',
  ],
  netease163: [
    'In 163 Mail Settings → POP3/SMTP/IMAP, enable IMAP/SMTP and copy the 16-digit authorization code.',
    '在网页版 163 邮箱「设置 → POP3/SMTP/IMAP」开启 IMAP/SMTP 并复制 16 位授权码（不是登录密码）。',
  ],
  netease126: [
    'In 126 Mail Settings → POP3/SMTP/IMAP, enable IMAP/SMTP and copy the 16-digit authorization code.',
    '在网页版 126 邮箱「设置 → POP3/SMTP/IMAP」开启 IMAP/SMTP 并复制 16 位授权码（不是登录密码）。',
  ],
  netease_yeah: [
    'In Yeah Mail Settings → POP3/SMTP/IMAP, enable IMAP/SMTP and copy the authorization code.',
    '在网页版 Yeah 邮箱「设置 → POP3/SMTP/IMAP」开启 IMAP/SMTP 并复制授权码。',
  ],
  aliyun: [
    'In Aliyun Mail Settings, enable IMAP/SMTP and create a third-party client password.',
    '在阿里邮箱设置中开启 IMAP/SMTP 服务并生成第三方客户端安全密码，填在这里。',
  ],
  qiye_aliyun: [
    'In Aliyun Enterprise Mail Settings → Account Security, generate a third-party client security password.',
    '在阿里企业邮箱「设置 → 账户与安全」中开启并生成「三方客户端安全密码」填在这里。',
  ],
  sina: [
    'In Sina Mail Settings → Client POP/IMAP/SMTP, enable the service and generate a 16-digit authorization code.',
    '在网页版新浪邮箱「设置 → 客户端 POP/IMAP/SMTP」开启服务并生成 16 位客户端授权码。',
  ],
  sohu: [
    'In Sohu Mail Settings → POP3/SMTP/IMAP, enable IMAP/SMTP and generate an authorization code.',
    '在网页版搜狐邮箱「设置 → POP3/SMTP/IMAP」中开启服务并生成客户端授权码。',
  ],
  mail139: [
    'In 139 Mail Settings → Account & Security, enable IMAP/SMTP and generate a client authorization code.',
    '在网页版 139 邮箱「设置 → 账号与安全」开启 IMAP/SMTP 并生成客户端授权码。',
  ],
  mail189: [
    'In 189 Mail Settings → Client Settings, enable IMAP/SMTP and enter the client password.',
    '在网页版 189 邮箱「设置 → 客户端设置」开启 IMAP/SMTP，填写客户端授权密码。',
  ],
  feishu_mail: [
    'In Feishu Mail Settings → Third-party Email Clients, generate a dedicated client password.',
    '在飞书邮箱「设置 → 第三方邮箱客户端」中生成专用密码（需管理员开启权限），填在这里。',
  ],
  [ownServers]: [
    'Use the IMAP/SMTP servers and an app password from your mail provider.',
    '填写邮箱服务商提供的 IMAP/SMTP 服务器和应用密码（授权码）。',
  ],
} satisfies Record<string, TextPair>;

/**
 * A Map accepts any string as a key and finds just the entries put into it. Indexing the plain
 * object with an id such as "constructor" would return an inherited member instead of undefined,
 * and the fallback in passwordHint would not apply. The table itself uses satisfies rather than a
 * type annotation, so its exact keys stay known to the compiler.
 */
const hints = new Map<string, TextPair>(Object.entries(MAIL_PROVIDER_HINTS));

/**
 * An id without an entry gets the general hint for own servers, so the result is always a pair
 * that can be spread. For example, "qq" gives the QQ Mail text, while an id the server adds later
 * gives the text stored under "custom". Renaming ownServers would move that entry along with it,
 * but it would also change which provider takesServers recognises by name.
 */
export const passwordHint = (provider: string) => hints.get(provider) ?? MAIL_PROVIDER_HINTS[ownServers];

/** The providers that take an app password, in the server's order. */
export const passwordProviders = ({ providers }: CapabilitiesSnapshot['email']): [string, MailProvider][] =>
  Object.entries(providers).filter(([, { oauthOnly }]) => !oauthOnly);

/** The providers where signing in connects the mailbox, and what that sign-in is called on the server. */
export const mailSignIns = [
  { provider: 'outlook', name: 'Outlook', target: 'outlook_email' },
  { provider: 'gmail', name: 'Gmail', target: 'gmail_email' },
];
