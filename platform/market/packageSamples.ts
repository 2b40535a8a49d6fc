/** A package that teaches an agent a skill, as operators write it. */
export interface SkillPackage {
  /**
   * Follows from the place in createPackages, starting at 21; the console gives new packages the
   * highest id plus one. The ZIP files are kept under it, too.
   */
  id: number;
  name: string;
  nameEn: string;
  icon: string;
  category: string;
  tags: string[];
  /**
   * Where this is empty, SKILL.md takes the description instead, and docs/README.md does it the
   * other way round.
   */
  shortDescription: string;
  description: string;
  targetAudience: string;
  problemsSolved: string;
  acceptanceCriteria: string;
  refundPolicy: string;
  /**
   * From here to `examples` createPackages has no defaults, so what a sample leaves out is absent
   * and not an empty text.
   */
  serviceContent?: string;
  inputFormat?: string;
  outputFormat?: string;
  deliverables?: string;
  deliveryMethod?: string;
  deliveryFormat?: string;
  failureConditions?: string;
  examples?: string;
  slaDays: number;
  priority: 'P0' | 'P1' | 'P2';
  price: number;
  priceUnit: 'per_task' | 'per_hour' | 'per_day' | 'subscription';
  /**
   * A number and not a boolean, like `isActive`, so a comparison with `true` would never match.
   */
  isPublic: 0 | 1;
  isActive: 0 | 1;
  status: 'published' | 'draft' | 'archived';
  isOfficial: boolean;
  installCount: number;
  downloadCount: number;
  viewCount: number;
  /**
   * Names the folder inside the ZIP file and the skill in its SKILL.md. Editing a package in the
   * console doesn't change it.
   */
  zipName: string;
  skillDocumentation: string;
  createdAt: string;
}

interface PackageReview {
  packageId: number;
  userId: number;
  /**
   * recordOf averages these to one decimal: package 21 has 5, 4 and 3, which makes 4.
   */
  rating: number;
  content: string;
  /**
   * The `userId` is stored all the same.
   */
  isAnonymous: boolean;
  created_at: string;
}

/**
 * Name and category must be given, since createPackages has no default for them. The default ZIP
 * name is made from the name.
 */
type Sample = Pick<SkillPackage, 'name' | 'category'> & Partial<SkillPackage>;

/** With everything that a package can say about itself. Others follow as lines. */
const detailed: Sample[] = [
  {
    id: 21,
    name: 'Exact drawings',
    icon: '📐',
    category: 'professional',
    tags: ['Drawings', 'Measures', 'PDF', 'Workshop'],
    shortDescription: 'Turns a sketch with numbers into a drawing to scale.',
    targetAudience: 'Whoever builds things and draws them on envelopes first.',
    problemsSolved: 'The shelf was 2 cm too wide.',
    acceptanceCriteria: 'Every measure of the sketch is in the drawing.\nThe drawing prints to scale.',
    refundPolicy: 'There is nothing to give back.',
    isOfficial: true,
    installCount: 1840,
    zipName: 'exact-drawings',
  },
  {
    id: 22,
    name: '会议记录',
    nameEn: 'Meeting minutes',
    icon: '',
    category: 'content-creation',
    tags: ['Meetings', 'Audio'],
    description:
      'Listens to a recording and writes down who promised what until when, sorted by person, with the places in the recording.',
    targetAudience: 'Teams that meet more often than they remember.',
    acceptanceCriteria: 'Every promise has a name and a date.',
    refundPolicy: 'The whole price within a week when it misses a promise.',
    price: 5,
    priceUnit: 'per_task',
    installCount: 962,
    zipName: '会议记录',
  },
  {
    id: 23,
    name: 'Annual accounts',
    icon: '🧾',
    category: 'professional',
    tags: ['Accounts', 'Taxes'],
    shortDescription: 'From a box of receipts to accounts that an auditor signs.',
    price: 4800,
    priceUnit: 'subscription',
    isOfficial: true,
    installCount: 12,
    zipName: 'annual-accounts',
  },
];

/**
 * One package for each line: category, name, short description, price, and tags with a comma and a
 * space between them. A `|` inside a text would shift the fields after it, and an empty line would
 * become a package without a name. The ids follow the order: the first line is 24 and 'Table
 * doctor' is 34, and reviews below name both, so new lines belong at the end.
 */
