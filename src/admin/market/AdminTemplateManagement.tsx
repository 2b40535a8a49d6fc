/*
 * Lists templates for tasks and skills, twenty to a page, with a search and a choice of type. The
 * filter bar changes the list's parameters, useAdminList loads the matching page, and table and
 * pager draw from that same list. Nothing is changed here: each row only links to the template's
 * own page, where it can be corrected or deleted.
 */
import { path } from '../../core/api/path';
import { formatDateTime } from '../../core/ui/texts/dates';
import type { TaskTemplate } from '../../market/tasks/records';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, type FilterField } from '../kit/FilterBar';
import { RowLink } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { tellFailedLoad } from '../kit/useFailedLoad';
import { templateTypes, typeLabel } from './templates';

interface TemplatePage {
  templates?: TaskTemplate[];
  pagination?: { totalPages?: number };
}

/**
 * Without a type chosen the value is the empty string, which is also the key of 所有类型 among the
 * options.
 */
const filters = { search: '', type: '' };

const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索模板名称或描述...' },
  { name: 'type', label: '模板类型', options: { '': '所有类型', ...templateTypes } },
];

/**
 * An empty category shows a dash just as a missing one does, because || is used. The usage count
 * takes ?? instead, so only a missing count is replaced, by 0.
 */
const columns: Column<TaskTemplate>[] = [
  { head: 'ID', cell: ({ id }) => `#${id}` },
  { head: '模板名称', cell: ({ name }) => name },
  { head: '模板类型', cell: ({ type }) => typeLabel(type) },
  { head: '分类', cell: ({ category }) => category || '-' },
  { head: '是否公开', cell: ({ isPublic }) => (isPublic ? '是' : '否') },
  { head: '使用次数', figure: true, cell: ({ usageCount }) => usageCount ?? 0 },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') || '-' },
  { head: '操作', cell: ({ id }) => <RowLink to={path`/admin/templates/${id}`}>查看</RowLink> },
];

/** The templates of all people, for tasks and for skills. */
export function AdminTemplateManagement() {
  // The search text is held back until it is submitted, so typing alone loads nothing. No keepPage
  // is given, unlike in the lists of skills and tasks.
  const list = useAdminList({
    load: (params) => adminClient.get<TemplatePage>('/templates', { params }),
    // Both parts of the answer may be absent, in which case rows and number of pages are passed on
    // as undefined.
    read: ({ templates, pagination }) => ({ rows: templates, totalPages: pagination?.totalPages }),
    filters,
    limit: 20,
    wait: ['search'],
    failed: (error) => tellFailedLoad(error, '加载模板列表失败'),
  });
  const { page, pages } = list;

  return (
    <AdminPage title="模板管理">
      <FilterBar list={list} fields={fields} button="搜索" />
      <AdminTable columns={columns} of={list} empty="暂无模板">
        <ConsolePager list={list} position={`第 ${page} 页，共 ${pages} 页`} />
      </AdminTable>
    </AdminPage>
  );
}
