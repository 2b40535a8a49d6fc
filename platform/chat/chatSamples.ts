/** One question and its answer. "{it}" stands for one of the things below. */
export interface Talk {
  /**
   * Becomes a message by the owner of the space. The placeholder is filled in only for the older
   * talks, which are taken from exchanges; in the two lists of recent talks it would be shown as
   * it stands.
   */
  question: string;
  /** A file that goes with the question. */
  picture?: string;
  /**
   * Shown as the progress lines of the finished run. Their number also sets how long the run took,
   * at four seconds a step and four more before the reply. Without steps the reply follows four
   * seconds after the question.
   */
  steps?: readonly string[];
  /**
   * Markdown, so a line break that should be visible has to be written as a list, a table or an
   * empty line. In a reply that is spoken, the same text is also handed to the maker of the audio.
   */
  reply: string;
  /** The reply is spoken. */
  aloud?: boolean;
}

/**
 * Each entry has to fit into the middle of any sentence in exchanges, hence the small first letter
 * and the article. Singular and plural are mixed, so a sentence there should not make {it} the
 * subject of a verb that depends on the number. The history picks entries by a step of 5 modulo
 * the length; a length divisible by 5 would leave most of them unused.
 */
export const things = [
  'the arc lamp',
  'the honey labels',
  'the workshop invoice',
  'the wall light',
  'the spring catalogue',
  'the linen shades',
  'the hive inspection',
  'the Lisbon order',
  'the photo shoot',
  'the brass fittings',
  'the newsletter',
];

/**
 * The stock from which the long history is repeated, about 187 times over for 1496 pairs. Adding
 * or removing a talk changes which one falls on which day, and a length divisible by 7 would leave
 * out most of them, because the history walks the list in steps of 7. Keep {it} out of the steps,
 * where it is not replaced, and leave out picture and aloud, which are not carried over from here.
 */
export const exchanges: readonly Talk[] = [
  {
    question: 'Where did we leave off with {it}?',
    steps: ['Looking into your notes'],
    reply:
      'With {it}, two things are open:\n\n1. The price for the second batch\n2. A photo that shows the **warm** light\n\nYou wanted to decide on both after the weekend.',
  },
  {
    question: 'Write a short mail to the supplier about {it}.',
    steps: ['Reading the last mails', 'Writing the draft'],
    reply:
      'Here it is:\n\n> Hello Inês,\n>\n> thank you for the samples. We would like to go on with {it} as discussed. Could you confirm the delivery for the 14th?\n>\n> Best wishes\n> Mira\n\nShall I send it?',
  },
  { question: 'Thanks, that is all for {it}.', reply: 'Gladly. I’ve put it on the list of finished things.' },
  {
    question: 'How much did {it} cost us so far?',
    steps: ['Opening the ledger', 'Adding up the entries'],
    reply:
      '| Entry | Amount |\n|---|---:|\n| Material | $312.40 |\n| Work | $540.00 |\n| Shipping | $38.90 |\n| **Together** | **$891.30** |\n\nThat is 4 % below what you planned for {it}.',
  },
  {
    question: 'Can you write a script that renames the pictures of {it}?',
    steps: ['Looking at the folder', 'Writing the script', 'Trying it on a copy'],
    reply:
      'This renames them by the day they were taken:\n\n```python\nfrom pathlib import Path\nfrom datetime import datetime\n\nfolder = Path("pictures")\nfor index, file in enumerate(sorted(folder.glob("*.jpg")), start=1):\n    day = datetime.fromtimestamp(file.stat().st_mtime)\n    file.rename(folder / f"{day:%Y-%m-%d}-{index:03}.jpg")\n```\n\nIt ran on a copy first; all 48 pictures of {it} kept their order.',
  },
  {
    question: 'Remind me of {it} tomorrow at nine.',
    reply: 'Done. I’ll write to you tomorrow at **9:00**.',
  },
  {
    question: 'Compare three offers for {it}.',
    steps: [
      'Searching for offers',
      'Reading the first page',
      'Reading the second page',
      'Reading the third page',
      'Checking delivery times',
      'Comparing the prices',
    ],
    reply:
      'I’d take the second one:\n\n- **Nordlys**: cheapest, but three weeks of waiting\n- **Atelier Sol**: $6 more, here on Thursday\n- **Brightside**: good reviews, no invoice for companies\n\nFor {it} the date matters more than six dollars.',
  },
  {
    question: 'What should I say about {it} at the fair?',
    steps: ['Thinking it over'],
    reply:
      'Three sentences are enough:\n\n1. It is made by hand, a few streets from here.\n2. The light is warm and doesn’t flicker.\n3. Whoever orders {it} at the fair gets it before the holidays.\n\nPeople remember the *second* one best if you switch it on while you say it.',
  },
];

/** The last day with the assistant. */
export const newestTalk: readonly Talk[] = [
  {
    question: 'Good morning! What is on today?',
    steps: ['Looking at your calendar', 'Checking the weather'],
    reply:
      'Good morning, Mira. A calm day:\n\n- **10:00** Call with the workshop in Lisbon\n- **14:30** Bees: second look at hive 3, it will be dry and 17 °C\n- The smoked glass arrives between 9 and 12\n\nThe invoice for the wall lights is due tomorrow. Shall I prepare it?',
  },
  {
    question: 'Yes please. And make it a friendly one.',
    reply: 'It’s in your drafts: friendly, with the new address and 14 days to pay.',
    aloud: true,
  },
  {
    question: 'The dimmer flickers below 10 %. Can you look at this and tell me what is wrong?',
    picture: 'sample-desk-lamp',
    steps: ['Reading your message', 'Looking into the driver’s data sheet', 'Trying a fix'],
    reply:
      'The step at the low end is too coarse. Eyes notice *relative* changes, so let the curve follow that:\n\n```ts\n/** Maps the knob (0 to 1) to a duty cycle that looks even. */\nexport function dutyFor(knob: number): number {\n  const level = Math.min(1, Math.max(0, knob));\n  return level === 0 ? 0 : 0.004 * 250 ** level;\n}\n```\n\nThe lowest step is now 0.4 % and each further one looks equally large.',
  },
  {
    question: 'That works beautifully, thank you!',
    reply:
      'Lovely. I’ve saved it with the notes on the arc lamp, so the next batch has it from the start. ✨',
  },
];

/**
 * Takes the place of newestTalk when the owner's language is zh. Being two talks, they fall 13
 * hours apart, the last 8 minutes before the start. The older part of a long history still comes
 * from exchanges and stays English.
 */
export const chineseTalk: readonly Talk[] = [
  {
    question: '周六的徒步路线帮我看一下天气。',
    steps: ['查看天气预报', '核对路线'],
    reply:
      '周六**多云转晴**，12 到 19 °C，午后有微风，适合徒步。\n\n- 07:40 东站出发\n- 建议带一件薄外套和 1.5 升水',
  },
  { question: '好的，提醒我周五晚上收拾背包。', reply: '已设置：周五 **20:00** 提醒你收拾背包。' },
];
