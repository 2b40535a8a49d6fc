/*
 * Draws the settings of a mailbox that is already connected: its sign-in, whose it is, the backup
 * address and the permissions. All parts read the one form that the dialog holds and send back
 * only what changed, so nothing takes effect until the sealed form is submitted. Reconnecting is
 * the exception, as it starts an authorization at once. The only state kept here is whether the
 * password fields are open.
 */
import { useState } from 'react';
import { textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { SealedForm } from '../SealedForm';
import type { MailDialogProps, MailFormProps } from './formProps';
import { mailSignIns } from './mailProviders';
import { MAIL_NOTIFY_LEVELS, mailOptions, savedPassword } from './mailSettings';
import { PasswordFields } from './PasswordFields';

/** Whose the mailbox is, where copies go, and what the assistant may do with it. */
export function MailboxSettings({ saving, authorization, onSubmit, onClose, ...fields }: MailDialogProps) {
  // The rest of the props stays whole in fields, as both parts below need the same form, change
  // handler and language.
  const { form, onChange, language } = fields;
  const t = textIn(language);
  // The identity select yields a plain string, so its handler compares it with 'agent' and takes
  // anything else as 'owner', which keeps the form to these two values.
  return (
    <SealedForm
      saving={saving}
      language={language}
      action={t('Save settings', '保存设置')}
      onSubmit={onSubmit}
      onClose={onClose}
    >
      <WayOfConnection {...fields} saving={saving} authorization={authorization} />
      <FieldLabel>
        {t('This mailbox is', '这个邮箱是')}
        <Select
          value={form.identity}
          onChange={({ target }) => onChange({ identity: target.value === 'agent' ? 'agent' : 'owner' })}
        >
          <option value="owner">
            {t('My own mailbox (writes in your natural voice)', '我自己的邮箱（以你的真实口吻自然起草）')}
          </option>
          <option value="agent">
            {t(
              'Dedicated mailbox (sends independently, natural tone)',
              '专用联系邮箱（独立收发，不加多余署名）',
            )}
          </option>
        </Select>
      </FieldLabel>
      <div className="flex flex-col gap-1.5">
        <FieldLabel>
          {t('Backup mailbox (optional)', '备份邮箱（可选）')}
          <Input
            type="email"
            maxLength={254}
            value={form.backup}
            onChange={({ target }) => onChange({ backup: target.value })}
          />
        </FieldLabel>
        <p className="text-[13px] text-kv-muted">
          {t(
            'Every mail your AI sends, and each mail before it is deleted, is copied here. A confirmation mail is sent first.',
            'AI 发出的每封邮件、删除前的原邮件都会复制一份到这里。设置后会先发一封确认信。',
          )}
        </p>
      </div>
      <Permissions {...fields} />
    </SealedForm>
  );
}

/** The connected mailbox, and the way to renew what the computer signs in with. */
function WayOfConnection({
  saving,
  authorization,
  ...fields
}: MailFormProps & Pick<MailDialogProps, 'saving' | 'authorization'>) {
  const { form, onChange, email, language } = fields;
  const t = textIn(language);
  const [showsPassword, setShowsPassword] = useState(false);
  // Undefined when the list lacks the form's provider. The label then falls back to the raw id,
  // and the mailbox is treated like one with a password, because oauthOnly is missing too.
  const provider = email.providers[form.provider];
  // Undefined when no sign-in belongs to this provider, and then there is no Reconnect button. A
  // provider that has a sign-in but isn't oauthOnly gets both buttons. Reconnect sends the options
  // as the form shows them now, including edits that aren't saved yet.
  const target = mailSignIns.find((signIn) => signIn.provider === form.provider)?.target;
  return (
    <>
      <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-3 rounded-2xl bg-kv-soft p-4 text-sm">
        <div className="min-w-0 wrap-anywhere">
          <p className="font-medium">{form.address}</p>
          <p className="text-[13px] text-kv-muted">
            {provider?.label ?? form.provider} ·{' '}
            {provider?.oauthOnly
              ? t('Connected via official OAuth', '官方 OAuth 授权连接')
              : t('Encrypted credentials saved', '已保存加密凭据')}
          </p>
        </div>
        <div className="flex flex-wrap gap-2">
          {target && (
            <Button
              variant="outline"
              size="sm"
              disabled={saving.busy || authorization.busy !== undefined}
              loading={authorization.busy === target}
              onClick={() => authorization.start(target, mailOptions(form))}
            >
              {t('Reconnect', '重新授权')}
            </Button>
          )}
          {!provider?.oauthOnly && (
            <Button
              variant="outline"
              size="sm"
              aria-expanded={showsPassword}
              onClick={() => {
                // The reset after this runs on opening as well as on hiding, so the fields start
                // from savedPassword(email) each time and a half-typed password doesn't come back.
                setShowsPassword(!showsPassword);
                // What nobody sees is not saved either.
                onChange(savedPassword(email));
              }}
            >
              {showsPassword ? t('Hide password', '收起密码') : t('Update password', '修改密码')}
            </Button>
          )}
        </div>
      </div>
      {showsPassword && (
        <PasswordFields
          {...fields}
          label={t('New app password', '新的应用专用密码（授权码）')}
          placeholder={t('Leave empty to keep current password', '留空则保持当前密码不变')}
        />
      )}
    </>
  );
}

function Permissions({ form, onChange, language }: MailFormProps) {
  const t = textIn(language);
  // New mail can be announced only if it may be read, so both must be set. This steers the tick of
  // the notify box and whether the level can be chosen.
  const isTold = form.read && form.notify;
  // Draws one checkbox whose name is also the form field that it changes. The notify box passes
  // its own checked value: with read and notify both on, turning read off shows notify unticked
  // and disabled, yet form.notify stays true, so turning read on again brings the tick back.
  const box = (name: 'read' | 'send' | 'notify', label: string, checked = form[name]) => (
    <label className="flex items-center gap-2.5 text-sm has-disabled:text-kv-muted">
      <input
        type="checkbox"
        checked={checked}
        disabled={name === 'notify' && !form.read}
        onChange={({ target }) => onChange({ [name]: target.checked })}
      />
      {label}
    </label>
  );
  // The level select stands outside the group of boxes and leaves with isTold. The form keeps its
  // notifyLevel meanwhile, so the earlier choice is there when the select returns.
  return (
    <>
      <div className="flex flex-col gap-2.5">
        {box('read', t('Let the AI read mail', '允许 AI 读邮件'))}
        {box('send', t('Let the AI send mail (you approve each one)', '允许 AI 发邮件（每封都要你批准）'))}
        <p className="text-[13px] text-kv-muted">
          {t(
            'Deleting needs your approval (moved to Trash, never erased); archiving, moving and marking read do not, and all are logged. Your AI cannot see links in mail; opening one needs your approval.',
            'AI 删除邮件要你批准（移到已删除，不会永久删除）；归档、移动、标记已读不用批准，都会记在「邮箱操作记录」里。邮件里的链接 AI 看不到，要打开需要你批准。',
          )}
        </p>
        {box('notify', t('Tell me about new mail', '新邮件提醒我'), isTold)}
      </div>
      {isTold && (
        <div className="flex flex-col gap-1.5">
          <FieldLabel>
            {t('Which mail', '提醒哪些邮件')}
            <Select
              value={form.notifyLevel}
              onChange={({ target }) => onChange({ notifyLevel: target.value })}
            >
              {[...MAIL_NOTIFY_LEVELS].map(([level, [option]]) => (
                <option key={level} value={level}>
                  {t(...option)}
                </option>
              ))}
            </Select>
          </FieldLabel>
          <p className="text-[13px] text-kv-muted">
            {t(
              'Ads, subscriptions and social notifications are never announced.',
              '广告、订阅、社交网站通知都不提醒。',
            )}
          </p>
        </div>
      )}
    </>
  );
}
