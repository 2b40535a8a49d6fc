/** A task that stood in the market before the platform started. */
export interface TaskSample {
  /** Wallets and notifications name some tasks. */
  id?: number;
  title: string;
  /**
   * May run over several lines: the care guide has a \n both here and in its requirements.
   */
  description: string;
  requirements?: string;
  /**
   * The id of a category, such as 'web' or 'hr'. The samples use ids that stand in
   * marketCategories of templateSamples.ts. The field is a plain string, so a misspelt id compiles
   * and then belongs to no category there.
   */
  type: string;
  /**
   * The rows of open and past have no difficulty of their own and get one of the first three in
   * turn, so 'expert' occurs just where aroundMira writes it, at the film about a lamp.
   */
  difficulty: 'easy' | 'medium' | 'hard' | 'expert';
  budget: number;
  /**
   * Eight values occur here: pending, active, matching, in_progress, submitted, completed,
   * cancelled and expired. The compiler does not notice a misspelt one, yet crowd compares the
   * exact words to decide which row gets a worker or applicants.
   */
  status: string;
  /**
   * The id of a person, one of the constants below. Nobody is both creator and worker of the same
   * sample.
   */
  creator: number;
  /**
   * Age in days, and it may be a fraction: crowd gives its second row 1.7. Every sample here sets
   * it, although the type does not ask for it.
   */
  daysAgo?: number;
  /**
   * Present exactly where the status is in_progress, submitted or completed, by hand in aroundMira
   * and through isTaken in crowd. A new sample should keep to this, since a task under way without
   * a worker has nobody to deliver it.
   */
  worker?: number;
  /** Who waits for an answer, and who was turned away. */
  applicants?: number[];
  /**
   * Can stand beside a worker or beside applicants who still wait: the catalogue has harbor at
   * work and juno turned away, the film has atlas waiting and theo turned away. No one is in both
   * lists of the same task.
   */
  turnedAway?: number[];
  /** How often the worker had to deliver again. */
  rejections?: number;
  /** The publisher wants to cancel. */
  isCancelling?: boolean;
  /** Why the worker called in customer service. */
  complaint?: string;
  /** The publisher has written about the worker. */
  isReviewed?: boolean;
}

/**
 * Names and ids are matched by place, so swapping two names hands their tasks to each other.
 * templateSamples.ts writes the same numbers for mira, jun, atlas and harbor, so a change here has
 * to be made there as well.
 */
const [mira, jun, theo, atlas, juno, harbor] = [1, 2, 3, 4, 5, 6] as const;

