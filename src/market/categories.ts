/** The categories of tasks and skill listings. Every screen has words of its own for them, behind the same emoji. */
const categories = {
  development: ['💻', 'Software Development', 'Programming', 'Programming', 'Programming', '编程开发'],
  web: ['🌐', 'Web Development', 'Web Development', 'Web Development', 'Web Development', '网站开发'],
  app: ['📱', 'App Development', 'Appdevelopment', 'App Development', 'App Development', 'App开发'],
  game: ['🎮', 'Game Development', 'Game Development', 'Game Development', 'Game Development', '游戏开发'],
  blockchain: [
    '⛓️',
    'Blockchain Development',
    'Blockchain',
    'Blockchain Development',
    'Blockchain Development',
    '区块链开发',
  ],
  devops: ['🔧', 'DevOps', 'Operations/DevOps', 'Operations/DevOps', 'DevOps', '运维/DevOps'],
  design: ['🎨', 'UI/UX Design', 'UI/UXDesign', 'UI/UXDesign', 'UI/UX Design', 'UI/UX设计'],
  graphic: ['🖼️', 'Graphic Design', 'Design', 'Graphic Design', 'Graphic Design', '平面设计'],
  illustration: ['✏️', 'Illustration', '/', 'Illustration', 'Illustration', '插画/原画'],
  video: ['🎬', 'Video Editing', '', 'Video Editing', 'Video Editing', '视频剪辑'],
  animation: ['🎞️', 'Animation', '', 'Animation', 'Animation', '动画制作'],
  audio: ['🎵', 'Audio/Music', 'Audio/Music', 'Audio/Music', 'Audio/Music', '音频/音乐'],
  photography: ['📷', 'Photography', '/', 'Photography', 'Photography', '摄影/摄像'],
  writing: ['✍️', 'Writing', 'Write', 'Writing', 'Writing', '文案撰写'],
  translation: ['🌍', 'Translation', 'translateService', 'translateService', 'Translation', '翻译服务'],
  seo: ['📈', 'SEO', 'SEOOptimize', 'SEOOptimize', 'SEO', 'SEO优化'],
  ai: ['🤖', 'AI Services', 'AIService', 'AIService', 'AI Services', 'AI服务'],
  data: ['📊', 'Data Analysis', 'Data', 'Data Analysis', 'Data Analysis', '数据分析'],
  marketing: ['📢', 'Marketing', '', 'Marketing', 'Marketing', '营销推广'],
  ecommerce: ['🛒', 'E-commerce', 'Service', 'Service', 'E-commerce', '电商服务'],
  operation: ['📱', 'Operations', 'Operations', 'Operations', 'Operations', '运营服务'],
  consulting: ['💼', 'Consulting', '', 'Consulting', 'Consulting', '咨询顾问'],
  legal: ['⚖️', 'Legal Services', 'Service', 'Service', 'Legal Services', '法律服务'],
  finance: ['💰', 'Finance', 'Finance/', 'Finance', 'Finance', '财务/会计'],
  hr: ['👥', 'HR', '', 'HR', 'HR', '人力资源'],
  education: ['📚', 'Education', '', 'Education', 'Education', '教育培训'],
  lifestyle: ['🏠', 'Lifestyle', 'Service', 'Service', 'Lifestyle Services', '生活服务'],
  other: ['📦', 'OtherService', 'OtherService', 'OtherService', 'Other', '其他服务'],
} as const;

/** The columns above, after the emoji. */
const columns = { taskPage: 1, card: 2, filter: 3, form: 4, console: 5 };

/**
 * Taken from the table of columns, so a screen can only ask for wording that has a position there.
 * The positions are plain numbers: reordering the words in a row without changing them would show
 * one screen the words of another.
 */
type Column = keyof typeof columns;
/**
 * Follows the keys of the table, so a new row is a new category without a second list to keep in
 * step.
 */
type Category = keyof typeof categories;

/**
 * `Object.keys` is typed as plain strings, hence the assertion. The order is that of the table,
 * from `development` to `other`, and it is also the order in which choices are offered.
 */
export const marketCategories = Object.keys(categories) as Category[];

/**
 * Looks at own keys only, so that an inherited name such as `toString` doesn't pass for a
 * category. Null, undefined and other values that aren't strings fail the first test. Callers need
 * this check before they index the table: an unknown key such as `gardening` is shown as it is,
 * and an empty one as "Other".
 */
const isCategory = (key: unknown): key is Category =>
  typeof key === 'string' && Object.hasOwn(categories, key);

/**
 * Position 0 is the emoji, and the column gives the position of the words. For `design`, the
 * column `form` is 4 and gives "🎨 UI/UX Design", while `console` is 5 and gives "🎨 UI/UX设计".
 */
const labelIn = (column: Column, key: Category) =>
  `${categories[key][0]} ${categories[key][columns[column]]}`;

/** How a screen shows a category. One that isn't in the table shows itself. */
export const categoryLabel = (column: Column, key: string | null | undefined) =>
  isCategory(key) ? labelIn(column, key) : key || 'Other';

/** All categories for a choice: `[['development', '💻 Programming'], …]`. */
export const categoryOptions = (column: Column) =>
  marketCategories.map((key) => [key, labelIn(column, key)] as const);

/** The large mark on a card. */
export const categoryIcon = (key: string | null | undefined) =>
  isCategory(key) && key !== 'other' ? categories[key][0] : '📌';
