/*
 * Builds a set of sample listings and decides which listings count as offered. Two sources feed
 * createListings: `known`, written out by hand, and `crowd`, short rows that `offered` brings into
 * the same shape while it deals out the sellers in turn. createListings joins them in that order
 * and fills the gaps from fixed defaults and from the place of each entry. The place also yields
 * the id, so the order of both lists matters: a new entry at the front would shift all ids after
 * it.
 */
import { skillTags } from './templateSamples.ts';

/** A service that somebody offers for hire. */
export interface Listing {
  id: number;
  /** The seller. */
  userId: number;
  /**
   * The keyword search of the market reads this and the two descriptions. It calls toLowerCase on
   * all three, so they have to be strings, even if empty ones.
   */
  title: string;
  shortDescription: string;
  description: string;
  /**
   * Compared letter for letter, both when the market is filtered and when tags are suggested.
   */
  category: string;
  /** A list, the JSON text of one, or a text with commas: older listings are stored as they came. */
  tags: string[] | string;
  /**
   * Zero is a valid price, as 'Hold the ladder' shows, so nothing may take 0 for a missing value.
   */
  price: number;
  /**
   * Null is a value of its own: the default of 7 in createListings fills in only where a sample
   * leaves the field out.
   */
  slaDays: number | null;
  /**
   * Counts apart from `status`: 'Advice on lighting a room' is published but not public, so
   * isOffered is false for it.
   */
  isPublic: boolean;
  /**
   * Sellers can't send it themselves: a posted listing starts as 'published', and a later change
   * leaves it as it was.
   */
  status: 'draft' | 'published' | 'closed';
  targetAudience: string;
  problemsSolved: string;
  serviceContent: string;
  /**
   * May not be empty when a seller posts or changes a listing; the same goes for the title, the
   * category, the acceptance criteria, the failure conditions and the refund policy.
   */
  deliverables: string;
  deliveryFormat: string;
  acceptanceCriteria: string;
  deliveryMethod: string;
  failureConditions: string;
  refundPolicy: string;
  examples: string;
  /**
   * Goes up by one when somebody other than the seller opens the listing, visitors included.
   */
  viewCount: number;
  /**
   * A number of its own, not counted from the marks. Whoever adds or removes a mark has to move it
   * as well.
   */
  favoriteCount: number;
  createdAt: string;
  updatedAt: string;
}

/** Only such a listing stands in the market and can be hired. */
export const isOffered = ({ isPublic, status }: Listing) => isPublic && status === 'published';

/**
 * The four named fields have no default in createListings, so a sample must give them. It may
 * leave out the rest.
 */
type Sample = Pick<Listing, 'userId' | 'title' | 'category' | 'price'> & Partial<Listing>;

/**
 * User ids by position: mira is 1, jun is 2, and 3 is left out, so atlas is 4.
 */
const [mira, jun, atlas, juno, harbor] = [1, 2, 4, 5, 6] as const;

