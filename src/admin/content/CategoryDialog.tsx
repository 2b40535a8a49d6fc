import { useState } from 'react';
import type { CommunityCategory } from '../../community/records';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { FieldTable } from '../../core/ui/FieldTable';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { categories, communityAdminApi, failed } from './communityAdminApi';

const icons = ['📁', '💰', '🤖', '📢', '💬', '🔥', '⭐', '🎯', '📚', '💡'];

interface CategoryDialogProps {
  /** Without an id it is a new one. */
  category: Partial<CommunityCategory>;
  onClose: () => void;
}

export function CategoryDialog({ category, onClose }: CategoryDialogProps) {
  const { id } = category;
  const [values, setValues] = useState({
    name: category.name ?? '',
    icon: category.icon ?? '📁',
    description: category.description ?? '',
    sortOrder: String(category.sortOrder ?? 0),
  });
  const change = (changes: Partial<typeof values>) => setValues((now) => ({ ...now, ...changes }));
  const save = useAdminAction(
    () => {
      const draft = { ...values, sortOrder: Number.parseInt(values.sortOrder, 10) || 0 };
      return id === undefined
        ? communityAdminApi.createCategory(draft)
        : communityAdminApi.updateCategory(id, draft);
    },
    { failure: failed(id === undefined ? '创建' : '更新'), reloads: [categories.queryKey], done: onClose },
  );

  return (
    <FormDialog
      title={id === undefined ? '添加分类' : '编辑分类'}
      confirm={id === undefined ? '创建' : '更新'}
      busy={save.busy}
      onConfirm={save.run}
      onClose={onClose}
    >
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
          onChange={(icon) => change({ icon })}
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
