/*
 * Shows the registration form with its optional invite code and turns a sent form into a signed-in
 * session. The typed details, the invite and the last error are state of `Register`; `submit` asks
 * `findProblem` first, which also reads the result of the invitation check, and only then lets
 * `signUp` call the server. When no answer comes, `signUp` tries to sign in with the same details.
 * Nothing in `submit` navigates: once the session counts as authenticated, the next render puts a
 * redirect in place of the form.
 */
import { ArrowRight, Gift, User } from 'lucide-react';
import { type ChangeEvent, type FormEvent, useEffect, useRef, useState } from 'react';
import { Link, Navigate, useLocation } from 'react-router';
import { reason } from '../core/api/errors';
import { useAuth } from '../core/session/auth';
import { useText } from '../core/session/language';
import { returnPath } from '../core/session/returnPath';
import { Button } from '../core/ui/controls/Button';
import { FieldLabel } from '../core/ui/controls/fields';
import { IconInput } from '../core/ui/controls/IconInput';
import { Notice } from '../core/ui/controls/Notice';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { Toaster } from '../core/ui/dialogs/toasts';
import { smoothly } from '../core/ui/focus/smoothly';
import { AuthCard, authLink, CardFooter } from './AuthCard';
import { EmailField } from './EmailField';
import { InvitationStatus, InvitedBy } from './InvitationStatus';
import { linkedCode, typedCode, useInvitation } from './invitation';
import { PasswordField } from './PasswordField';

const errorId = 'register-error';

export function Register() {
  const { isAuthenticated, login, register } = useAuth();
  const { search } = useLocation();
  // No code in the address gives an empty string, which stands for no invitation.
  const codeOfLink = new URLSearchParams(search).get('code') ?? '';
  const [details, setDetails] = useState({ name: '', email: '', password: '', confirmPassword: '' });
  const [shown, setShown] = useState({ password: false, confirmPassword: false });
  // The initializer runs for the first render only; a code that arrives later comes in through the
  // effect below.
  const [invite, setInvite] = useState(() => linkedCode(codeOfLink));
  const [submitting, setSubmitting] = useState(false);
  // A ref, because no render depends on it and the next try must see it. It is not set back while
  // the form is mounted: after one lost answer, any later refusal may be due to the account that
  // the first try made.
  const isUnclear = useRef(false);
  const [error, setError] = useState<{ text: string }>();
  const invitation = useInvitation(invite);
  const t = useText();

  // Another link may arrive while the form is open.
  useEffect(() => {
    // The check keeps a typed code in the field when the address has none.
    if (codeOfLink) setInvite(linkedCode(codeOfLink));
  }, [codeOfLink]);

  // Also when the same reason stands in the way again.
  useEffect(() => {
    // Effects run after the DOM is updated, so the notice with this id is already there to scroll
    // to.
    if (error) document.getElementById(errorId)?.scrollIntoView({ behavior: smoothly(), block: 'center' });
  }, [error]);

  /** The first reason not to send the form. */
  function findProblem() {
    // The order decides which text appears: `kova27` typed twice matches, passes here and stops at
    // the length check.
    if (details.password !== details.confirmPassword)
      return t('Passwords do not match. Please re-enter.', '两次输入的密码不一致，请重新输入。');
    if (details.password.length < 8)
      return t('Password must be at least 8 characters.', '密码至少需要 8 位。');
    const code = invite.code.trim();
    // An empty or blank field passes and means no invitation. Any other code needs a known
    // inviter, so a check that is still running blocks the form as well. The comparison with the
    // untrimmed text also turns down a code with blanks around it.
    if (code && !(invitation.inviter && code === invite.code))
      return t(
        'The invite code is invalid or not verified. Clear it to register without one.',
        '邀请码无效或尚未验证，清空后可直接注册。',
      );
  }

  // Wraps the text in a new object each time. Two equal strings in a row would be the same state
  // to React, and the scroll effect would not run for the second failure.
  const fail = (text: string) => setError({ text });

  // Turns a thrown error and a refusal alike into `undefined`, so that `signUp` can fall back on
  // the outcome of the registration itself.
  async function enter() {
    const { email, password } = details;
    const entry = await login({ email, password }).catch(() => undefined);
    return entry?.success ? entry : undefined;
  }

  /** Should no answer come, the account may be there all the same: its password opens it, now or at the next try. */
  async function signUp(inviteCode: string) {
    try {
      // `details` carries both passwords under their own names. Spreading an empty `inviteCode`
      // adds nothing, so the request then has no `invite_code` at all.
      const answer = await register({
        account_type: 'human',
        ...details,
        ...(inviteCode && { invite_code: inviteCode }),
      });
      // Say the first try lost its answer and the sign-in after it failed too. If the second try
      // is refused, the account may exist from the first, so a sign-in that works now counts as
      // the result. Without an earlier loss, or if the sign-in fails, the refusal is returned.
      return (!answer.success && isUnclear.current && (await enter())) || answer;
    } catch (cause) {
      isUnclear.current = true;
      const entry = await enter();
      // Throws the cause from the registration, not the failed sign-in, so the notice speaks of
      // what the user tried to do.
      if (!entry) throw cause;
      return entry;
    }
  }

  async function submit(event: FormEvent) {
    event.preventDefault();
    // Takes the old notice away first, so a new try does not run under the reason of the last one.
    setError(undefined);
    const problem = findProblem();
    if (problem) return fail(problem);
    // Comes after the local checks, so a form they stop never shows the loading button.
    setSubmitting(true);
    try {
      const { success, message } = await signUp(invite.code.trim());
      if (success) Toaster.success(t('Registration successful!', '注册成功！'), 3000);
      else fail(message || t('Registration failed.', '注册失败。'));
    } catch (cause) {
      fail(reason(cause, t('Registration failed. Please try again later.', '注册失败，请稍后重试。')));
    } finally {
      // Runs after success, refusal and error alike; without it a failed try would leave the
      // button disabled.
      setSubmitting(false);
    }
  }

  // Builds on the earlier state, not on this render's `details`, so two fields filled before the
  // next render, as a password manager may do, both keep their values.
  const change = (name: keyof typeof details, value: string) =>
    setDetails((earlier) => ({ ...earlier, [name]: value }));

  // Gives both password fields the same wiring, but a `shown` flag each, so revealing one leaves
  // the other hidden.
  const passwordField = (name: 'password' | 'confirmPassword') => ({
    autoComplete: 'new-password',
    value: details[name],
    onChange: (event: ChangeEvent<HTMLInputElement>) => change(name, event.target.value),
    shown: shown[name],
    onToggle: () => setShown({ ...shown, [name]: !shown[name] }),
  });

  // Has to stay below all hooks, since React needs the same hooks in each render. With
  // `?return=/wallet` it leads to `/wallet`, without it to `/dashboard`. `replace` keeps the Back
  // button from returning to the form.
  if (isAuthenticated) return <Navigate to={returnPath(search, '/dashboard')} replace />;
  return (
    <AuthCard
      title={t('Create your account', '创建账户')}
      line={t('Join Kovalo and connect your Personal AI.', '加入 Kovalo，连接你的个人 AI。')}
    >
      {error && <Notice id={errorId}>{error.text}</Notice>}
      {invite.code && <InvitationStatus invitation={invitation} />}
      <form onSubmit={submit} className="flex flex-col gap-5">
        <FieldLabel>
          {t('Username', '用户名')}
          <IconInput
            icon={User}
            required
            autoComplete="nickname"
            placeholder={t('Choose a username', '请输入用户名')}
            value={details.name}
            onChange={(event) => change('name', event.target.value)}
          />
        </FieldLabel>
        <EmailField
          placeholder={t('you@example.com', '请输入邮箱地址')}
          value={details.email}
          onChange={(value) => change('email', value)}
        />
        <PasswordField
          label={t('Password', '密码')}
          placeholder={t('Create a password', '请输入密码')}
          hint={t('At least 8 characters, with letters and numbers.', '至少 8 位，包含字母和数字。')}
          {...passwordField('password')}
        />
        <PasswordField
          label={t('Confirm password', '确认密码')}
          placeholder={t('Enter the password again', '请再次输入密码')}
          {...passwordField('confirmPassword')}
        />
        <div className="flex flex-col gap-2 text-[13px]">
          <FieldLabel>
            {t('Invite code (optional)', '邀请码（选填）')}
            <IconInput
              icon={Gift}
              autoComplete="off"
              autoCapitalize="characters"
              spellCheck={false}
              placeholder={t('8-character invite code', '8 位邀请码')}
              invalid={invitation.error !== ''}
              value={invite.code}
              onChange={(event) => setInvite(typedCode(event.target.value))}
            />
          </FieldLabel>
          {invitation.inviter && (
            <div className="text-kv-ok">
              <InvitedBy inviter={invitation.inviter} />
            </div>
          )}
          {invitation.error && (
            // It has been told above.
            <p role="alert" aria-live="off" className="text-kv-err">
              {invitation.error}
            </p>
          )}
        </div>
        <Agreement />
        <Button type="submit" size="lg" loading={submitting} disabled={submitting}>
          {submitting ? t('Creating account…', '正在注册…') : t('Create account', '注册')}
          {!submitting && <ArrowRight aria-hidden="true" className="size-[18px]" />}
        </Button>
      </form>
      <OtherAccounts />
      <CardFooter>
        {t('Already have an account?', '已有账户？')}{' '}
        <Link to={{ pathname: '/login', search }} className={authLink}>
          {t('Sign in', '立即登录')}
        </Link>
      </CardFooter>
    </AuthCard>
  );
}

