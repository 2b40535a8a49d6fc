/*
 * Decides whether the persona can be changed or only read, and warns when a change can no longer
 * be followed. The persona card needs both an active binding and persona v2 enabled in the
 * onboarding state; otherwise the current label is shown with an explanation. The warning is
 * independent of that choice and can stand above either.
 */
import { useChannelSettings } from '../../chat/channel/channelSettings';
import { isPersonaV2Moving, useOnboarding } from '../../chat/channel/onboarding';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { serverTime } from '../../core/api/serverClock';
import { Notice } from '../../core/ui/controls/Notice';
import { useNow } from '../../core/ui/texts/useNow';
import { PersonaCard } from './PersonaCard';

/** A change that has gone unread for so long is no longer followed. */
const UNREAD_MS = 10_000;

/** How the assistant talks. */
export function PersonaSettings() {
  const t = useChatText();
  const { channel } = useOpenChat();
  const onboarding = useOnboarding(channel.teamId);
  // While the settings are still loading this is false, so the read-only text shows first.
  const isBound = useChannelSettings(channel.teamId).data?.bindingStatus === 'active';
  const state = onboarding.data;
  // The age of the last successful read, renewed by the ticking clock even when no new data
  // arrives. A read 12 seconds old gives 12,000 > 10,000 and counts as unread.
  const isUnread = useNow(5000) - serverTime(onboarding.dataUpdatedAt) > UNREAD_MS;
  // A failed or overdue read matters only while a change is moving; a settled one needs no
  // warning.
  const isStillProcessing = isPersonaV2Moving(state?.silentSoul) && (onboarding.isError || isUnread);
  return (
    <>
      {isStillProcessing && (
        <Notice tone="warning" role="status" className="mb-4">
          {t(
            'Persona is still processing. Refresh later to check the result.',
            '人格仍在处理中，请稍后刷新查看结果',
          )}
        </Notice>
      )}
      {isBound && state?.v2Enabled ? (
        <PersonaCard state={state} />
      ) : (
        <p className="text-kv-body">
          {channel.personaLabel}
          {' · '}
          {t(
            'Binding or persona v2 requirements are not met. Existing information is read-only.',
            '当前未满足绑定或人格 v2 操作条件，仅展示现有信息。',
          )}
        </p>
      )}
    </>
  );
}
