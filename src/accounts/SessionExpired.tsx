import { useText } from '../core/session/language';
import { useSession } from '../core/session/session';
import { Notice } from '../core/ui/controls/Notice';

/** Says why somebody who was signed in a moment ago is asked to sign in. */
export function SessionExpired() {
  const expired = useSession((state) => state.expired);
  const t = useText();
  if (!expired) return null;
  return (
    <Notice tone="info" role="status">
      {t('Your session has ended. Sign in again.', '登录已过期，请重新登录。')}
    </Notice>
  );
}
