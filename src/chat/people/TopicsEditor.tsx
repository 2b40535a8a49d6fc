/*
 * Shows the topic chips of one agent inside a card, with buttons to save or cancel. The chosen
 * topics and the save action both come from `useTopicChoice`: the chips get the whole choice,
 * while the save button takes `run` and `busy` from it. Cancelling calls `onClose` directly, so
 * the topics picked so far are never sent.
 */
import { useEffect, useRef } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import type { TeamMember } from '../model/records';
import { useChatText } from '../view/openChat';
import { TopicChips } from './TopicChips';
import { useTopicChoice } from './useTopicChoice';

/** The same choice as in `AgentRoleDialog`, in the place where it stands. Nobody leaves it by accident. */
export function TopicsEditor({ agent, onClose }: { agent: TeamMember; onClose: () => void }) {
  const t = useChatText();
  const choice = useTopicChoice(agent, onClose);
  const { busy, run } = choice.save;
  const place = useRef<HTMLDivElement>(null);
  // Runs once, when the card appears. The card's `tabIndex` of -1 lets a script focus it without
  // adding a stop for the Tab key.
  useEffect(() => place.current?.focus(), []);
  // The guard is on for as long as the editor is mounted, even before anything is changed.
  useLeaveGuard(true);
  const title = t('Agent focus topics (multiple selections)', 'Agent关注主题（可多选）');
  return (
    <Card as="section" ref={place} aria-label={title} tabIndex={-1} className="outline-none">
      <p className="mb-3 font-medium">{title}</p>
      <TopicChips choice={choice} label={title} />
      <div className="mt-5 flex flex-wrap gap-2">
        <Button size="sm" loading={busy} disabled={busy} onClick={run}>
          {t('Save focus topics', '保存关注主题')}
        </Button>
        <Button size="sm" variant="outline" disabled={busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </Card>
  );
}
