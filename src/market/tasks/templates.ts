import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { expectRecord } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { path } from '../../core/api/path';
import { readList, withoutNulls } from '../../core/records';
import type { SkillTagOption } from '../skills/records';
import type { TaskTemplate, TemplateCategory } from './records';

/** The user's own templates with the marked ones, or those that everybody sees. */
export type TemplateShelf = 'my' | 'public';

/** Templates of a kind, "task" or "skill". */
export async function getTemplates(shelf: TemplateShelf, type: string, more?: object) {
  const { data } = await shellClient.get<{ list?: unknown; templates?: unknown } | null>(
    `/templates/${shelf}`,
    {
      params: { type, ...more },
    },
  );
  return withoutNulls(readList<TaskTemplate>(data?.list ?? data?.templates));
}

/** All lists of templates, for whoever changes one. */
export const templatesKey = ['templates'];

const listOf = (shelf: TemplateShelf, type: string) => ({
  queryKey: [...templatesKey, shelf, type],
  queryFn: () => getTemplates(shelf, type),
});

export const useTemplates = (shelf: TemplateShelf, type: string) => useQuery(listOf(shelf, type));

export const useTemplateCategories = (type: string) =>
  useQuery({
    queryKey: ['template categories', type],
    async queryFn() {
      const { data } = await shellClient.get('/templates/meta/categories', {
        params: { type },
        anonymous: true,
      });
      return withoutNulls(readList<TemplateCategory>(data));
    },
  });

/** The tags that suit a category of skills; none while there is no category. */
export const useSuggestedTags = (category: string) =>
  useQuery({
    queryKey: ['suggested skill tags', category],
    enabled: category !== '',
    async queryFn() {
      const { data } = await shellClient.get('/skills/meta/tags', { params: { category }, anonymous: true });
      return withoutNulls(readList<SkillTagOption>(data));
    },
  });

async function getTemplate(id: TaskTemplate['id']): Promise<TaskTemplate> {
  const { data } = await shellClient.get<TaskTemplate | null>(path`/templates/${id}`);
  expectRecord(data);
  return withoutNulls(data);
}

/** One template; without an id there is none. */
export const useTemplate = (id: string) =>
  useQuery({
    queryKey: ['template', id],
    enabled: id !== '',
    queryFn: () => getTemplate(id).catch(logFailure('LoadtemplateFailed:')),
  });

type TemplateTexts = Omit<TaskTemplate, 'id' | 'estimatedDays'> & { estimatedDays: number | null };

export const addTemplate = (body: TemplateTexts) =>
  shellClient.post('/templates', body, {
    name: body.name ?? '',
    newest: newest(listOf('my', body.type ?? 'task'), ({ name }) => [name]),
  });

export const changeTemplate = (id: TaskTemplate['id'], body: TemplateTexts) =>
  shellClient.put(path`/templates/${id}`, body);

export const deleteTemplate = ({ id }: TaskTemplate) => shellClient.delete(path`/templates/${id}`);

/** Marks somebody's template as a favorite, or takes the mark away. */
export function markTemplate({ id }: TaskTemplate, isMarked: boolean) {
  const address = path`/templates/${id}/favorite`;
  return isMarked ? shellClient.act(address, {}) : shellClient.delete(address);
}

/** The form that begins with the template. */
export const formAddress = ({ id, type }: TaskTemplate, isSkill = type === 'skill') =>
  `${isSkill ? '/skills/create' : '/create-task'}?templateId=${encodeURIComponent(id)}`;
