/*
 * Draws a template in two sections, with the same layout for reading and for editing.
 * templateValues combines the template with the pending changes, and the function from
 * readUnlessEdited prepares the fields that can be edited; type, usage count and creation time are
 * given as shown text and bypass it. Edits leave through onChange, so no state is held here. Skill
 * templates get a row of tags as well.
 */
import { listOf } from '../../core/records';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { TagPicker } from '../../core/ui/controls/TagPicker';
import { formatDateTime } from '../../core/ui/texts/dates';
import type { TaskTemplate } from '../../market/tasks/records';
import { FormSection } from '../kit/FormSection';
import { type FormProps, readUnlessEdited } from './CorrectionPage';
import {
  contentFields,
  templateValues,
  typeLabel,
  useSkillTagOptions,
  useTemplateCategories,
} from './templates';

/**
 * The record of FormProps comes in as template instead.
 */
interface TemplateFieldsProps extends Omit<FormProps<TaskTemplate>, 'record'> {
  template: TaskTemplate;
}

/** All that a template holds, to read or to edit. */
export function TemplateFields({ template, changes, disabled, onChange }: TemplateFieldsProps) {
  const isSkill = template.type === 'skill';
  // Told by the presence of changes, not by their content: an empty object already means editing.
  const isEditing = changes !== undefined;
  const categories = useTemplateCategories(template.type, isEditing).data ?? [];
  // The picker's options carry the name as their value, not the id; a missing name falls back on
  // the id. { id: 'ts' } alone becomes ['ts', 'ts'], with the space left by the missing icon
  // trimmed away.
  const options = useSkillTagOptions(isSkill, isEditing).data ?? [];
  const values = templateValues(template, changes);
  const tags = listOf(values.tags).map(String);

  const field = readUnlessEdited(values, changes);
  // What a reader sees: the category's name, else the stored id while the categories are not there
  // or lack it, else '-'. With 'dev' stored and no match it reads 'dev'.
  const category = categories.find(({ id }) => id === template.category)?.name || template.category || '-';

  // Spread into both tables, so that they share values, onChange and disabled.
  const form = { values, onChange, disabled };
  return (
    <>
      <FormSection title="基本信息">
        <FieldTable
          {...form}
          fields={[
            field({ name: 'name', label: '模板名称' }),
            { name: 'type', label: '模板类型', shown: typeLabel(template.type) },
            field(
              {
                name: 'category',
                label: '分类',
                kind: 'select',
                options: [
                  ['', '请选择分类'],
                  ...categories.map(
                    ({ id, icon = '', name = id }) => [id, `${icon} ${name}`.trim()] as const,
                  ),
                ],
              },
              category,
            ),
            field(
              {
                name: 'isPublic',
                label: '是否公开',
                kind: 'select',
                options: [
                  [true, '是'],
                  [false, '否'],
                ],
              },
              values.isPublic ? '是' : '否',
            ),
            { name: 'usageCount', label: '使用次数', shown: template.usageCount ?? 0 },
            { name: 'createdAt', label: '创建时间', shown: formatDateTime(template.createdAt, 'zh') || '-' },
            field({ name: 'description', label: '模板描述', kind: 'textarea' }),
          ]}
        />
      </FormSection>
      <FormSection title="模板内容">
        <FieldTable {...form} fields={contentFields(template.type).map((one) => field(one))} />
        {isSkill && (
          <div className="mt-4 flex flex-col gap-2 text-sm">
            <span className="text-[13px] font-medium text-kv-body">标签</span>
            {changes ? (
              <TagPicker
                label="标签"
                tags={tags}
                addOnly
                disabled={disabled}
                options={options.map(({ id, icon = '', name = id }) => [name, `${icon} ${name}`.trim()])}
                onChange={(tags) => onChange({ tags }, { label: '标签' })}
              />
            ) : (
              tags.join('、') || '-'
            )}
          </div>
        )}
      </FormSection>
    </>
  );
}
