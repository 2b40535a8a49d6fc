/*
 * Lists the forum's categories and lets an administrator add, edit or delete them. The table and
 * the reload after a deletion use the same `categories` query, so its key must stay shared. Adding
 * and editing go through one dialog, which gets either an empty object or the chosen row.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { CommunityCategory } from '../../community/records';
import { Button } from '../../core/ui/controls/Button';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { RowButton } from '../kit/RowButton';
import { CategoryDialog } from './CategoryDialog';
import { categories, communityAdminApi, failed } from './communityAdminApi';

/**
 * The actions aren't among these columns: they need the component's state and are added while
 * rendering.
 */
const columns: Column<CommunityCategory>[] = [
  { head: '图标', cell: ({ icon }) => <span className="text-lg leading-none">{icon}</span> },
  { head: '名称', cell: ({ name }) => name },
  { head: '描述', cell: ({ description }) => description || '-' },
  { head: '排序', figure: true, cell: ({ sortOrder }) => sortOrder || 0 },
  { head: '帖子数', figure: true, cell: ({ postCount }) => postCount || 0 },
];

/** Under what people write in the forum. */
export function AdminCommunityCategories() {
  // Three states in one: undefined is closed, `{}` is a new category, and a row is that category
  // being edited. An empty object is truthy, so it opens the dialog too.
  const [opened, setOpened] = useState<Partial<CommunityCategory>>();
  const query = useQuery(categories);
  return (
    <AdminPage
      title="分类管理"
      line="管理社区帖子分类"
      actions={
        <Button size="sm" onClick={() => setOpened({})}>
          添加分类
        </Button>
      }
    >
      <AdminTable
        of={query}
        empty="暂无分类"
        columns={[
          ...columns,
          {
            head: '操作',
            // The platform can refuse to delete a category that still has posts; its message then
            // reaches the operator through `failure`.
            cell: (category) => (
              <>
                <RowButton onClick={() => setOpened(category)}>编辑</RowButton>
                <ActionButton
                  inRow
                  variant="danger-outline"
                  ask="确定要删除这个分类吗？此操作无法撤销。"
                  work={() => communityAdminApi.deleteCategory(category.id)}
                  failure={failed('删除')}
                  reloads={[categories.queryKey]}
                >
                  删除
                </ActionButton>
              </>
            ),
          },
        ]}
      />
      {opened && <CategoryDialog category={opened} onClose={() => setOpened(undefined)} />}
    </AdminPage>
  );
}
