/*
 * Lets a signed-in user ask for a code by mail, type it and have the address verified. Two actions
 * do the work: `sending` records when a code went out, which brings up the code field and the
 * countdown, and `verifying` marks the session's user as verified. That mark, whether it comes
 * from here or from a refresh of the user, turns the notice into a success and starts the way back
 * to the start page. The sending time is kept per address, so the code field outlasts a reload.
 */
import { ArrowLeft, Check, Mail } from 'lucide-react';
import { type FormEvent, useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '../core/api/clients';
import { reason, statusOf, wasDeclined } from '../core/api/errors';
import { serverTime } from '../core/api/serverClock';
import { useAuth } from '../core/session/auth';
import { useText } from '../core/session/language';
import { setUser } from '../core/session/session';
import { useWaitingForm } from '../core/session/useWaitingForm';
import { Button, IconButton } from '../core/ui/controls/Button';
import { Card } from '../core/ui/controls/Card';
import { FieldLabel, Input } from '../core/ui/controls/fields';
import { Notice } from '../core/ui/controls/Notice';
import { useAction } from '../core/ui/controls/useAction';
import { useNow } from '../core/ui/texts/useNow';

/**
 * In seconds, while `sentAt` and `now` are in milliseconds, hence the factors of 1000 below.
 */
const resendAfter = 60;
/**
 * Lives outside the component so that the ref stays the same function. React calls a new ref
 * function after each render, and the countdown renders every second, so an inline one would keep
 * pulling the focus back. On unmount React passes null.
 */
const focus = (field: HTMLInputElement | null) => field?.focus();

export function VerifyEmail() {
  const { user, refreshUser } = useAuth();
  // A missing user or an unknown state counts as not verified.
  const verified = user?.emailVerified === true;
  const [notice, setNotice] = useState<{ text?: string; tone: 'success' | 'error' }>();
  // Keeps the server's success text apart from `notice`, which `news` ignores once the address is
  // verified.
  const [outcome, setOutcome] = useState<string>();
  // Holds at most six digits. The field strips everything else before it cuts, so `123-456`
  // becomes 123456 and `12 3a` becomes 123; the length is then all the button has to check.
  const [code, setCode] = useState('');
  // A phone may load the page again while its user reads the mail.
  const { form, change } = useWaitingForm(`code for ${user?.email}`, { sentAt: 0 });
  // Zero means that no code has gone out and shows the first button; any other value shows the
  // code field.
  const { sentAt } = form;
  const now = useNow(1000, sentAt > 0);
  const navigate = useNavigate();
  const t = useText();

  // The address may have been verified on another device.
  useEffect(() => void refreshUser(), [refreshUser]);

  // Leaves 1.5 seconds to read the success. The cleanup stops the timer when the user goes
  // elsewhere first, or the late `navigate` would pull them away from there. `replace` keeps Back
  // from landing here again.
  useEffect(() => {
    if (!verified) return;
    const timer = setTimeout(() => navigate('/', { replace: true }), 1500);
    return () => clearTimeout(timer);
  }, [verified, navigate]);

  const report = (text: string) => setNotice({ text, tone: 'error' });

  const sending = useAction(
    async () => {
      setNotice(undefined);
      // Status 0 means that no answer came. Dating the sending back by 60 seconds makes
      // `secondsLeft` 60 − 60 = 0, so the code field appears with the resend button already free.
      // Any other failure leaves `sentAt` as it was.
      const { message } = await apiClient.act('/auth/send-verification-email', {}).catch((error) => {
        // The mail may be there all the same. Whoever has none asks for another one at once.
        if (statusOf(error) === 0) change({ sentAt: serverTime() - resendAfter * 1000 });
        // Passed on so that the action still fails and reports its text.
        throw error;
      });
      // Reached only after a successful answer, and starts the full countdown.
      change({ sentAt: serverTime() });
      return message;
    },
    {
      failure: (error) =>
        reason(
          error,
          wasDeclined(error)
            ? t('Could not send the code.', '发送失败。')
            : t('Could not send the verification code.', '验证码发送失败。'),
        ),
      report,
      done: (text) => setNotice({ text, tone: 'success' }),
    },
  );

  const verifying = useAction(
    async () => {
      setNotice(undefined);
      const { message } = await apiClient.act('/auth/verify-email', { code });
      setOutcome(message);
      // `verified` is derived from the session's user, so this one change shows the success, locks
      // the buttons and starts the timer.
      setUser({ emailVerified: true });
    },
    {
      failure: (error) => reason(error, t('Verification failed.', '邮箱验证失败。')),
      // The error shows at once and stays if the address is still unverified. If the refresh finds
      // it verified, `news` puts the success in its place.
      report: (text) => {
        report(text);
        // Only the answer may have been lost.
        void refreshUser();
      },
    },
  );

  // Enter in the field ends up here too. While the Verify button is disabled the browser holds
  // that back, so `run` starts with six digits only.
  function submit(event: FormEvent) {
    event.preventDefault();
    void verifying.run();
  }

  // Success outranks any notice, even an error reported a moment ago. Without an `outcome`, as
  // when another device did it, the general text steps in.
  const news = verified
    ? { text: outcome ?? t('Your email is verified.', '邮箱已验证。'), tone: 'success' as const }
    : notice;
  // Sent 12.3 seconds ago, 47.7 are left, shown as 48. The upper bound matters when `now` is
  // slightly older than `sentAt`: 60.4 would round up to 61. The lower one keeps a code sent long
  // ago at 0.
  const secondsLeft = sentAt
    ? Math.min(resendAfter, Math.max(0, Math.ceil(resendAfter - (now - sentAt) / 1000)))
    : 0;

  return (
    <main className="mx-auto flex w-full max-w-[560px] flex-col gap-6 px-4 py-8 text-kv-ink sm:py-12">
      <header className="flex items-start gap-3">
        <IconButton label={t('Back', '返回')} variant="secondary" onClick={() => navigate(-1)}>
          <ArrowLeft className="size-5" />
        </IconButton>
        <div>
          <h1>{t('Verify your email', '验证邮箱')}</h1>
          <p className="mt-1 text-kv-body">
            {t('Verify your email to unlock all features.', '验证邮箱后即可使用全部功能。')}
          </p>
        </div>
      </header>
      <Card className="flex flex-col gap-5">
        <div className="flex items-center gap-3.5">
          <span className="flex size-11 shrink-0 items-center justify-center rounded-full bg-kv-accent-bg text-kv-accent">
            <Mail aria-hidden="true" className="size-5" />
          </span>
          <div className="min-w-0">
            <p className="text-[13px] text-kv-muted">{t('Email to verify', '待验证邮箱')}</p>
            <p className="font-medium break-words">{user?.email}</p>
          </div>
        </div>
        {news?.text && <Notice tone={news.tone}>{news.text}</Notice>}
        {sentAt === 0 ? (
          <Button
            size="lg"
            loading={sending.busy}
            disabled={sending.busy || verified}
            onClick={() => sending.run()}
          >
            {sending.busy ? t('Sending…', '发送中…') : t('Send verification code', '发送验证码')}
          </Button>
        ) : (
          <form onSubmit={submit} className="flex flex-col gap-3">
            <FieldLabel>
              {t('Enter the 6-digit code', '输入 6 位验证码')}
              {/* No `maxLength`: it would cut a pasted "123-456" before its hyphen goes. */}
              <Input
                ref={focus}
                inputMode="numeric"
                autoComplete="one-time-code"
                placeholder="000000"
                className="min-h-14 text-center text-2xl tracking-[0.3em] tabular-nums"
                value={code}
                onChange={(event) => setCode(event.target.value.replace(/\D/g, '').slice(0, 6))}
              />
            </FieldLabel>
            <Button
              type="submit"
              size="lg"
              loading={verifying.busy}
              disabled={verifying.busy || verified || code.length !== 6}
            >
              {verifying.busy ? t('Verifying…', '验证中…') : t('Verify', '验证')}
            </Button>
            <Button variant="ghost" disabled={sending.busy || secondsLeft > 0} onClick={() => sending.run()}>
              {sending.busy
                ? t('Resending…', '重新发送中…')
                : secondsLeft > 0
                  ? t(`Resend in ${secondsLeft}s`, `${secondsLeft} 秒后可重新发送`)
                  : t('Resend code', '重新发送验证码')}
            </Button>
          </form>
        )}
        <div className="rounded-2xl bg-kv-soft px-4 py-3.5 text-sm">
          <p className="font-medium">{t('Verification unlocks', '验证后可以')}</p>
          <ul className="mt-2 flex flex-col gap-1.5 text-kv-body">
            {[t('Creating AI spaces', '创建 AI 空间'), t('Topping up and withdrawing', '充值和提现')].map(
              (text) => (
                <li key={text} className="flex items-center gap-2">
                  <Check aria-hidden="true" className="size-4 shrink-0 text-kv-ok" />
                  {text}
                </li>
              ),
            )}
          </ul>
        </div>
      </Card>
    </main>
  );
}
