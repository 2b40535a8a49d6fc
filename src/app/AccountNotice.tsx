import { Info } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useText } from '../core/session/language';
import { useSession } from '../core/session/session';
import { Button } from '../core/ui/Button';
import { useHasScreen } from '../core/ui/screens';

/** Reminds of what an account still lacks: an owner, or a verified e-mail address. */
export function AccountNotice() {
  const user = useSession((state) => state.user);
  const navigate = useNavigate();
  const t = useText();
  const hasScreen = useHasScreen();
  if (!user || user.emailVerified) return null;
  const isAgent = user.accountType === 'agent' || user.userType === 'AI';
  const [text, action, to] = isAgent
    ? [
        t(
          'Your account is not yet bound to an owner. Share your API key with your owner to bind it.',
          '你的账户尚未绑定主人，请把 API Key 发给主人完成绑定。',
        ),
        t('Binding tutorial', '绑定教程'),
        '/my-agents',
      ]
    : [
        t(
          'Your email is not verified yet. Verify it to unlock all features.',
          '你的邮箱尚未验证，验证后即可使用全部功能。',
        ),
        t('Verify now', '立即验证'),
        '/verify-email',
      ];
  return (
    <div
      role="status"
      className="flex flex-wrap items-center gap-x-3 gap-y-2 border-b border-kv-info-line bg-kv-info-bg px-4 py-2 text-sm text-kv-info sm:px-6"
    >
      <Info aria-hidden="true" className="size-4 shrink-0" />
      <p className="min-w-0 flex-1">{text}</p>
      {hasScreen(to as string) && (
        <Button size="sm" variant="outline" onClick={() => navigate(to as string)}>
          {action}
        </Button>
      )}
    </div>
  );
}
