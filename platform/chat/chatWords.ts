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
  /**
   * Shown while the assistant works. A plan from planFor that has steps but neither a reply nor a
   * failure means that no words were recognised, and the caller has to find an answer elsewhere.
   */
  steps: string[];
  questions?: Question[];
  /** The reply; `answers` are those to its questions, if it asked and was answered. */
  reply?: (answers: string[]) => string;
  /** The id of a picture that comes with it. */
  picture?: string;
  /** Ends without a reply, for this reason. */
  failure?: string;
}

/**
 * One Chinese character anywhere is enough, so a mixed message counts as Chinese. Punctuation
 * alone does not count, as it lies outside this range.
 */
export const isChinese = (text: string) => /[\u4e00-\u9fff]/.test(text);

/** The subject of a message in a few words. */
function subjectOf(text: string) {
  // Only the first line counts, without its closing punctuation, because the subject is set into
  // the middle of other sentences. An empty message gives an empty subject.
  const line =
    text
      .trim()
      .split('\n')[0]
      ?.replace(/[?？。.!！]+$/, '') ?? '';
  // Up to 60 characters stay as they are. A line of 61 is cut to 57 or fewer, without a space
  // before the ellipsis.
  return line.length > 60 ? `${line.slice(0, 57).trimEnd()}…` : line;
}

/**
 * The backticks inside are escaped because the text is itself a template literal; a bare one would
 * end it.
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

/**
 * The sentences below the table repeat its figures: $54 less $48 is the $6 mentioned. Change them
 * together.
 */
const researchReply = (subject: string) => `I compared what I found for **${subject}**:

| | Nordlys | Atelier Sol | Brightside |
|---|---|---|---|
| Price | $48 | $54 | $61 |
| Delivery | 3 weeks | Thursday | Tuesday |
| Reviews | 4.1 | **4.8** | 4.6 |

**Atelier Sol** is the best balance. The difference to the cheapest is $6, and you save two weeks.

Shall I write to them?`;

/**
 * The fixed answers by key. planFor looks up news, abilities, refusal and greeting by the names in
 * the talk table, so those four have to stay plain strings, while the functions take what was
 * found in the message.
 */
const english = {
  news: `Three stories. They are made up, as this is a sample:

| Story | Why it matters |
|---|---|
| A phone battery that lasts a week goes on sale | No more chargers on short trips |
| Libraries lend out small robots for repairs | Things are kept for longer |
| A browser reads long contracts aloud | Fewer surprises in the small print |`,
  abilities: `On a computer of my own I can:

- read up on something and compare offers
- write and send mails, once you have allowed it
- remind you, and work towards a goal on my own
- look after your calendar, your notes and your expenses

This is a sample, so my answers are written in advance. A good start: “Research a desk lamp”.`,
  wallpaper: 'Here it is: hills before sunrise, in quiet colours. Open it to save it.',
  refusal: 'All right, then I leave it.',
  greeting: 'Hello! What shall we do today?',
  name: (name: string) => `Nice to meet you, ${name}! What shall we do today?`,
  chosen: (answers: string) =>
    `You chose **${answers}**. The real Weni would go on with that; this is a sample.`,
  // The suggestions have to lead somewhere: research, function, plan and choose are each a word
  // that planFor knows. Check them when its patterns change.
  sample: (subject: string) =>
    `This is a sample of Weni, which has no answer to “${subject}”, but you can try “Research a desk lamp”, “Write a function that sorts orders”, “Plan my Saturday” or “Help me choose a gift”.`,
};

/**
 * Typed after the English texts, so a key that is missing here fails the type check.
 */
const chinese: typeof english = {
  news: `三条新闻。这是示例，内容都是虚构的：

| 新闻 | 为什么值得关注 |
|---|---|
| 续航一周的手机电池上市 | 短途出行不用带充电器 |
| 图书馆开始出借维修小机器人 | 物品可以用得更久 |
| 浏览器可以朗读冗长的合同 | 少踩条款里的坑 |`,
  abilities: `我有一台自己的电脑，可以：

- 查资料、比较报价
- 写邮件，经你批准后发送
- 提醒你，并自己推进一个目标
- 照看你的日历、笔记和开销

这是示例，我的回答是预先写好的。不妨先试试：“帮我选一份礼物”。`,
  wallpaper: '画好了：日出前的山丘，颜色很安静。点开就可以保存。',
  refusal: '好的，那就不做了。',
  greeting: '你好！今天想做点什么？',
  name: (name) => `很高兴认识你，${name}！今天想做点什么？`,
  chosen: (answers) => `你选择了“${answers}”。真正的 Weni 会据此继续；这里只是示例。`,
  // Here 选 leads to the questions and /goal to a new goal, both in planFor. The expense in the
  // middle has no pattern there.
  sample: (subject) =>
    `这是 Weni 的示例，答不了“${subject}”，不过你可以试试“帮我选一份礼物”、“咖啡花了 12 元”或“/goal 读完一本书”。`,
};

