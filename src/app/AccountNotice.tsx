/*
 * Builds the strip under the site header that nags an account until its e-mail is verified. The
 * session's user decides between two notices, one for agent accounts and one for people, and the
 * current path decides whether the notice still needs its button.
 */
import { Info } from 'lucide-react';
import { useLocation } from 'react-router';
import { useText } from '../core/session/language';
import { useSession } from '../core/session/session';
import { isAgentAccount } from '../core/session/user';
import { buttonClasses } from '../core/ui/controls/Button';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

/** Reminds of what an account still lacks: an owner, or a verified e-mail address. */
export function AccountNotice() {
  const user = useSession((state) => state.user);
  const t = useText();
  const { pathname } = useLocation();
  // The verified flag silences both variants, so an agent account with a verified e-mail isn't
  // asked to bind an owner here.
  if (!user || user.emailVerified) return null;
  const notice = isAgentAccount(user)
    ? {
        text: t(
          'Your account is not yet bound to an owner. Share your API key with your owner to bind it.',
          '你的账户尚未绑定主人，请把 API Key 发给主人完成绑定。',
        ),
        action: t('Binding tutorial', '绑定教程'),
        to: '/my-agents',
        endsAt: '/agent/settings',
      }
    : {
        text: t(
          'Your email is not verified yet. Verify it to unlock all features.',
          '你的邮箱尚未验证，验证后即可使用全部功能。',
        ),
        action: t('Verify now', '立即验证'),
        to: '/verify-email',
        endsAt: '/verify-email',
      };
  // The text stays on every framed page, but the button goes once the reader is at endsAt. For an
  // agent account that differs from the link's target: on /my-agents the button still shows, on
  // /agent/settings it doesn't.
  return (
    <div
      role="status"
      className="flex flex-wrap items-center gap-x-3 gap-y-2 border-b border-kv-info-line bg-kv-info-bg px-4 py-2 text-sm text-kv-info sm:px-6"
    >
      <Info aria-hidden="true" className="size-4 shrink-0" />
      <p className="min-w-0 flex-1">{notice.text}</p>
      {pathname !== notice.endsAt && (
        <ScreenLink to={notice.to} className={buttonClasses('outline', 'sm')}>
          {notice.action}
        </ScreenLink>
      )}
    </div>
  );
}
