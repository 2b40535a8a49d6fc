/*
 * Lets the user pick the topics an agent attends to, with a summary of the choice below the chips.
 * useTopicChoice holds the choice and the save action; TopicChips changes that same choice, and
 * this dialog reads it back for the badges and buttons.
 */
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import type { TeamMember } from '../model/records';
import { useChatText } from '../view/openChat';
import { topicLabel, useRolePresets } from './members';
import { TopicChips } from './TopicChips';
import { useTopicChoice } from './useTopicChoice';

/** Chooses what an agent watches in a group. */
export function AgentRoleDialog({ agent, onClose }: { agent: TeamMember; onClose: () => void }) {
  const t = useChatText();
  // Save only calls save.run and doesn't close the dialog itself; onClose is handed to the hook
  // for that reason as well as to Cancel and the Modal.
  const choice = useTopicChoice(agent, onClose);
  const { topics, save } = choice;
  // Empty until the presets arrive, so topicLabel has to cope with a topic it can't find in them.
  const { data: presets = [] } = useRolePresets();
  const prompt = t(
    'Select topics this Agents focuses on (multiple allowed):',
    '选择这个 Agent 关注的主题（可多选）：',
  );
  return (
    <Modal title={t('Set Agents Role', '设置 Agent 角色')} busy={save.busy} onClose={onClose}>
      <p className="font-medium wrap-anywhere">{agent.agentName || agent.agentId}</p>
      <p className="mt-4 mb-3 text-sm text-kv-body">{prompt}</p>
      <TopicChips choice={choice} label={prompt} />
      {topics.length > 0 && (
        <p className="mt-5 flex flex-wrap gap-1.5 rounded-2xl bg-kv-soft p-3">
          {topics.map((topic) => (
            <Badge key={topic} tone="ink">
              {topicLabel(presets, topic)}
            </Badge>
          ))}
        </p>
      )}
      <DialogActions>
        <Button variant="secondary" disabled={save.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button loading={save.busy} disabled={save.busy} onClick={save.run}>
          {t('Save', '保存')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
