import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { readList, withoutNulls } from '../../core/records';
import type { Field } from '../../core/ui/controls/FieldTable';
import type { SkillTagOption } from '../../market/skills/records';
import type { TaskTemplate, TemplateCategory } from '../../market/tasks/records';
import type { Changes } from './CorrectionPage';

/** What an operator has changed. Lists and amounts are typed as JSON, and numbers are texts until they are sent. */
type TemplateChanges = Changes<TaskTemplate>;

export const templateTypes = { task: '📋 任务模板', skill: '🛠️ 技能模板' };

export const typeLabel = (type: TaskTemplate['type']) =>
  type === 'task' ? templateTypes.task : templateTypes.skill;

type TemplateField = Field<keyof TaskTemplate>;

const text = (name: keyof TaskTemplate, label: string): TemplateField => ({ name, label, wide: true });
const lines = (name: keyof TaskTemplate, label: string): TemplateField => ({ name, label, kind: 'textarea' });

const taskFields: TemplateField[] = [
  text('titleTemplate', '标题模板'),
  lines('descriptionTemplate', '描述模板'),
  { ...text('requiredSkills', '所需技能'), placeholder: '如: ["Writing", "Design"]' },
  { ...text('budgetRange', '预算范围'), placeholder: '如: {"min": 100, "max": 1000}' },
  { name: 'estimatedDays', label: '预计工期(天)', kind: 'number' },
];

const skillFields: TemplateField[] = [
  text('titleTemplate', '标题模板'),
  lines('shortDescriptionTemplate', '简短描述模板'),
  lines('targetAudienceTemplate', '目标受众模板'),
  lines('problemsSolvedTemplate', '解决问题模板'),
  lines('serviceContentTemplate', '服务内容模板'),
  lines('deliverablesTemplate', '交付内容模板'),
  text('deliveryFormatTemplate', '交付格式模板'),
  lines('acceptanceCriteriaTemplate', '验收标准模板'),
  lines('failureConditionsTemplate', '失败条件模板'),
  lines('refundPolicyTemplate', '退款政策模板'),
  lines('examplesTemplate', '案例参考模板'),
  text('priceTemplate', '价格模板'),
];

export const contentFields = (type: TaskTemplate['type']) => (type === 'task' ? taskFields : skillFields);

const jsonFields = ['requiredSkills', 'budgetRange'] as const;

/** A text may be what an operator typed before: it stands as it is. */
const jsonOf = (value: unknown) =>
  (typeof value === 'string' ? value : JSON.stringify(value ?? undefined)) ?? '';

/** The template as its fields show it: what was typed stands as it was typed. */
export function templateValues(template: TaskTemplate, changes: TemplateChanges = {}) {
  const stored = jsonFields.map((name) => [name, jsonOf(template[name])]);
  const isPublic = Boolean(template.isPublic);
  return { ...withoutNulls(template), ...Object.fromEntries(stored), isPublic, ...changes } as Record<
    keyof TaskTemplate,
    unknown
  >;
}

/** The record as it is sent: a number that was typed is one again, and only templates of skills have tags. */
export const sentTemplate = ({ estimatedDays: days, ...template }: TaskTemplate) => ({
  ...template,
  estimatedDays: typeof days === 'string' ? (days === '' ? null : Number(days)) : days,
  tags: template.type === 'skill' ? (template.tags ?? []) : [],
});

export const useSkillTagOptions = (enabled: boolean, isEditing: boolean) =>
  useLookUp(
    {
      queryKey: ['skill tag options'],
      enabled,
      queryFn: () => lookUp<SkillTagOption>('/skills/meta/tags', '加载标签失败:'),
    },
    isEditing,
  );

export const useTemplateCategories = (type: string | undefined, isEditing: boolean) =>
  useLookUp(
    {
      queryKey: ['console template categories', type],
      enabled: type !== undefined,
      queryFn: () => lookUp<TemplateCategory>('/templates/meta/categories', '加载分类失败:', { type }),
    },
    isEditing,
  );

/** Asks again whenever somebody begins or ends editing while there is nothing to choose from. */
function useLookUp<Row>(options: UseQueryOptions<Row[]> & { enabled: boolean }, isEditing: boolean) {
  const query = useQuery(options);
  const askAgain = useEffectEvent(() => {
    if (options.enabled && !query.data?.length) void query.refetch({ cancelRefetch: false });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the switch itself is the occasion
  useEffect(() => askAgain(), [isEditing]);
  return query;
}

/** Public lists, which need no session. */
async function lookUp<Row extends object>(address: string, failure: string, params?: object) {
  const { data } = await shellClient
    .get(address, { params: { ...params }, anonymous: true })
    .catch(logFailure(failure));
  return withoutNulls(readList<Row>(data));
}
