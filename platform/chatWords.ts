/** What the stand-in's assistant says. Its answers are written in advance, but they speak of what was asked. */

export interface Question {
  questionId: string;
  header: string;
  question: string;
  options: { label: string; description?: string }[];
  multiSelect: boolean;
  isOther: boolean;
}

/** How the assistant goes about a message. */
export interface Plan {
  steps: string[];
  questions?: Question[];
  /** The reply; `answers` are those to its questions, if it asked and was answered. */
  reply: (answers: string[]) => string;
  /** Ends without a reply, for this reason. */
  failure?: string;
}

/**
 * One such character is enough, so a message that mixes languages counts as Chinese.
 */
export const isChinese = (text: string) => /[\u4e00-\u9fff]/.test(text);

/** The subject of a message in a few words. */
function subjectOf(text: string) {
  // Only the first line counts, without the marks at its end: "What now?!" becomes "What now".
  const line =
    text
      .trim()
      .split('\n')[0]
      ?.replace(/[?？。.!！]+$/, '') ?? '';
  // Sixty characters stay whole. A longer line keeps at most 57 and the ellipsis, and no space is
  // left before it.
  return line.length > 60 ? `${line.slice(0, 57).trimEnd()}…` : line;
}

/**
 * Only the heading depends on the subject; the function shown is the same for every message. The
 * backticks are escaped because the reply is itself a template string.
 */
const codeReply = (subject: string) => `Here is a first version for “${subject}”:

\`\`\`ts
/** Groups entries by the day on which they were made. */
export function byDay<T extends { createdAt: string }>(entries: readonly T[]) {
  const days = new Map<string, T[]>();
  for (const entry of entries) {
    const day = entry.createdAt.slice(0, 10);
    days.set(day, [...(days.get(day) ?? []), entry]);
  }
  return days;
}
\`\`\`

It keeps the order of the entries. Call it with \`byDay(orders)\`; the keys read like \`2026-03-05\`.`;

const planReply = (subject: string) => `I looked into **${subject}**. This fits into the time you have:

| When | What | Cost |
|---|---|---|
| Morning | The quiet part first, while you are fresh | free |
| Noon | Lunch nearby, a table is held until 12:30 | $18 |
| Afternoon | Everything that needs other people | $40 |

- [x] Calendar checked, nothing collides
- [ ] Confirm the table

Shall I confirm it?`;

const researchReply = (subject: string) => `I compared what I found for **${subject}**:

| | Nordlys | Atelier Sol | Brightside |
|---|---|---|---|
| Price | $48 | $54 | $61 |
| Delivery | 3 weeks | Thursday | Tuesday |
| Reviews | 4.1 | **4.8** | 4.6 |

**Atelier Sol** is the best balance. The difference to the cheapest is $6, and you save two weeks.

Shall I write to them?`;

const plainReply = (subject: string) => `About “${subject}”, in short:

1. **Start small.** One step that you can finish today tells you more than a long plan.
2. **Write down what you expect.** Then you notice when it turns out differently.
3. **Look at it again on Friday.** I can remind you.

Tell me which part matters most to you, and I'll go deeper.`;

const chineseReply = (subject: string) => `关于“${subject}”，我整理了三点：

1. **先做最小的一步**，今天就能完成；
2. **记下你的预期**，结果不同时容易发现；
3. 周五再回头看一次，需要的话我来提醒你。

想先从哪一点开始？`;

/** The command has no language. */
const doctorPlan: Plan = {
  steps: [],
  // As the command doesn't tell which language its sender reads, the reply comes in both.
  reply: () =>
    'The Doctor is looking after my computer. You find its report in the settings.\n\n电脑体检已经开始，报告会出现在设置里。',
};
/** Gives the assistant a new goal, rather than asking for one that it has. */
export const givesGoal = /^\/goal\s+(?!list\b|pause\b|列表|暂停)\S/;

/**
 * The language follows the goal, not the command before it.
 */
const goalPlan = (goal: string): Plan =>
  isChinese(goal)
    ? {
        steps: ['正在了解你的目标'],
        reply: () => `“${goal}”现在是一个目标了。我先从第一步开始，有进展会告诉你。`,
      }
    : {
        steps: ['Thinking about what it takes'],
        reply: () =>
          `“${goal}” is a goal now. I begin with the first step, and you can watch it above the text box.`,
      };

