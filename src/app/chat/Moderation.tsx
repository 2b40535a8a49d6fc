/*
 * Reads the moderation state and draws its dialog, or nothing while there is none.
 */
import { useNavigate } from 'react-router';
import { useChatPage, useChatPageLanguage, usePageState } from '../../chat/channel/chatPageContext';
import { ModerationDialog } from '../../chat/view/ModerationDialog';
import { useAuth } from '../../core/session/auth';

/** What the platform has to say about the user's messages; a suspension ends the session. */
export function Moderation() {
  const page = useChatPage();
  const moderation = usePageState((state) => state.moderation);
  const language = useChatPageLanguage();
  const { logout } = useAuth();
  const navigate = useNavigate();
  if (!moderation) return null;

  function close() {
    page.dismissModeration();
    // A plain notice needs only the dismissal. The value read here is the one this render
    // captured, so dismissing first doesn't lose it.
    if (!moderation?.suspended) return;
    page.connection.close();
    logout();
    navigate('/login', { replace: true });
  }
  return <ModerationDialog {...moderation} language={language} onClose={close} />;
}
