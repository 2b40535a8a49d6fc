/** A memory card before the stand-in gives it an id and a date. */
export interface CardSample {
  type: string;
  content: string;
  /** What it is about: of each topic there is one current card. */
  topic?: string;
  /** It was learned from the messages with this word. */
  word?: string;
  ownerMade?: boolean;
  sensitive?: boolean;
  /** What it said before. */
  earlier?: readonly string[];
  /** A later card took its place. */
  replaced?: boolean;
}

/** What the assistants know at first, by space. Spaces without a list start with none. */
export const cardSamples: Record<number, readonly CardSample[]> = {
  11: [
    {
      type: 'preference',
      content: 'Mira wants invoices in a friendly tone, with 14 days to pay.',
      word: 'invoice',
    },
    {
      type: 'fact',
      content: 'The arc lamp costs $148 in linen and $176 in smoked glass.',
      topic: 'price of the arc lamp',
      word: 'arc lamp',
      earlier: ['The arc lamp costs $139.', 'The arc lamp will cost about $120.'],
    },
    {
      type: 'project',
      content: 'The spring catalogue goes to print on the 14th; the photos of the wall light are missing.',
      word: 'spring catalogue',
    },
    { type: 'person', content: 'Inês runs the workshop in Lisbon and answers in the morning.', word: 'Inês' },
    {
      type: 'decision',
      content: 'The smoked glass stays, the clear one goes.\nWhoever asks for clear glass gets linen.',
      topic: 'glass',
      ownerMade: true,
    },
    { type: 'lesson', content: 'Eyes notice relative steps: dimmers follow a curve.', word: 'dimmer' },
    {
      type: 'fact',
      content: 'Mira is allergic to wasp stings and has a kit in the bee house.',
      sensitive: true,
      word: 'hive inspection',
    },
    { type: 'habit', content: 'Plans the week on Sunday evening.', word: 'weekend' },
    { type: 'decision', content: 'Only clear glass is used.', topic: 'glass', replaced: true },
    {
      type: 'preference',
      content: 'Mira prefers calls before noon.',
      topic: 'calls',
      word: 'call',
      replaced: true,
    },
  ],
  14: [
    { type: 'preference', content: '林俊喜欢周六早上出发，不赶晚高峰。', word: '周六' },
    { type: 'fact', content: '背包里总放一件薄外套和 1.5 升水。', ownerMade: true },
  ],
  15: [
    { type: 'project', content: '本周六去云居山，单程大约 9 公里。', word: '云居山' },
    { type: 'person', content: 'Mira brings sandwiches for everyone.', word: 'sandwiches' },
  ],
};

/** Spaces from before there were cards: they keep plain memories. */
export const plainMemories: Record<number, readonly string[]> = {
  12: [
    'Linen shades need five days, smoked glass needs twelve.',
    'Jun polishes scratched brass fittings; nothing is sent back.',
    'The crates are labelled A to F and go into the van the night before.',
    'Our dimmers work with 0–10 V.',
    'The workshop in Lisbon takes six arc lamps by the end of the month.',
  ],
  13: Array.from({ length: 47 }, (_, index) => {
    const rooms = ['kitchen', 'hall', 'workshop', 'bedroom', 'garden house'];
    const notes = [
      'The bulb in the % is an E14 with 4 watts.',
      'The window of the % closes only when it is lifted.',
      'The paint in the % is called “Chalk 12”.',
      'The fuse for the % is the third from the left.',
    ];
    return notes[index % notes.length]?.replace('%', rooms[index % rooms.length] ?? '') ?? '';
  }),
};

const studioReports = [
  {
    content:
      'Two invoices went out, and the supplier confirmed the 14th.\nThe price of the second batch is open.',
    highlights: ['Invoices sent', 'Delivery on the 14th'],
  },
  {
    content: 'A quiet day: the photos of the wall light were sorted by date, 48 pictures in all.',
    highlights: ['48 pictures sorted'],
  },
  {
    content:
      'Three offers for brass fittings were compared. The second one costs $6 more and comes on Thursday.',
    highlights: ['Atelier Sol chosen', 'Saved two weeks'],
  },
];

const hikingReports = [
  { content: '查了周六的天气，也列好了装备。', highlights: ['多云，12 到 19 °C', '装备清单'] },
];

/** What the assistants write in the evening, over and over again, by the id of the space. */
export const dailyReports: Record<number, typeof studioReports> = {
  ...{ 11: studioReports, 12: studioReports, 13: studioReports },
  ...{ 14: hikingReports, 15: hikingReports },
};
