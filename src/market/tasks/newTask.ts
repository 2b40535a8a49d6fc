import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { serverTime } from '../../core/api/serverClock';
import { taskAPI } from '../../core/api/services';
import { listOf, readList } from '../../core/records';
import { formatDate } from '../../core/ui/texts/dates';
import { formatAmount, inCents } from '../../wallet/money';
import type { MarketTask, TaskTemplate } from './records';

/** What the form of a new task holds, and sends as it stands. */
export interface NewTask {
  title: string;
  description: string;
  type: string;
  /** Only a template changes it. */
  category: string;
  difficulty: string;
  /** A text as soon as somebody has typed it. */
  budget: string | number;
  deadline: string;
  maxWorkers: string | number;
  requirements: string;
}

export const emptyTask: NewTask = {
  title: '',
  description: '',
  type: 'development',
  category: 'data-processing',
  difficulty: 'medium',
  budget: '',
  deadline: '',
  maxWorkers: 1,
  requirements: '',
};

/** The fields that a template has something for. */
const filled = (fields: { [Name in keyof NewTask]?: NewTask[Name] | undefined }) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<NewTask>;

const textsOf = (template: TaskTemplate) => ({
  title: template.titleTemplate || template.title,
  description: template.descriptionTemplate || template.description,
  type: template.category,
});

/** What a form takes from the template that its address names. */
export const fromAddress = (template: TaskTemplate) =>
  filled({
    ...textsOf(template),
    category: template.category,
    difficulty: template.difficulty,
    budget: template.budget,
    deadline: template.deadline,
    maxWorkers: template.maxWorkers,
    requirements: template.requirements,
  });

function budgetOf({ budgetRange: range }: TaskTemplate) {
  if (typeof range === 'number') return range;
  return typeof range === 'object' ? range.max || range.min : undefined;
}

/** What a form takes from a template that is picked in it. Skills and workers are for the reader. */
export function fromPicker(template: TaskTemplate) {
  const { estimatedDays = 0, maxWorkers = 1 } = template;
  const skills = listOf(template.requiredSkills);
  const deadline = new Date(serverTime());
  deadline.setDate(deadline.getDate() + estimatedDays);
  return filled({
    ...textsOf(template),
    budget: budgetOf(template),
    deadline: estimatedDays ? formatDate(deadline, true) : '',
    requirements: skills.length > 0 ? `Required skills: ${skills.join(', ')}\nWorkers: ${maxWorkers}` : '',
  });
}

/** A tenth of the budget is held as long as the task looks for somebody. */
export const depositFor = (budget: NewTask['budget']) => inCents(Number(budget) / 10) / 100;

/** How much more the wallet has to hold before a task with this budget can be posted. */
export function missingFor(budget: NewTask['budget'], available: number) {
  const deposit = depositFor(budget);
  return inCents(available) < inCents(deposit) ? deposit - available : 0;
}

export const ownTasks = {
  queryKey: ['newest own tasks'],
  async queryFn() {
    const { data } = await shellClient.get<{ tasks?: unknown } | null>('/tasks/my', {
      params: { page: 1, limit: 20 },
    });
    return readList<MarketTask>(data?.tasks);
  },
};

export const postTask = (task: NewTask) =>
  taskAPI
    .createTask(task, {
      name: `${formatAmount(task.budget)} USD, ${task.title}`,
      newest: newest(ownTasks, ({ title, budget }) => [title, `${formatAmount(budget)} USD`], {
        isOwn: true,
      }),
    })
    .catch(logFailure('Failed to post task:'));
