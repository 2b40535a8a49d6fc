import { useQuery } from '@tanstack/react-query';
import { http } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord, withoutNulls } from '../../core/records';
import type { TaskTemplate } from './records';

async function getTemplate(id: TaskTemplate['id']): Promise<TaskTemplate> {
  const { data } = await http.get<TaskTemplate | null>(path`/templates/${id}`);
  if (!isRecord(data)) throw new Error('The answer holds no template.');
  return withoutNulls(data);
}

/** One template; without an id there is none. */
export const useTemplate = (id: string) =>
  useQuery({ queryKey: ['template', id], enabled: id !== '', queryFn: () => getTemplate(id) });
