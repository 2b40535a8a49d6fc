/*
 * Lists the comments on tasks or on posts with filters, figures and batch decisions, or shows a
 * single comment when the address has an id. The list state comes from useAdminList and feeds the
 * filters, the table, the pager and the selection. Filter changes pass through change or
 * changeType where more must happen than a new filter value. The type decides the columns and sort
 * fields and goes along with the batch requests.
 */
import { useParams, useSearchParams } from 'react-router';
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/controls/Card';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { deletion } from '../kit/deletion';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { labelIn } from '../kit/labelIn';
import { explainOrLog, logLoad } from '../kit/loggedFailures';
import { RowLink } from '../kit/RowButton';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { StatLine } from '../kit/StatLine';
import { useAdminList } from '../kit/useAdminList';
import { useSelection } from '../kit/useSelection';
import { CommentDetail } from './CommentDetail';
import { type CommentPage, commentLabels, commentTones, likesOf, type ModeratedComment } from './comments';

/**
 * What the list starts with; an empty string means no restriction. The type can be overridden by
 * the address.
 */
const filters = {
  period: 'all',
  type: 'task',
  sortBy: 'createdAt',
  sortOrder: 'desc',
  status: '',
  search: '',
};

/**
 * Takes 'deleted' out of the choices for the status filter. The table still looks up its labels in
 * the full commentLabels.
 */
const { deleted: _, ...offeredStatuses } = commentLabels;

/**
 * The sort options depend on the type: posts offer upvotes and downvotes, tasks offer likes, and
 * the id of the parent differs as well.
 */
const fieldsFor = (onPosts: boolean): FilterField<typeof filters>[] => [
  { name: 'status', label: '状态', options: { '': '所有状态', ...offeredStatuses } },
  {
    name: 'sortBy',
    label: '排序',
    options: {
      createdAt: '发布时间',
      id: 'ID',
      ...(onPosts
        ? { postId: '帖子ID', upvotes: '点赞数', downvotes: '点踩数' }
        : { taskId: '任务ID', likes: '点赞数' }),
    },
  },
  { name: 'sortOrder', label: '顺序', options: { desc: '降序', asc: '升序' } },
  { name: 'search', label: '搜索内容' },
];

/**
 * The preview takes the first 50 characters and adds dots whatever the length: 'Well said' becomes
 * 'Well said...'. An empty username falls back to the user's id, and a missing number of downvotes
 * counts as 0.
 */
const columnsFor = (onPosts: boolean): Column<ModeratedComment>[] => [
  { head: 'ID', cell: ({ id }) => id },
  { head: '用户', cell: ({ user }) => user?.username || user?.id },
  onPosts
    ? { head: '帖子ID', cell: ({ postId }) => postId }
    : { head: '任务ID', cell: ({ taskId }) => taskId },
  { head: '内容预览', whole: true, cell: ({ content }) => `${(content ?? '').slice(0, 50)}...` },
  { head: '点赞', figure: true, cell: likesOf },
  ...(onPosts
    ? [{ head: '点踩', figure: true, cell: ({ downvotes = 0 }: ModeratedComment) => downvotes }]
    : []),
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt) },
  {
    head: '状态',
    cell: ({ status = '' }) => <Badge tone={commentTones[status]}>{labelIn(commentLabels, status)}</Badge>,
  },
  { head: '操作', cell: ({ id }) => <RowLink to={path`/admin/comments/${id}`}>查看详情</RowLink> },
];

/** What people write below tasks and posts, and one comment in full. The way back leads to the same place in the list. */
export function CommentModeration() {
  const { id } = useParams();
  const [address, setAddress] = useSearchParams();
  // The hook stays mounted while a single comment is shown, so filters and page are still there on
  // the way back; it is paused meanwhile. A new period or type keeps the page, and a new order
  // waits for the next load. An empty type in the address counts as none and gives 'task'.
  const list = useAdminList({
    load: (params) => adminClient.get<CommentPage>('/comments', { params }).catch(logLoad('获取评论列表')),
    read: ({ comments, stats }) => ({ rows: comments, stats }),
    filters: { ...filters, type: address.get('type') || filters.type },
    limit: 10,
    keepPage: ['period', 'type'],
    wait: ['sortBy', 'sortOrder'],
    paused: id !== undefined,
  });
  const selection = useSelection(list, { onScreen: true });

  // This return must stay below the hooks, since React needs them in the same order on each
  // render. The key gives another comment a fresh CommentDetail.
  if (id !== undefined) return <CommentDetail key={id} id={id} />;

  const { page } = list;
  const { type } = list.filters;
  const onPosts = type === 'post';

  // Used by the filter bar. With { sortOrder: 'asc' } on page 3 it opens page 1; on page 1, or
  // with a change of status, it does nothing beyond list.change.
  function change(changes: Partial<typeof filters>) {
    list.change(changes);
    // Another order begins on page 1, and is loaded only if that is another page.
    if ((changes.sortBy || changes.sortOrder) && page > 1) list.open(1);
  }

  // Writes the type into the address too, so that a reload of the page starts with it. Replacing
  // the entry keeps the switch out of the browser history.
  function changeType(changes: Partial<typeof filters>) {
    list.change(changes);
    setAddress({ type: changes.type ?? type }, { replace: true });
  }

  const decision = (label: string, work: string, variant: BatchAction['variant']): BatchAction => ({
    label,
    variant,
    // The ids go out in one request, together with the type they were listed under. If the request
    // is rejected, the error leaves this function before the empty result is returned.
    send: async (ids) => {
      await adminClient.act(`/comments/${work}`, { ids, type });
      return {};
    },
    failure: explainOrLog(label),
  });

  return (
    <AdminPage title="评论审核">
      <div className="flex flex-wrap gap-2">
        <FilterButtons list={list} name="period" options={periods} />
        <FilterButtons
          list={{ filters: list.filters, change: changeType }}
          name="type"
          options={{ task: '任务评论', post: '帖子评论' }}
        />
      </div>
      <StatLine
        of={list.stats}
        stats={[
          ['总评论', 'total'],
          ['待审核', 'pending', 'warn'],
          ['已批准', 'approved', 'ok'],
          ['已拒绝', 'rejected', 'error'],
        ]}
      />
      <FilterBar list={{ ...list, change }} fields={fieldsFor(onPosts)} button="搜索" />
      <AdminTable columns={columnsFor(onPosts)} of={list} selection={selection}>
        <ConsolePager list={list} sizes={[10, 50, 100]} position={`第 ${page} 页`} />
      </AdminTable>
      <SelectionBar
        selection={selection}
        unit="条"
        actions={[
          decision('批量批准', 'batch-approve', 'ok-outline'),
          decision('批量拒绝', 'batch-reject', 'danger-outline'),
          deletion(
            (ids) => `确定删除选中的 ${ids.length} 条评论吗？此操作不可恢复！`,
            (one) => adminClient.delete(path`/comments/${one}`, { params: { type } }),
            '批量删除评论错误:',
          ),
        ]}
        done={() => list.open()}
      />
    </AdminPage>
  );
}
