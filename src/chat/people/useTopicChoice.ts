/*
 * Holds the picked topics in local state until `save` sends them through `saveFocusTopics`. The
 * space comes from the open channel, the agent from the caller, and `onClose` is handed to the
 * action as its `done` step.
 */
import { useState } from 'react';
import { toggled } from '../../core/records';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { membersKey } from '../channel/useMembers';
import type { TeamMember } from '../model/records';
import { useOpenChat } from '../view/openChat';
import { saveFocusTopics } from './members';

/** The focus topics of an agent while its owner chooses them. Topics that nobody offers any more stay. */
export function useTopicChoice(agent: TeamMember, onClose: () => void) {
  const { teamId } = useOpenChat().channel;
  // Only the first render reads `agent.focusTopics`; later changes of the member do not overwrite
  // the picks.
  const [topics, setTopics] = useState<readonly string[]>(agent.focusTopics);
  const save = useAction(() => saveFocusTopics(teamId, agent.agentId, topics), {
    failure: 'Save failed',
    report: notify,
    reloads: [membersKey(teamId)],
    done: onClose,
  });
  return { topics, toggle: (topic: string) => setTopics(toggled(topics, topic)), save };
}

export type TopicChoice = ReturnType<typeof useTopicChoice>;
