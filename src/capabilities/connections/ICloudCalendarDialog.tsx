/*
 * Asks for an Apple ID and an app-specific password and hands both to `useSealedSave`, which
 * `SealedForm` shares for its display. The two fields live in local state; `submit` trims them,
 * looks for a problem and passes the request and the problem on together. The password goes in as
 * `secret`, apart from the plain settings, and the hook's callbacks empty the field and close the
 * dialog.
 */
import { useState } from 'react';
import { path } from '../../core/api/path';
import { type TextPair, textIn } from '../../core/session/texts';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { CAPABILITY_ERROR_MESSAGES } from '../failures';
import { HelpLink } from '../HelpLink';
import type { PanelPartProps } from '../panelParts';
import { SealedForm } from '../SealedForm';
import { SecretField } from '../SecretField';
import { useSealedSave } from '../useSealedSave';

/**
 * Serves as the key in the snapshot, as the last part of the request's path and as the provider,
 * so the three have to stay equal.
 */
const connection = 'icloud_calendar';
const accountSite = 'account.apple.com';
const instructions = 'https://support.apple.com/102654';

/**
 * Names one problem at a time, the address first: with both fields empty the owner is told about
 * the address. It expects trimmed values, as a password of mere spaces would pass here.
 */
function problemOf(address: string, password: string): TextPair | undefined {
  if (!address) return CAPABILITY_ERROR_MESSAGES.INVALID_EMAIL_ADDRESS;
  return password ? undefined : CAPABILITY_ERROR_MESSAGES.EMAIL_PASSWORD_REQUIRED;
}

interface ICloudCalendarDialogProps extends PanelPartProps {
  onClose: () => void;
}

/** Connects a calendar with an Apple ID and a password that was made for it. */
export function ICloudCalendarDialog({ onClose, ...panel }: ICloudCalendarDialogProps) {
  const { teamId, language, snapshot } = panel;
  const t = textIn(language);
  // An account that is already connected offers its label as the address, so renewing it needs
  // just a new password. This is read on the first render; a later snapshot does not overwrite
  // what is being typed.
  const [address, setAddress] = useState(snapshot.oauthAccounts[connection]?.accountLabel ?? '');
  const [password, setPassword] = useState('');
  // Two separate moments: the typed password is dropped in `onSealed`, while the dialog stays
  // until `onSaved`. A save that fails in between therefore finds the password field empty.
  const saving = useSealedSave({ ...panel, onSealed: () => setPassword(''), onSaved: onClose });

  function submit() {
    // Trimming happens here and not while typing, so the fields keep what was entered. The same
    // trimmed values are checked and sent, and a pasted password loses its surrounding spaces.
    const [login, secret] = [address.trim(), password.trim()];
    saving.submit(
      {
        address: path`/personal-ai/${teamId}/oauth-accounts/${connection}`,
        settings: { address: login },
        secret,
        field: 'sealedPassword',
        capability: 'oauth',
        provider: connection,
      },
      problemOf(login, secret),
    );
  }

  return (
    <Modal
      title={t('Connect iCloud Calendar (CalDAV)', '连接 iCloud 日历（CalDAV）')}
      busy={saving.busy}
      onClose={onClose}
    >
      <SealedForm saving={saving} language={language} onSubmit={submit} onClose={onClose}>
        <p className="text-sm text-kv-body">
          {t(
            'Enter your Apple ID and an app-specific password generated in your Apple Account settings. It is encrypted in this page and used only inside your AI computer.',
            '请填写你的 Apple ID 和 Apple 账户生成的应用专用密码（非登录密码）。密码将在本页加密，仅在你的专属 AI 电脑内使用。',
          )}
        </p>
        <FieldLabel>
          {t('Apple ID (email)', 'Apple ID（邮箱）')}
          <Input
            type="email"
            maxLength={254}
            autoComplete="off"
            placeholder="name@icloud.com"
            value={address}
            onChange={({ target }) => setAddress(target.value)}
          />
        </FieldLabel>
        <div className="flex flex-col gap-1.5">
          <SecretField
            label={t('App-specific password', '应用专用密码')}
            language={language}
            maxLength={512}
            autoComplete="off"
            value={password}
            onChange={({ target }) => setPassword(target.value)}
          />
          <p className="text-[13px] text-kv-muted">
            {t(
              `Generate at ${accountSite} → Sign-In and Security → App-Specific Passwords.`,
              `前往 ${accountSite} → 登录与安全 → App 专用密码生成。`,
            )}{' '}
            <HelpLink to={instructions} language={language} />
          </p>
        </div>
      </SealedForm>
    </Modal>
  );
}
