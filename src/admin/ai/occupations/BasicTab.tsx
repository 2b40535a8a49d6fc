/*
 * Edits the general part of an occupation template: its names, codes, category and market in a
 * table of fields, and its bound skills as checkboxes. It keeps no state of its own; what it shows
 * comes from the draft, and each edit goes up through onChange as a partial change together with
 * the field it concerns.
 */
import { toggled } from '../../../core/records';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import type { FieldName } from '../../kit/edits';
import type { TemplateDraft } from './draft';
import type { OccupationLibrary } from './templates';

interface BasicTabProps {
  draft: TemplateDraft;
  /**
   * Opens the slug for typing; for a template that isn't new the field is disabled.
   */
  isNew: boolean;
  library: OccupationLibrary;
  /**
   * Gets only what changed, not the whole draft, so the owner has to merge it.
   */
  onChange: (change: Partial<TemplateDraft>, field: FieldName) => void;
}

/**
 * Pairs of the value kept in the draft and the label shown for it.
 */
const markets = [
  ['both', '中美通用（US & China）'],
  ['us', '美国特色（US Focus）'],
  ['cn', '中国/跨境特色（China Focus）'],
] as const;

/** What the occupation is called, where it belongs, and the skills that come with it. */
export function BasicTab({ draft, isNew, library, onChange }: BasicTabProps) {
  // Slugs that the library doesn't offer have no checkbox but still count in the heading: with
  // three bound and one of them not offered, it says 3 while two boxes are checked.
  const { skillSlugs } = draft;
  // Each name has to be a key of the draft, because the table reads its values from the draft and
  // reports changes under the same names.
  const fields: Field<keyof TemplateDraft>[] = [
    {
      name: 'slug',
      label: '职业标识（slug，唯一小写英文）',
      placeholder: '例如 amazon-fba-seller',
      disabled: !isNew,
    },
    {
      name: 'category',
      label: '所属行业大类',
      kind: 'select',
      options: library.categories.map(({ id, zh, en }) => [id, `${zh}（${en}）`]),
    },
    { name: 'market', label: '市场归属', kind: 'select', options: markets },
    { name: 'titleZh', label: '中文职业名称' },
    { name: 'titleEn', label: '英文职业名称（Title EN）' },
    { name: 'socCode', label: '美国 BLS/O*NET SOC 编码', placeholder: '如 15-1252.00' },
    { name: 'cnCode', label: '中国职业大典编码 / 数字标识', placeholder: '如 2-02-10-03 (S)' },
    { name: 'sortOrder', label: '排序权重', kind: 'number' },
    { name: 'isActive', label: '启用', kind: 'checkbox' },
    { name: 'summaryZh', label: '中文岗位简介', kind: 'textarea', wide: false },
    { name: 'summaryEn', label: '英文岗位简介（Summary EN）', kind: 'textarea', wide: false },
  ];

  // The slug is normalised on each change, so " Amazon-FBA " becomes "amazon-fba"; other changes
  // pass through untouched. The checkboxes aren't part of the table and have to supply their own
  // label for the edit.
  return (
    <>
      <FieldTable
        fields={fields}
        values={draft}
        onChange={(change, field) =>
          onChange(change.slug === undefined ? change : { slug: change.slug.trim().toLowerCase() }, field)
        }
      />
      <section className="flex flex-col gap-3">
        <h3 className="text-sm">
          绑定官方生产级技能（选该职业后自动后台静默安装，已选 {skillSlugs.length} 个）
        </h3>
        <div className="grid gap-2 sm:grid-cols-2 lg:grid-cols-3">
          {library.officialSkills.map(({ slug, name }) => (
            <label
              key={slug}
              className="flex cursor-pointer items-center gap-3 rounded-2xl border border-kv-line px-3.5 py-2.5 hover:bg-kv-soft has-checked:border-kv-accent has-checked:bg-kv-accent-bg"
            >
              <input
                type="checkbox"
                checked={skillSlugs.includes(slug)}
                onChange={() => onChange({ skillSlugs: toggled(skillSlugs, slug) }, { label: '绑定技能' })}
              />
              <span className="min-w-0 text-[13px] break-words">
                <code className="block">{slug}</code>
                <span className="text-kv-muted">{name}</span>
              </span>
            </label>
          ))}
        </div>
      </section>
    </>
  );
}
