/*
 * Lists the store's packages with filters and pages, and lets operators open or delete one.
 * `useAdminList` holds filters, page and rows, and the filter bar, the table and the pager all
 * work on that one object. The buttons of a row merely set state: an open id brings up the
 * details, a row in `leaving` brings up the question before deletion. A successful deletion
 * reloads the list through its key and closes the question.
 */
import { useState } from 'react';
import { path } from '../../core/api/path';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { notify } from '../../core/ui/dialogs/notify';
import { startOf } from '../../core/ui/texts/wording';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, type FilterField } from '../kit/FilterBar';
import { FormDialog } from '../kit/FormDialog';
import { labelIn } from '../kit/labelIn';
import { RowButton, RowLink } from '../kit/RowButton';
import { SmallLine } from '../kit/SmallLine';
import { useAdminAction } from '../kit/useAdminAction';
import { useAdminList } from '../kit/useAdminList';
import { tellFailedLoad } from '../kit/useFailedLoad';
import { useOpenRecord } from '../kit/useOpenRecord';
import { PackageDetails, PackageStatus } from './PackageDetails';
import {
  type AdminPackage,
  adminPackageCategoryLabels,
  adminPackageStatusLabels,
  loadAdminPackageDetail,
  packagesPage,
  priceOf,
  ratingWithCount,
} from './packages';

/**
 * Each field may be absent from the answer; `read` below puts 0 for a missing total.
 */
interface PackagePage {
  list?: AdminPackage[];
  total?: number;
  totalPages?: number;
}

/**
 * Both the starting values and what a reset returns to. Empty ones are left out of the request, so
 * the first load asks for `page=1&limit=20&sort=newest`.
 */
const filters = { sort: 'newest', search: '', category: '', status: '' };

/**
 * The empty key stands for no restriction. The sort order has no such option, so one of its values
 * is always chosen.
 */
const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索名称、描述...' },
  { name: 'category', label: '分类', options: { '': '全部分类', ...adminPackageCategoryLabels } },
  { name: 'status', label: '状态', options: { '': '全部状态', ...adminPackageStatusLabels } },
  {
    name: 'sort',
    label: '排序',
    options: {
      newest: '最新优先',
      oldest: '最旧优先',
      install_count: '安装量',
      rating: '评分',
      price_low: '价格从低到高',
      price_high: '价格从高到低',
      name: '名称',
    },
  },
];

/**
 * These columns depend on the row alone and can stay outside the component. The one with the
 * buttons is added while rendering, since it needs the component's state.
 */
const columns: Column<AdminPackage>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '图标', cell: ({ icon }) => icon || '🤖' },
  {
    head: '名称',
    cell: ({ name, shortDescription = '' }) => (
      <>
        {name}
        <SmallLine>{startOf(shortDescription, 30)}...</SmallLine>
      </>
    ),
  },
  { head: '分类', cell: ({ category }) => labelIn(adminPackageCategoryLabels, category) },
  { head: '价格', figure: true, cell: priceOf },
  { head: '状态', cell: ({ status }) => <PackageStatus status={status} /> },
  { head: '安装量', figure: true, cell: ({ installCount = 0 }) => installCount },
  { head: '评分', figure: true, cell: (row) => ratingWithCount(row) },
  { head: '下载量', figure: true, cell: ({ downloadCount = 0 }) => downloadCount },
];

/** The packages of the skill store: operators find them, look at them and take them away. */
export function AdminAgentSkillsStoreManagement() {
  // A change of sort order, category or status loads at once and keeps the page: choosing
  // `archived` on page 2 asks for page 2 of the archived ones. Typed search text waits for the
  // button, which starts again at page 1.
  const list = useAdminList({
    load: (params) => adminClient.get<PackagePage>('/agent-skills-store', { params }),
    read: ({ list, total, totalPages }) => ({ rows: list, total: total ?? 0, totalPages }),
    filters,
    limit: 20,
    keepPage: ['sort', 'category', 'status'],
    wait: ['search'],
    failed: (error) => tellFailedLoad(error, '加载列表失败'),
  });
  // The dialog below hangs on `details.id`, not on loaded data, so it also stands there while
  // loading and after a failure, with nothing of the former package in it.
  const details = useOpenRecord(loadAdminPackageDetail, (error) => tellFailedLoad(error, '加载详情失败'), {
    atOnce: true,
  });
  // Holds the whole row, because the question shows the name and the deletion needs the id.
  // `undefined` means that no question is open.
  const [leaving, setLeaving] = useState<AdminPackage>();
  // `done` closes the question after a success. After a failure `leaving` keeps its row, so the
  // dialog stays and the same button tries again.
  const deletion = useAdminAction(
    (id: AdminPackage['id']) => adminClient.delete(path`/agent-skills-store/${id}`),
    {
      report: notify,
      success: '删除成功',
      failure: '删除失败',
      reloads: [list.key],
      done: () => setLeaving(undefined),
    },
  );

  // Both calls are needed: several filters keep the page when they change, so the filters alone
  // would leave the operator on page 2 of the full list. Made in the same click, they lead to a
  // single load.
  function reset() {
    list.change(filters);
    list.open(1);
  }

  // The pager shows `1` as the number of pages when the list has none, so an empty list reads `1 /
  // 1`. The details are compared with `undefined`, so that an id of 0 would open them as well.
  return (
    <AdminPage
      title="🤖 Agent Skills 库管理"
      actions={
        <ScreenLink to={`${packagesPage}/create`} className={buttonClasses('primary', 'sm')}>
          + 创建 Agent Skills
        </ScreenLink>
      }
    >
      <FilterBar list={list} fields={fields} button="搜索">
        <Button variant="ghost" size="sm" onClick={reset}>
          重置
        </Button>
      </FilterBar>
      <AdminTable
        of={list}
        keeps="headings"
        empty="暂无数据"
        columns={[
          ...columns,
          {
            head: '操作',
            // Looking and deleting stay on this page and work through the state above; editing
            // leaves for the package's own page.
            cell: (row) => (
              <>
                <RowButton onClick={() => details.open(row.id)}>查看</RowButton>
                <RowLink to={packagesPage + path`/${row.id}`}>编辑</RowLink>
                <RowButton variant="danger-outline" onClick={() => setLeaving(row)}>
                  删除
                </RowButton>
              </>
            ),
          },
        ]}
      >
        <ConsolePager
          list={list}
          note={`共 ${list.total} 条`}
          position={`${list.page} / ${list.pages || 1}`}
        />
      </AdminTable>
      {details.id !== undefined && (
        <PackageDetails id={details.id} of={details.query} onClose={details.close} />
      )}
      {leaving && (
        <FormDialog
          title="确认删除"
          confirm="确认删除"
          variant="danger"
          size="sm"
          dismiss="anyhow"
          busy={deletion.busy}
          onConfirm={() => deletion.run(leaving.id)}
          onClose={() => setLeaving(undefined)}
        >
          <p className="wrap-anywhere">{`确定要删除「${leaving.name ?? ''}」吗？此操作不可恢复。`}</p>
        </FormDialog>
      )}
    </AdminPage>
  );
}
