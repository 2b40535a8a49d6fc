/*
 * Puts the panel of logged-in devices into a card and hands it logout, through which the panel can
 * end the session in this browser.
 */
import { useAuth } from '../../core/session/auth';
import { useUiLanguage } from '../../core/session/language';
import { Card } from '../../core/ui/controls/Card';
import { LoggedInDevicesPanel } from '../LoggedInDevicesPanel';

export function Devices() {
  const { logout } = useAuth();
  return (
    <Card className="max-w-3xl">
      <LoggedInDevicesPanel language={useUiLanguage()} embedded onSignedOutCurrent={logout} />
    </Card>
  );
}