/** What needs no thought, by the words that ask for it. */
const talk: readonly [words: RegExp, answer: 'news' | 'abilities' | 'refusal' | 'greeting'][] = [
  [/\btech news\b|科技新闻/i, 'news'],
  [/\bwhat can you\b|能帮我做(哪些|什么)/i, 'abilities'],
  [
    /^(no|nope|no,? thank(s| you)|never ?mind|not now|不|不[用要]了?|不了|不需要|算了)[,，.。!！\s]*(谢谢)?[.。!！]*$/i,
    'refusal',
  ],
  [
    /^(hi|hello|hey|good (morning|day|afternoon|evening)|你好|您好|嗨|早上好|晚上好)(?![a-z]).{0,12}$/i,
    'greeting',
  ],
];

/** What is said to a message for which nothing else was prepared. */
export const sampleReply = (text: string) =>
  (isChinese(text) ? chinese : english).sample(subjectOf(text) || 'your files');

/** The command has no language. */
const doctorPlan: Plan = {
  steps: [],
  reply: () =>
    'The Doctor is looking after my computer. You find its report in the settings.\n\n电脑体检已经开始，报告会出现在设置里。',
};
/** Gives the assistant a new goal, rather than asking for one that it has. */
export const givesGoal = /^\/goal\s+(?!list\b|pause\b|列表|暂停)\S/;

/**
 * The language is judged by the goal alone, since the command in front of it is the same in both.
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

/**
 * Has one question where the English version has two. The reply joins however many answers come,
 * so the two lists need not match.
 */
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

export const asksForPicture = (text: string) => /\bwallpaper\b|壁纸/i.test(text);

/**
 * Words in the message decide: "code" answers with code, "plan" with a table, "choose" asks first, "research" takes
 * many steps, "fail" goes wrong. What needs a feature has its word among the `errands` of the platform.
 */
export function planFor(text: string): Plan {
  const subject = subjectOf(text);
  const has = (words: RegExp) => words.test(text);
  // The order of the checks is the rule here: the first match wins. Commands come first because
  // their text may contain any of the words below, as in "/goal choose a school".
  if (has(/^\/doctor\b/i)) return doctorPlan;
  // Cuts off "/goal" and one space, six characters; further spaces are trimmed by subjectOf.
  // "/goal Read a book." becomes "Read a book".
  if (givesGoal.test(text)) return goalPlan(subjectOf(text.slice(6)));

  const isZh = isChinese(text);
  const words = isZh ? chinese : english;
  const reading = isZh ? '正在理解你的问题' : 'Reading your message';
  const name = /\bmy name is (\p{L}+)|我叫\s*(\p{L}{1,4})/iu.exec(text)?.slice(1).find(Boolean);
  if (name) return { steps: [reading], reply: () => words.name(name) };
  // Comes before the single words below, so "What can you research?" is answered with the
  // abilities and not with a comparison.
  const answer = talk.find(([asked]) => has(asked))?.[1];
  if (answer) return { steps: [reading], reply: () => words[answer] };
  if (asksForPicture(text)) {
    const drawing = isZh ? '正在画' : 'Drawing it';
    return { steps: [reading, drawing], reply: () => words.wallpaper, picture: 'sample-wallpaper' };
  }
  // The word boundaries stand around the English words only, because \b does not see Chinese
  // characters as letters. "Help me choose a wallpaper" does not get here; the picture was checked
  // first.
  if (has(/\b(choose|decide)\b|选|决定/i)) {
    return {
      steps: [reading, isZh ? '整理要点' : 'Comparing what there is'],
      questions: isZh ? chineseChoice : choice,
      // An empty list means that nothing was chosen, which is taken as a refusal.
      reply: (answers) => (answers.length ? words.chosen(answers.join(', ')) : words.refusal),
    };
  }
  // Without a closing boundary, so "failed" and "failure" match as well. The plan has a failure in
  // place of a reply.
  if (has(/\bfail/i)) {
    return {
      steps: [reading, 'Opening the page you named'],
      failure: 'The page asked for a password that I don’t have.',
    };
  }
  // From here on the patterns are English only. A Chinese message gets this far and matches if it
  // contains such a word, like python; its first step is then Chinese and the reply English.
  if (has(/\b(research|compare|look up)\b/i)) {
    return {
      steps: [
        reading,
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
  // Checked after research and before plan: "Compare two code editors" gets the comparison, and
  // "Write a script for my trip" gets code.
  if (has(/\b(code|function|script|typescript|python|css|sql)\b/i)) {
    return {
      steps: [reading, 'Writing the function', 'Trying it on your data'],
      reply: () => codeReply(subject),
    };
  }
  if (has(/\b(plan|trip|schedule)\b/i)) {
    return { steps: [reading, 'Looking at your calendar'], reply: () => planReply(subject) };
  }
  // Nothing matched. Leaving out the reply, instead of putting the sample text here, lets the
  // caller try something else first.
  return { steps: [reading] };
}