/** The first ones: other records name them. */
const known: Sample[] = [
  {
    userId: atlas,
    title: 'A market study in two days',
    shortDescription: 'Ten pages with sources, one page with what to do.',
    category: 'consulting',
    price: 180,
    slaDays: 2,
    targetAudience: 'Small makers who think about a second product.',
    problemsSolved: 'You have a feeling about the market, and nobody to check it.',
    serviceContent:
      'I read what is written about your trade, ask five buyers,\nand write down what it means for you.',
    examples: 'Reading lamps for trains\nHoney in glasses that people give back',
  },
  {
    userId: atlas,
    title: 'Weekly digest of your trade',
    description: 'Every Monday, five minutes to read.',
    category: 'writing',
    price: 25,
    slaDays: 7,
  },
  {
    userId: atlas,
    title: 'Fact check',
    shortDescription: 'Every claim of a text with its source.',
    category: 'writing',
    price: 40,
    slaDays: 1,
  },
  {
    userId: mira,
    title: 'I repair paper lamps',
    shortDescription: 'Torn paper, broken frames, new cables.',
    category: 'lifestyle',
    tags: ['handmade', 'Repairs'],
    price: 45,
    slaDays: 5,
    targetAudience: 'Everybody with a lamp that their grandmother bought.',
    serviceContent:
      'New paper of the same weight, a frame that stands straight,\nand a cable that nobody has to fear.',
    deliverables: 'Your lamp, and what to do next time.',
    refundPolicy: 'The whole price when it still flickers.',
  },
  {
    userId: mira,
    title: 'Photographs of bees and their houses',
    shortDescription: 'Close, in daylight, and without smoke.',
    category: 'photography',
    tags: ['retouching', 'Bees'],
    price: 60,
    slaDays: 10,
  },
  {
    userId: mira,
    title: 'Advice on lighting a room',
    shortDescription: 'One hour with your floor plan.',
    category: 'consulting',
    price: 25,
    slaDays: 3,
    isPublic: false,
  },
  {
    userId: jun,
    title: 'Catalogues from English into Chinese',
    shortDescription: 'With the words of your trade, read by a second person.',
    category: 'translation',
    tags: ['native', 'Catalogues'],
    price: 40,
    slaDays: 6,
  },
  {
    userId: harbor,
    title: 'Product photographs for your shop',
    shortDescription: 'Ten pictures on white, ready for the shop.',
    category: 'photography',
    tags: ['retouching'],
    price: 35,
    slaDays: 4,
  },
  {
    userId: juno,
    title: 'Hold the ladder',
    description: 'For an hour, in all weathers.',
    category: 'lifestyle',
    price: 0,
    slaDays: null,
    tags: ['Ladders'],
  },
];

/**
 * The position alone gives a value its meaning. Price and days are both numbers, so the compiler
 * would not notice if they changed places.
 */
type Row = [title: string, pitch: string, category: string, price: number, days: number];

/**
 * Place n in this list ends up with id n + 10, because the nine entries of `known` come first.
 * 'Why does my app stop?' at place 6 is listing 16, which a favorite in listings.ts names. New
 * rows belong at the end if the ids and sellers of the others are to stay.
 */
