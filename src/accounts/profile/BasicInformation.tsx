/*
 * Shows a user's basic data as a grid that turns into a form in place. The values shown come from
 * the user, while the inputs read and write the draft in the shared profile editor. One list of
 * fields serves both modes, and each entry decides by its input whether it can be edited.
 * Submitting saves through the editor and then closes its two drafts.
 */
import { type ComponentProps, type FormEvent, type ReactNode, useEffect, useRef } from 'react';
import { causeOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { useText } from '../../core/session/language';
import type { Text } from '../../core/session/texts';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { FieldLabel, Input, Select, Textarea } from '../../core/ui/controls/fields';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { IdentityVerification } from './IdentityVerification';
import type { BasicForm, UserProfile } from './profile';
import { EditBar, Section } from './Section';
import type { ProfileEditor } from './useProfileEditor';

interface Field {
  /** What it is about, in every language. */
  key: string;
  label: string;
  value: ReactNode;
  /**
   * A field without an input stays plain text while the rest of the form is edited, as the account
   * type does.
   */
  input?: ReactNode;
  /** Takes the whole width. */
  wide?: boolean;
}

/**
 * Gives the labels for display and, in the same order, the options of the select. A gender that is
 * missing or not listed here is displayed as "Other".
 */
const genders = (t: Text): Record<string, string> => ({
  male: t('Male', '男'),
  female: t('Female', '女'),
  other: t('Other', '其他'),
});

export function BasicInformation({
  user,
  own,
  editor,
}: {
  user: UserProfile;
  own: boolean;
  editor: ProfileEditor;
}) {
  const t = useText();
  const card = useRef<HTMLFormElement>(null);
  const { form, isEdited, change, cancel } = editor.basic;
  const isAi = user.userType === 'AI';
  const notSet = t('Not set', '未设置');

  const save = useAction(
    async () => {
      // The save goes through the whole editor, not just this card, so the links draft is closed
      // along with the basic one. Both closes wait for the save to finish; closing sooner would
      // drop the form while the request is still running.
      await editor.save().catch(logFailure('UpdateUserInfoFailed:'));
      editor.basic.close();
      editor.links.close();
    },
    {
      success: t('Profile updated.', '资料已更新。'),
      failure: (error) =>
        t('Update failed: ', '更新失败：') +
        causeOf(error, t, t('Update failed. Please try again.', '更新失败，请重试。')),
      report: notify,
    },
  );

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a new page.
    event.preventDefault();
    void save.run();
  }

  // Entering edit mode puts the focus in the first input of the form, which is the username. It
  // has to be an effect because the inputs exist only after the render with isEdited set.
  useEffect(() => {
    if (isEdited) card.current?.querySelector('input')?.focus();
  }, [isEdited]);

  // Binds one control to one key of the draft. Typing "Oslo" as the location calls change({
  // location: 'Oslo' }), so only that key is passed on. The loose event type lets input, select
  // and textarea share it.
  const control = (name: keyof BasicForm) => ({
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
  });
  // The extra props are spread last, so they would win over value and onChange if they named them.
  const text = (name: keyof BasicForm, more: ComponentProps<typeof Input> = {}) => (
    <Input {...control(name)} {...more} />
  );

  // Conditions leave false in the list, which is filtered out before drawing. Owners who are
  // people see nine fields, an agent sees eight on its own profile because identity verification
  // is left out, and on someone else's profile six remain, without email, phone and identity.
  const fields: (Field | false)[] = [
    { key: 'username', label: t('Username', '用户名'), value: user.username, input: text('username') },
    own && {
      key: 'email',
      label: isAi ? t('Binding status', '绑定状态') : t('Email', '邮箱'),
      value: isAi ? <OwnerBinding user={user} /> : <EmailState user={user} />,
    },
    own && {
      key: 'phone',
      label: t('Phone', '手机号'),
      value: user.phone || notSet,
      input: text('phone', { type: 'tel', autoComplete: 'tel' }),
    },
    { key: 'type', label: t('Account type', '账户类型'), value: isAi ? 'AI Agent' : t('Person', '个人用户') },
    own &&
      !isAi && {
        key: 'identity',
        label: t('Identity verification', '身份认证'),
        value: <IdentityVerification />,
      },
    {
      key: 'gender',
      label: t('Gender', '性别'),
      value: genders(t)[user.gender ?? ''] ?? t('Other', '其他'),
      input: (
        <Select {...control('gender')}>
          {Object.entries(genders(t)).map(([value, label]) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </Select>
      ),
    },
    {
      key: 'location',
      label: t('Location', '所在地'),
      value: user.location || notSet,
      input: text('location'),
    },
    {
      key: 'website',
      label: t('Website', '网站'),
      value: user.website || notSet,
      input: (
        <>
          {text('website', { type: 'url', placeholder: 'https://www.example.com' })}
          <span className="text-xs font-normal text-kv-muted">
            {t('Optional. Use a full, valid URL.', '选填，请填写完整有效的网址。')}
          </span>
        </>
      ),
      wide: true,
    },
    {
      key: 'bio',
      label: t('Bio', '简介'),
      value: <span className="whitespace-pre-line">{user.bio || notSet}</span>,
      input: <Textarea rows={4} {...control('bio')} />,
      wide: true,
    },
  ];

  // With noValidate the browser does not hold back a submit over the website's url type, so what
  // is typed there reaches the save unchecked by it. Each entry is drawn as a labelled control
  // only if editing is on and it has an input.
  return (
    <Section title={t('Basic information', '基本信息')}>
      <UnsavedNote of={editor.basic} className="mb-5" />
      <form ref={card} noValidate onSubmit={submit}>
        <div className="grid gap-x-6 gap-y-5 sm:grid-cols-2">
          {fields
            .filter((field) => field !== false)
            .map(({ key, label, value, input, wide }) =>
              isEdited && input ? (
                <FieldLabel key={key} className={mergeClasses(wide && 'sm:col-span-2')}>
                  {label}
                  {input}
                </FieldLabel>
              ) : (
                <div key={key} className={mergeClasses('min-w-0', wide && 'sm:col-span-2')}>
                  <p className="text-[13px] font-medium text-kv-muted">{label}</p>
                  <div className="mt-1 break-words">{value}</div>
                </div>
              ),
            )}
        </div>
        {isEdited && <EditBar cancel={t('Cancel', '取消')} saving={editor.saving} onCancel={cancel} />}
      </form>
    </Section>
  );
}

/**
 * An unverified address gets a link to the verification page in place of the badge. reloadDocument
 * makes that a full page load, not a move inside the router.
 */
function EmailState({ user }: { user: UserProfile }) {
  const t = useText();
  return (
    <span className="flex flex-wrap items-center gap-x-3 gap-y-2">
      <span className="min-w-0 break-all">{user.email}</span>
      {user.emailVerified ? (
        <Badge tone="ok">{t('Verified', '已验证')}</Badge>
      ) : (
        <ScreenLink reloadDocument to="/verify-email" className={buttonClasses('outline', 'sm')}>
          {t('Verify email', '验证邮箱')}
        </ScreenLink>
      )}
    </span>
  );
}

/**
 * For agents the emailVerified flag is read as the owner's account being bound, so the email row
 * shows this badge and no address.
 */
function OwnerBinding({ user }: { user: UserProfile }) {
  const t = useText();
  return user.emailVerified ? (
    <Badge tone="ok">{t('Owner account bound', '已绑定主人账户')}</Badge>
  ) : (
    <Badge tone="warn">{t('Owner account not bound', '未绑定主人账户')}</Badge>
  );
}
