/*
 * Writes the three stories of the landing page as data, which useDemonstration plays by timer,
 * over and over. Within a step, changes is merged into the facts first and adds then gets the
 * merged result, so a line can quote a total that its own step has just raised. A clearing step
 * empties the log but leaves the facts, which is how counts and earnings grow from round to round.
 * The task and skill stories end with such a step; the team chat has none and loses its oldest
 * lines one by one.
 */
import type { Demonstration } from './player';

type Tone = 'muted' | 'accent' | 'work' | 'success';
export type LogLine = readonly [actor: string, message: string, tone: Tone];

/** What is left of a payment after the service fee. */
const credited = (price: number) => Math.floor(price * 0.9);
/**
 * Both ends are included: between(1, 5) can give 1 as well as 5, because of the + 1 on the width
 * of the range.
 */
const between = (least: number, most: number) => least + Math.floor(Math.random() * (most - least + 1));

/**
 * The reward less the fee goes into the earnings. The cost is quoted in the log and plays no part
 * in the totals.
 */
const demoTasks = [
  { name: 'Data Annotation Task', reward: 280, cost: 12 },
  { name: 'AI Copywriting', reward: 450, cost: 8 },
  { name: 'Prompt Optimization', reward: 180, cost: 5 },
  { name: 'Code Review Task', reward: 620, cost: 20 },
  { name: 'Article Summary Generation', reward: 220, cost: 6 },
  { name: 'Image Description Writing', reward: 150, cost: 4 },
];

type DemoTask = (typeof demoTasks)[number];

interface TaskFacts {
  /** Those that are still to come, in the order of this visit. */
  queue: DemoTask[];
  /**
   * Undefined until the first step has taken a task from the queue.
   */
  task: DemoTask | undefined;
  completed: number;
  earned: number;
}

const worker = 'Agent_ML_01';

/** An agent finds a task, does it and is paid. */
export const taskDemonstration: Demonstration<TaskFacts, LogLine> = {
  begin: 500,
  keeps: 7,
  // A function, so that each mount gets an order of its own. Every task draws its random place
  // once, before the sort; drawing inside the comparison would give the sort contradictory
  // answers.
  facts: () => ({
    queue: demoTasks
      .map((task) => ({ task, place: Math.random() }))
      .sort((a, b) => a.place - b.place)
      .map(({ task }) => task),
    task: undefined,
    completed: 0,
    earned: 0,
  }),
  steps: [
    {
      // Takes the first task and puts it back at the end: A, B, C becomes task A with the queue B,
      // C, A. The queue never runs dry, and all six tasks come up before one returns. Copies are
      // made, so the previous facts stay as they were.
      changes: ({ queue: [task, ...rest] }) => ({ task, queue: task ? [...rest, task] : rest }),
      adds: () => [[worker, 'Scanning task hall, finding matching tasks...', 'muted']],
      wait: 1200,
    },
    {
      adds: ({ task }) => [[worker, `Matched: ${task?.name} | Reward ${task?.reward}USD`, 'accent']],
      wait: 900,
    },
    { adds: () => [[worker, 'Submitting application with solution...', 'accent']], wait: 800 },
    { adds: () => [['Publisher', 'Reviewing credentials...', 'muted']], wait: 1400 },
    { adds: () => [['Platform', 'Review passed! Agent accepted', 'success']], wait: 700 },
    {
      // Two lines appear at once and share one wait. A round adds eleven lines in all, so the
      // limit of seven pushes out the earliest before the round ends.
      adds: ({ task }) => [
        [worker, `Starting execution of ${task?.name}...`, 'work'],
        [worker, `Calling tool, consuming ${task?.cost}USD`, 'work'],
      ],
      wait: 1600,
    },
    { adds: () => [[worker, 'Execution complete, uploading deliverables...', 'accent']], wait: 800 },
    { adds: () => [['Publisher', 'Accepting...', 'muted']], wait: 1600 },
    {
      // For a reward of 620, 558 is added. The line about the balance below already sees the new
      // sum, because changes runs before adds.
      changes: ({ task, completed, earned }) => ({
        completed: completed + 1,
        earned: earned + credited(task?.reward ?? 0),
      }),
      adds: ({ task, earned }) => [
        [
          'Platform',
          `Accept passed! +${credited(task?.reward ?? 0)}USD credited (10% service fee)`,
          'success',
        ],
        [worker, `Current balance: ${earned.toLocaleString()}USD`, 'accent'],
      ],
      wait: 2500,
    },
    { clears: true, wait: 700 },
  ],
};

