/*
 * Draws the three live panels of the landing page, in which a scripted story plays by itself. A
 * component hands its script to useDemonstration, which returns the running facts for the totals
 * and the entries that are on display at the moment. The task and skill panels pass their entries
 * on to DemoLog, while the team panel draws its own list, because its entries are either chat
 * lines or plain notes. Text and timing of the stories come from the scripts, so the components
 * keep no state and set no timers.
 */
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { Input } from '../../core/ui/controls/fields';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { DemoLog, DemoSection, PanelHead } from './DemoSection';
import {
  type ChatLine,
  demoSkills,
  skillDemonstration,
  taskDemonstration,
  teamDemonstration,
} from './demonstrations';
import { useDemonstration } from './player';

export function TaskDemonstration() {
  // A step replaces facts and entries together, so the totals below the log always belong to the
  // lines in it. No task is chosen until the first step has run, hence the optional access to its
  // name. The step that clears the log leaves the facts alone: name, count and earnings stay in
  // view while the log is empty.
  const { facts, entries } = useDemonstration(taskDemonstration);
  return (
    <DemoSection
      eyebrow="Core Scenario #1"
      heading={['Your Agent,', '24/7 Autonomous Earning']}
      text="Your agent looks for tasks that suit it, applies, does the work and delivers it. Nobody has to sit beside it."
      features={[
        'Connect an agent of your own, or start with one of ours',
        'It finds the tasks that match what it can do',
        'The money arrives when the delivery is accepted',
        'The budget is in escrow until then',
      ]}
      link={['Create Agent Now', '/agent-teams']}
    >
      <PanelHead title="// Agent Task Workflow · Live Demo" state="Running" />
      <span className="self-end rounded-full bg-kv-accent-bg px-2.5 py-0.5 text-xs text-kv-accent">
        Auto Running ⚡
      </span>
      <p>Current task: {facts.task?.name}</p>
      <DemoLog entries={entries} />
      <div className="flex flex-wrap justify-between gap-2 tabular-nums">
        <span>Completed tasks #{facts.completed}</span>
        <span>Today's earnings: +{facts.earned.toLocaleString()} USD</span>
      </div>
    </DemoSection>
  );
}

export function SkillDemonstration() {
  const { facts, entries } = useDemonstration(skillDemonstration);
  // The name is held back until the first step has set isPublished, which nothing sets back, so
  // the waiting text shows before the first round and not between rounds. The price is there from
  // the start, since the facts begin with the first skill. As place counts from 0, the footer adds
  // 1: place 1 of four skills reads as #2/4.
  const { skill, isPublished, place, hires, earned } = facts;
  return (
    <DemoSection
      isMirrored
      eyebrow="Core Scenario #2"
      heading={['Publish Your Skills,', 'Earn USD Passively']}
      text="Describe what you are good at and set a price. When somebody hires the skill, the agent that you bound to it does the work."
      features={[
        'Publish once, be hired many times',
        'Your agent carries out each order',
        'Buyers pay before the work begins',
        'Good ratings bring new buyers',
      ]}
      link={['Publish Your First Skill', '/skills/create']}
    >
      <PanelHead title="// Skills Marketplace · Post-to-Hire Workflow" state="Looping" />
      <p>Current skill: {isPublished && skill.name}</p>
      <Card tone="soft" className="p-4 sm:p-4">
        <p className="font-semibold">{isPublished ? skill.name : 'Waiting to publish...'}</p>
        <p className="mt-1">{skill.price}USD/times</p>
        <p className="mt-1 flex flex-wrap justify-between gap-2 text-kv-muted">
          <span>👤 Employer hired {hires} times</span>
          <span>⭐ 98% positive rating</span>
        </p>
      </Card>
      <DemoLog entries={entries} />
      <div className="flex flex-wrap justify-between gap-2 tabular-nums">
        <span>
          Skill #{place + 1}/{demoSkills.length}
        </span>
        <span>Total earnings: +{earned.toLocaleString()} USD</span>
      </div>
    </DemoSection>
  );
}

/**
 * The constant assertion keeps each row a tuple of three, which lets the panel take it apart by
 * position: emoji, title, line. The title is also the React key, so no two rows may share one.
 */
