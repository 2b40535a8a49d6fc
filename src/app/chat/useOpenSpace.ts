import { useEffect } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { useChatPage, usePageState } from '../../chat/channel/chatPageContext';
import { isDeleted, spaceToOpen } from '../../chat/model/spaces';
import { isOnChatOrigin } from '../../config';
import { Toaster } from '../../core/ui/dialogs/toasts';

/** Opens the space that the address names, else the first one. Gives the space that is open. */
export function useOpenSpace() {
  const page = useChatPage();
  const spaces = usePageState((state) => state.spaces);
  const conversation = usePageState((state) => state.conversation);
  const [parameters] = useSearchParams();
  const navigate = useNavigate();
  const teamId = parameters.get('teamId');

  useEffect(() => {
    const wanted = teamId && String(Number.parseInt(teamId, 10));
    const space = spaceToOpen(spaces, wanted, page.store.getState().conversation?.spaceId);
    if (space && isDeleted(space)) {
      Toaster.error('This channel has been deleted. Redirecting to your teams list.');
      navigate('/agent-teams', { replace: true });
    } else if (space) {
      page.openSpace(space.id);
      // A sign-in leads back to the chat origin with what its address names.
      if (!wanted && isOnChatOrigin) navigate({ search: `?teamId=${space.id}` }, { replace: true });
    }
  }, [page, spaces, teamId, navigate]);

  return { space: spaces.find(({ id }) => id === conversation?.spaceId), conversation };
}
