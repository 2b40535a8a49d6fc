/*
 * Gathers the channel's general actions, each of which opens a dialog that does the work. The
 * buttons store a name, the name picks a component from a table, and that component is drawn last
 * with a way to close itself. The computer's version is shown for channels of that kind alone.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { ComputerVersion } from '../updates/ComputerVersion';
import { ChannelLanguageDialog } from './ChannelLanguageDialog';
import { ClearChatDialog } from './ClearChatDialog';
import { DangerZone } from './DangerZone';
import { DeleteChannelDialog } from './DeleteChannelDialog';

/**
 * The keys are also the type of the `open` state, so a new dialog needs an entry here and a button
 * that sets its name. Each component must manage with `onClose` as its one prop.
 */
const dialogs = { language: ChannelLanguageDialog, clear: ClearChatDialog, delete: DeleteChannelDialog };

/** The channel's language, the version of its computer, and the ways to empty and to delete it. */
export function GeneralSettings() {
  const t = useChatText();
  const { kind } = useOpenChat().channel;
  const [open, setOpen] = useState<keyof typeof dialogs>();
  // The capital letter matters: JSX would take a lowercase name for an HTML tag. Undefined while
  // nothing is open.
  const Dialog = open && dialogs[open];
  return (
    <>
      <Button
        variant="outline"
        title={t('Choose the private channel display language', '选择此私人空间的显示语言')}
        onClick={() => setOpen('language')}
      >
        🌐 Language / 语言
      </Button>
      {kind === 'computer' && <ComputerVersion />}
      <DangerZone
        text={t(
          'These actions ask for confirmation. Some cannot be undone.',
          '以下操作需要再次确认，部分操作无法撤销。',
        )}
      >
        <Button
          variant="danger-outline"
          title="Clear chat history (soft delete). Does not delete memories or revoke token."
          onClick={() => setOpen('clear')}
        >
          {t('Clear Chat', '清空聊天')}
        </Button>
        <Button
          variant="danger-outline"
          title="Delete the channel. Revokes token, archives Observer group."
          onClick={() => setOpen('delete')}
        >
          {t('Delete Channel', '删除空间')}
        </Button>
      </DangerZone>
      {Dialog && <Dialog onClose={() => setOpen(undefined)} />}
    </>
  );
}
