/*
 * Switches between the skills the assistant has and the store that offers more. Only the chosen
 * view is mounted, so whatever state the other one keeps in its own components is lost on a
 * switch.
 */
import { useState } from 'react';
import { useChatText } from '../chat/view/openChat';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { useLeave } from '../core/ui/controls/leaveGuards';
import { SkillsPanel } from './catalogue/SkillsPanel';
import { InstalledSkills } from './skillStore/InstalledSkills';
import { SkillStore } from './skillStore/SkillStore';

/** What the assistant has learnt, and where it learns more. */
export function ChannelSkills() {
  const t = useChatText();
  // The switch is handed over as a callback, so the view changes when the leave guard runs it and
  // not directly on the click.
  const leave = useLeave();
  const [view, setView] = useState<'installed' | 'store'>('installed');
  return (
    <>
      <ChoiceButtons
        options={[
          ['installed', t('My skills', '现有技能')],
          ['store', t('Skill store', '技能商店')],
        ]}
        value={view}
        onChange={(next) => leave(() => setView(next))}
        className="mb-5"
      />
      {view === 'installed' ? (
        <div className="flex flex-col gap-5">
          <InstalledSkills />
          <SkillsPanel />
        </div>
      ) : (
        <SkillStore />
      )}
    </>
  );
}
