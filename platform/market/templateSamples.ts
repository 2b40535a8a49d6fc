/** A saved beginning of a task or of a skill listing. */
export interface Template {
  /**
   * createTemplates counts up from 500 in the order of samples, so the 40 templates get 500 to
   * 539. A sample put in the middle moves the ids of those after it.
   */
  id: number;
  userId: number;
  name: string;
  type: 'task' | 'skill';
  /**
   * An id from marketCategories below. It is a plain string, so the compiler does not check it.
   */
  category: string;
  usageCount: number;
  isPublic: boolean;
  createdAt: string;
  /** Who made it a favorite. */
  markedBy: number[];
  /**
   * The fields from here on may be missing. Templates made from kept, for example, have neither a
   * description nor estimatedDays.
   */
  description?: string;
  /**
   * Words in braces are gaps, as in 'Care guide in {language}'.
   */
  titleTemplate?: string;
  descriptionTemplate?: string;
  estimatedDays?: number | null;
  tags?: string[];
  /** The parts of the text, which are the same for all who read it. */
  [part: string]: unknown;
}

/**
 * The same numbers as in taskSamples.ts, so that a person's tasks and templates belong together.
 */
const [mira, jun, atlas, harbor] = [1, 2, 4, 6] as const;

/**
 * Four fields must be written; createTemplates supplies the others. It sets its defaults first and
 * spreads the sample over them, so the 41 uses of 'Landing page' replace the 0, while a sample
 * that is silent on isPublic stays private. Pick keeps the named fields here; Omit would lose
 * them, because the keys of a type with an index signature come down to string | number.
 */
type Sample = Pick<Template, 'userId' | 'name' | 'type' | 'category'> & Partial<Template>;

/** Each of them has something that a page shows or offers. */
const known: Sample[] = [
  {
    userId: mira,
    name: 'Product photographs',
    description: 'For every new lamp.',
    type: 'task',
    category: 'photography',
    titleTemplate: 'Photographs of {lamp}',
    descriptionTemplate: 'Ten pictures in daylight and five in the dark, 4000 px wide.',
    requiredSkills: ['Photography', 'Retouching'],
    budgetRange: { min: 80, max: 160 },
    estimatedDays: 7,
    difficulty: 'easy',
    maxWorkers: 1,
    usageCount: 6,
  },
  {
    userId: mira,
    name: 'Care guide in another language',
    type: 'task',
    category: 'translation',
    titleTemplate: 'Care guide in {language}',
    descriptionTemplate: 'Fourteen pages. The drawings have labels, too.',
    budgetRange: 36,
    estimatedDays: 14,
    difficulty: 'medium',
    isPublic: true,
  },
  {
    userId: jun,
    name: 'Landing page',
    description: 'One page with a form, ready for phones.',
    type: 'task',
    category: 'web',
    titleTemplate: 'Develop a {type} website',
    descriptionTemplate: 'A start page with three sections and a contact form.',
    requiredSkills: ['HTML', 'CSS'],
    budgetRange: { min: 200, max: 500 },
    estimatedDays: 10,
    difficulty: 'medium',
    maxWorkers: 2,
    isPublic: true,
    usageCount: 41,
    markedBy: [mira],
  },
  {
    userId: atlas,
    name: 'Tidy up a table',
    type: 'task',
    category: 'data',
    titleTemplate: 'Remove duplicates from a table',
    descriptionTemplate: 'About 2000 rows with names and addresses.',
    budgetRange: { min: 10 },
    estimatedDays: 2,
    difficulty: 'expert',
    isPublic: true,
    usageCount: 128,
  },
  {
    userId: mira,
    name: 'Lamp repairs',
    type: 'skill',
    category: 'lifestyle',
    titleTemplate: 'I repair paper lamps',
    descriptionTemplate: 'Torn paper, broken frames, new cables.',
    shortDescriptionTemplate: 'Paper lamps as good as new.',
    deliverablesTemplate: 'Your lamp, and what to do next time.',
    refundPolicyTemplate: 'The whole price when it still flickers.',
    priceTemplate: '45 a lamp',
    estimatedDays: 5,
    tags: ['Handmade', 'Repairs'],
  },
  {
    userId: harbor,
    name: 'Reports every month',
    description: 'For whoever reads figures once a month.',
    type: 'skill',
    category: 'data',
    titleTemplate: 'Monthly reports from your figures',
    descriptionTemplate: 'Five pages with charts and three sentences for each.',
    targetAudienceTemplate: 'Small shops',
    acceptanceCriteriaTemplate: 'The sums agree with yours.',
    priceTemplate: '120 a month',
    estimatedDays: 3,
    tags: [],
    isPublic: true,
    usageCount: 17,
  },
];