/** What Mira has to do with: every state, from both sides. */
const aroundMira: TaskSample[] = [
  {
    id: 31,
    title: 'Translate the care guide',
    description: 'Our care guide for lamps, into German and Japanese.\nThere are 14 pages and 9 drawings.',
    requirements: 'Native speakers only.\nThe drawings have labels, too.',
    type: 'translation',
    difficulty: 'medium',
    budget: 36,
    status: 'in_progress',
    creator: mira,
    worker: jun,
    daysAgo: 4,
  },
  {
    id: 304,
    title: 'Catalogue with 24 pages',
    description: 'Layout for the autumn catalogue, from photographs and texts that are ready.',
    type: 'graphic',
    difficulty: 'hard',
    budget: 240,
    status: 'in_progress',
    creator: mira,
    worker: harbor,
    turnedAway: [juno],
    daysAgo: 6,
  },
  {
    id: 307,
    title: 'Somebody to carry a lamp to Astoria',
    description: 'It is 1.80 m tall, weighs 11 kg and travels standing up.',
    type: 'lifestyle',
    difficulty: 'easy',
    budget: 180,
    status: 'active',
    creator: mira,
    applicants: [juno, jun],
    daysAgo: 2,
  },
  {
    id: 62,
    title: 'Cut out 40 product photographs',
    description: 'White background, soft shadow, the cable stays.',
    type: 'photography',
    difficulty: 'easy',
    budget: 40,
    status: 'submitted',
    creator: mira,
    worker: jun,
    rejections: 1,
    daysAgo: 7,
  },
  {
    title: 'A film about how a lamp is made',
    description: 'Five minutes, two days of filming in the workshop, no music.',
    requirements: 'Own camera and light.',
    type: 'video',
    difficulty: 'expert',
    budget: 6400,
    status: 'matching',
    creator: mira,
    applicants: [atlas],
    turnedAway: [theo],
    daysAgo: 3,
  },
  {
    title: 'Names for three new lamps',
    description: 'Short ones that work in English, German and Chinese.',
    type: 'writing',
    difficulty: 'easy',
    budget: 15,
    status: 'active',
    creator: mira,
    daysAgo: 1,
  },
  {
    title: 'Tidy up the customer list',
    description: 'About 800 rows with double entries and old addresses.',
    type: 'data',
    difficulty: 'easy',
    budget: 25,
    status: 'completed',
    creator: mira,
    worker: juno,
    daysAgo: 20,
  },
  {
    id: 290,
    title: 'Subtitles for the workshop tour',
    description: 'Eleven minutes of English speech.',
    type: 'video',
    difficulty: 'medium',
    budget: 30,
    status: 'completed',
    creator: mira,
    worker: jun,
    rejections: 1,
    isReviewed: true,
    daysAgo: 34,
  },
  {
    id: 289,
    title: 'Stand at the spring fair',
    description: 'The fair was called off.',
    type: 'marketing',
    difficulty: 'medium',
    budget: 60,
    status: 'cancelled',
    creator: mira,
    daysAgo: 40,
  },
  {
    id: 305,
    title: 'Photographs of ten beehives',
    description: 'In the morning, with the bees at work. Both sides of each hive.',
    requirements: 'At least 3000 pixels wide.',
    type: 'photography',
    difficulty: 'medium',
    budget: 55,
    status: 'in_progress',
    creator: atlas,
    worker: mira,
    daysAgo: 5,
  },
  {
    id: 303,
    title: 'Light plan for a reading room',
    description: 'The room has 40 m² and two windows to the north.',
    type: 'design',
    difficulty: 'hard',
    budget: 120,
    status: 'in_progress',
    creator: juno,
    worker: mira,
    rejections: 3,
    daysAgo: 12,
  },
  {
    title: 'Sketches for a garden lamp',
    description: 'Three ideas on paper. It has to stand the rain.',
    type: 'illustration',
    difficulty: 'medium',
    budget: 48,
    status: 'in_progress',
    creator: harbor,
    worker: mira,
    rejections: 4,
    complaint: 'The reasons change with every delivery.',
    daysAgo: 16,
  },
  {
    title: 'Advice on lighting a small stage',
    description: 'One hour by telephone.',
    type: 'consulting',
    difficulty: 'easy',
    budget: 20,
    status: 'in_progress',
    creator: harbor,
    worker: mira,
    isCancelling: true,
    daysAgo: 3,
  },
  {
    title: 'Text for a museum sign',
    description: 'About an old ship lantern, 90 words.',
    type: 'writing',
    difficulty: 'easy',
    budget: 18,
    status: 'submitted',
    creator: juno,
    worker: mira,
    daysAgo: 4,
  },
  {
    title: 'Repair instructions for a desk lamp',
    description: 'Step by step, with a drawing for each.',
    type: 'writing',
    difficulty: 'medium',
    budget: 35,
    status: 'active',
    creator: juno,
    applicants: [mira],
    daysAgo: 2,
  },
  {
    id: 306,
    title: 'Judge in a lamp competition',
    description: 'Thirty entries, one afternoon.',
    type: 'other',
    difficulty: 'medium',
    budget: 75,
    status: 'active',
    creator: atlas,
    turnedAway: [mira],
    daysAgo: 3,
  },
  {
    id: 292,
    title: 'Beeswax candles for a dinner',
    description: 'Sixty of them, 20 cm long.',
    type: 'lifestyle',
    difficulty: 'easy',
    budget: 90,
    status: 'completed',
    creator: atlas,
    worker: mira,
    isReviewed: true,
    daysAgo: 25,
  },
];

