/*
 * Supplies the site rows with their actions and the viewer with its content. Signing in only opens
 * the viewer on a site, so nothing here learns how it went; closing the viewer counts a visit, and
 * each new count starts a few reloads of the record. Signing out is a separate change that asks a
 * question first.
 */
import { useEffect, useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { textIn } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { useOwnerView } from '../browser/useOwnerView';
import { capabilityFailure } from '../failures';
import { type PanelPartProps, useCapabilityChange } from '../panelParts';
import { withSites } from '../records';
import { reloadCapabilities } from '../useCapabilities';
import type { ConnectionActions } from './ConnectionRow';
import type { Connection } from './catalog';

/** Signs the browser of the AI computer in to web sites, while its owner looks at it, and out of them. */
export function useSites({ teamId, language, report }: Omit<PanelPartProps, 'snapshot'>) {
  const t = textIn(language);
  const { view, open, close } = useOwnerView(String(teamId));

  const signIn = useAction(
    ({ id }: Connection) => {
      report('');
      return open(id);
    },
    {
      failure: (error) =>
        capabilityFailure(
          error,
          t,
          t(
            'Your AI computer is temporarily unreachable. Please try again later.',
            'AI 电脑暂时连不上，请稍后再试。',
          ),
        ),
      report,
    },
  );

  const change = useCapabilityChange({ teamId, language, report });
  function signOut(item: Connection) {
    const { id, label } = item;
    const [english, chinese] = label;
    return change.run({
      row: id,
      question: t(
        `Clear ${english} sign-in cookies from your AI browser?`,
        `清除 AI 浏览器中的「${chinese}」登录状态？`,
      ),
      // The id serves both as the row that is marked busy and as the site's name in the server's
      // path.
      send: () => apiClient.act(path`/personal-ai/${teamId}/browser-accounts/${id}/logout`, {}),
      read: withSites,
      failure: t('Could not clear sign-in state. Please retry.', '没能清除登录状态，请重试。'),
    });
  }

  // Whether the owner has signed in may show only after some seconds.
  const [visits, setVisits] = useState(0);
  useEffect(() => {
    // Zero means that the viewer has not been closed yet, so mounting causes no reload.
    if (visits === 0) return;
    // The delays all run from the closing: looks come at once, after 2 s and after 5 s. Another
    // closing in between cancels those still due and starts a new series.
    const looks = [0, 2000, 5000].map((delay) => setTimeout(() => void reloadCapabilities(teamId), delay));
    return () => looks.forEach(clearTimeout);
  }, [teamId, visits]);

  // A sign-in and a sign-out share one busy id; the sign-in wins if both are pending.
  const actions: ConnectionActions = {
    busy: signIn.pending?.[0].id ?? change.pending?.[0].row,
    onConnect: signIn.run,
    onDisconnect: signOut,
  };
  return {
    actions,
    /** What the viewer shows, while it is open. */
    view,
    // Goes together with `view`: closing without the count would leave the rows with the old
    // sign-in state.
    closeView() {
      close();
      setVisits(visits + 1);
    },
  };
}