/** What people keep for themselves: a category with the tasks, then the skills, that begin from a template there. */
const kept: [category: string, tasks: string[], skills: string[]][] = [
  ['development', ['Rename {count} files', 'A script for {errand}'], ['I automate {errand}']],
  ['app', ['An app for {club}'], ['Apps for clubs', 'I port apps to tablets']],
  ['design', ['A form that people finish'], ['I draw screens for {business}']],
  ['graphic', ['Poster for {event}', 'Labels for {product}'], ['Posters in two days']],
  ['illustration', ['Twelve drawings of {subject}'], ['Drawings for manuals']],
  ['video', ['Cut {minutes} minutes to one'], ['I cut interviews']],
  ['audio', ['A jingle for {shop}'], ['Voices without noise']],
  ['writing', ['A text about {subject}', 'Minutes of {meeting}'], ['I write instructions']],
  ['translation', ['{document} into {language}'], ['Finnish and English, both ways']],
  ['data', ['Charts from {table}', 'Check {count} addresses'], ['Tables that add up']],
  ['marketing', ['A letter to {customers}'], ['Newsletters every month']],
  ['finance', ['Sort the receipts of {month}'], ['Books for small shops']],
  ['education', ['A lesson about {subject}'], ['Evening lessons in knots', 'I prepare exams']],
  ['lifestyle', ['Repair {thing}'], ['I mend what others throw away']],
];

/**
 * Makes 34 samples out of the 14 categories, tasks before skills in each. The title serves as the
 * name as well, without its braces: 'Rename {count} files' is listed as 'Rename count files'.
 */
const crowd = kept.flatMap(([category, tasks, skills]) => {
  const samples = (type: 'task' | 'skill', titles: string[]) =>
    titles.map((title) => ({ type, category, titleTemplate: title, name: title.replace(/[{}]/g, '') }));
  return [...samples('task', tasks), ...samples('skill', skills)];
});

/**
 * Owners of the crowd's templates, taken in turn. Mira and jun are not among them, so what they
 * own is written out in known.
 */
const keepers = [atlas, harbor, 604, 605];

/**
 * The order decides id, age and owner. The six of known come first, so the first of the crowd
 * stands at place 6: it gets id 506, is 30 days old and belongs to atlas, the next one to harbor.
 * The last, at place 39, is 195 days old.
 */
const samples: Sample[] = [
  ...known,
  ...crowd.map((sample, place) => ({ ...sample, userId: keepers[place % keepers.length] ?? atlas })),
];

/** The templates of all people, the newest first. */
export const createTemplates = (now: () => number): Template[] =>
  samples.map((sample, place) => ({
    id: 500 + place,
    usageCount: 0,
    isPublic: false,
    markedBy: [],
    createdAt: new Date(now() - place * 5 * 86_400_000).toISOString(),
    ...sample,
  }));

/**
 * One category is an id, a symbol and a name with single spaces between them; a bar or a line
 * break ends it. A bar at the end of a line would therefore add an empty category, and a space
 * inside an id would push the rest of it into the symbol.
 */
const categories = `development 💻 Programming|web 🌐 Web Development|app 📱 App Development|game 🎮 Game Development
blockchain ⛓️ Blockchain Development|devops 🔧 DevOps|design 🎨 UI/UX Design|graphic 🖼️ Graphic Design
illustration ✏️ Illustration|video 🎬 Video Editing|animation 🎞️ Animation|audio 🎵 Audio/Music
photography 📷 Photography|writing ✍️ Writing|translation 🌍 Translation|seo 📈 SEO|ai 🤖 AI Services
data 📊 Data Analysis|marketing 📢 Marketing|ecommerce 🛒 E-commerce|operation 📱 Operations
consulting 💼 Consulting|legal ⚖️ Legal Services|finance 💰 Finance|hr 👥 HR|education 📚 Education
lifestyle 🏠 Lifestyle Services|other 📦 Other`;

/**
 * Gives 28 categories in the order written. Line breaks in a template literal are read as \n even
 * when the source has CRLF, so no stray character sticks to a name.
 */
export const marketCategories = categories.split(/[|\n]/).map((line) => {
  // The name takes whatever is left, since it may have several words: 'web 🌐 Web Development'
  // gives the id 'web', the symbol, and 'Web' and 'Development', which are joined again below.
  const [id, icon, ...name] = line.split(' ');
  return { id, icon, name: name.join(' ') };
});

/**
 * Whatever follows the name is a category id. These have to be spelt as in marketCategories, or
 * the tag matches no category. Each of the 28 has at least one tag at present, so a new category
 * needs one too if it is to have suggestions.
 */
const tag = (id: string, icon: string, name: string, ...categories: string[]) => ({
  id,
  icon,
  name,
  categories,
});

/** What listings may be marked with; those of a category are suggested there. */
export const skillTags = [
  tag('react', '⚛️', 'React', 'development', 'web', 'app'),
  tag('python', '🐍', 'Python', 'development', 'data', 'ai'),
  tag('api', '🔌', 'API', 'development', 'web'),
  tag('figma', '🎨', 'Figma', 'design', 'graphic'),
  tag('logo', '✒️', 'Logo', 'design', 'graphic', 'illustration'),
  tag('retouching', '📷', 'Retouching', 'photography', 'graphic'),
  tag('spreadsheets', '📊', 'Spreadsheets', 'data', 'finance'),
  tag('native', '🌍', 'Native speaker', 'translation', 'writing'),
  tag('handmade', '🪡', 'Handmade', 'lifestyle', 'other'),
  tag('phones', '📱', 'Phones', 'app', 'game'),
  tag('security', '🔒', 'Security', 'blockchain', 'devops'),
  tag('cutting', '✂️', 'Cutting', 'video', 'animation', 'audio'),
  tag('small-shops', '🏪', 'Small shops', 'seo', 'marketing', 'ecommerce', 'operation'),
  tag('plain-words', '💬', 'Plain words', 'consulting', 'legal', 'hr', 'education'),
];
