import { useState } from 'react';
import { useStore } from 'zustand';
import { composerRun } from '../../chat/model/runs';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useReportedList } from '../reported/useReportedList';
import { ActiveGoalStrip } from './ActiveGoalStrip';
import { chatPeriod, type Goal, goalSource } from './goals';

/** The goals that the assistant works on now, above the text box. */
export function ChatGoalsBar() {
  return useOpenChat().channel.isComputerOwner && <WorkingGoals />;
}

function WorkingGoals() {
  const t = useChatText();
  const { conversation, user } = useOpenChat();
  const isWorking = useStore(conversation.store, ({ messages }) => !!composerRun(messages, user.userId));
  const { list, sent, change, problem } = useReportedList(goalSource, {
    failure: t('Could not stop this goal. Please retry.', '没能停止这个目标，请重试。'),
    asks: false,
    every: (known) => chatPeriod(known, isWorking),
    onResume: true,
    event: 'team:pac-goals',
  });
  // While the assistant can't tell of its goals, those that it told of last stay.
  const [told, setTold] = useState<readonly Goal[]>([]);
  if (list?.available && list.goals && list.goals !== told) setTold(list.goals);
  return (
    <ActiveGoalStrip
      goals={told}
      busyGoalId={sent?.id}
      error={problem}
      onStop={(goal) => change(goal, 'drop')}
    />
  );
}
