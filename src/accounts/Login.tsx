/*
 * Signs a user in with email and password and leads on to the address that the query names. submit
 * hands both to login and shows the message of a refusal, but does not navigate: once
 * isAuthenticated is true, the next render is a Navigate to target. The same line sends on
 * somebody who arrives signed in already. In the native app a second button starts the sign-in
 * through the browser.
 */
import { ArrowRight } from 'lucide-react';
import { type FormEvent, Fragment, useState } from 'react';
import { Link, Navigate, useLocation } from 'react-router';
import { isNativeApp } from '../config';
import { useAuth } from '../core/session/auth';
import { useText } from '../core/session/language';
import { returnPath } from '../core/session/returnPath';
import { Button } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { AuthCard, authLink, CardFooter } from './AuthCard';
import { startBrowserSignIn } from './browserSignIn';
import { EmailField } from './EmailField';
import { PasswordField } from './PasswordField';
import { SessionExpired } from './SessionExpired';

export function Login() {
  const { isAuthenticated, login } = useAuth();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  // PasswordField keeps no state for this; it reports the click on its button, and the flip
  // happens here.
  const [shown, setShown] = useState(false);
  const [submitting, setSubmitting] = useState(false);
  const [error, setError] = useState('');
  const t = useText();
  const { search } = useLocation();
  const target = returnPath(search, isNativeApp ? '/team-chat' : '/dashboard');

  async function submit(event: FormEvent) {
    event.preventDefault();
    setSubmitting(true);
    setError('');
    try {
      // A refusal comes back as a result with success false and shows the server's own words. Only
      // an error that is thrown gets the text about the network connection.
      const { success, message } = await login({ email, password });
      if (!success) setError(message ?? '');
    } catch {
      setError(t('Login failed. Please check your network connection.', '登录失败，请检查网络连接。'));
    } finally {
      // Runs after a refusal and after a thrown error too, so the button works again. Email and
      // password are left as typed for the next try.
      setSubmitting(false);
    }
  }

  // Only a failure to start is shown, in the same notice as a failed sign-in. On success nothing
  // changes on this screen.
  async function signInByBrowser() {
    try {
      await startBrowserSignIn();
    } catch {
      setError(t('Unable to start browser sign-in.', '无法启动浏览器安全登录。'));
    }
  }

  // Has to stay below the hooks: React needs the same hooks in every render, and an earlier return
  // would skip some. replace overwrites the history entry of the sign-in, so Back does not lead
  // here again.
  if (isAuthenticated) return <Navigate to={target} replace />;
  // The link to /register takes the whole query along, so the return address is still in the
  // address there.
  return (
    <AuthCard
      title={t('Welcome back', '欢迎回来')}
      line={t('Continue your conversations with your Personal AI.', '继续和你的个人 AI 对话。')}
      footer={Object.entries({ '/terms': t('Terms', '条款'), '/privacy': t('Privacy', '隐私') }).map(
        ([to, label]) => (
          <ScreenLink
            key={to}
            to={to}
            className="not-first:before:mr-2 not-first:before:content-['·'] hover:text-kv-ink"
          >
            {label}
          </ScreenLink>
        ),
      )}
    >
      {error ? (
        <Notice>
          <WithAppealLink text={error} />
        </Notice>
      ) : (
        <SessionExpired />
      )}
      <form onSubmit={submit} className="flex flex-col gap-5">
        <EmailField value={email} onChange={setEmail} />
        <PasswordField
          label={t('Password', '密码')}
          aside={
            <Link to="/forgot-password" className={authLink}>
              {t('Forgot password?', '忘记密码？')}
            </Link>
          }
          autoComplete="current-password"
          placeholder="••••••••"
          value={password}
          onChange={(event) => setPassword(event.target.value)}
          shown={shown}
          onToggle={() => setShown(!shown)}
        />
        <label className="flex items-center gap-2.5 text-sm text-kv-body">
          <input type="checkbox" />
          {t('Remember me', '记住我')}
        </label>
        <Button type="submit" size="lg" loading={submitting} disabled={submitting}>
          {submitting ? t('Signing in…', '正在登录…') : t('Sign in', '登录')}
          {!submitting && <ArrowRight aria-hidden="true" className="size-[18px]" />}
        </Button>
        {isNativeApp && (
          <Button variant="secondary" size="lg" onClick={signInByBrowser}>
            {t('Sign in via Browser (PKCE)', '通过浏览器安全登录 (PKCE)')}
          </Button>
        )}
      </form>
      <CardFooter>
        {t('No account yet?', '还没有账户？')}{' '}
        <Link to={{ pathname: '/register', search }} className={authLink}>
          {t('Create one', '立即注册')}
        </Link>
      </CardFooter>
    </AuthCard>
  );
}

/**
 * Has to match the server's wording exactly, since the message is split at it. That is why it is
 * not translated; a message without these words just gets no link.
 */
const appeal = 'Click to appeal';

/** The server's text as it stands, with its call to appeal as a link. */
function WithAppealLink({ text }: { text: string }) {
  // Splitting gives one part more than there are matches, so a link goes before each part except
  // the first. "Suspended. Click to appeal" becomes "Suspended. " and "", which draws the text,
  // the link and then nothing. React escapes the parts, so tags in a message show as plain text.
  return text.split(appeal).map((part, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text have no other name
    <Fragment key={index}>
      {index > 0 && (
        <a href="/contact" target="_blank" rel="noopener" className="underline">
          {appeal}
        </a>
      )}
      {part}
    </Fragment>
  ));
}
