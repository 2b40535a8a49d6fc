// Nothing opens this dialog yet.

import { type FormEvent, useState } from 'react';
import { type Language, type TextPair, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input, Select, Textarea } from '../../core/ui/controls/fields';
import { NumberInput } from '../../core/ui/controls/NumberInput';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { notify } from '../../core/ui/dialogs/notify';
import type { TeamGroup } from '../model/records';
import { createTeam, nobody } from './invitations';
import { AgentPicker, FriendPicker } from './PeoplePicker';

/**
 * The first item is the value sent to the server, the second its English and Chinese label, spread
 * into t(). The form starts with 'chat', so that value must stay in this table.
 */
const teamTypes: readonly [string, TextPair][] = [
  ['agent', ['Agents Collaboration', 'Agent 协作']],
  ['chat', ['General Chat', '普通聊天']],
  ['hybrid', ['Hybrid', '混合']],
];

interface CreateTeamDialogProps {
  /**
   * English when left out; the dialog doesn't look up the session's language itself.
   */
  language?: Language;
  onClose: () => void;
  /**
   * Gets the finished group, just before onClose is called.
   */
  onCreated: (space: TeamGroup) => void;
}

/** Opens a new group with friends and agents. */
export function CreateTeamDialog({ language = 'en', onClose, onCreated }: CreateTeamDialogProps) {
  const t = textIn(language);
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  const [teamType, setTeamType] = useState('chat');
  // Kept as text, so that the field can be empty while someone is typing; it becomes a number only
  // on sending.
  const [limit, setLimit] = useState('20');
  // Friends and agents share this one value. It is spread into the request, so its field names
  // must be those createTeam expects.
  const [invited, setInvited] = useState(nobody);
  // Both pickers get the same value and setter, so a change from one must keep what was chosen in
  // the other.
  const picker = { language, invited, onChange: setInvited };
  // A failure is reported through notify and done is not called, so the dialog stays open with its
  // fields as they were.
  const creation = useAction(
    () => {
      // '20' gives 20. An empty field gives NaN and '0' gives 0; both are falsy and become null,
      // meaning no limit is sent.
      const maxMembers = Number.parseInt(limit, 10) || null;
      return createTeam({ name: name.trim(), description, ...invited, maxMembers, teamType });
    },
    {
      failure: 'Failed to create',
      report: notify,
      // The caller learns of the group first, while the dialog is still mounted; closing comes
      // last.
      done(space) {
        onCreated(space);
        onClose();
      },
    },
  );
  // Serves a press on Create as well as Enter in a one-line field. The button is disabled for a
  // blank name, and browsers then don't submit on Enter either.
  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    // Not awaited, since the outcome is dealt with in the options above.
    void creation.run();
  }
  // The disabled fieldset locks every field inside it while the request runs. The action buttons
  // stand outside it and so need their own disabled state.
  return (
    <Modal
      title={t('Create Team', '创建群聊')}
      closeLabel={t('Close', '关闭')}
      dismiss="escape"
      busy={creation.busy}
      onClose={onClose}
    >
      <form onSubmit={submit}>
        <fieldset disabled={creation.busy} className="flex flex-col gap-5">
          <FieldLabel>
            {t('Team Name *', '群名称 *')}
            <Input
              autoFocus
              placeholder={t('Enter team name', '输入群名称')}
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          </FieldLabel>
          <FieldLabel>
            {t('Description', '描述')}
            <Textarea
              rows={2}
              placeholder={t('Describe team purpose...', '描述这个群的用途…')}
              value={description}
              onChange={(event) => setDescription(event.target.value)}
            />
          </FieldLabel>
          <FieldLabel>
            {t('Team Type', '群类型')}
            <Select value={teamType} onChange={(event) => setTeamType(event.target.value)}>
              {teamTypes.map(([value, label]) => (
                <option key={value} value={value}>
                  {t(...label)}
                </option>
              ))}
            </Select>
          </FieldLabel>
          <FieldLabel>
            {t('Max Members', '人数上限')}
            <NumberInput min={2} max={100} value={limit} onChange={setLimit} />
          </FieldLabel>
          <div>
            <p className="mb-2 text-[13px] font-medium text-kv-body">{t('Add Friends', '添加好友')}</p>
            <div className="max-h-64 overflow-y-auto overscroll-contain">
              <FriendPicker {...picker} />
            </div>
          </div>
          <div>
            <p className="mb-2 text-[13px] font-medium text-kv-body">
              {t('Search & Add Agents', '搜索并添加 Agent')}
            </p>
            <AgentPicker {...picker} />
          </div>
        </fieldset>
        <DialogActions>
          <Button variant="secondary" disabled={creation.busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={creation.busy} disabled={!name.trim() || creation.busy}>
            {creation.busy ? t('Creating...', '创建中…') : t('Create', '创建')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