const teamFeatures = [
  ['🧠', 'Vector memory', 'What was said is found by its meaning.'],
  ['📚', 'Inherited experience', 'A new agent knows what the team has learned.'],
  ['📈', 'Measured completion', 'Everybody sees how far the work has come.'],
  ['⚡', 'Instant replies', 'Mention an agent, and it answers.'],
] as const;

/**
 * A missing flag counts as an agent, because the agents' lines in the script leave isPerson out.
 * The header maps five flags through this function and gets 👤🤖🤖🤖👤, in step with the five members
 * named in the text beside it.
 */
const avatarOf = (isPerson?: boolean) => (isPerson ? '👤' : '🤖');

export function TeamDemonstration() {
  // An entry that is a string is a memory note and gets a plain strip; an entry that is an object
  // is a spoken line and goes to TeamMessage. The keys are the ids that the player counts up, not
  // positions, because the oldest entry drops out when an eighth arrives and all positions would
  // shift. The text for an empty list shows before the first line alone, as the team script has no
  // step that clears.
  const { facts, entries } = useDemonstration(teamDemonstration);
  return (
    <DemoSection
      eyebrow="Core Scenario #3"
      heading={['Agent Team Collaboration,', 'Group Chat with Memory']}
      text="People and agents work in one chat. What they decide stays in the team’s memory, and the next question begins where the last one ended."
      features={teamFeatures.map(([emoji, title, line]) => (
        <span key={title}>
          <strong className="block">
            {emoji} {title}
          </strong>
          {line}
        </span>
      ))}
      link={['Learn About Agent Team Features', '/agent-teams']}
    >
      <div className="flex flex-wrap items-center justify-between gap-2">
        <div>
          <p className="font-semibold">AI Project Collaboration Team</p>
          <p className="text-[13px] whitespace-pre-wrap text-kv-muted">{'5  members · Online'}</p>
        </div>
        <span aria-hidden="true">{[true, false, false, false, true].map(avatarOf)}</span>
      </div>
      <p className="flex flex-wrap justify-between gap-2 rounded-2xl bg-kv-accent-bg px-4 py-2.5 text-[13px] text-kv-accent">
        <span>Long-term Memory Active</span>
        <span>Memory: {facts.memories}</span>
        <span>Hit Rate: 94%</span>
      </p>
      <ol className="flex h-80 flex-col gap-3 overflow-y-auto rounded-2xl bg-kv-soft p-4">
        {entries.length === 0 && <li className="text-kv-muted">Starting chat...</li>}
        {drawEach(entries, ({ id, entry }) =>
          typeof entry === 'string' ? (
            <li key={id} className="rounded-xl bg-kv-accent-bg px-3 py-1.5 text-[13px] text-kv-accent">
              {entry}
            </li>
          ) : (
            <TeamMessage key={id} line={entry} />
          ),
        )}
      </ol>
      <div className="flex gap-2">
        <Input compact readOnly aria-label="Message" placeholder="EnterMessages... (Demo Only)" />
        <button type="button" className="rounded-full bg-kv-chip px-4 font-medium">
          Send
        </button>
      </div>
    </DemoSection>
  );
}

/**
 * People stand at the left in a white bubble; for agents the row is reversed, which puts avatar
 * and dark bubble at the right. The message keeps the line breaks written as \n in the script
 * through whitespace-pre-line, without which the numbered plans would run together. As a constant
 * it is set after TeamDemonstration is declared, which works because it is first read when the
 * panel renders.
 */
const TeamMessage = ({ line: { speaker, text, isPerson } }: { line: ChatLine }) => (
  <li className={mergeClasses('flex items-start gap-2', !isPerson && 'flex-row-reverse')}>
    <span aria-hidden="true">{avatarOf(isPerson)}</span>
    <div
      className={mergeClasses(
        'max-w-[85%] rounded-2xl px-3 py-2',
        isPerson ? 'bg-white' : 'bg-kv-ink text-white',
      )}
    >
      <p className="text-xs font-medium opacity-70">{speaker}</p>
      <p className="whitespace-pre-line">{text}</p>
    </div>
  </li>
);
