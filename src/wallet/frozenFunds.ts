import { useQuery } from '@tanstack/react-query';
import { authClient } from '../core/api/authClient';
import { path } from '../core/api/path';
import { recordsIn } from '../core/records';
import type { Labels } from '../core/ui/texts/labels';

/** Money that is held for a task or for the hire of a skill. */
export interface FrozenFundsItem {
  freezeId: string | number;
  /** The id of the task, or of the hire order. */
  taskId?: string | number;
  taskTitle?: string;
  taskStatus?: string;
  taskBudget?: number;
  amount?: number;
  freezeType?: string;
  /** "skill_hire"; everything else is a task. */
  source?: string;
  frozenAt?: string;
  remark?: string;
}

export const frozenKey = ['wallet frozen funds'];

export const useFrozenFunds = () =>
  useQuery({
    queryKey: frozenKey,
    queryFn: async () => {
      const { data } = await authClient.get<{ byTask?: unknown } | null>('/wallet/frozen');
      return recordsIn<FrozenFundsItem>(data?.byTask);
    },
  });

export const freezeTypes: Labels = {
  'publish_10%': ['Post task (10%)', '发布任务（10%）'],
  'accept_50%': ['Accept application (50%)', '接受申请（50%）'],
  accept_full: ['Accept and deduct', '接受并扣款'],
  skill_hire: ['Skill hire', '技能雇佣'],
};

/** A task that is merely open needs no badge. */
export const taskStatuses: Labels = {
  completed: ['Completed', '已完成', 'ok'],
  in_progress: ['In progress', '进行中', 'info'],
};

export const isHire = ({ source }: FrozenFundsItem) => source === 'skill_hire';

/** The page of the task or hire; nothing without an id. */
export function orderAddress(item: FrozenFundsItem) {
  if (!item.taskId) return undefined;
  return isHire(item) ? path`/hire-order/${item.taskId}` : path`/tasks/${item.taskId}`;
}