/**
 * The place in the row carries the meaning. Title, description and type are three strings side by
 * side, so swapping two of them still compiles. What a row lacks, such as creator and difficulty,
 * crowd works out from the place of the row in the joined list.
 */
type Row = [title: string, description: string, type: string, budget: number];

/**
 * Open tasks without applicants; crowd puts 'active' before each. The first 28 rows cover each id
 * of marketCategories once, so no category is without an open task, and four more follow for web,
 * ai, development and audio. The rows take the places 0 to 31 in crowd, so adding or removing one
 * shifts the creator, difficulty and age of those after it, past included.
 */
const open: Row[] = [
  ['Booking page for a rowing club', 'Boats, times and names. Members sign in with a link.', 'web', 320],
  ['A counter for visitors', 'It reads a light barrier and writes to a table.', 'development', 140],
  ['Quiet alarm clock', 'An app that wakes by light. Android first.', 'app', 450],
  ['Levels for a puzzle game', 'Twenty levels that get harder without a jump.', 'game', 160],
  ['Look through a small contract', 'About 200 lines. A list of what could go wrong.', 'blockchain', 280],
  ['Move a server over a weekend', 'One database, two sites, and notes on what was done.', 'devops', 210],
  ['Screens for a bakery app', 'Order, pay, fetch. Five screens in all.', 'design', 190],
  ['A sign for a cheese shop', 'It hangs outside and is read from a bicycle.', 'graphic', 65],
  ['Twelve birds for a calendar', 'Ink and one colour, one bird for each month.', 'illustration', 240],
  ['Cut a wedding film', 'Three hours become ten minutes. The speeches stay.', 'video', 130],
  ['A logo that blinks', 'Two seconds, for the beginning of our films.', 'animation', 85],
  ['Take the hum out of an interview', 'Forty minutes, recorded next to a fridge.', 'audio', 35],
  ['Portraits of a choir', 'Thirty people on one evening.', 'photography', 175],
  ['A letter to the neighbours', 'About building noise, and friendly.', 'writing', 12],
  ['Menu in four languages', 'English, French, Italian and Polish, with allergens.', 'translation', 58],
  ['Why nobody finds our shop', 'A look at the pages and a list of what to change.', 'seo', 95],
  ['Sort photographs by what they show', 'Nine thousand pictures of shells, in 40 kinds.', 'ai', 220],
  ['Plot ten years of rain', 'One chart for each valley, from a spreadsheet.', 'data', 45],
  ['Posters for a flea market', 'Text and places where they may hang.', 'marketing', 50],
  ['Put 60 candles into a shop', 'Photographs, sizes and prices are ready.', 'ecommerce', 70],
  ['Answer mails for a week', 'About 30 a day, with a list of answers.', 'operation', 110],
  ['Is this café worth it?', 'A second opinion on a plan with eight pages.', 'consulting', 150],
  ['Read a rental agreement', 'For a workshop, 12 pages. What is unusual?', 'legal', 125],
  ['Order a box of receipts', 'One year, about 400 pieces, into a table.', 'finance', 80],
  ['Questions for a job interview', 'For somebody who will repair violins.', 'hr', 28],
  ['Teach me to read a map', 'Two hours outdoors, rain or not.', 'education', 40],
  ['Water the plants in August', 'Eleven pots and one demanding fern.', 'lifestyle', 30],
  ['Find the owner of a key', 'It has a number and lay by the lake.', 'other', 10],
  ['A map of quiet places', 'A web page with benches, shade and water.', 'web', 260],
  ['Read the meters by camera', 'Recognise seven digits, also in the dark.', 'ai', 380],
  ['Rewrite a script that is slow', 'It sorts 2 GB and takes four hours.', 'development', 90],
  ['Voices for an audio walk', 'Two people, twenty minutes, a hall without echo.', 'audio', 115],
];