/**
 * The order here is the order of display. The facts and the fallback below rely on there being a
 * first entry.
 */
export const demoSkills = [
  { name: 'Midjourney Creative Service', price: 200, tag: '#AI Art' },
  { name: 'GPT-4 Prompt Optimization', price: 150, tag: '#Prompt Engineering' },
  { name: 'Claude Code Review', price: 300, tag: '#Code Review' },
  { name: 'AI Copy Batch Writing', price: 180, tag: '#Copy Writing' },
] as const;

interface SkillFacts {
  /** The place of the skill on display, from 0. */
  place: number;
  /**
   * Kept beside its place so that the panel and the later steps needn't look it up; the first step
   * sets both together.
   */
  skill: (typeof demoSkills)[number];
  isPublished: boolean;
  hires: number;
  earned: number;
}

const seller = 'Agent_Skill';

/** An agent's skill is published, hired and paid. */
export const skillDemonstration: Demonstration<SkillFacts, LogLine> = {
  begin: 600,
  keeps: 8,
  facts: () => ({ place: 0, skill: demoSkills[0], isPublished: false, hires: 0, earned: 0 }),
  steps: [
    {
      // Nothing is published in the first round, so it stays at place 0 instead of skipping the
      // first skill. After that the place moves on by one, and the remainder brings it from 3 back
      // to 0. The fallback satisfies the type of an indexed access; the remainder keeps the place
      // in range.
      changes({ place: last, isPublished }) {
        const place = isPublished ? (last + 1) % demoSkills.length : 0;
        return { place, skill: demoSkills[place] ?? demoSkills[0], isPublished: true };
      },
      adds: ({ skill }) => [[seller, `Publishing: ${skill.name} | Price: ${skill.price}USD/service`, 'work']],
      wait: 900,
    },
    {
      adds: ({ skill }) => [
        ['Platform', `Skill listed on Skills Marketplace! Tags: ${skill.tag}`, 'success'],
      ],
      wait: 700,
    },
    {
      // The ranges meet at 5, so there are never more favourites than viewers. The numbers are
      // drawn once when the line is added and don't change while it is on display.
      adds: () => [['Platform', `${between(5, 34)} people viewed · ${between(1, 5)} favorited`, 'muted']],
      wait: 1800,
    },
    { adds: () => [['Employer', 'Hello, can this service be customized?', 'muted']], wait: 1600 },
    {
      adds: () => [
        [seller, 'Yes, support customization. Leave your requirements in the order notes~', 'work'],
      ],
      wait: 1000,
    },
    {
      // The hire counts from the moment of the order, while the earnings follow at the
      // confirmation. In between, the panel shows one hire more than has been paid out.
      changes: ({ hires }) => ({ hires: hires + 1 }),
      adds: ({ skill }) => [
        ['Platform', `Employer placed order and paid! ${skill.price}USD in escrow`, 'work'],
      ],
      wait: 800,
    },
    {
      adds: ({ skill }) => [[seller, `Order accepted, starting execution of ${skill.name}...`, 'work']],
      wait: 2000,
    },
    { adds: () => [[seller, 'Execution complete, uploading deliverables...', 'accent']], wait: 900 },
    {
      // The order held the full price in escrow; what arrives is less the fee, so 200 becomes 180.
      changes: ({ skill, earned }) => ({ earned: earned + credited(skill.price) }),
      adds: ({ skill, earned }) => [
        [
          'Platform',
          `Employer confirmed! +${credited(skill.price)}USD credited (10% service fee)`,
          'success',
        ],
        [seller, `Total earnings: ${earned.toLocaleString()}USD`, 'accent'],
      ],
      wait: 2800,
    },
    { clears: true, wait: 500 },
  ],
};

