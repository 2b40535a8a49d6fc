/*
 * Lets somebody ask for a reset mail by giving an email address. submit starts the action that
 * useAction wraps around the request. A failure goes through failureText and shows as a notice
 * above the form, while a success sets sent, which swaps the form for the confirmation.
 */
import { type FormEvent, useState } from 'react';
import { codeOf, statusOf } from '../core/api/errors';
import { authAPI } from '../core/api/services';
import { useText, useUiLanguage } from '../core/session/language';
import { Button } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { useAction } from '../core/ui/controls/useAction';
import { AuthCard, BackToSignIn } from './AuthCard';
import { EmailField } from './EmailField';

/** Asks for the mail whose link leads to `ResetPassword`. */
export function ForgotPassword() {
  const [email, setEmail] = useState('');
  // Nothing sets this back to false, so asking again needs the screen to be mounted anew.
  const [sent, setSent] = useState(false);
  const language = useUiLanguage();
  const t = useText();

  // The address is trimmed only for the request; the field keeps what was typed.
  const { run, busy, error } = useAction(() => authAPI.forgotPassword(email.trim(), language), {
    failure: failureText,
    done: () => setSent(true),
  });

  // The error code or the HTTP status can tell of too many requests, so a 429 without a code gets
  // the same text. A lost connection ends at the last line. Being a function declaration, this is
  // hoisted and can be named in the call above.
  function failureText(cause: unknown) {
    if (codeOf(cause) === 'EMAIL_INVALID')
      return t('Please enter a valid email address.', '请输入有效的邮箱地址。');
    if (codeOf(cause) === 'TOO_MANY_REQUESTS' || statusOf(cause) === 429)
      return t('Too many requests. Please try again in 15 minutes.', '请求太频繁，请 15 分钟后再试。');
    return t('Could not send the email. Please try again.', '邮件没能发送，请重试。');
  }

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    void run();
  }

  return (
    <AuthCard
      title={t('Reset your password', '找回密码')}
      line={t(
        'Enter your account email and we will send you a reset link.',
        '输入注册邮箱，我们会给你发一封重置密码的邮件。',
      )}
    >
      {sent ? (
        <Notice tone="success">
          {t(
            'If this email is registered, a reset link is on its way. It works for 30 minutes. Check your spam folder if it doesn’t arrive.',
            '如果这个邮箱已注册，重置链接已经发出，30 分钟内有效。没收到的话，请看看垃圾邮件。',
          )}
        </Notice>
      ) : (
        <>
          {error && <Notice>{error}</Notice>}
          <form onSubmit={submit} className="flex flex-col gap-5">
            <EmailField value={email} onChange={setEmail} />
            <Button type="submit" size="lg" loading={busy} disabled={busy}>
              {t('Send reset link', '发送重置邮件')}
            </Button>
          </form>
        </>
      )}
      <BackToSignIn />
    </AuthCard>
  );
}
