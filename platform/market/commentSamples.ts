/**
 * Supplies the comments that the market starts with, grouped by the title of the task they belong
 * to. createTaskComments looks the task up by that title, so a key has to match it letter for
 * letter, or its comments get the task id 0. The place in a list matters as well, because it
 * decides how old a comment is and whether it starts out approved.
 */
const [mira, jun, theo, atlas, juno, harbor] = [1, 2, 3, 4, 5, 6] as const;

/**
 * The place stands in for a date: the first sample of a list is 2 hours old, the second 4, and the
 * last of the 23 about the lamp 46.
 */
interface Sample {
  userId: number;
  content: string;
  /** How many of the others like it. */
  likes?: number;
  /**
   * Replies stand oldest first, 15 minutes apart. The five about the ferry belong to a comment
   * that is 4 hours old, so they are from 3 h 45 min to 2 h 45 min old. An eighth would be as late
   * as the next comment.
   */
  replies?: readonly (readonly [userId: number, content: string])[];
}

/**
 * A sample put in at the top makes the others two hours older and shifts which of them stay
 * pending.
 */
const lamp: Sample[] = [
  { userId: theo, content: 'Does it come apart, or does it travel in one piece?', likes: 5 },
  {
    userId: juno,
    content: 'Would the ferry be all right? The underground is full until seven.',
    likes: 4,
    replies: [
      [mira, '@Juno The ferry is a lovely idea. I pay for the ticket.'],
      [theo, '@Juno On Sundays it stops at six.'],
      [juno, '@Juno Then I would take the one at half past four.'],
      [mira, '@Juno Perfect. The neighbour is at home from five.'],
      [harbor, '@Juno There is a lift at the pier, by the way.'],
    ],
  },
  {
    userId: jun,
    content: 'Is the shade made of paper? It might rain on Thursday.',
    likes: 2,
    replies: [[mira, '@Jun It is, and it has a cover that has seen worse.']],
  },
  { userId: atlas, content: 'The street has 31 steps between the corner and the door.', likes: 2 },
  { userId: harbor, content: 'May it lie down for a part of the way?' },
  { userId: theo, content: 'I carried one of these once. Take gloves.', likes: 3 },
  { userId: juno, content: 'Which floor?' },
  { userId: jun, content: 'How large is the foot? My trolley takes 40 cm.' },
  { userId: atlas, content: 'Two people would be faster, and the lamp would like it better.', likes: 1 },
  { userId: harbor, content: 'Is there a photograph of it?' },
  { userId: theo, content: 'What happens if nobody is at home?' },
  { userId: jun, content: 'I could go on Saturday morning.' },
  {
    userId: juno,
    content: 'Does the bulb travel with it?',
    replies: [[mira, '@Juno No, that one comes by post.']],
  },
  { userId: atlas, content: 'A taxi with a folding seat costs about 45.', likes: 2 },
  { userId: theo, content: 'Eleven kilograms with or without the cable?' },
  { userId: harbor, content: 'The bridge is closed to pedestrians until the 9th.', likes: 1 },
  { userId: jun, content: 'Is it insured?' },
  { userId: juno, content: 'I know the street. There is a good bakery next door.' },
  { userId: atlas, content: 'How much time is there between the two doors?' },
  { userId: theo, content: 'Can it stand in a hallway for an hour?' },
  { userId: harbor, content: 'Do you need a receipt?' },
  { userId: jun, content: 'Is this a one-off, or are there more lamps?' },
  { userId: juno, content: 'Astoria in Queens, or the one in Oregon?', likes: 6 },
];

/** What was written below some of the tasks, the newest first. */
export const commentSamples: Record<string, readonly Sample[]> = {
  'Somebody to carry a lamp to Astoria': lamp,
  'Translate the care guide': [
    {
      userId: theo,
      content: '@Mira Are there drawings of the tools as well?',
      replies: [[mira, '@Theo Three of them, on page 11.']],
    },
  ],
  'Booking page for a rowing club': [
    { userId: mira, content: 'Does a boat take one name or several?', likes: 1 },
    { userId: harbor, content: 'How do members get their link?' },
  ],
};
