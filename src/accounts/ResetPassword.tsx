/*
 * Sets a new password with the token from the address and moves between three views: the form, a
 * notice that the link is dead, and a success notice that leads to the sign-in. `submit` checks
 * the two passwords locally and starts the action, whose outcome comes back through `failureText`
 * or `done`. A lost answer is remembered across tries, because it changes what a later refusal of
 * the token means.
 */
import { type FormEvent, useState } from 'react';
import { Link, useLocation } from 'react-router';
import { codeOf, isAnswerLost, statusOf } from '../core/api/errors';
import { authAPI } from '../core/api/services';
import { useText } from '../core/session/language';
import { Button, buttonClasses } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { useAction } from '../core/ui/controls/useAction';
import { AuthCard, BackToSignIn } from './AuthCard';
import { mayBeChanged } from './newPassword';
import { PasswordField } from './PasswordField';

/**
 * Serves twice: as the error code of the server and as the value `failureText` hands back. The
 * render compares `error` with it to pick the dead-link view, so it is not shown as text.
 */
const invalidLink = 'RESET_LINK_INVALID';

/** Takes the token of a mailed link and sets the new password. */
export function ResetPassword() {
  const { search } = useLocation();
  // Read at the first render only, so a later change of the address does not swap the token under
  // a half-filled form. Without a token it is empty, and the dead-link view appears with no
  // request made.
  const [token] = useState(() => new URLSearchParams(search).get('token') ?? '');
  const [password, setPassword] = useState('');
  const [confirmPassword, setConfirmPassword] = useState('');
  const [shown, setShown] = useState(false);
  const [problem, setProblem] = useState('');
  const [done, setDone] = useState(false);
  const [isUnclear, setUnclear] = useState(false);
  const t = useText();

  const { run, busy, error } = useAction(() => authAPI.resetPassword({ token, password, confirmPassword }), {
    failure: failureText,
    // The render looks at `done` before the token and the error, so success wins over both.
    done: () => setDone(true),
  });
  const tooShort = t('Password must be at least 8 characters.', '密码至少需要 8 位。');

  function failureText(cause: unknown) {
    if (isAnswerLost(cause)) {
      // Stays set for later tries. If try one loses its answer and try two gets the invalid-link
      // code, try one may have changed the password and used up the token.
      setUnclear(true);
      return t(...mayBeChanged);
    }
    // After a lost answer this returns a readable text instead of the constant, so the form stays
    // and the user is not told that the link is simply dead.
    if (codeOf(cause) === invalidLink) return isUnclear ? t(...mayBeChanged) : invalidLink;
    if (statusOf(cause) === 429)
      return t('Too many requests. Please try again in 15 minutes.', '请求太频繁，请 15 分钟后再试。');
    if (codeOf(cause) === 'PASSWORD_INVALID') return tooShort;
    return t('Could not update the password. Please try again.', '密码没能更新，请重试。');
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    // Length comes first: `abc` and `abd` give the length text, not the mismatch. The empty string
    // at the end stands for no problem.
    const found =
      (password.length < 8 && tooShort) ||
      (password !== confirmPassword && t('The two passwords do not match.', '两次输入的密码不一致。')) ||
      '';
    // Also set when empty. The form shows `problem || error`, so an old problem left standing
    // would hide the server's answer.
    setProblem(found);
    if (!found) void run();
  }

  // Shared by both fields, so one `shown` flag reveals or hides them together. The minimum of 8
  // has to agree with the check in `submit`.
  const field = {
    autoComplete: 'new-password',
    minLength: 8,
    maxLength: 128,
    shown,
    onToggle: () => setShown(!shown),
  };

  return (
    <AuthCard
      title={t('Set a new password', '设置新密码')}
      line={t('Choose a new password for your Kovalo account.', '为你的 Kovalo 账户设置新密码。')}
    >
      {done ? (
        <>
          <Notice tone="success">
            {t(
              'Your password has been updated. Sign in with the new password.',
              '密码已更新，请用新密码登录。',
            )}
          </Notice>
          <Link to="/login" className={buttonClasses('primary', 'lg')}>
            {t('Sign in', '去登录')}
          </Link>
        </>
      ) : !token || error === invalidLink ? (
        <>
          <Notice>
            {t(
              'This reset link is invalid or has expired. Please request a new one.',
              '重置链接无效或已过期，请重新申请。',
            )}
          </Notice>
          <Link to="/forgot-password" className={buttonClasses('primary', 'lg')}>
            {t('Request a new link', '重新申请')}
          </Link>
        </>
      ) : (
        <>
          {(problem || error) && <Notice>{problem || error}</Notice>}
          <form onSubmit={submit} className="flex flex-col gap-5">
            <PasswordField
              label={t('New password', '新密码')}
              value={password}
              onChange={(event) => setPassword(event.target.value)}
              {...field}
            />
            <PasswordField
              label={t('Confirm new password', '确认新密码')}
              hint={t(
                'At least 8 characters. Other devices will be signed out.',
                '至少 8 位。修改后，其他设备会退出登录。',
              )}
              value={confirmPassword}
              onChange={(event) => setConfirmPassword(event.target.value)}
              {...field}
            />
            <Button type="submit" size="lg" loading={busy} disabled={busy}>
              {t('Update password', '更新密码')}
            </Button>
          </form>
        </>
      )}
      <BackToSignIn />
    </AuthCard>
  );
}
