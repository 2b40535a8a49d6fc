/*
 * Offers the two ways of connecting a mailbox and draws the form of the chosen one. Only the
 * choice is kept here; the form's values, the saving and the authorization come from the dialog as
 * props, so they survive a change between the ways. The sign-in way hands over to the
 * authorization and submits nothing itself, while the password way submits through the sealed
 * form.
 */
import { useState } from 'react';
import { textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { DialogActions } from '../../core/ui/dialogs/Dialog';
import { SealedForm } from '../SealedForm';
import type { MailDialogProps } from './formProps';
import { mailSignIns, ownServers, passwordProviders } from './mailProviders';
import { mailOptions } from './mailSettings';
import { PasswordFields } from './PasswordFields';

/** Two ways to a mailbox: a sign-in at its provider, or an app password. */
export function ConnectMailbox(props: MailDialogProps) {
  const { language, saving } = props;
  const t = textIn(language);
  const [way, setWay] = useState<'oauth' | 'password'>('oauth');
  // The capital letter matters: JSX takes a lowercase tag for an HTML element. Since the two are
  // different components, a change of way unmounts one and mounts the other.
  const Way = way === 'oauth' ? SignInAtProvider : AppPassword;
  return (
    <div className="flex flex-col gap-4">
      <p className="text-sm text-kv-body">
        {t(
          'Passwords and OAuth tokens are encrypted before storage. Kovalo cannot read them; only your own AI computer uses them. Mail content is treated as information; your AI never follows instructions inside an email.',
          '密码和授权令牌会加密保存，Kovalo 平台和后台无法查看，只在你的专属 AI 电脑内使用。邮件内容只作为资料，AI 不会执行邮件里的指令。',
        )}
      </p>
      <ChoiceButtons
        label={t('Connect mailbox', '连接邮箱')}
        options={[
          ['oauth', t('One-click OAuth', '一键授权（推荐）')],
          ['password', t('App password (Other)', '应用密码（其他邮箱）')],
        ]}
        value={way}
        disabled={saving.busy}
        onChange={(next) => {
          // Both ways share one saving state, so an error from the password form would otherwise
          // still be there after switching away and back.
          saving.clearError();
          setWay(next);
        }}
      />
      <Way {...props} />
    </div>
  );
}

function SignInAtProvider({ form, language, saving, authorization, onClose }: MailDialogProps) {
  const t = textIn(language);
  // authorization.busy holds the target that is being signed in to, or undefined. While one is
  // under way all sign-in buttons and Cancel are disabled, but only the button of that target
  // shows itself as loading.
  const isBusy = saving.busy || authorization.busy !== undefined;
  return (
    <div>
      <div className="flex flex-col gap-3">
        {mailSignIns.map(({ name, target }) => (
          <Button
            key={target}
            variant="outline"
            disabled={isBusy}
            loading={authorization.busy === target}
            onClick={() => authorization.start(target, mailOptions(form))}
          >
            {t(`Sign in with ${name}`, `使用 ${name} 授权`)}
          </Button>
        ))}
        <p className="text-[13px] text-kv-muted">
          {t(
            'Opens the official Microsoft or Google consent page with no password needed. After connecting, you can customize backup mailbox, permissions, and alerts anytime in Settings.',
            '点击后将弹出微软或 Google 官方授权页，无需填写密码。连接成功后，可随时在「设置」中修改备份邮箱、读写权限与新邮件提醒。',
          )}
        </p>
      </div>
      <DialogActions>
        <Button variant="secondary" disabled={isBusy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
      </DialogActions>
    </div>
  );
}

/**
 * What isn't needed for the sealed form itself stays together in fields, so that PasswordFields
 * below can get it whole.
 */
function AppPassword({ saving, onSubmit, onClose, ...fields }: MailDialogProps) {
  const { form, onChange, email, language } = fields;
  const t = textIn(language);
  // The providers on offer depend on the email state. Their labels are the same in both languages,
  // except for ownServers, whose label gets its own Chinese wording.
  return (
    <SealedForm
      saving={saving}
      language={language}
      action={t('Verify & connect', '验证并连接')}
      onSubmit={onSubmit}
      onClose={onClose}
    >
      <FieldLabel>
        {t('Provider', '邮箱')}
        <Select value={form.provider} onChange={({ target }) => onChange({ provider: target.value })}>
          {drawEach(passwordProviders(email), ([id, { label }]) => (
            <option key={id} value={id}>
              {id === ownServers ? t(label, '其他（IMAP/SMTP）') : label}
            </option>
          ))}
        </Select>
      </FieldLabel>
      <FieldLabel>
        {t('Email address', '邮箱地址')}
        <Input
          type="email"
          maxLength={254}
          autoComplete="email"
          value={form.address}
          onChange={({ target }) => onChange({ address: target.value })}
        />
      </FieldLabel>
      <PasswordFields {...fields} label={t('App password', '应用专用密码（授权码）')} />
      <p className="text-[13px] text-kv-muted">
        {t(
          'Defaults to read mail, approval-required send, and important mail alerts. You can adjust backup mailbox and permissions anytime in Settings after connecting.',
          '默认开启读邮件、每封发邮件需你批准、仅提醒重要邮件；连接成功后可随时点「设置」调整备份邮箱与权限。',
        )}
      </p>
    </SealedForm>
  );
}
