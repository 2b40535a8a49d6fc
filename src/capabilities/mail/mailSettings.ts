import { path } from '../../core/api/path';
import type { Text, TextPair } from '../../core/session/texts';
import { CAPABILITY_ERROR_MESSAGES } from '../failures';
import type { CapabilitiesSnapshot, MailAccountState } from '../records';
import type { TeamId } from '../useCapabilities';
import type { SealedSave } from '../useSealedSave';
import { ownServers, passwordProviders } from './mailProviders';

type Email = CapabilitiesSnapshot['email'];

type NotifyLevel = [option: TextPair, summary: TextPair];

const importantOnly: NotifyLevel = [
  ['Important mail only', '只提醒重要邮件'],
  ['Notifies you of important mail', '重要新邮件会提醒你'],
];

/** Which new mail the assistant tells its owner about: as an option, and as it reads in the row. */
export const MAIL_NOTIFY_LEVELS = new Map<string, NotifyLevel>([
  [
    'all',
    [
      ['Every mail', '每封邮件都提醒'],
      ['Tells you about every new mail', '每封新邮件都会提醒你'],
    ],
  ],
  [
    'medium',
    [
      ['Medium and important mail', '中等重要及以上'],
      ['Tells you about medium and important mail', '中等重要及以上的新邮件会提醒你'],
    ],
  ],
  ['important', importantOnly],
]);

/** What the assistant does with a mailbox, in one line. */
export function mailboxSummary({ read, send, notify, notifyLevel }: MailAccountState, t: Text) {
  const [, level] = MAIL_NOTIFY_LEVELS.get(notifyLevel) ?? importantOnly;
  return [
    read ? t('Can read mail', '可以读邮件') : t('No reading', '不读邮件'),
    send ? t('Sends only with your approval', '发邮件每封需你批准') : t('No sending', '不发邮件'),
    notify ? t(...level) : t('No new-mail notices', '不提醒新邮件'),
  ].join(' · ');
}

/** What the dialog for the mailbox holds. */
export interface MailForm {
  provider: string;
  address: string;
  password: string;
  identity: MailAccountState['identity'];
  backup: string;
  read: boolean;
  send: boolean;
  notify: boolean;
  notifyLevel: string;
  imapHost: string;
  imapPort: number;
  smtpHost: string;
  smtpPort: number;
}

/** What the dialog opens with. */
export function firstMailForm(email: Email): MailForm {
  const { account } = email;
  const servers = account && takesServers(email, account.provider) ? account : undefined;
  const level = account?.notifyLevel ?? '';
  return {
    provider: account?.provider ?? passwordProviders(email)[0]?.[0] ?? 'gmail',
    address: account?.address ?? '',
    password: '',
    identity: account?.identity ?? 'owner',
    backup: account?.backup ?? '',
    read: account?.read ?? true,
    send: account?.send ?? true,
    notify: account?.notify ?? true,
    notifyLevel: MAIL_NOTIFY_LEVELS.has(level) ? level : 'important',
    imapHost: servers?.imapHost ?? '',
    imapPort: servers?.imapPort ?? 993,
    smtpHost: servers?.smtpHost ?? '',
    smtpPort: servers?.smtpPort ?? 465,
  };
}

/** The part of the form that belongs to the password, as it was saved. */
export function savedPassword(email: Email): Partial<MailForm> {
  const { password, imapHost, imapPort, smtpHost, smtpPort } = firstMailForm(email);
  return { password, imapHost, imapPort, smtpHost, smtpPort };
}

export const takesServers = ({ providers }: Email, provider: string) =>
  provider === ownServers || providers[provider]?.custom === true;

const typedServers = ({ imapHost, imapPort, smtpHost, smtpPort }: MailForm) => ({
  imapHost: imapHost.trim(),
  imapPort,
  smtpHost: smtpHost.trim(),
  smtpPort,
});

/** What the assistant may do with the mailbox. Without reading there is nothing to tell about. */
export const mailOptions = ({ identity, backup, read, send, notify, notifyLevel }: MailForm) => ({
  identity,
  backup: backup.trim() || null,
  read,
  send,
  notify: read && notify,
  notifyLevel,
});

/** The saved password belongs to this mailbox: the same address, at the same servers. */
function isSameMailbox(form: MailForm, email: Email) {
  const { account } = email;
  if (account?.provider !== form.provider || account.address !== form.address.trim().toLowerCase())
    return false;
  if (!takesServers(email, form.provider)) return true;
  const { imapHost, imapPort, smtpHost, smtpPort } = typedServers(form);
  return (
    account.imapHost === imapHost.toLowerCase() &&
    account.smtpHost === smtpHost.toLowerCase() &&
    account.imapPort === imapPort &&
    account.smtpPort === smtpPort
  );
}

/** What has to be filled in before anything is sent. */
export function mailProblem(form: MailForm, email: Email): TextPair | undefined {
  if (!form.address.trim()) return CAPABILITY_ERROR_MESSAGES.INVALID_EMAIL_ADDRESS;
  const lacksPassword = !form.password.trim() && !isSameMailbox(form, email);
  return lacksPassword ? CAPABILITY_ERROR_MESSAGES.EMAIL_PASSWORD_REQUIRED : undefined;
}

export const mailboxAddress = (teamId: TeamId) => path`/personal-ai/${teamId}/email`;

export function mailSave(form: MailForm, email: Email, teamId: TeamId): SealedSave {
  const { provider } = form;
  return {
    address: mailboxAddress(teamId),
    settings: {
      provider,
      address: form.address.trim(),
      ...mailOptions(form),
      ...(takesServers(email, provider) && typedServers(form)),
    },
    secret: form.password.trim(),
    field: 'sealedPassword',
    capability: 'email',
    provider,
  };
}
