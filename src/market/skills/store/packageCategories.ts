import type { AgentSkillPackage } from '../records';

/** The categories of packages: an emoji, and the words of the catalogue, of a package's page and of the console. */
const categories = {
  programming: ['💻', 'Programmingdevelopment', 'Programming', '编程开发'],
  'ai-application': ['🤖', 'AIshould', 'AIshould', 'AI应用'],
  'data-processing': ['📊', 'Data Processing', 'DataHandle', '数据处理'],
  'content-creation': ['✍️', 'Content', 'Content Creation', '内容创作'],
  professional: ['💼', 'ProfessionalService', 'ProfessionalService', '专业服务'],
} as const;

const columns = { catalogue: 1, page: 2, console: 3 };

export const agentSkillCategories = Object.keys(categories) as (keyof typeof categories)[];

const find = (key = '') => (Object.hasOwn(categories, key) ? categories[key as 'programming'] : undefined);

/** "💻 Programming"; nothing for a category that isn't in the table. */
export function packageCategory(column: keyof typeof columns, key: string | undefined) {
  const category = find(key);
  return category ? `${category[0]} ${category[columns[column]]}` : '';
}

/** The emoji that stands for a package. */
export const packageIcon = ({ icon, category }: AgentSkillPackage) => icon || find(category)?.[0] || '📦';