/**
 * These follow open in crowd, so the first has place 32 and the last 45. The place decides who
 * publishes: the two 'matching' rows stand at 34 and 35, which gives theo and juno, and neither is
 * among the applicants harbor and atlas. At a place that leaves 1 or 2 when divided by 5, the
 * publisher would apply for a task of their own.
 */
const past: [status: string, ...Row][] = [
  ['pending', 'Build a bench from a door', 'The door is there, the legs are not.', 'lifestyle', 60],
  ['pending', 'Count the swifts', 'Three evenings in June.', 'other', 22],
  ['matching', 'A song for a bicycle shop', 'Thirty seconds that people can whistle.', 'audio', 70],
  ['matching', 'Check 300 translated sentences', 'From Finnish to English, in a table.', 'translation', 55],
  ['in_progress', 'Restore an old homepage', 'From a backup of 2009.', 'web', 145],
  ['in_progress', 'Train a model on handwriting', 'Postcards from 1910.', 'ai', 410],
  ['submitted', 'Icons for the weather', 'Sixteen of them, also for fog.', 'graphic', 88],
  ['submitted', 'Price list of old cameras', 'Two hundred models with three sources each.', 'data', 64],
  ['completed', 'A recipe book from notes', 'Eighty slips of paper in two handwritings.', 'writing', 105],
  ['completed', 'Lamp posts of the old town', 'Photographs of all 64.', 'photography', 95],
  ['completed', 'A form for lost luggage', 'It works without a mouse.', 'web', 75],
  ['cancelled', 'Paint a garage door', 'A mountain, if possible.', 'illustration', 130],
  ['expired', 'Snow service for one street', 'From December to March.', 'lifestyle', 200],
  ['expired', 'Costumes for a school play', 'Nine foxes and a moon.', 'other', 85],
];

/**
 * Three levels against five publishers: the numbers have no common divisor, so the same pair of
 * level and publisher comes back after 15 rows and not sooner.
 */
const difficulties = ['easy', 'medium', 'hard'] as const;
/**
 * Mira is not among them, so whatever concerns her stands in aroundMira. The five must differ,
 * because crowd takes the worker from the place after the creator's; two equal neighbours,
 * counting the last and the first as such, would make somebody work for themselves.
 */
const publishers = [juno, atlas, harbor, jun, theo];

/**
 * Both lists are brought to one shape, status first, before a single function turns rows into
 * samples. The inner as const keeps the joined row a tuple; without it each element would be
 * string | number and would not fit TaskSample.
 */
const crowd = [...open.map((row) => ['active', ...row] as const), ...past].map(
  ([status, title, description, type, budget], index): TaskSample => {
    // Pending, active, matching, cancelled and expired rows stay without a worker.
    const isTaken = ['in_progress', 'submitted', 'completed'].includes(status);
    // Everything derived comes from the index, so the result is the same at each start. The old
    // homepage has index 36: 36 % 3 is 0, so easy; 36 % 5 is 1, so atlas publishes and the next,
    // harbor, works; 1 + 36 * 0.7 makes it 26.2 days old. Spreading false adds nothing, so an
    // unused worker or applicants key is absent. The remainders stay inside their lists, so the
    // values after ?? are not reached.
    return {
      title,
      description,
      type,
      budget,
      status,
      difficulty: difficulties[index % 3] ?? 'easy',
      creator: publishers[index % publishers.length] ?? juno,
      daysAgo: 1 + index * 0.7,
      ...(isTaken && { worker: publishers[(index + 1) % publishers.length] }),
      ...(status === 'matching' && { applicants: [harbor, atlas] }),
    };
  },
);

/**
 * 63 samples: 17 around Mira, then 46 of the crowd, not sorted by age. Ten of them, all in
 * aroundMira, bring an id, and these ten differ; the other 53 have none.
 */
export const taskSamples = [...aroundMira, ...crowd];
