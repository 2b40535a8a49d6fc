/*
 * Holds what the form for a package starts from, turns a stored package into that form and the
 * form back into a request body, and lists the fields that edit it. A stored record goes through
 * draftOf, is changed by way of the field lists, and leaves through bodyOf. In between, tags are a
 * single comma-separated text and the two flags are booleans, while the body carries a JSON text
 * and 1 or 0. The defaults in newPackage also decide which properties a draft has, so a property
 * absent there is neither shown nor sent back.
 */
import { tagsIn } from '../../core/records';
import type { Field } from '../../core/ui/controls/FieldTable';
import { type AdminPackage, adminPackageCategoryLabels, adminPackageStatusLabels } from './packages';

/**
 * Without "as const" each value has the type string, which lets PackageDraft take its text
 * properties from here. deliveryFormat and examples have no field in the lists below, but they
 * still travel from the stored package to the body.
 */
const texts = {
  name: '',
  nameEn: '',
  icon: '🤖',
  category: 'programming',
  shortDescription: '',
  description: '',
  targetAudience: '',
  problemsSolved: '',
  serviceContent: '',
  inputFormat: '',
  outputFormat: '',
  deliverables: '',
  deliveryFormat: '',
  acceptanceCriteria: '',
  deliveryMethod: '',
  failureConditions: '',
  refundPolicy: '',
  examples: '',
  priority: 'P1',
  priceUnit: 'per_task',
  status: 'published',
  zipName: '',
};

/** What the form of a package holds. Numbers that were typed are texts. */
type PackageDraft = typeof texts & {
  /** Separated by commas, as they are typed. */
  tags: string;
  /**
   * A number while it comes from the defaults, a text once typed. bodyOf passes it on in whichever
   * form it has.
   */
  slaDays: number | string;
  price: number | string;
  isPublic: boolean;
  isActive: boolean;
};

export const newPackage: PackageDraft = {
  ...texts,
  tags: '',
  slaDays: 3,
  price: 0,
  isPublic: true,
  isActive: true,
};

/**
 * The comparison is strict, so '0', 'false', 0, null and undefined all give false. Boolean('0')
 * would be true.
 */
const isTrue = (value: unknown) => [true, 1, '1', 'true'].includes(value as string);

/** A stored package as its form shows it. */
export function draftOf(stored: AdminPackage): PackageDraft {
  // Any falsy stored value gives way to the default: an empty icon becomes the robot, and an
  // slaDays of 0 becomes 3.
  const known = Object.entries(newPackage).map(([name, otherwise]) => [
    name,
    stored[name as keyof AdminPackage] || otherwise,
  ]);
  // The flags and tags must follow the spread. The fallback above turns a stored false or 0 into
  // true, and only these lines put the real value back.
  return {
    ...(Object.fromEntries(known) as PackageDraft),
    tags: tagsIn(stored.tags).join(', '),
    isPublic: isTrue(stored.isPublic),
    isActive: isTrue(stored.isActive),
  };
}

/** The body that saves a form. */
export function bodyOf({ tags, isPublic, isActive, ...draft }: PackageDraft) {
  // "Python, ,Django," splits into "Python", "", "Django" and "", and the filter below leaves
  // ["Python","Django"]. An empty text gives [].
  const list = tags.split(',').map((tag) => tag.trim());
  return {
    ...draft,
    tags: JSON.stringify(list.filter(Boolean)),
    isPublic: isPublic ? 1 : 0,
    isActive: isActive ? 1 : 0,
  };
}

type PackageField = Field<keyof PackageDraft>;

const lines = (name: keyof PackageDraft, label: string, rows: number, placeholder: string): PackageField => ({
  name,
  label,
  kind: 'textarea',
  rows,
  placeholder,
});

export const basicFields = (isNew: boolean): PackageField[] => [
  { name: 'name', label: '名称 *', placeholder: '如：Python开发' },
  { name: 'nameEn', label: '英文名称', placeholder: '如：Python Development' },
  { name: 'icon', label: '图标', placeholder: 'emoji图标' },
  { name: 'category', label: '分类', kind: 'select', options: Object.entries(adminPackageCategoryLabels) },
  { name: 'tags', label: '标签（用逗号分隔）', placeholder: 'Python, Django, Flask' },
  {
    name: 'priority',
    label: '优先级',
    kind: 'select',
    options: [
      ['P0', 'P0 - 紧急'],
      ['P1', 'P1 - 高优'],
      ['P2', 'P2 - 普通'],
    ],
  },
  { name: 'price', label: '价格（USD）', kind: 'money', required: true, min: 0 },
  {
    name: 'priceUnit',
    label: '价格单位',
    kind: 'select',
    options: [
      ['per_task', '每次'],
      ['per_hour', '每小时'],
      ['per_day', '每天'],
      ['subscription', '包月'],
    ],
  },
  { name: 'status', label: '状态', kind: 'select', options: Object.entries(adminPackageStatusLabels) },
  { name: 'isPublic', label: '公开', kind: 'checkbox' },
  { name: 'isActive', label: '激活', kind: 'checkbox' },
  {
    name: 'zipName',
    label: 'ZIP 文件名',
    placeholder: 'python-development',
    hint: '创建后不可更改，用于生成下载文件路径',
    disabled: !isNew,
  },
];

export const descriptionFields: PackageField[] = [
  {
    name: 'shortDescription',
    label: '一句话卖点',
    placeholder: '简短描述技能的核心价值',
    maxLength: 200,
    wide: true,
  },
  lines('description', '详细描述', 6, '详细介绍技能的功能、特点、使用场景等'),
  lines('targetAudience', '适用人群', 3, '谁适合使用这个技能'),
  lines('problemsSolved', '解决的问题', 3, '这个技能可以解决哪些问题'),
];

export const serviceFields: PackageField[] = [
  {
    ...lines('serviceContent', '服务内容', 5, '1.需求分析\n2.代码开发\n3.测试部署'),
    hint: '每行一个步骤，如：1.需求分析',
  },
  lines('inputFormat', '输入格式', 3, '用户需要提供什么信息'),
  lines('outputFormat', '输出格式', 3, '技能会输出什么内容'),
  lines('deliverables', '交付物', 4, '1.项目源码\n2.使用文档'),
  lines('acceptanceCriteria', '验收标准', 4, '1.代码可运行\n2.无明显bug'),
  { name: 'slaDays', label: '交付天数', kind: 'number', required: true, min: 1 },
  { name: 'deliveryMethod', label: '交付方式', placeholder: '平台下载' },
  lines('failureConditions', '失败条件', 3, '1.核心功能无法实现'),
  lines('refundPolicy', '退款规则', 3, '退款条件和规则'),
];
