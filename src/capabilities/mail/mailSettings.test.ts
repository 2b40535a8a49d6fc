/*
 * Checks the mailbox form from opening to saving: the values it starts with, when it demands a
 * password, the request it builds and the summary line. The tests share one provider list and one
 * connected account, and reach the functions through a record parsed by readCapabilities.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { type MailAccountState, readCapabilities } from '../records';
import { firstMailForm, mailboxSummary, mailProblem, mailSave } from './mailSettings';

const providers = {
  outlook: { label: 'Outlook', oauthOnly: true },
  fastmail: { label: 'Fastmail' },
  custom: { label: 'Other', custom: true },
};
/**
 * Both ports differ from the defaults 993 and 465, so a form that ignored the saved servers would
 * fail the first test.
 */
const servers = { imapHost: 'in.a.test', imapPort: 143, smtpHost: 'out.a.test', smtpPort: 587 };
/**
 * 'loud' is not a known notify level; the form and the summary are both expected to treat it as
 * important.
 */
const account: MailAccountState = {
  ...{ provider: 'custom', providerLabel: 'Other', address: 'mira@a.test', status: 'ok', ...servers },
  ...{ identity: 'agent', backup: '', read: true, send: false, notify: true, notifyLevel: 'loud' },
};

function emailWith(connected?: object) {
  const snapshot = readCapabilities({ email: { providers, account: connected } });
  if (!snapshot) throw new Error('No record.');
  return snapshot.email;
}

test('a new mailbox begins with a provider that takes passwords, a connected one with its settings', () => {
  // Outlook comes first but is oauthOnly, so passwordProviders drops it and fastmail is
  // preselected.
  expect(firstMailForm(emailWith())).toMatchObject({ provider: 'fastmail', read: true, imapPort: 993 });
  expect(firstMailForm(emailWith(account))).toMatchObject({
    ...{ ...servers, provider: 'custom', identity: 'agent', send: false, notifyLevel: 'important' },
  });
});

test('the password is asked for when the mailbox is another one', () => {
  const email = emailWith(account);
  const missing = (changes: object, known = email) =>
    mailProblem({ ...firstMailForm(email), ...changes }, known)?.[0];
  expect(missing({ address: ' ' })).toBe('Enter a valid email address.');
  // Case and outer spaces don't make it another mailbox, and the backup address is not compared at
  // all.
  expect(missing({ address: ' MIRA@a.test', imapHost: 'IN.a.test ', backup: 'b@b.test' })).toBeUndefined();
  // Each single change to host, port or provider is enough to make the saved password no longer
  // count.
  for (const change of [{ imapHost: 'new.a.test' }, { smtpPort: 465 }, { provider: 'fastmail' }]) {
    expect(missing(change)).toBe('Enter the app password.');
    expect(missing({ ...change, password: 'x' })).toBeUndefined();
  }
  // The same form needs a password when the record has no account to match.
  expect(missing({}, emailWith())).toBe('Enter the app password.');
});

test('a request carries the servers only where the owner names them, and no notices without reading', () => {
  const form = {
    ...firstMailForm(emailWith(account)),
    address: ' Mira@A.test ',
    backup: ' ',
    password: ' p ',
  };
  const save = mailSave({ ...form, read: false }, emailWith(), 11);
  expect(save).toMatchObject({
    secret: 'p',
    field: 'sealedPassword',
    capability: 'email',
    provider: 'custom',
  });
  // Notify is true in the form, yet saved as false because read is false. The blank backup becomes
  // null, and the address is trimmed but keeps its capitals.
  expect(save.settings).toEqual({
    ...{ provider: 'custom', address: 'Mira@A.test', identity: 'agent', backup: null, ...servers },
    ...{ read: false, send: false, notify: false, notifyLevel: 'important' },
  });
  // The form still holds the server values here; the provider alone decides that they are left
  // out.
  expect(mailSave({ ...form, provider: 'fastmail' }, emailWith(), 11).settings).not.toHaveProperty(
    'imapHost',
  );
});

test('a line tells what the assistant does with the mail', () => {
  const summary = (changes: object) => mailboxSummary({ ...account, ...changes }, textIn('en'));
  expect(summary({})).toBe('Can read mail · No sending · Notifies you of important mail');
  expect(summary({ read: false, send: true, notify: false })).toBe(
    'No reading · Sends only with your approval · No new-mail notices',
  );
});