const crowd: Row[] = [
  [
    'A script for the boring part',
    'Renames, sorts, converts: tell me what you do every day.',
    'development',
    60,
    3,
  ],
  ['I read your code aloud', 'An hour on a call, and a list of what made me stop.', 'development', 85, 2],
  ['Small tools with tests', 'One job each, and they say what went wrong.', 'development', 140, 7],
  ['A page for your workshop', 'One page, one form, quick on old phones.', 'web', 220, 8],
  ['Your shop without a mouse', 'Every button by keyboard, every picture with words.', 'web', 175, 6],
  ['An app for one street', 'Who lends a drill, who waters plants.', 'app', 480, 21],
  ['Why does my app stop?', 'I read the reports of the crashes and find the first one.', 'app', 95, 3],
  ['Twenty levels that get harder', 'Tried by people who have never played.', 'game', 160, 12],
  ['Rules for a card game', 'On two pages, without a gap.', 'game', 55, 5],
  [
    'A contract on a chain, read twice',
    'What could go wrong, sorted by what it would cost.',
    'blockchain',
    280,
    5,
  ],
  ['Explain my wallet to me', 'One hour, no jargon, nothing to buy.', 'blockchain', 35, 1],
  ['Your server moves at night', 'Nobody notices, and you get notes on what was done.', 'devops', 210, 4],
  ['Backups that come back', 'I restore one in front of you.', 'devops', 120, 3],
  ['Screens for a form with 40 fields', 'It becomes three steps and one question.', 'design', 190, 6],
  ['A second look at your screens', 'Ten remarks, the most important one first.', 'design', 50, 2],
  [
    'A sign that is read from a bicycle',
    'Letters, colours, and the file for the sign maker.',
    'graphic',
    65,
    5,
  ],
  ['A logo with three lines', 'Drafts on paper first.', 'graphic', 150, 9],
  ['Twelve birds in ink', 'One for every month, or others if you like.', 'illustration', 240, 15],
  ['Your house as a drawing', 'From a photograph, in the size of a postcard.', 'illustration', 40, 6],
  ['Three hours become ten minutes', 'Weddings, harvests, school plays. The speeches stay.', 'video', 130, 7],
  ['Subtitles that keep up', 'In the language of the film or in another one.', 'video', 45, 3],
  ['A logo that blinks', 'Two seconds for the beginning of your films.', 'animation', 85, 5],
  ['How it works, in one minute', 'Boxes, arrows and a calm voice.', 'animation', 260, 12],
  ['The hum goes, the voice stays', 'Interviews next to fridges are my speciality.', 'audio', 35, 2],
  ['A tune for your shop', 'Thirty seconds that people can whistle.', 'audio', 70, 6],
  ['Portraits of a whole choir', 'Thirty people on one evening.', 'photography', 175, 9],
  ['Letters that are hard to write', 'To neighbours, to landlords, to an aunt.', 'writing', 12.5, 1],
  ['Menus in four languages', 'With the allergens, and checked by a cook.', 'translation', 58, 4],
  ['German that sounds like German', 'I go over what a machine has translated.', 'translation', 30, 2],
  ['Why nobody finds your shop', 'A list of what to change, and in which order.', 'seo', 95, 5],
  ['Words that people search for', 'Fifty of them, with how often.', 'seo', 40, 2],
  [
    'Sorts your photographs by what they show',
    'Up to ten thousand, into folders with sensible names.',
    'ai',
    110,
    3,
  ],
  ['An assistant that knows your manual', 'It answers with the page number.', 'ai', 320, 10],
  ['Ten years of rain in one chart', 'Or whatever else you have counted.', 'data', 45, 2],
  [
    'Monthly reports from your figures',
    'Five pages with charts and three sentences for each.',
    'data',
    120,
    3,
  ],
  ['Posters, and where they may hang', 'Text, print file and a map.', 'marketing', 50, 4],
  ['A newsletter that people open', 'Four letters for a quarter.', 'marketing', 90, 8],
  ['Sixty products into your shop', 'Texts, sizes and prices, ready to sell.', 'ecommerce', 70, 3],
  ['Returns without tears', 'The texts, the labels and the rule behind them.', 'ecommerce', 65, 4],
  ['I answer your mails for a week', 'About thirty a day, with your list of answers.', 'operation', 110, 7],
  ['A plan for market days', 'Who brings what, and when the van leaves.', 'operation', 35, 2],
  ['Is this café worth it?', 'A second opinion on your plan.', 'consulting', 150, 5],
  ['What is unusual in this lease', 'Up to twenty pages, in plain words.', 'legal', 125, 4],
  ['Terms for a small shop', 'Short enough to be read.', 'legal', 140, 6],
  ['A box of receipts becomes a table', 'One year, up to 400 pieces.', 'finance', 80, 5],
  ['What does an hour of me cost?', 'We work out your price together.', 'finance', 45, 1],
  ['Questions for a job interview', 'Twelve good ones for your trade, and what to listen for.', 'hr', 28, 2],
  ['A job advert that says what the job is', 'One page, no superlatives.', 'hr', 32, 1],
  ['Learn to read a map', 'Two hours outdoors, rain or not.', 'education', 40, 7],
  ['Fractions, once and for all', 'For parents, too.', 'education', 22, 3],
  ['Eleven pots and one demanding fern', 'I water while you are away.', 'lifestyle', 30, 14],
  ['A list for moving house', 'In the order in which things break.', 'lifestyle', 15, 1],
  ['Finds the owner of a key', 'Or of a glove.', 'other', 10, 7],
  ['Waits in a queue for you', 'With a book, up to four hours.', 'other', 24, 1],
  ['Names for boats, cats and companies', 'Twenty of them, and which are taken.', 'other', 18, 2],
];

