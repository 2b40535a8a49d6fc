/*
 * Draws a modal with three tabs: two pickers that fill one shared selection, and a place to make
 * links. The selection lives here as `invited`; each picker hands back a new one, and confirming
 * sends friends and agents in a single request. Success closes the dialog and reloads the member
 * list, while a failure leaves the dialog and the selection as they were. The link tab works by
 * itself and has no confirm row.
 */
import { useState } from 'react';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import { useChatPage } from '../channel/chatPageContext';
import { membersKey } from '../channel/useMembers';
import { useChatText, useOpenChat } from '../view/openChat';
import { InviteLinks } from './InviteLinks';
import { inviteDirectly, nobody } from './invitations';
import { AgentPicker, FriendPicker } from './PeoplePicker';

type Tab = 'friends' | 'agents' | 'link';

/**
 * Each entry is the tab's value and then its label in English and Chinese, in the order in which
 * `t` takes them.
 */
const tabs: readonly [Tab, TextPair][] = [
  ['friends', ['Friends', '好友']],
  ['agents', ['Agents', 'Agents']],
  ['link', ['Link', '链接']],
];

/** Asks friends and agents into the open group, or makes links that let anybody in. */
export function InviteDialog() {
  const t = useChatText();
  const page = useChatPage();
  const { teamId, language } = useOpenChat().channel;
  const [tab, setTab] = useState<Tab>('friends');
  // Kept above the tabs, so switching between them loses no choice and both kinds of guest can go
  // out together.
  const [invited, setInvited] = useState(nobody);
  // Counts both lists, whichever tab is showing; two friends and one agent read as 3. At 0 the
  // confirm button is disabled.
  const count = invited.userIds.length + invited.agentIds.length;
  // Used by the close control, by Cancel and after a successful invitation, so all three leave the
  // page in the same state.
  const close = () => page.show({ dialog: undefined, sidePanel: 'members', panelOpen: false });
  // The function is made anew on each render and so sends the selection that is on the screen.
  // Only success reaches `done`; after a failure the same button tries again with the same people.
  const invitation = useAction(() => inviteDirectly(teamId, invited), {
    failure: 'Invitation failed',
    success: 'Invitation sent！',
    report: notify,
    reloads: [membersKey(teamId)],
    done: close,
  });
  // Both pickers get the entire selection, not just their own list, because each has to carry the
  // other's list along when it reports a change.
  const picker = { language, invited, onChange: setInvited };
  return (
    <Modal
      title={t('Invite member', '邀请成员')}
      closeLabel={t('Close', '关闭')}
      dismiss="escape"
      busy={invitation.busy}
      onClose={close}
      className="flex h-[min(36rem,92dvh)] flex-col"
    >
      <ChoiceButtons
        options={tabs.map(([value, label]) => [value, t(...label)])}
        value={tab}
        onChange={setTab}
        className="mb-4 shrink-0"
      />
      {/* What was typed, found and made in one tab stays while another one shows. */}
      <fieldset
        disabled={invitation.busy}
        className="min-h-0 min-w-0 flex-1 overflow-y-auto overscroll-contain"
      >
        <div hidden={tab !== 'friends'}>
          <FriendPicker {...picker} />
        </div>
        <div hidden={tab !== 'agents'}>
          <AgentPicker {...picker} />
        </div>
        <div hidden={tab !== 'link'}>
          <InviteLinks />
        </div>
      </fieldset>
      {tab !== 'link' && (
        <DialogActions className="items-center">
          <span role="status" className="mr-auto text-sm text-kv-muted max-sm:basis-full">
            {t(`Selected ${count} people`, `已选 ${count} 人`)}
          </span>
          <Button variant="secondary" disabled={invitation.busy} onClick={close}>
            {t('Cancel', '取消')}
          </Button>
          <Button
            loading={invitation.busy}
            disabled={count === 0 || invitation.busy}
            onClick={invitation.run}
          >
            {invitation.busy ? t('Inviting...', '邀请中…') : t('Confirm Invite', '确认邀请')}
          </Button>
        </DialogActions>
      )}
    </Modal>
  );
}
