/*
 * Shows the page on which a signed-in user confirms a sign-in for the app. The app's request
 * arrives in the query string and is read anew at each render. Pressing the button passes it to
 * authorizeApp, and the browser then leaves for the address that comes back. A failure stays on
 * the page as a notice, and the button can be pressed again.
 */
import { ArrowRight, ShieldCheck } from 'lucide-react';
import { useLocation } from 'react-router';
import { reason, wasDeclined } from '../core/api/errors';
import { useText } from '../core/session/language';
import { useSession } from '../core/session/session';
import { Button } from '../core/ui/controls/Button';
import { Notice } from '../core/ui/controls/Notice';
import { useAction } from '../core/ui/controls/useAction';
import { AuthCard } from './AuthCard';
import { authorizeApp } from './appSignIn';

/** Lets the browser's signed-in user open a session in the app that asked for it. */
export function AppAuthAuthorize() {
  const email = useSession((state) => state.user?.email);
  const { search } = useLocation();
  const t = useText();
  const query = new URLSearchParams(search);
  // Absent parameters become empty strings, except the challenge method, which defaults to S256.
  const request = {
    redirect_uri: query.get('redirect_uri') ?? '',
    code_challenge: query.get('code_challenge') ?? '',
    code_challenge_method: query.get('code_challenge_method') ?? 'S256',
    state: query.get('state') ?? '',
  };

  // Only the return address and the challenge are required; without either, a warning appears and
  // the button stays disabled. A missing state doesn't block the request.
  const isComplete = !!request.redirect_uri && !!request.code_challenge;

  // The address is awaited before assign runs, so a failed authorization never navigates. The
  // fallback text suggests another try only when the request wasn't declined.
  const { run, busy, error } = useAction(async () => window.location.assign(await authorizeApp(request)), {
    failure: (cause) =>
      reason(
        cause,
        wasDeclined(cause)
          ? t('Authorization failed.', '授权失败。')
          : t('Authorization failed. Please try again.', '授权失败，请重试。'),
      ),
  });

  return (
    <AuthCard
      title={t('Sign in to Kovalo App', '授权登录 Kovalo 客户端')}
      line={
        email
          ? t(`Continue as ${email}`, `使用账号 ${email} 继续`)
          : t('Confirm sign-in to return to your Kovalo App.', '确认授权后将自动返回 Kovalo 客户端。')
      }
    >
      {error && <Notice>{error}</Notice>}
      {!isComplete && (
        <Notice tone="warning">
          {t(
            'This link is incomplete. Please start again from your Kovalo App.',
            '链接不完整，请从 Kovalo 客户端重新开始登录。',
          )}
        </Notice>
      )}
      <p className="flex items-start gap-3 rounded-2xl border border-kv-line bg-kv-soft px-4 py-3.5 text-sm text-kv-body">
        <ShieldCheck aria-hidden="true" className="mt-px size-5 shrink-0 text-kv-ok" />
        {t(
          'Secured with PKCE one-time authorization code. No password or long-lived token is shared in URLs.',
          '采用 PKCE 一次性授权码机制，链接中不会暴露密码或长期凭证。',
        )}
      </p>
      <Button size="lg" loading={busy} disabled={busy || !isComplete} onClick={() => run()}>
        {busy ? t('Authorizing…', '正在授权…') : t('Authorize & Return to App', '确认并返回 App')}
        {!busy && <ArrowRight aria-hidden="true" className="size-[18px]" />}
      </Button>
    </AuthCard>
  );
}
