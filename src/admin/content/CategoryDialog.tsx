/*
 * Shows a dialog in which an operator creates a community category or edits an existing one;
 * whether the category has an id decides between the two. The record becomes form values through
 * formOf, useRecordForm holds what is typed, and its save runs through useAdminAction. A finished
 * save reloads the categories query and closes the dialog, while cancelling first drops the typed
 * values.
 */
import type { CommunityCategory } from '../../community/records';
import { readNow } from '../../core/api/queries';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { useRecordForm } from '../kit/useRecordForm';
import { categories, communityAdminApi, failed } from './communityAdminApi';

/**
 * The first one is also what formOf gives a category without an icon.
 */
const icons = ['📁', '💰', '🤖', '📢', '💬', '🔥', '⭐', '🎯', '📚', '💡'];

interface CategoryDialogProps {
  /** Without an id it is a new one. */
  category: Partial<CommunityCategory>;
  onClose: () => void;
}

/**
 * The order is held as text for its input: 3 becomes '3', and a missing one '0'. The shown record
 * and the freshly read one both pass through here, so they have the same shape.
 */
const formOf = (category: Partial<CommunityCategory>) => ({
  name: category.name ?? '',
  icon: category.icon ?? '📁',
  description: category.description ?? '',
  sortOrder: String(category.sortOrder ?? 0),
});

export function CategoryDialog({ category, onClose }: CategoryDialogProps) {
  const { id } = category;
  const form = useRecordForm({
    place: id === undefined ? 'new category' : `category ${id}`,
    shown: formOf(category),
    async read() {
      // An existing category is looked up in a fresh read of the list; if its id is gone, this
      // gives undefined. A new one has nothing stored yet, so its starting values serve.
      const now = id === undefined ? category : (await readNow(categories)).find((one) => one.id === id);
      return now && formOf(now);
    },
    send(values) {
      // The field accepts fractions, which parseInt cuts: '2.7' is sent as 2. An empty field
      // parses to NaN and becomes 0.
      const draft = { ...values, sortOrder: Number.parseInt(values.sortOrder, 10) || 0 };
      return id === undefined
        ? communityAdminApi.createCategory(draft)
        : communityAdminApi.updateCategory(id, draft);
    },
  });
  const { values, change } = form;
  const save = useAdminAction(form.save, {
    failure: failed(id === undefined ? '创建' : '更新'),
    reloads: [categories.queryKey],
    done: onClose,
  });

  function cancel() {
    form.forget();
    onClose();
  }

  return (
    <FormDialog
      title={id === undefined ? '添加分类' : '编辑分类'}
      confirm={id === undefined ? '创建' : '更新'}
      busy={save.busy}
      onConfirm={save.run}
      onClose={cancel}
    >
      <ConsoleUnsavedNote of={form} />
      <FieldTable
        fields={[{ name: 'name', label: '名称', required: true, wide: true }]}
        values={values}
        onChange={change}
      />
      <div className="flex flex-col gap-2">
        <span className="text-[13px] font-medium text-kv-body">图标</span>
        <ChoiceButtons
          label="图标"
          look="chips"
          options={icons.map((icon) => [icon, icon])}
          value={values.icon}
          onChange={(icon) => change({ icon }, { label: '图标' })}
        />
      </div>
      <FieldTable
        fields={[
          { name: 'description', label: '描述', kind: 'textarea', rows: 2 },
          { name: 'sortOrder', label: '排序', kind: 'number', step: 'any' },
        ]}
        values={values}
        onChange={change}
      />
    </FormDialog>
  );
}
