import type { Amount } from '../../core/api/orders';
import type { Text, TextPair } from '../../core/session/texts';

export type PlanId = 'basic' | 'pro' | 'max';

/** What thirty days of a plan cost now, and how soon a new computer is there. */
export interface AiComputerQuote {
  amount: Amount;
  available?: boolean;
  provisioning?: string;
  readyWithinMinutes?: number;
}

interface AiComputerPlan {
  id: PlanId;
  featured?: boolean;
  server: TextPair;
  quota: TextPair;
  uses: TextPair[];
}

/** The plans of an AI computer, from the smallest to the largest. Their prices come from the server. */
export const aiComputerPlans: AiComputerPlan[] = [
  {
    id: 'basic',
    server: ['Performance server', '性能服务器'],
    quota: ['Standard AI quota', '标准 AI 额度'],
    uses: [
      ['Everyday conversations and questions', '日常对话与提问'],
      ['Notes, reminders and long-term memory', '记事、提醒与长期记忆'],
      ['Sorting email and documents', '整理邮件和资料'],
    ],
  },
  {
    id: 'pro',
    featured: true,
    server: ['Performance server', '性能服务器'],
    quota: ['3× AI quota', '3 倍 AI 额度'],
    uses: [
      ['Heavy daily use', '每天高频使用'],
      ['Long writing and research', '长篇写作与资料研究'],
      ['Browsing and organizing information', '网页浏览与信息整理'],
    ],
  },
  {
    id: 'max',
    server: ['High-performance server', '高性能服务器'],
    quota: ['6× AI quota', '6 倍 AI 额度'],
    uses: [
      ['Several tasks at the same time', '多个任务同时进行'],
      ['Large amounts of web pages and files', '大量网页与文件处理'],
      ['Long-running automated tasks', '长时间运行的自动化任务'],
    ],
  },
];

/** The plans that an upgrade can lead to. */
export const plansAbove = (id: string) =>
  aiComputerPlans.slice(aiComputerPlans.findIndex((plan) => plan.id === id) + 1);

export const setupHours = (quote: AiComputerQuote) => Math.round(setupMinutes(quote) / 60);
export const setupMinutes = ({ readyWithinMinutes }: AiComputerQuote) => Number(readyWithinMinutes) || 0;

/** How soon a new computer is there. */
export function setupTimeText(quote: AiComputerQuote | undefined, t: Text) {
  if (!quote) return '—';
  if (quote.provisioning === 'manual') {
    const hours = setupHours(quote);
    return t(`Set up by our team within ${hours} hours of payment`, `人工开通，付款后 ${hours} 小时内可用`);
  }
  const minutes = setupMinutes(quote);
  return t(`Set up automatically, usually within ${minutes} minutes`, `自动开通，通常 ${minutes} 分钟内可用`);
}
