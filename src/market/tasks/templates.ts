import { useQuery } from '@tanstack/react-query';
import { http } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord, readList, withoutNulls } from '../../core/records';
import type { TaskTemplate } from './records';

/** The user's own templates with the marked ones, or those that everybody sees. */
export type TemplateShelf = 'my' | 'public';

/** Templates of a kind, "task" or "skill". */
export async function getTemplates(shelf: TemplateShelf, type: string, more?: object) {
  const { data } = await http.get<{ list?: unknown; templates?: unknown } | null>(`/templates/${shelf}`, {
    params: { type, ...more },
  });
  return withoutNulls(readList<TaskTemplate>(data?.list ?? data?.templates));
}

async function getTemplate(id: TaskTemplate['id']): Promise<TaskTemplate> {
  const { data } = await http.get<TaskTemplate | null>(path`/templates/${id}`);
  if (!isRecord(data)) throw new Error('The answer holds no template.');
  return withoutNulls(data);
}

/** One template; without an id there is none. */
export const useTemplate = (id: string) =>
  useQuery({ queryKey: ['template', id], enabled: id !== '', queryFn: () => getTemplate(id) });
