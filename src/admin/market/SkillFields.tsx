/*
 * Lays out a skill listing in two sections, basic data and long texts, for reading and for editing
 * alike. The record is first turned into values that the controls can hold, with the operator's
 * changes laid on top; readUnlessEdited then prepares the fields from both. Changes leave through
 * onChange, and nothing is saved here. Author, counters, times and tags are display only.
 */
import { Badge } from '../../core/ui/controls/Card';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { formatDateTime } from '../../core/ui/texts/dates';
import { categoryLabel, categoryOptions } from '../../market/categories';
import type { SkillListing } from '../../market/skills/records';
import { parseSkillTags } from '../../market/skills/tags';
import { FormSection } from '../kit/FormSection';
import { usd } from '../kit/formats';
import { type FormProps, readUnlessEdited } from './CorrectionPage';
import { sellerName } from './skills';

/**
 * Limits field names to the keys of SkillListing, so a misspelt one fails to compile.
 */
type SkillField = Field<keyof SkillListing>;

/**
 * Shorthand for a multi-line field, three rows high unless told otherwise.
 */
const lines = (name: keyof SkillListing, label: string, rows = 3): SkillField => ({
  ...{ name, label, rows },
  kind: 'textarea',
});

/**
 * Built once, as these fields don't depend on the record. They are listed in the order in which
 * they appear, and each passes through field when rendered.
 */
const texts: SkillField[] = [
  lines('shortDescription', '一句话卖点', 2),
  lines('targetAudience', '适用人群', 2),
  lines('problemsSolved', '解决什么问题'),
  lines('serviceContent', '服务内容', 4),
  lines('deliverables', '交付内容'),
  { name: 'deliveryFormat', label: '交付格式' },
  { name: 'deliveryMethod', label: '交付方式' },
  lines('acceptanceCriteria', '验收标准'),
  lines('failureConditions', '失败条件'),
  lines('refundPolicy', '退款规则', 2),
  lines('examples', '示例展示'),
];

const statusOptions = [
  ['draft', '草稿'],
  ['published', '已发布'],
  ['closed', '已关闭'],
] as const;

/**
 * Whatever is neither draft nor published gets the closed badge.
 */
function StatusBadge({ status }: Pick<SkillListing, 'status'>) {
  if (status === 'draft') return <Badge tone="warn">草稿</Badge>;
  return status === 'published' ? <Badge tone="ok">已发布</Badge> : <Badge>已关闭</Badge>;
}

/** All that a skill listing holds, to read or to edit. */
export function SkillFields({ record, changes, disabled, onChange }: FormProps<SkillListing>) {
  // Turns null into undefined for the parser. The tags come from the record and not from values,
  // so edits don't affect them.
  const tags = parseSkillTags(record.tags ?? undefined);
  // Taken from the untouched record: the texts for reading are built from these, while the
  // controls work with values below.
  const { category, price, slaDays, status, isPublic, viewCount, favoriteCount } = record;
  // The order matters: the record comes first, then the adjusted fields, then the changes, so
  // typed input wins over both. A price of 0, "0.00" or null becomes an empty input, since Number
  // gives 0 for each, and so does a term of 0 days. Boolean makes isPublic match the true and
  // false of its options, so a stored 1 selects true.
  const values = {
    ...record,
    price: Number(price) === 0 ? '' : price,
    slaDays: slaDays || '',
    // Chosen on the screen only: an untouched listing keeps its own.
    status: status || 'published',
    isPublic: Boolean(isPublic),
    ...changes,
  } as Record<keyof SkillListing, unknown>;

  // The second argument, where given, is the text or badge for reading, for values that need
  // formatting, such as a price or a category.
  const field = readUnlessEdited(values, changes);
  const time = (value: string | undefined) => formatDateTime(value, 'zh') || '-';

  // Shared by both tables, so they work on the same values and are disabled together.
  const form = { values, onChange, disabled };
  return (
    <>
      <FormSection title="基本信息">
        <FieldTable
          {...form}
          fields={[
            field({ name: 'title', label: '技能标题' }),
            field(
              {
                name: 'category',
                label: '分类',
                kind: 'select',
                // Nothing can be chosen only as long as nothing is.
                options: [...(values.category ? [] : [['', '-'] as const]), ...categoryOptions('console')],
              },
              category ? categoryLabel('console', category) : '-',
            ),
            field({ name: 'price', label: '价格', kind: 'money' }, usd(price)),
            field({ name: 'slaDays', label: '预计工期', kind: 'number' }, `${slaDays || '-'} 天`),
            field(
              { name: 'status', label: '状态', kind: 'select', options: statusOptions },
              <StatusBadge status={status} />,
            ),
            field(
              {
                name: 'isPublic',
                label: '上架状态',
                kind: 'select',
                options: [
                  [true, '上架（前台可见）'],
                  [false, '下架（前台隐藏）'],
                ],
              },
              isPublic ? '上架' : '下架',
            ),
            { name: 'skillUser', label: '作者', shown: sellerName(record) },
            { name: 'viewCount', label: '浏览/收藏', shown: `${viewCount || 0} / ${favoriteCount || 0}` },
            { name: 'createdAt', label: '创建时间', shown: time(record.createdAt) },
            { name: 'updatedAt', label: '更新时间', shown: time(record.updatedAt) },
          ]}
        />
      </FormSection>
      <FormSection title="详细描述">
        <FieldTable {...form} fields={texts.map((one) => field(one))} />
        {tags.length > 0 && (
          <div className="flex flex-col gap-2 text-sm">
            <span className="text-[13px] font-medium text-kv-body">标签</span>
            <span className="flex flex-wrap gap-1.5">
              {tags.map((tag) => (
                <Badge key={tag}>{tag}</Badge>
              ))}
            </span>
          </div>
        )}
      </FormSection>
    </>
  );
}
