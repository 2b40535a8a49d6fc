/*
 * Finishes a sign-in from the code and state in the address. They are checked against what
 * keptSignIn returns, the code is exchanged, and the result goes to completeExternalLogin before
 * the team chat opens. The loading screen stands until an error is set; an error replaces it with
 * a message and a way back to the sign-in page.
 */
import { CircleAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Link, useLocation, useNavigate } from 'react-router';
import { reason, wasDeclined } from '../core/api/errors';
import { useAuth } from '../core/session/auth';
import { useText } from '../core/session/language';
import { buttonClasses } from '../core/ui/controls/Button';
import { Card } from '../core/ui/controls/Card';
import { LoadingScreen } from '../core/ui/loading/LoadingScreen';
import { exchangeCode, keptSignIn } from './appSignIn';

/** Where the browser comes back to with a one-time code: completes the sign-in that this tab started. */
export function AppAuthCallback() {
  const { completeExternalLogin } = useAuth();
  const { search } = useLocation();
  const [error, setError] = useState('');
  // The last code taken up, in a ref so that it outlasts renders without causing one.
  const handled = useRef('');
  const navigate = useNavigate();
  const t = useText();

  // An effect event sees the current t and navigate without making them dependencies, so a change
  // of language doesn't start the exchange again.
  const complete = useEffectEvent(async (query: URLSearchParams) => {
    const code = query.get('code') ?? '';
    // A one-time code must not be exchanged twice, for instance when Strict Mode repeats the
    // effect. It is noted before the first await, so a second run stops here. An empty code passes
    // on to the error below.
    if (code && code === handled.current) return;
    handled.current = code;
    setError('');
    const kept = keptSignIn();
    if (!code || !kept.verifier)
      return setError(t('Sign-in session expired. Please try again.', '登录会话已过期，请返回重试。'));
    // A missing kept state fails too, so two absent values can't count as a match.
    if (!kept.state || query.get('state') !== kept.state)
      return setError(t('State mismatch. Please sign in again.', '安全校验失败，请重新登录。'));
    try {
      completeExternalLogin(await exchangeCode(code, kept));
      // Replaces the history entry, so going back doesn't return to the used code.
      navigate('/team-chat', { replace: true });
    } catch (cause) {
      setError(
        reason(
          cause,
          wasDeclined(cause)
            ? t('Sign-in exchange failed.', '登录交换失败。')
            : t('Sign-in failed. Please try again.', '登录失败，请重试。'),
        ),
      );
    }
  });

  useEffect(() => {
    void complete(new URLSearchParams(search));
  }, [search]);

  if (!error) return <LoadingScreen message={t('Completing sign-in…', '正在完成安全登录…')} />;
  return (
    <main className="flex flex-1 items-center justify-center bg-kv-soft px-4 py-10 text-kv-ink">
      <Card className="flex w-full max-w-[420px] flex-col items-center gap-5 text-center">
        <CircleAlert aria-hidden="true" className="size-10 text-kv-err" />
        <div role="alert">
          <h1 className="text-[15px] font-normal">{error}</h1>
        </div>
        <Link to="/login?return=%2Fteam-chat" replace className={`${buttonClasses('primary', 'lg')} w-full`}>
          {t('Back to sign in', '返回登录')}
        </Link>
      </Card>
    </main>
  );
}