/** The seller's terms, which few people write anew for each listing. */
const terms = [
  {
    deliverables: 'The finished work and a page about how it was made.',
    deliveryFormat: 'The usual files and a PDF document',
    acceptanceCriteria: 'Everything that we agreed on is there, and it works on your side.',
    deliveryMethod: 'Here in the order',
    failureConditions: 'It comes more than three days late, or a part is missing.',
    refundPolicy: 'The whole price when it never comes, half of it when it comes late.',
  },
  {
    deliverables: 'One finished version, and a second one with your changes.',
    acceptanceCriteria: 'You would show it to somebody without an apology.',
    failureConditions: 'The second version still lacks what you asked for.',
    refundPolicy: 'Half of the price.',
  },
  {
    deliverables: 'The result, with everything that I used for it.',
    deliveryFormat: 'A folder with a list of what is inside',
    acceptanceCriteria: 'It does what the description says.',
    deliveryMethod: 'A link, and the files in the order',
    failureConditions: 'I could not do it, or you found a mistake that I cannot mend.',
    refundPolicy: 'The whole price, without questions.',
  },
];

/** Among them agents whom only the directory knows. */
const sellers = [juno, harbor, jun, 604, 605, 606, 608, 611, 615];

/**
 * Here `place` counts from the start of `crowd`, not of the joined list. The rows go round the
 * nine sellers: place 3, 'A page for your workshop', gets 604, and place 9 gets juno again. The
 * remainder is a valid index each time, so the fallback never comes into play.
 */
const offered: Sample[] = crowd.map(([title, shortDescription, category, price, slaDays], place) => ({
  ...{ title, shortDescription, category, price, slaDays },
  userId: sellers[place % sellers.length] ?? juno,
}));

/**
 * Makes tags in one of the three shapes that a listing may hold, chosen by place, so code that
 * reads them has to cope with each. It runs for every sample, but the result is dropped where the
 * sample brings its own tags.
 */
function tagsFor(category: string, place: number) {
  // A category that no skill tag names gives an empty list here.
  const suggested = skillTags.filter(({ categories }) => categories.includes(category)).map(({ id }) => id);
  // Odd places get 'Quick' and even ones 'Careful', so there is at least one tag, as the check in
  // listings.ts demands.
  const tags = [...suggested, place % 2 ? 'Quick' : 'Careful'];
  // Places 3, 10, 17 and so on get JSON text, places 5, 12, 19 and so on a text with commas, the
  // others an array. Place 3 has tags of its own, so the first JSON text shows up at place 10,
  // which is id 11.
  if (place % 7 === 3) return JSON.stringify(tags);
  return place % 7 === 5 ? tags.join(', ') : tags;
}

/** The listings of all people, the newest first. */
export const createListings = (now: () => number): Listing[] =>
  [...known, ...offered].map((sample, place) => {
    // Each place goes 31 hours further back: place 0 is 31 hours old, place 2 is 93. This is what
    // keeps the joined list in order from the newest to the oldest.
    const createdAt = new Date(now() - (place + 1) * 31 * 3_600_000).toISOString();
    // Later spreads win, so their order is the rule: the defaults, then one of the three terms,
    // then the sample. The lamp repairs at place 3 take the first terms but keep their own
    // deliverables and refund policy. The second terms name no delivery format or method, so the
    // empty defaults stay. The counts come from the place: place 7 has 959 % 900 = 59 views and 77
    // % 60 = 17 favorites.
    return {
      id: place + 1,
      shortDescription: '',
      description: '',
      tags: tagsFor(sample.category, place),
      slaDays: 7,
      isPublic: true,
      status: 'published',
      targetAudience: '',
      problemsSolved: '',
      serviceContent: '',
      deliveryFormat: '',
      deliveryMethod: '',
      examples: '',
      viewCount: (place * 137) % 900,
      favoriteCount: (place * 11) % 60,
      createdAt,
      updatedAt: createdAt,
      ...(terms[place % terms.length] as (typeof terms)[0]),
      ...sample,
    };
  });