const choice: Question[] = [
  {
    questionId: 'pace',
    header: 'Pace',
    question: 'How much time do you want to give this?',
    options: [
      { label: 'An hour', description: 'The essentials, today' },
      { label: 'A day', description: 'With a second look at the details' },
      { label: 'No hurry' },
    ],
    multiSelect: false,
    isOther: false,
  },
  {
    questionId: 'matters',
    header: 'What matters',
    question: 'What should I pay attention to?',
    options: [{ label: 'Price' }, { label: 'Quality' }, { label: 'Little effort' }],
    multiSelect: true,
    isOther: true,
  },
];

const chineseChoice: Question[] = [
  {
    questionId: 'pace',
    header: '节奏',
    question: '你想为这件事花多少时间？',
    options: [{ label: '一小时', description: '今天先做要点' }, { label: '一天' }, { label: '不着急' }],
    multiSelect: false,
    isOther: false,
  },
];

/** Whoever asks for it gets the reply as speech. */
export const wantsSpeech = (text: string) => /\b(aloud|voice|say)\b|语音|朗读/i.test(text);

/**
 * Words in the message decide: "code" answers with code, "plan" with a table, "choose" asks first, "research" takes
 * many steps, "fail" goes wrong. What needs a feature has its word among the `errands` of the platform.
 */
export function planFor(text: string): Plan {
  // A message such as "?" leaves nothing once its end marks are gone, and the replies need
  // something to name.
  const subject = subjectOf(text) || 'your files';
  // The commands are tested before the language and the words, so "/goal plan a trip" sets a goal
  // and doesn't get the table.
  if (/^\/doctor\b/i.test(text)) return doctorPlan;
  // Cuts off "/goal" and one space, six characters; `subjectOf` trims any further space. "/goal
  // Learn Dutch." gives "Learn Dutch".
  if (givesGoal.test(text)) return goalPlan(subjectOf(text.slice(6)));
  if (isChinese(text)) {
    const asks = /选|决定|帮我挑/.test(text);
    // If `asks` is false, spreading it adds nothing and the plan has no `questions` at all.
    return {
      steps: ['正在理解你的问题', '查看相关的记忆和文件', '整理要点'],
      ...(asks && { questions: chineseChoice }),
      // The answers to all questions come as one list. If it is empty, the opening line is left
      // out.
      reply: (answers) =>
        (answers.length ? `好，按“${answers.join('、')}”来。\n\n` : '') + chineseReply(subject),
    };
  }
  // The first group that matches decides, so the order of these tests matters: "Compare code for a
  // trip" is research, although it also has words of two later groups.
  const has = (words: RegExp) => words.test(text);
  // There is no word boundary at the end, so "failed" and "failure" count too. The groups below
  // want whole words: "codes" doesn't ask for code.
  if (has(/\bfail/i)) {
    return {
      steps: ['Reading your message', 'Opening the page you named'],
      failure: 'The page asked for a password that I don’t have.',
      // `Plan` requires a reply even where `failure` ends the answer before one.
      reply: () => '',
    };
  }
  if (has(/\b(choose|decide|which)\b/i)) {
    return {
      steps: ['Reading your message', 'Comparing what there is'],
      questions: choice,
      // The answers "Price" and "Quality" open the reply with "With **Price**, **Quality** in
      // mind:".
      reply: (answers) =>
        (answers.length ? `With **${answers.join('**, **')}** in mind:\n\n` : '') + plainReply(subject),
    };
  }
  // Stands before the test for code, so "find the function" searches instead of writing one.
  if (has(/\b(research|find|compare|look up)\b/i)) {
    return {
      steps: [
        'Reading your message',
        'Searching the web',
        'Reading three articles',
        'Comparing what they say',
        'Checking the newest numbers',
        'Looking into your notes',
        'Writing it down',
      ],
      reply: () => researchReply(subject),
    };
  }
  if (has(/\b(code|function|script|typescript|python|css|sql)\b/i)) {
    return {
      steps: ['Reading your message', 'Writing the function', 'Trying it on your data'],
      reply: () => codeReply(subject),
    };
  }
  // Everyday words such as "day" and "week" are enough here, which is why the narrower groups come
  // first.
  if (has(/\b(plan|trip|day|week|schedule)\b/i)) {
    return {
      steps: ['Reading your message', 'Looking at your calendar'],
      reply: () => planReply(subject),
    };
  }
  // Whatever matched no group gets the plain reply.
  return { steps: ['Reading your message', 'Thinking it over'], reply: () => plainReply(subject) };
}
