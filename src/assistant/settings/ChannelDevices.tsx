/*
 * Wraps the shared device panel for use inside the settings, in the channel's language.
 */
import { useNavigate } from 'react-router';
import { LoggedInDevicesPanel } from '../../accounts/LoggedInDevicesPanel';
import { useOpenChat } from '../../chat/view/openChat';
import { useAuth } from '../../core/session/auth';

/** The devices that are signed in to the owner's account. */
export function ChannelDevices() {
  const { language } = useOpenChat().channel;
  const { logout } = useAuth();
  const navigate = useNavigate();
  return (
    <LoggedInDevicesPanel
      embedded
      language={language}
      onSignedOutCurrent={() => {
        // The session ends before the move to the login page, and `replace` keeps Back from
        // returning to these settings.
        logout();
        navigate('/login', { replace: true });
      }}
    />
  );
}
