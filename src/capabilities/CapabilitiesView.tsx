/*
 * Lists what is left of each capability and lets the owner add or remove a key of their own, or
 * spend a reset card on the chat quota. The rows only report clicks; the requests are described
 * here and handed to `run`, together with the question to ask and the text for a failure. All rows
 * share one `busy`. The dialog for a new key is the only state kept here.
 */
import { useState } from 'react';
import { apiClient } from '../core/api/clients';
import { path } from '../core/api/path';
import { textIn } from '../core/session/texts';
import { drawEach } from '../core/ui/controls/Boundary';
import { InSight } from '../core/ui/controls/InSight';
import { CustomModelDialog } from './ownKeys/CustomModelDialog';
import { customKeyAddress } from './ownKeys/customModel';
import { MediaCapabilityRow } from './ownKeys/MediaCapabilityRow';
import { type PanelViewProps, useCapabilityChange, useSecretDialog } from './panelParts';
import { ChatQuotaRow } from './quotas/ChatQuotaRow';
import { CHAT_WINDOW_LABELS } from './quotas/quotaTexts';
import type { CapabilityKind, ChatWindowName } from './records';
import { reloadCapabilities } from './useCapabilities';
import { capabilityLabel } from './words';

/** What is left of chat, pictures, video, voice, music and search, and the owner's own keys for them. */
export function CapabilitiesView({ children, ...panel }: PanelViewProps) {
  const { teamId, language, snapshot } = panel;
  const { chat, chatCustom, capabilities, customProviders } = snapshot;
  const t = textIn(language);
  const { run, busy } = useCapabilityChange(panel);
  const openDialog = useSecretDialog(panel);
  // The capability whose key is being added; undefined means that no dialog is open.
  const [adding, setAdding] = useState<CapabilityKind>();

  // Chat and the media rows get the same two actions, bound to their capability. `onAdd` leaves it
  // to `openDialog` when the dialog appears, so don't set `adding` directly.
  const keyActions = (capability: CapabilityKind) => ({
    onAdd: () => openDialog(() => setAdding(capability)),
    onRemove: () => {
      const [english, chinese] = capabilityLabel(capability);
      return run({
        question: t(`Remove the custom ${english.toLowerCase()} model?`, `删除${chinese}的自定义模型？`),
        // Wrapped in a function, so that describing the change sends nothing yet.
        send: () => apiClient.delete(customKeyAddress(teamId, capability)),
        failure: t('Could not remove. Please retry.', '没能删除，请重试。'),
      });
    },
  });

  // `window` is the quota period here and hides the browser's global. `left` is the number of
  // cards that the row showed at the click.
  function spendCard(window: ChatWindowName, left: number) {
    const [english, chinese] = CHAT_WINDOW_LABELS[window];
    // A weekly card also clears the current 5 hours, and the owner has to read that before
    // agreeing, since a spent card is gone.
    const effect =
      window === 'week'
        ? t(
            'This clears this week and the current 5 hours, and starts a new 7 days from now.',
            '本周和当前 5 小时的额度都会清零，并从现在开始新的 7 天。',
          )
        : t('This clears the current 5 hours.', '当前 5 小时的额度会清零。');
    // One wording for the count before and after. With 3 cards the name says "3 left", and once
    // one is spent the fresh record gives "2 left", so the two texts differ; build both with this
    // function.
    const cardsLeft = (count: number) =>
      t(`${english} reset card, ${count} left`, `「${chinese}」重置卡，剩 ${count} 张`);
    return run({
      question: t(
        `Use one ${english.toLowerCase()} reset card? ${effect} (${left} left)`,
        `使用 1 张「${chinese}」重置卡？${effect}（剩 ${left} 张）`,
      ),
      // The request id is made when this runs, not when the question is put, so each run counts as
      // a try of its own.
      send: () =>
        apiClient.post(
          path`/personal-ai/${teamId}/chat-quota/reset-card`,
          { window },
          {
            name: cardsLeft(left),
            // Reads the record again instead of trusting `left`, which may be old by then. A
            // record that can't be had, or one without cards for this period, counts as 0.
            newest: async () => {
              const now = await reloadCapabilities(teamId);
              return [cardsLeft(now?.chat.resetCards?.[window] ?? 0)];
            },
            idempotencyKey: { requestId: newRequestId() },
            of: window,
          },
        ),
      failure: t('Could not use the reset card. Please retry.', '没能使用重置卡，请重试。'),
    });
  }

  // The chat row needs either an enforced quota whose periods are known, or permission for an own
  // chat model. With an enforced quota but no periods and no such permission it is left out, while
  // the media rows still show.
  return (
    <>
      <ul
        aria-label={t('Capabilities this month', '能力与额度（本月）')}
        className="divide-y divide-kv-hair border-y border-kv-hair"
      >
        {((chat.enforced && chat.windows) || chatCustom.allowed) && (
          <ChatQuotaRow
            chat={chat}
            chatCustom={chatCustom}
            language={language}
            busy={busy}
            onUseCard={spendCard}
            {...keyActions('chat')}
          />
        )}
        {drawEach(capabilities, (item) => (
          <MediaCapabilityRow
            key={item.capability}
            item={item}
            customProviders={customProviders}
            language={language}
            busy={busy}
            {...keyActions(item.capability)}
          />
        ))}
      </ul>
      <InSight>{children}</InSight>
      {adding && <CustomModelDialog {...panel} capability={adding} onClose={() => setAdding(undefined)} />}
    </>
  );
}

/** Names one try, so that the server takes its card only once. */
const newRequestId = () => `rc_${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 10)}`;