/** A page that opens beside the form, or its name while there is no such page. */
function LegalPage({ to, children }: { to: string; children: string }) {
  // A new tab leaves the form mounted, and with it the typed details, which live only in its
  // state.
  return (
    <ScreenLink to={to} otherwise={children} target="_blank" className={authLink}>
      {children}
    </ScreenLink>
  );
}

/**
 * The tick lives in the DOM alone. `required` makes the browser hold back the submit event until
 * it is set, which is why `findProblem` has no case for it.
 */
function Agreement() {
  const t = useText();
  return (
    <label className="flex items-start gap-2.5 text-sm text-kv-body">
      <input type="checkbox" required className="mt-0.5" />
      <span>
        {t('I have read and agree to the ', '我已阅读并同意')}
        <LegalPage to="/terms">{t('Terms of Service', '《用户条款》')}</LegalPage>
        {t(' and ', '和')}
        <LegalPage to="/privacy">{t('Privacy Policy', '《隐私政策》')}</LegalPage>
      </span>
    </label>
  );
}

/** Accounts elsewhere that will open this one; none of them does yet. */
function OtherAccounts() {
  const t = useText();
  // Stands outside the form element, so a click on one of these buttons does not submit the
  // registration.
  return (
    <div className="flex flex-col gap-4">
      <p className="flex items-center gap-3 text-[13px] text-kv-muted before:h-px before:flex-1 before:bg-kv-line after:h-px after:flex-1 after:bg-kv-line">
        {t('Or continue with', '或使用快捷登录')}
      </p>
      <div className="grid grid-cols-3 gap-2">
        {['Google', 'GitHub', 'WeChat'].map((name) => (
          <Button key={name} variant="outline" className="px-2">
            {name}
          </Button>
        ))}
      </div>
    </div>
  );
}
