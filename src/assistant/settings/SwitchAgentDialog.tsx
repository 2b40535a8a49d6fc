/*
 * Lets the user pick another agent for the open channel and type a fixed phrase before the switch
 * can start. The candidates are loaded by team id, and the choice and the typed text live in local
 * state. The danger button needs both, then runs switchChannelAgent through useKeyIssue, which
 * shows the new key and closes the dialog. While that runs, the inputs and buttons are disabled.
 */
import { useState } from 'react';
import { channelRecord } from '../../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { loadSwitchCandidates, switchChannelAgent } from './channelActions';
import { useKeyIssue } from './useKeyIssue';

/**
 * Compared with the typed text by strict equality, so "confirm switch" or a trailing space keeps
 * the button disabled. It is the same in both languages, and serves as the placeholder too.
 */
const PHRASE = 'CONFIRM SWITCH';

/**
 * Only the first entry of what channelRecord returns is kept: the hook that reads the candidates
 * for a team id.
 */
const [useSwitchCandidates] = channelRecord('switch-candidates', loadSwitchCandidates);

/** Hands the channel over to another agent of the owner's. */
export function SwitchAgentDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // The default keeps the list an array before there is data, so the length checks and drawEach
  // need no case for undefined.
  const { data: candidates = [] } = useSwitchCandidates(teamId);
  // An empty string means that nothing is chosen yet. The id is kept with the type it arrived in,
  // since the radio buttons compare strictly: a chosen 7 would not mark a candidate whose id is
  // '7'.
  const [agentId, setAgentId] = useState<string | number>('');
  const [typed, setTyped] = useState('');
  // The callback gets the team id from useKeyIssue and takes agentId from the current render.
  // onClose is passed as onKey, so it runs only after the key was handed to the page; when the
  // request fails the dialog stays open with the choice and the phrase intact, and the error goes
  // to notify.
  const change = useKeyIssue((id) => switchChannelAgent(id, agentId), 'Switch failed', onClose);
  return (
    <Modal
      title={t('🤖 Switch Agent', '🤖 切换 Agent')}
      dismiss="escape"
      busy={change.busy}
      onClose={onClose}
    >
      <p className="text-kv-body">
        {t(
          'Switching agent will create a new channel key. Old key will be revoked. The new agent will have access to existing group memory and history.',
          '切换 Agent 会生成新的频道密钥，旧密钥将被撤销。新 Agent 可以访问现有的记忆和历史记录。',
        )}
      </p>
      {candidates.length === 0 ? (
        <p role="status" className="mt-4 rounded-2xl bg-kv-soft px-4 py-3 text-sm text-kv-muted">
          {t('No other verified agent available for this owner.', '没有其他可用的已验证 Agent。')}
        </p>
      ) : (
        <>
          <fieldset className="mt-4 space-y-2" disabled={change.busy}>
            <legend className="sr-only">{t('Agent', 'Agent')}</legend>
            {drawEach(candidates, (candidate) => (
              <label
                key={candidate.agentId}
                className="flex items-center gap-3 rounded-2xl border border-kv-line px-4 py-3 has-checked:border-kv-ink has-checked:bg-kv-soft"
              >
                <input
                  type="radio"
                  name="switch-agent"
                  checked={agentId === candidate.agentId}
                  onChange={() => setAgentId(candidate.agentId)}
                />
                <span className="min-w-0 break-words">
                  <b className="font-semibold">{candidate.username}</b> ({candidate.agentId})
                  {candidate.agentName && ` — ${candidate.agentName}`}
                </span>
              </label>
            ))}
          </fieldset>
          <FieldLabel className="mt-5">
            <span>
              {t('Type', '输入')} <code className="rounded bg-kv-chip px-1 font-mono">{PHRASE}</code>{' '}
              {t('to proceed:', '以继续：')}
            </span>
            <Input
              value={typed}
              placeholder={PHRASE}
              autoComplete="off"
              spellCheck={false}
              disabled={change.busy}
              onChange={(event) => setTyped(event.target.value)}
            />
          </FieldLabel>
        </>
      )}
      <DialogActions>
        <Button variant="secondary" disabled={change.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        {candidates.length > 0 && (
          <Button
            variant="danger"
            loading={change.busy}
            disabled={agentId === '' || typed !== PHRASE || change.busy}
            onClick={change.run}
          >
            {change.busy ? t('Switching…', '正在切换…') : t('Switch Agent', '切换 Agent')}
          </Button>
        )}
      </DialogActions>
    </Modal>
  );
}
