import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { useIsTouch } from '../../core/ui/controls/useIsTouch';
import { UpdateDialog } from './UpdateDialog';
import { isUpgradeActive } from './updates';
import { useComputerUpdate } from './useComputerUpdate';

/** In the header of the channel: leads to the update of the AI computer, while there is anything to say about one. */
export function ComputerUpdatePanel() {
  const t = useChatText();
  const { channel, conversation } = useOpenChat();
  const { teamId, isComputerOwner } = channel;
  const isTouch = useIsTouch();
  const view = useComputerUpdate(teamId, isComputerOwner).data;
  const [isOpen, setOpen] = useState(false);
  const isAvailable = !!view?.target || view?.available === true;
  const isNeeded = isAvailable || view?.incompatible || isUpgradeActive(view);
  if (!isOpen && !isNeeded) return null;

  function close() {
    setOpen(false);
    // The button goes with the dialog, and can't have the focus back.
    if (!isNeeded && !isTouch) conversation.composer.focus();
  }
  return (
    <>
      <Button
        variant="outline"
        size="sm"
        aria-label={t('Upgrade', '升级')}
        onClick={() => setOpen(true)}
        className="relative shrink-0"
      >
        {t('Upgrade', '升级')}
        {isAvailable && (
          <span
            role="img"
            aria-label={t('Update available', '有新版本')}
            title={t('Update available', '有新版本')}
            className="absolute top-0 right-0.5 size-2.5 rounded-full border-2 border-white bg-kv-err"
          />
        )}
      </Button>
      {isOpen && <UpdateDialog view={view} onClose={close} />}
    </>
  );
}
