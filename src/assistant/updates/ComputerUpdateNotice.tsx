/*
 * Shows one line about updates of the AI computer, and lets the owner dismiss it when the notice
 * carries a news key. updateNotice decides from the update view, the closed keys, the language and
 * the time whether there is a line at all. The closed key is held in component state, in browser
 * storage and on the server, so a dismissal takes effect here and is still known on a later visit.
 */
import { X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { saveDismissals, useManagedVmSettings } from '../../chat/channel/managedVmSettings';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { readStored, store } from '../../core/session/storage';
import { IconButton } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useIsTouch } from '../../core/ui/controls/useIsTouch';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { useNow } from '../../core/ui/texts/useNow';
import { updateNotice } from './updateNotice';
import { isUpgradeActive } from './updates';
import { useComputerUpdate } from './useComputerUpdate';

const MINUTE_MS = 60_000;

/**
 * One entry for each team, so closing a notice in one channel leaves the others alone.
 */
const upgradeNoticeStorageKey = (teamId: string) => `kovalo.vmUpgradeNotice.${teamId}`;

function remember(teamId: string, news: string) {
  try {
    store(upgradeNoticeStorageKey(teamId), news);
  } catch {
    // Without storage the server alone remembers what was closed.
  }
}

/** Below the header: what the owner should know about updates of the AI computer, in one line. */
export function ComputerUpdateNotice() {
  const t = useChatText();
  const { conversation, channel } = useOpenChat();
  const { teamId, isComputerOwner, language } = channel;
  const isTouch = useIsTouch();
  const view = useComputerUpdate(teamId, isComputerOwner).data;
  const settings = useManagedVmSettings(teamId, isComputerOwner);
  const closedElsewhere = settings.data?.uiDismissals?.vmUpgradeNoticeKey;
  // Storage is read once, when the component mounts; after that close() keeps this state current.
  const [closed, setClosed] = useState(() => readStored(upgradeNoticeStorageKey(teamId)));
  const now = useNow(MINUTE_MS, !!view);

  // The next visit knows it before the server answers.
  useEffect(() => {
    // Runs only with a key from the server, so an answer still on its way can't wipe what is
    // stored.
    if (closedElsewhere) remember(teamId, closedElsewhere);
  }, [teamId, closedElsewhere]);

  // Both closed keys are passed, the local one and the server's, as they can differ. isKnown stays
  // false while the settings are pending, which tells updateNotice that the server's key may still
  // be missing.
  const notice =
    view &&
    updateNotice(view, { closed: [closed, closedElsewhere], isKnown: !settings.isPending }, language, now);
  if (!notice) return null;
  const { text, isFailure, news } = notice;

  function close(news: string) {
    // Local state goes first, so the next render already passes the closed key on. The server call
    // isn't awaited and holds nothing up.
    setClosed(news);
    remember(teamId, news);
    void saveDismissals(teamId, { vmUpgradeNoticeKey: news });
    // The pressed button goes away with the notice, so the focus moves to the composer. On touch
    // devices this is skipped, as focusing a text field there tends to open the keyboard.
    if (!isTouch) conversation.composer.focus();
  }
  return (
    <div
      className={mergeClasses(
        'flex min-h-10 shrink-0 items-center gap-2 px-4 text-[13px]',
        isFailure ? 'bg-kv-err-bg text-kv-err' : 'bg-kv-warn-bg text-kv-warn',
      )}
    >
      {isUpgradeActive(view) && <KovaloSpinner size={16} />}
      <p role="status" className="min-w-0 flex-1 py-2 text-balance wrap-anywhere">
        {text}
      </p>
      {news && (
        <IconButton label={t('Dismiss', '关闭')} size={32} onClick={() => close(news)}>
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      )}
    </div>
  );
}
