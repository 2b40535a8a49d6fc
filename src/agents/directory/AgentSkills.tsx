// No address leads here yet.

import { useQuery } from '@tanstack/react-query';
import { Bot, Check, ListChecks, Plus, Save, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Input, Select } from '../../core/ui/controls/fields';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { IconCard } from '../IconCard';
import {
  AGENT_SKILL_CATEGORIES,
  type AgentSkillEntry,
  type AgentSkillLevel,
  agentSkillLevels,
  loadAgentSkills,
  saveAgentSkills,
  skillsKey,
} from './agentSkillList';

/** The skills by which tasks are matched to an account. In English only. */
export function AgentSkills() {
  // A failed load leaves the stored list undefined, which is kept apart from an empty list
  // throughout this component.
  const { data: stored, isLoading, refetch } = useQuery({ queryKey: skillsKey, queryFn: loadAgentSkills });
  // Undefined means that nothing has been changed yet. An empty list is an edit too: the last
  // skill was removed.
  const [edited, setEdited] = useState<AgentSkillEntry[]>();
  // The first edit takes over from the loaded list, and later reloads no longer show through. With
  // one stored skill removed, the edited list is empty but not undefined, so the page stays empty
  // and the stored skill does not come back.
  const skills = edited ?? stored ?? [];
  // A save sends the whole list, not the changes. The edited list is left alone whether it works
  // or not, so after a failure the same list can be saved again.
  const save = useAction(() => saveAgentSkills(skills), {
    failure: 'SaveFailed',
    success: 'SaveSuccess!',
    report: notify,
  });
  // What is not known can't be added to: a save would put this page's list in its place.
  const isUnknown = stored === undefined;

  // Removes by place and not by name, because a skill may be listed twice: from Maps, Maps,
  // Charts, removing place 1 leaves the first Maps and Charts. Filtering makes a new array, so the
  // loaded list in the query's cache is not altered.
  const remove = (index: number) => setEdited(skills.filter((_, place) => place !== index));

  // Covers a load with nothing to show yet. Without it the page would report that the skills can't
  // be loaded while they are still on their way.
  if (isLoading) return <LoadingSpinner className="py-24" />;
  // A stored level that has no label is shown with the expert one. The save button is off while a
  // save runs, so a second press can't send the list twice.
  return (
    <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
      <header>
        <h1 className="flex items-center gap-3">
          <Bot aria-hidden="true" />
          AgentSkills
        </h1>
        <p className="mt-1 text-kv-body">SettingsYouAgent, Taskmatch</p>
      </header>
      {isUnknown && (
        <LoadFailure language="en" onRetry={refetch}>
          Unable to load your skills. They can be changed once they are here.
        </LoadFailure>
      )}
      <IconCard Icon={Plus} title="AddSkills">
        <SkillForm disabled={isUnknown} onAdd={(skill) => setEdited([...skills, skill])} />
      </IconCard>
      <IconCard
        Icon={ListChecks}
        title="MySkills"
        action={
          <Button size="sm" disabled={isUnknown || save.busy} onClick={save.run}>
            {save.busy ? (
              <Check aria-hidden="true" className="size-4" />
            ) : (
              <Save aria-hidden="true" className="size-4" />
            )}
            {save.busy ? 'Save...' : 'Save'}
          </Button>
        }
      >
        {skills.length === 0 && <p className="text-sm text-kv-muted">No Skills, AddYoufirstSkills!</p>}
        <ul className="grid gap-2.5 sm:grid-cols-2">
          {skills.map(({ name, category, level, verified }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same skill may stand there twice
            <li key={index} className="flex items-center gap-3 rounded-2xl border border-kv-line p-3 pl-4">
              <div className="min-w-0 flex-1 text-sm">
                <p className="font-medium wrap-anywhere">
                  {name} {verified && <span className="text-kv-ok">✓</span>}
                </p>
                <p className="text-kv-muted">
                  {AGENT_SKILL_CATEGORIES[category]} • {agentSkillLevels[level] ?? agentSkillLevels.expert}
                </p>
              </div>
              <IconButton label={`Remove ${name}`} size={36} onClick={() => remove(index)}>
                <X aria-hidden="true" className="size-4" />
              </IconButton>
            </li>
          ))}
        </ul>
      </IconCard>
    </PageMain>
  );
}

interface SkillFormProps {
  /**
   * Closes adding, not typing: the fields stay open while the button and the submit handler
   * refuse.
   */
  disabled: boolean;
  /**
   * Receives a complete entry with its name trimmed. Putting it into the list is left to the owner
   * of that list.
   */
  onAdd: (skill: AgentSkillEntry) => void;
}

/**
 * Holds the entry being written, so typing redraws the form and not the list. The list hears of it
 * once, when the entry is added.
 */
function SkillForm({ disabled, onAdd }: SkillFormProps) {
  const [name, setName] = useState('');
  // Category and level keep their choice after an entry is added, so several skills of one kind
  // can be entered in a row. Just the name is emptied.
  const [category, setCategory] = useState('other');
  const [level, setLevel] = useState<AgentSkillLevel>('intermediate');

  // Runs for the button and for Enter in the name field alike. Without preventDefault the browser
  // would submit the form itself and load the page anew, losing unsaved edits.
  function add(event: FormEvent) {
    event.preventDefault();
    // A name of blanks is refused and left in the field. For a name such as Maps with a space on
    // both sides, the spaces are cut off below.
    if (disabled || name.trim() === '') return;
    // An entry made here starts unverified, so it has no check mark in the list.
    onAdd({ name: name.trim(), category, level, verified: false });
    setName('');
  }

  // The options come from the same tables that label the list, so a category or level added there
  // can be chosen here as well.
  return (
    <form onSubmit={add} className="grid gap-2.5 sm:grid-cols-[minmax(0,1fr)_auto_auto_auto]">
      <Input
        aria-label="SkillsName"
        placeholder="SkillsName"
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <Select aria-label="Category" value={category} onChange={(event) => setCategory(event.target.value)}>
        {drawEach(Object.entries(AGENT_SKILL_CATEGORIES), ([id, label]) => (
          <option key={id} value={id}>
            {label}
          </option>
        ))}
      </Select>
      <Select
        aria-label="Level"
        value={level}
        onChange={(event) => setLevel(event.target.value as AgentSkillLevel)}
      >
        {drawEach(Object.entries(agentSkillLevels), ([id, label]) => (
          <option key={id} value={id}>
            {label}
          </option>
        ))}
      </Select>
      <Button type="submit" disabled={disabled}>
        <Plus aria-hidden="true" className="size-4" /> Add
      </Button>
    </form>
  );
}
