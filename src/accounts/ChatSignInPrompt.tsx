import { Navigate, useLocation } from 'react-router';
import { platformOrigin } from '../config';
import { useAuth } from '../core/session/auth';
import { chatAddress, teamIdIn } from '../core/session/chatAddress';
import { useText } from '../core/session/language';
import { storedLanguage } from '../core/session/texts';
import { buttonClasses } from '../core/ui/controls/Button';
import { Wordmark } from '../core/ui/controls/pictures';
import { SessionExpired } from './SessionExpired';

/** Where the platform's sign-in page leads back to: the chat space that was open. */
function signInAddress(search: string) {
  const teamId = teamIdIn(search);
  const target = teamId ? chatAddress(teamId) : '/agent-teams';
  return `${platformOrigin}/login?${new URLSearchParams({ return: target })}`;
}

/** The chat origin has no sign-in of its own: it sends people to the platform's. */
export function ChatSignInPrompt() {
  const t = useText(storedLanguage());
  const { search } = useLocation();
  const { isAuthenticated } = useAuth();
  // The user has signed in on the platform meanwhile.
  if (isAuthenticated) return <Navigate to={{ pathname: '/', search }} replace />;
  return (
    <main className="flex h-full flex-col items-center justify-center gap-3 bg-white px-6 text-center text-kv-ink">
      <Wordmark />
      <h1 className="mt-5">{t('Sign in to Kovalo', '登录你的 Kovalo')}</h1>
      <p className="text-kv-body">
        {t('Sign in on the platform, then come back to your chat space.', '请在管理平台登录后返回聊天空间。')}
      </p>
      <SessionExpired />
      <a href={signInAddress(search)} className={`${buttonClasses('primary', 'lg')} mt-4`}>
        {t('Go to sign in', '前往登录')}
      </a>
    </main>
  );
}