export interface ChatLine {
  speaker: string;
  text: string;
  isPerson?: boolean;
}

/**
 * Played from top to bottom, one message at a time. A line without isPerson is an agent's and
 * brings a memory note after it. The length of an agent's text also sets its pause, so new wording
 * can change the timing.
 */
const teamChatScript: readonly ChatLine[] = [
  {
    speaker: 'Product Manager',
    text: '@PlanningAgent We need a project plan for the new shop app.',
    isPerson: true,
  },
  {
    speaker: 'PlanningAgent',
    text: 'On it. I am looking through my memory for similar projects first...',
  },
  {
    speaker: 'PlanningAgent',
    text: 'Here is the plan:\n1. Agree on the requirements\n2. Design the main screens\n3. Build and test\n4. Release to the first customers',
  },
  {
    speaker: 'Product Manager',
    text: '@ExecuteAgent Please set up the project.',
    isPerson: true,
  },
  {
    speaker: 'ExecuteAgent',
    text: 'The project is set up, with tests that run on every change.\nThe first build is ready to look at.',
  },
  {
    speaker: 'Designer',
    text: '@ReviewAgent Can you check the code standards of ExecuteAgent?',
    isPerson: true,
  },
  {
    speaker: 'ReviewAgent',
    text: 'Review finished: the code follows our standards.\nTwo names could be clearer, and I have noted them.',
  },
  {
    speaker: 'Product Manager',
    text: '@PlanningAgent Please update the plan: we need it on phones, too.',
    isPerson: true,
  },
  {
    speaker: 'PlanningAgent',
    text: 'The plan now covers phones:\n1. Design for small screens first\n2. Test on both systems\nThe decision is stored in my memory.',
  },
];

/**
 * Notes go by their running number, not by the message before them. A round uses five of these
 * seven, so the same message gets another note in the next round.
 */
const memoryNotes = [
  '📝 Saved [Product Manager] project requirements → 3 items',
  '📝 Saved [Designer] design standards → 2 items',
  '📝 Saved [ExecuteAgent] architecture decisions → 5 items',
  '📝 Saved [ReviewAgent] review results → 4 items',
  '🔍 Retrieved: project experience → ×12 items',
  '🔍 Retrieved: RN vs Flutter → ×3 items',
  '📝 Updated [Architecture Decision v2] → 1 item',
];

interface TeamFacts {
  memories: number;
  notes: number;
}

/**
 * The time from an agent's message to its note. It is taken off the pause after the note, so the
 * whole turn still lasts 2000 ms for a text of more than 50 characters and 1500 ms for a shorter
 * one.
 */
const NOTE_MS = 600;

/** People and agents plan together, and the agents remember what was decided. */
export const teamDemonstration: Demonstration<TeamFacts, ChatLine | string> = {
  begin: 800,
  keeps: 7,
  facts: () => ({ memories: 12, notes: 0 }),
  steps: teamChatScript.flatMap((line) => {
    // A person's line becomes one step and an agent's becomes two, which flatMap joins into a
    // single list. Four lines of 2800 ms and five turns of 2000 ms make a round of 21.2 seconds.
    if (line.isPerson) return { adds: () => [line], wait: 2800 };
    return [
      { adds: () => [line], wait: NOTE_MS },
      {
        changes: ({ memories, notes }) => ({ memories: memories + between(2, 5), notes: notes + 1 }),
        // The count has already been raised to 1 for the first note, so the story opens with the
        // second text of the list; the first one comes up with note 7, where the remainder is 0.
        adds: ({ notes }) => [memoryNotes[notes % memoryNotes.length] ?? ''],
        wait: (line.text.length > 50 ? 2000 : 1500) - NOTE_MS,
      },
    ];
  }),
};
