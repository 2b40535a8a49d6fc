/*
 * Shows the skill listings to operators a page at a time, with filters, counts and batch actions
 * on ticked rows. useAdminList holds the filters, page and loaded rows, and the filter bars, table
 * and pager all work on that one list object. The selection is tied to the same list and feeds the
 * bar at the bottom, whose actions send one request per listing. When a batch is done the list is
 * opened again, so that the table shows the new state.
 */
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/controls/Card';
import { notify } from '../../core/ui/dialogs/notify';
import { formatDateTime } from '../../core/ui/texts/dates';
import { categoryOptions } from '../../market/categories';
import type { SkillListing } from '../../market/skills/records';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { RowLink } from '../kit/RowButton';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { StatLine } from '../kit/StatLine';
import { sendEach, unlessGone } from '../kit/sendEach';
import { useAdminList } from '../kit/useAdminList';
import { tellFailedLoad } from '../kit/useFailedLoad';
import { useSelection } from '../kit/useSelection';
import { sellerName } from './skills';

interface SkillPage {
  list?: SkillListing[];
  total?: number;
  stats?: { total?: number; active?: number; paused?: number };
}

/**
 * These are the starting values, and their keys are the names of the query parameters. An empty
 * search is left out of the request: page 2 of one category asks for
 * page=2&limit=10&period=all&category=consulting.
 */
const filters = { period: 'all', search: '', category: '' };

/**
 * The empty key is the choice that doesn't filter. The categories arrive as pairs of value and
 * label, so picking 💼 咨询顾问 sends category=consulting.
 */
const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索技能标题...' },
  {
    name: 'category',
    label: '分类',
    options: { '': '全部分类', ...Object.fromEntries(categoryOptions('console')) },
  },
];

/**
 * A price of zero and a missing one both show a dash. Number turns "0.00" and null into 0, which
 * the comparison catches; undefined becomes NaN, fails it, and falls through to the ?? behind.
 */
const columns: Column<SkillListing>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '标题', cell: ({ title }) => title },
  { head: '分类', cell: ({ category }) => category },
  { head: '价格', figure: true, cell: ({ price }) => (Number(price) === 0 ? '-' : (price ?? '-')) },
  { head: '作者', cell: sellerName },
  {
    head: '状态',
    cell: ({ isPublic }) => (isPublic ? <Badge tone="ok">已上架</Badge> : <Badge>已下架</Badge>),
  },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') || '-' },
  { head: '操作', cell: ({ id }) => <RowLink to={path`/admin/skills/${id}`}>详情</RowLink> },
];

/**
 * Builds one of the two visibility actions. The label is also the name of the state that the
 * listings get, and it goes into the question as it stands.
 */
const setVisibility = (label: string, isPublic: boolean): BatchAction => ({
  label,
  // Three ticked rows and the label 已下架 give "确定将选中的 3 个技能已下架吗？".
  question: ({ length }) => `确定将选中的 ${length} 个技能${label}吗？`,
  send: async (ids) => {
    // A listing that somebody else has deleted counts as done, so one 404 among the ticked rows
    // doesn't keep the others from changing.
    await sendEach(ids, (id) => unlessGone(adminClient.put(path`/skills/${id}`, { isPublic })));
    return { message: '批量修改状态成功' };
  },
  failure: '批量修改状态失败',
});

const actions: BatchAction[] = [
  setVisibility('已上架', true),
  setVisibility('已下架', false),
  {
    label: '批量删除',
    variant: 'danger',
    question: ({ length }) => `确定删除选中的 ${length} 个技能吗？此操作不可恢复！`,
    send: async (ids) => {
      // A failure rejects the whole send and leaves the later ids untouched: if the second of
      // three fails, the first is already deleted and the third still exists.
      await sendEach(ids, (id) => adminClient.delete(path`/skills/${id}`));
      return { message: '批量删除成功' };
    },
    failure: '批量删除失败',
  },
];

/** The services that people offer for hire: operators take them off the market, and put them back. */
export function AdminSkillManagement() {
  // A new period or category keeps the page number, while the search text waits until it is
  // submitted and then leads back to page 1.
  const list = useAdminList({
    load: (params) => adminClient.get<SkillPage>('/skills', { params }),
    // The server counts listings here, not pages. Without a total the count is 0, and then no
    // pager is drawn.
    read: ({ list, total = 0, stats }) => ({ rows: list, total, stats }),
    filters,
    limit: 10,
    keepPage: ['period', 'category'],
    wait: ['search'],
    failed: (error) => tellFailedLoad(error, '加载技能列表失败'),
  });
  const selection = useSelection(list);
  const { page, pages } = list;

  return (
    <AdminPage title="技能管理">
      <FilterButtons list={list} name="period" options={periods} />
      <StatLine
        of={list.stats}
        stats={[
          ['总技能', 'total'],
          ['进行中', 'active', 'ok'],
          ['已暂停', 'paused', 'warn'],
        ]}
      />
      <FilterBar list={list} fields={fields} button="搜索" />
      <AdminTable
        of={list}
        // Who turns the pages has rows before their eyes all the time.
        keeps={page > 1 ? 'rows' : 'headings'}
        empty="暂无技能数据"
        selection={selection}
        columns={columns}
      >
        {pages > 1 && (
          <ConsolePager list={list} sizes={[10, 50, 100]} position={`第 ${page} 页 / 共 ${pages} 页`} />
        )}
      </AdminTable>
      <SelectionBar
        selection={selection}
        unit="个技能"
        report={notify}
        actions={actions}
        done={() => list.open()}
      />
    </AdminPage>
  );
}
