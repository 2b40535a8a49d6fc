import { applyVmSettings } from '../../chat/channel/managedVmSettings';
import { useOpenChat } from '../../chat/view/openChat';
import { emitApp, useAppEvent } from '../../core/realtime/events';
import type { TextPair } from '../../core/session/texts';

const changed = 'kovalo:pac-guardian-mode-changed';

/** Tells the rest of the page who decides routine requests in a space from now on. */
const announceGuardianMode = (teamId: string | number, enabled: boolean) =>
  emitApp(changed, { teamId: String(teamId), enabled });

/** Shows what the page announces about the open space, and gives the way to announce a change of it. */
export function useModeNews() {
  const { teamId } = useOpenChat().channel;
  useAppEvent(changed, (news) => {
    if (String(news.teamId) === teamId)
      void applyVmSettings(teamId, { guardianAutoApprovalEnabled: news.enabled });
  });
  return (enabled: boolean) => announceGuardianMode(teamId, enabled);
}

export const autoApproval: TextPair = ['Auto approval', '自动审批'];
export const manualApproval: TextPair = ['Manual approval', '手工审批'];
