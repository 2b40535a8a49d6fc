/*
 * Edits the catalogue's texts for one scanned skill package and saves them. The form starts from
 * the current catalogue entry, or from the one handed in, and useRecordForm keeps what is typed.
 * Saving runs through useAction, which supplies the busy state and the error text, and ends in
 * onSaved.
 */
import { Button } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { ConsoleUnsavedNote } from '../../kit/ConsoleUnsavedNote';
import { useRecordForm } from '../../kit/useRecordForm';
import {
  type CatalogSkill,
  type CatalogTexts,
  catalogErrorText,
  readSkill,
  type SkillPackageScan,
  saveSkill,
  textsFor,
  useCatalog,
} from './catalog';

const fields: Field<keyof CatalogTexts>[] = [
  { name: 'name', label: '名称', maxLength: 160, wide: true },
  { name: 'summaryZh', label: '中文简介（用户看到的说明）', kind: 'textarea', maxLength: 600, wide: false },
  { name: 'summaryEn', label: '英文简介', kind: 'textarea', maxLength: 600, wide: false },
  { name: 'category', label: '分类（小写英文，例如 office、daily、media、dev）', maxLength: 40 },
  {
    name: 'reviewNote',
    label: '审核记录（读过哪些文件、做了什么测试、要什么 Key、结论；上架必填）',
    kind: 'textarea',
    maxLength: 4000,
    rows: 5,
  },
  {
    name: 'listed',
    label: '上架：用户搜索技能时显示为「Kovalo 已审核」，安装时不再要求勾选风险确认',
    kind: 'checkbox',
  },
];

export interface CatalogEntryEditorProps {
  scan: SkillPackageScan;
  entry: CatalogSkill | undefined;
  onSaved: () => void;
  onClose: () => void;
}

/** What the catalogue says about a skill. */
export function CatalogEntryEditor({ scan, entry, onSaved, onClose }: CatalogEntryEditorProps) {
  // The skill's row lists and unlists it as well.
  const { data: entries } = useCatalog();
  // The loaded catalogue goes before the entry prop, which serves only while the list is not there
  // or lacks this slug. The place includes the digest, so two packages of one skill do not share
  // one.
  const form = useRecordForm({
    place: `skill ${scan.slug} ${scan.sha256}`,
    shown: textsFor(scan, entries?.find(({ slug }) => slug === scan.slug) ?? entry),
    read: async () => textsFor(scan, await readSkill(scan.slug, entry)),
    send: (texts) => saveSkill(scan, texts),
  });
  const { run, busy, error } = useAction(form.save, {
    failure: catalogErrorText,
    done: onSaved,
  });

  // The button is only aria-disabled, which by itself stops no click, hence the check. The typed
  // texts are forgotten before the editor closes.
  function cancel() {
    if (busy) return;
    form.forget();
    onClose();
  }

  // The category is trimmed at each change, so "office " becomes "office". Changes to other fields
  // carry no category and pass through as they are.
  return (
    <>
      <ConsoleUnsavedNote of={form} />
      <FieldTable
        fields={fields}
        values={form.values}
        onChange={({ category, ...change }, field) =>
          form.change(category === undefined ? change : { category: category.trim() }, field)
        }
        disabled={busy}
      />
      {error && <Notice>{error}</Notice>}
      <div className="flex gap-2">
        <Button size="sm" aria-disabled={busy} onClick={() => run()}>
          {busy ? '保存中…' : '保存'}
        </Button>
        <Button size="sm" variant="outline" aria-disabled={busy} onClick={cancel}>
          取消
        </Button>
      </div>
    </>
  );
}