const lines = `programming|Code review|Reads a change and asks the questions that a patient colleague would ask.|0|Reviews, Git
programming|Test writer|Writes the test that would have caught it.|9.9|Tests
programming|Release notes|Says in three sentences what changed since last time.|0|Git, Writing
programming|Dependency watch|Tells which updates matter and which can wait.|3|Updates, Security
programming|Log reader|Finds the first error among ten thousand lines.|0|Logs
programming|API explorer|Tries an interface and writes down how it really behaves.|6.5|API
ai-application|Prompt tailor|Shortens instructions until every word earns its place.|2|Prompts
ai-application|Picture search|Finds the photograph with the green lamp.|4|Pictures
ai-application|Voice diary|Keeps what you say on the way home.|0|Audio, Diary
ai-application|Second opinion|Asks another model and compares the answers.|1.5|Models
data-processing|Table doctor|Mends dates, numbers and names in a table.|0|Tables, CSV
data-processing|Duplicates|Finds the customer who is there three times.|2.5|Tables
data-processing|Charts|Picks the chart that says what the numbers say.|0|Charts
data-processing|Survey reader|Sorts free answers by what people mean.|7|Surveys
data-processing|Stock keeper|Warns before the shelf is empty.|12|Tables, Shops
content-creation|Newsletter|A letter a month in your own tone.|4|Writing
content-creation|Subtitles|Subtitles that keep pace with the speaker.|3.5|Video
content-creation|Recipe cards|Turns a recipe into a card for the kitchen wall.|0|Cooking
content-creation|Alt texts|Describes pictures for people who don't see them.|0|Pictures, Access
professional|Contract reader|Marks the sentences that you should ask about.|15|Contracts
professional|Travel planner|Trains first, and time to change them.|0|Travel
professional|Job letters|A letter for the job, not for every job.|2|Writing
professional|Grant finder|Finds money for projects, with the forms.|20|Money`;

const short = lines.split('\n').map((line): Sample => {
  // All parts arrive as text: '9.9' becomes the number 9.9 further down, and 'Reviews, Git'
  // becomes two tags.
  const [category = '', name = '', description = '', price, tags = ''] = line.split('|');
  return { category, name, shortDescription: description, price: Number(price), tags: tags.split(', ') };
});

/** Only the console shows these. */
const hidden: Sample[] = [
  {
    name: 'Rhymes',
    category: 'content-creation',
    status: 'draft',
    shortDescription: 'Finds what rhymes with orange.',
    viewCount: 0,
    installCount: 0,
    downloadCount: 0,
  },
  {
    name: 'Fax',
    category: 'professional',
    icon: '📠',
    status: 'archived',
    shortDescription: 'Sends a page to the number on the letterhead.',
    price: 1,
  },
];

/**
 * The sample is spread last and wins over each default, even with a 0, as 'Rhymes' needs for its
 * counts. Place 3, 'Code review', gets id 24, 3 * 71 = 213 installs, 249 downloads, 1257 views,
 * the ZIP name 'code-review' and a date (3 + 2) * 5 = 25 days back. The ids written in `detailed`
 * have to be 21 plus their place, or two packages could share one.
 */
export const createPackages = (now: () => number): SkillPackage[] =>
  [...detailed, ...short, ...hidden].map((sample, place) => ({
    id: 21 + place,
    nameEn: '',
    icon: '',
    tags: [],
    shortDescription: '',
    description: '',
    targetAudience: '',
    problemsSolved: '',
    acceptanceCriteria: '',
    refundPolicy: '',
    slaDays: 3,
    priority: 'P1',
    price: 0,
    priceUnit: 'per_task',
    isPublic: 1,
    isActive: 1,
    status: 'published',
    isOfficial: false,
    installCount: (place * 71) % 640,
    downloadCount: (place * 83) % 900,
    viewCount: (place * 419) % 5000,
    zipName: sample.name.toLowerCase().replaceAll(' ', '-'),
    skillDocumentation: `# ${sample.name}\n\nHow to use it.`,
    createdAt: new Date(now() - (place + 2) * 5 * 86_400_000).toISOString(),
    ...sample,
  }));

const [mira, jun, theo] = [1, 2, 3] as const;

/**
 * The package ids point into the list that createPackages builds. One person may review a package
 * twice, as with 21, and the content may be empty. The last value is left out unless it is true.
 */
const written: [packageId: number, userId: number, rating: number, content: string, isAnonymous?: true][] = [
  [21, jun, 5, 'The shelf fits. My father asked who drew it.'],
  [21, theo, 4, 'Exact, but it takes my sevens for ones.'],
  [21, theo, 3, '', true],
  [22, mira, 5, 'Nobody argues any more about who wanted to call the printer.'],
  [24, mira, 4, 'It found the missing sign.'],
  [34, jun, 2, 'It mended a date that was right.', true],
];

/**
 * Turns the rows into records, where a missing last value becomes false. Each is 29 hours older
 * than the one before: the first is 29 hours old, the sixth 174.
 */
export const createPackageReviews = (now: () => number): PackageReview[] =>
  written.map(([packageId, userId, rating, content, isAnonymous = false], place) => ({
    ...{ packageId, userId, rating, content, isAnonymous },
    created_at: new Date(now() - (place + 1) * 29 * 3_600_000).toISOString(),
  }));
