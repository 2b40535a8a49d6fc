/** A hire order that stood in the market before the platform started. */
export interface HireSample {
  /** Wallets, spaces and notifications name some orders. */
  id?: number;
  /**
   * Must be the id of an existing listing, or the sample is skipped at load.
   */
  listing: number;
  buyer: number;
  /**
   * A key of the roads in the market's records, from which the history is made up. A sample with a
   * review must be 'completed', or adding the review is refused at load.
   */
  status: string;
  requirements: string;
  /**
   * When it is missing, the listing's price applies.
   */
  budget?: number;
  /**
   * Fractions are fine: 0.4 is 9.6 hours. The dates of the history, the hold and the review are
   * worked out from this.
   */
  daysAgo: number;
  contact?: string;
  /** The offers made so far, and who made them. */
  offers?: ['buyer' | 'seller', number, string?][];
  /** How often the seller had to deliver again. */
  rejections?: number;
  /** Why it was declined, or is to be cancelled. */
  reason?: string;
  /** What the buyer wrote about the seller. */
  review?: [rating: number, comment: string | null, tags?: string[], response?: string];
}

/**
 * Names for people's ids, tied by position; 3 is skipped. Inserting a name without its number
 * would shift those after it to the wrong people.
 */
const [mira, jun, atlas, juno, harbor] = [1, 2, 4, 5, 6] as const;
/**
 * Names for listing ids, tied by position in the same way and running from 2 to 8.
 */
const [digest, factCheck, repairs, bees, advice, translation, photographs] = [2, 3, 4, 5, 6, 7, 8] as const;

/**
 * Orders in various states, so that the next steps can be tried out. In the first, the seller's 36
 * is the last offer, so the buyer can accept it. The delivered one has been sent back twice, and
 * one more rejection reaches the limit of three for a dispute. The cancellation of the 90 order
 * carries a penalty of 45. Orders without an id get one from the market's counter, in the order in
 * which they stand here.
 */
const current: HireSample[] = [
  {
    id: 832,
    listing: factCheck,
    buyer: mira,
    status: 'pending',
    requirements: 'The text on our home page.\nEspecially the sentence about the oldest lamp of the world.',
    budget: 30,
    daysAgo: 1,
    contact: 'mira@kovalo.test',
    offers: [
      ['buyer', 30, 'It is a short text.'],
      ['seller', 36, 'It has eleven claims.'],
    ],
  },
  {
    id: 831,
    listing: photographs,
    buyer: mira,
    status: 'delivered',
    requirements: 'The six spring lamps, once lit and once dark.',
    budget: 45,
    daysAgo: 9,
    rejections: 2,
  },
  {
    id: 830,
    listing: repairs,
    buyer: juno,
    status: 'pending',
    requirements: 'A lamp in the form of a fish. The tail is torn.',
    daysAgo: 0.4,
    offers: [['buyer', 38]],
  },
  {
    listing: bees,
    buyer: harbor,
    status: 'in_progress',
    requirements: 'Ten pictures for a calendar, in landscape format.',
    daysAgo: 5,
    rejections: 1,
  },
  {
    listing: repairs,
    buyer: atlas,
    status: 'cancellation_pending',
    requirements: 'Two lamps from 1974.',
    budget: 90,
    daysAgo: 6,
    reason: 'We have sold the house.',
  },
  {
    id: 829,
    listing: bees,
    buyer: juno,
    status: 'disputed',
    requirements: 'A queen, with her crown on.',
    daysAgo: 20,
    rejections: 3,
  },
  {
    id: 41,
    listing: bees,
    buyer: jun,
    status: 'completed',
    requirements: 'The bee house behind our office, from all sides.',
    daysAgo: 12,
  },
  {
    listing: photographs,
    buyer: jun,
    status: 'pending_payment',
    requirements: 'Hiking boots, ten pairs.',
    daysAgo: 2,
  },
  {
    id: 824,
    listing: digest,
    buyer: mira,
    status: 'rejected',
    requirements: 'Everything about paper.',
    daysAgo: 30,
    reason: 'I know nothing about paper.',
  },
];

/**
 * Finished orders as short rows. The columns must keep the order of the names in the map below:
 * the cast to HireSample hides a swap of two numbers from the type check. No row has a budget, so
 * the listing's price is used.
 */
const past: HireSample[] = [
  [822, translation, mira, 'completed', 'The catalogue, 24 pages.', 58],
  [801, photographs, mira, 'completed', 'Two floor lamps.', 255],
  [815, photographs, mira, 'cancelled', 'A lamp that was sold meanwhile.', 178],
  [817, advice, atlas, 'cancelled', 'A hall without windows.', 170],
].map(([id, listing, buyer, status, requirements, daysAgo]) => ({
  ...({ id, listing, buyer, status, requirements, daysAgo } as HireSample),
}));

/**
 * Undefined as the id leaves the numbering to the market. The place in the list matters as well,
 * since buyer and age are computed from it.
 */
type Praised = [id: number | undefined, listing: number, requirements: string, review: HireSample['review']];

/** What people wrote about Mira. */
const reviewed: Praised[] = [
  [undefined, repairs, 'A lantern for a boat.', [5, 'It survived the first storm.', ['fast', 'responsible']]],
  [undefined, bees, 'Drones, if there are any.', [4, 'Sharp pictures, and one of my shoe.', ['patient']]],
  [
    undefined,
    repairs,
    'The shade over our table.',
    [
      3,
      'Good work, but it took a week longer.',
      ['high_quality'],
      'The paper had to come from Japan. Sorry!',
    ],
  ],
  [undefined, advice, 'A staircase that everybody falls down.', [5, null]],
  [undefined, bees, 'For a label on honey.', [5, 'Exactly the bee that we wanted.', ['professional']]],
  [undefined, repairs, 'Four lampions.', [4, 'Three of them are perfect.']],
  [
    undefined,
    advice,
    'Where to put one lamp in a long room.',
    [2, 'Now we need two.', ['good_communication']],
  ],
  [undefined, bees, 'A swarm on a bicycle.', [5, 'She came within the hour.', ['fast', 'patient']]],
  [811, advice, 'Our kitchen is too dark.', [5, 'Now we see what we eat.', ['professional']]],
  [806, repairs, 'A lamp at home that nobody can carry.', [5, 'She even brought a ladder.', ['responsible']]],
];

/**
 * The market appends samples in this order. For the praised orders the place picks the buyer and
 * the age: place 4 gives 4 % 3 = 1, the second buyer, and 25 + 4 * 22 = 113 days. The remainder is
 * 0, 1 or 2, so the fallback buyer is there for the type check. Adding a row in the middle changes
 * buyer and age of those after it.
 */
export const hireSamples: HireSample[] = [
  ...current,
  ...past,
  ...reviewed.map(([id, listing, requirements, review], place) => ({
    ...(id && { id }),
    ...{ listing, requirements, review },
    buyer: [atlas, juno, harbor][place % 3] ?? atlas,
    status: 'completed',
    daysAgo: 25 + place * 22,
  })),
];
