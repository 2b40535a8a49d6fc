/*
 * Keeps at most one mailbox for a space, in memory, and adds its state to what the desk tells
 * about the space. A mailbox gets in by two ways: the PUT route checks and tidies the settings and
 * needs a sealed password, while the returned connect function stores one without a password. Both
 * write the same map, so the later one replaces the earlier.
 */
import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';

interface MailProvider {
  label: string;
  /** It takes no app password. */
  oauthOnly?: boolean;
  /** The owner names the servers. */
  custom?: boolean;
  help?: string;
}

const mailProviders: Record<string, MailProvider> = {
  outlook: { label: 'Outlook', oauthOnly: true },
  gmail: { label: 'Gmail', help: 'https://support.example.com/gmail-app-passwords' },
  icloud: { label: 'iCloud Mail' },
  fastmail: { label: 'Fastmail', help: 'https://support.example.com/fastmail-app-passwords' },
  qq: { label: 'QQ 邮箱' },
  netease163: { label: '163 邮箱' },
  custom: { label: 'Other (IMAP/SMTP)', custom: true },
};

/**
 * What the owner chooses for a mailbox, whichever way it is connected.
 */
export interface MailOptions {
  identity: string;
  backup: string | null;
  read: boolean;
  send: boolean;
  notify: boolean;
  notifyLevel: string;
}

interface Servers {
  imapHost: string;
  imapPort: number;
  smtpHost: string;
  smtpPort: number;
}

interface Mailbox extends MailOptions, Partial<Servers> {
  provider: string;
  address: string;
}

interface SealedPassword {
  sealedPassword: string;
  keyFingerprint: string;
}

const isAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);
/**
 * Needs at least two parts joined by a dot, so "localhost" fails, and so does a name with a port
 * after a colon. A missing name is tested as empty text and fails.
 */
const isServer = (name: string | undefined) => /^[\w-]+(\.[\w-]+)+$/.test(name ?? '');

/** A mailbox as it is kept, if it can be one. */
function readMailbox({ address, backup, ...settings }: Partial<Mailbox>): Mailbox {
  const { provider = '', read, notify, imapHost, imapPort = 0, smtpHost, smtpPort = 0 } = settings;
  // Lower case here lets the comparison with the backup and the later test for the same place
  // ignore how the address was typed.
  const own = String(address ?? '').toLowerCase();
  if (!mailProviders[provider]) refuse(400, 'This provider is unknown.', 'EMAIL_PROVIDER_NOT_SUPPORTED');
  if (!isAddress(own)) refuse(400, 'This is no address.', 'INVALID_EMAIL_ADDRESS');
  if (backup && !isAddress(backup)) refuse(400, 'This is no address.', 'INVALID_BACKUP_ADDRESS');
  if (backup?.toLowerCase() === own) refuse(400, 'The copies need another place.', 'BACKUP_SAME_AS_MAILBOX');
  // Notices depend on reading, so notify without read is refused.
  if (notify && !read) refuse(400, 'Nobody reads the mail.', 'EMAIL_NOTIFY_NEEDS_READ');
  if (provider === 'custom') {
    if (!isServer(imapHost) || !isServer(smtpHost)) refuse(400, 'No such server.', 'INVALID_MAIL_SERVER');
    // A port that was left out counts as 0 and is refused here. The numbers must arrive as
    // numbers, since includes doesn't convert text.
    if (![993, 143].includes(imapPort) || ![465, 587].includes(smtpPort)) {
      refuse(400, 'No mail passes there.', 'INVALID_MAIL_PORT');
    }
  }
  // The spread comes first so that the tidied address, backup and server names replace what was
  // sent.
  return {
    ...(settings as Mailbox),
    backup: backup ?? null,
    address: own,
    imapHost: imapHost?.toLowerCase(),
    smtpHost: smtpHost?.toLowerCase(),
  };
}

/** What a password is good for. */
const placeOf = ({ provider, address, imapHost, imapPort, smtpHost, smtpPort }: Mailbox) =>
  [provider, address, imapHost, imapPort, smtpHost, smtpPort].join(' ');

/** The one mailbox that the assistant of a space reads and writes. */
export function mailbox(api: Hono, desk: Desk) {
  const { now } = desk.platform;
  /** With their password, but for those that a sign-in at the provider has connected. */
  const boxes = new Map<number, { box: Mailbox; password?: SealedPassword; savedAt: number }>();

  api.put('/personal-ai/:space/email', async (c) => {
    const space = desk.enter(c);
    const { sealedPassword, keyFingerprint = '', ...settings } = await bodyOf<Mailbox & SealedPassword>(c);
    const box = readMailbox(settings);
    const known = boxes.get(space.id);
    if (sealedPassword) {
      // Checked before the map is written, so a refusal by throwing leaves the earlier mailbox and
      // its password in place.
      desk.checkEnvelope(space, sealedPassword, keyFingerprint);
      boxes.set(space.id, { box, password: { sealedPassword, keyFingerprint }, savedAt: now() });
    } else if (known && placeOf(known.box) === placeOf(box)) {
      // Same provider, address and servers: only the options change, and the password and savedAt
      // stay. Switching notify on needs no new password, but another smtpPort does. A mailbox that
      // has no password stays without one.
      known.box = box;
    } else {
      refuse(400, 'The password is missing.', 'EMAIL_PASSWORD_REQUIRED');
    }
    return done(c, desk.record(space));
  });

  api.delete('/personal-ai/:space/email', (c) => {
    const space = desk.enter(c);
    boxes.delete(space.id);
    return done(c, desk.record(space));
  });

  // Builds the account as it is shown, or null when there is no mailbox. The sealed password goes
  // to the desk's check and is not added to the result.
  function accountOf(space: Space) {
    const known = boxes.get(space.id);
    if (!known) return null;
    const { box, password, savedAt } = known;
    const { provider } = box;
    // Undefined for a mailbox connected by sign-in, whose status is then "ok" without a check.
    const secret = password && { envelope: password.sealedPassword, keyFingerprint: password.keyFingerprint };
    return {
      ...box,
      providerLabel: mailProviders[provider]?.label,
      updatedAt: new Date(savedAt).toISOString(),
      status: secret ? desk.check({ space, capability: 'email', provider, ...secret, savedAt }) : 'ok',
    };
  }

  // Reads the map each time it is called, so a changed or removed mailbox shows in the next
  // answer.
  desk.tell((space) => ({
    email: { allowed: true, providers: mailProviders, account: accountOf(space) },
  }));

  /** Connects a mailbox whose owner has signed in at the provider. */
  return function connect(space: Space, provider: string, options: MailOptions) {
    const address = `${desk.ownerOf(space)}@${provider}.example`;
    // Replaces the whole entry, so the password of an earlier mailbox goes with it.
    boxes.set(space.id, { box: { ...options, provider, address }, savedAt: now() });
  };
}
