/*
 * Shows the texts and the coaching plan of a template for one language. The language picks a set
 * of draft keys, and all reading and writing goes through these, so editing one language leaves
 * the other alone.
 */
import { FieldTable } from '../../../core/ui/controls/FieldTable';
import type { FieldName } from '../../kit/edits';
import { CoachingPlanEditor } from './CoachingPlanEditor';
import type { TemplateDraft } from './draft';

/**
 * The order of the fields matters: the first gets the full width, the other two share a row. The
 * names are literal types, which lets the compiler check them against the keys of the draft.
 */
const sides = {
  zh: {
    langLabel: '中文版',
    plan: 'coachingPlanZh',
    fields: [
      ['workStandardZh', '中文工作标准与角色规范（注入 AI 受管职业规则段，不覆盖 Weni 人格）'],
      ['deliverablesZh', '默认交付物格式与模板清单（每行一条）'],
      ['redLinesZh', '行业红线与合规底线（每行一条）'],
    ],
  },
  en: {
    langLabel: 'English',
    plan: 'coachingPlanEn',
    fields: [
      ['workStandardEn', 'English Work Standard (US/Global norms, preserves Weni personality)'],
      ['deliverablesEn', 'Default Deliverables (1 per line)'],
      ['redLinesEn', 'Industry Red Lines & Compliance (1 per line)'],
    ],
  },
} as const;

interface LanguageTabProps {
  language: 'zh' | 'en';
  draft: TemplateDraft;
  onChange: (change: Partial<TemplateDraft>, field: FieldName) => void;
}

/** What an assistant gets to know about the occupation in one language. */
export function LanguageTab({ language, draft, onChange }: LanguageTabProps) {
  const { langLabel, plan, fields } = sides[language];
  // Text changes go up as the table reports them. The plan comes back whole and is put under its
  // own key, coachingPlanEn for English, with a label made here because no single field stands for
  // it.
  return (
    <>
      <FieldTable
        fields={fields.map(([name, label], index) => ({
          name,
          label,
          kind: 'textarea',
          rows: 5,
          // The two lists stand side by side.
          wide: index === 0,
        }))}
        values={draft}
        onChange={onChange}
      />
      <CoachingPlanEditor
        langLabel={langLabel}
        plan={draft[plan]}
        onChange={(changed) => onChange({ [plan]: changed }, { label: `${langLabel} 教案` })}
      />
    </>
  );
}
