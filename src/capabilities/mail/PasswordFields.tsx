/*
 * Renders the password part of the mailbox form, with editable IMAP and SMTP rows above it when
 * takesServers holds for the chosen provider. The form is controlled from outside: values are read
 * from form, and each edit goes up through onChange as a partial object holding just the changed
 * key. The hint and help link follow form.provider, so they change with it.
 */
import { textIn } from '../../core/session/texts';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { HelpLink } from '../HelpLink';
import { SecretField } from '../SecretField';
import type { MailFormProps } from './formProps';
import { passwordHint } from './mailProviders';
import { takesServers } from './mailSettings';

interface PasswordFieldsProps extends MailFormProps {
  label: string;
  placeholder?: string;
}

/** The password of a mailbox, with its servers where the owner names them. */
export function PasswordFields({ label, placeholder, ...fields }: PasswordFieldsProps) {
  // fields is kept whole beside the destructured names because ServerFields needs the same form,
  // onChange, email and language.
  const { form, onChange, email, language } = fields;
  return (
    <>
      {takesServers(email, form.provider) && <ServerFields {...fields} />}
      <div className="flex flex-col gap-1.5">
        <SecretField
          label={label}
          language={language}
          autoComplete="new-password"
          maxLength={512}
          placeholder={placeholder}
          value={form.password}
          onChange={({ target }) => onChange({ password: target.value })}
        />
        <p className="text-[13px] text-kv-muted">
          {textIn(language)(...passwordHint(form.provider))}{' '}
          <HelpLink to={email.providers[form.provider]?.help} language={language} />
        </p>
      </div>
    </>
  );
}

/**
 * The host and port entries are keys of MailForm; as const keeps them literal, so form[host] is
 * typed as a string and form[port] as a number. The first port of each row equals the default in
 * firstMailForm: 993 and 465.
 */
const servers = [
  { name: 'IMAP', host: 'imapHost', port: 'imapPort', ports: [993, 143] },
  { name: 'SMTP', host: 'smtpHost', port: 'smtpPort', ports: [465, 587] },
] as const;

function ServerFields({ form, onChange, language }: MailFormProps) {
  const t = textIn(language);
  // A select reports its value as text, so choosing 143 gives "143" and Number turns it back into
  // 143. Without that, isSameMailbox would compare text with a number by === and ask for the
  // password again.
  return servers.map(({ name, host, port, ports }) => (
    <div key={name} className="flex gap-3">
      <FieldLabel className="min-w-0 flex-1">
        {name}
        <Input
          maxLength={253}
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          placeholder={`${name.toLowerCase()}.example.com`}
          value={form[host]}
          onChange={({ target }) => onChange({ [host]: target.value })}
        />
      </FieldLabel>
      <FieldLabel className="w-28">
        {t('Port', '端口')}
        <Select
          aria-label={`${name} ${t('Port', '端口')}`}
          value={form[port]}
          onChange={({ target }) => onChange({ [port]: Number(target.value) })}
        >
          {ports.map((number) => (
            <option key={number}>{number}</option>
          ))}
        </Select>
      </FieldLabel>
    </div>
  ));
}
