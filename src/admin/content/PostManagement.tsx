/*
 * Lists the forum's posts for moderation, with filters, figures, decisions in the row and batches
 * over a selection. The list hook supplies the rows, the selection is built on that list, and both
 * single and batch decisions end by loading it again. A decision in a row also takes its post out
 * of the selection, so that a later batch doesn't overturn it. Details are loaded separately, when
 * a post is opened, and shown in a dialog.
 */
import { explain } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/controls/Card';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { formatDateTime } from '../../core/ui/texts/dates';
import { ActionButton } from '../kit/ActionButton';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { kindOfFailure } from '../kit/consoleFailure';
import { deletion } from '../kit/deletion';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { OneAtATime } from '../kit/OneAtATime';
import { RowButton } from '../kit/RowButton';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { StatLine } from '../kit/StatLine';
import { useAdminList } from '../kit/useAdminList';
import { useOpenRecord } from '../kit/useOpenRecord';
import { useSelection } from '../kit/useSelection';
import { PostDetails } from './PostDetails';
import { loadPost, type ModeratedPost, type PostPage, postLabels, postTones } from './posts';

/**
 * The starting filters, sent along as query parameters. An empty one is left out of the request.
 */
const filters = { period: 'all', sortBy: 'createdAt', sortOrder: 'desc', status: '', search: '' };

const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索帖子标题或内容...' },
  { name: 'status', label: '状态', options: { '': '所有状态', ...postLabels } },
  {
    name: 'sortBy',
    label: '排序',
    options: {
      createdAt: '发布时间',
      upvotes: '点赞数',
      downvotes: '点踩数',
      commentCount: '评论数',
      status: '状态',
      userId: '作者',
      id: 'ID',
    },
  },
  { name: 'sortOrder', label: '顺序', options: { desc: '降序', asc: '升序' } },
];

/**
 * Built by a function because the title needs the component's way to open a post; the column with
 * the decisions is added in the component.
 */
const columns = (openPost: (id: number) => void): Column<ModeratedPost>[] => [
  { head: 'ID', cell: ({ id }) => id },
  { head: '作者', cell: ({ author }) => author?.username || '未知作者' },
  {
    head: '标题',
    cell: ({ id, title }) => (
      <button
        type="button"
        className="max-w-60 truncate align-bottom font-medium underline-offset-4 hover:underline 2xl:max-w-full"
        onClick={() => openPost(id)}
      >
        {title}
      </button>
    ),
  },
  {
    head: '状态',
    // A status without a label, a missing one included, reads "已删除".
    cell: ({ status = '' }) => (
      <Badge tone={postTones[status]}>{postLabels[status as keyof typeof postLabels] ?? '已删除'}</Badge>
    ),
  },
  { head: '点赞', figure: true, cell: ({ upvotes = 0 }) => `⬆ ${upvotes}` },
  { head: '点踩', figure: true, cell: ({ downvotes = 0 }) => `⬇ ${downvotes}` },
  { head: '评论数', figure: true, cell: ({ commentCount = 0 }) => commentCount },
  { head: '发布时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
];

/**
 * A batch decision sends all ids in one request, so it is accepted or refused as a whole.
 */
const batch = (label: string, work: string, variant: BatchAction['variant']): BatchAction => ({
  label,
  variant,
  send: (ids) => adminClient.act(`/posts/${work}`, { ids }),
  failure: explain('批量操作失败'),
});

/**
 * Deletion differs from the two decisions: it sends a request for each post and can break off
 * midway. Those before the failure stay deleted, and the selection remains for another try.
 */
const batchActions = [
  batch('批量通过', 'batch-approve', 'ok-outline'),
  batch('批量拒绝', 'batch-reject', 'danger-outline'),
  deletion(
    (ids) => `确定删除选中的 ${ids.length} 个帖子吗？此操作不可恢复！`,
    (id) => adminClient.delete(path`/posts/${id}`),
    '批量删除帖子错误:',
  ),
];

/** Operators read what people post in the forum, and let it stand or not. */
export function PostManagement() {
  // A change of period, status or search loads at once and keeps the page number. A change of the
  // order waits for the next load, such as the one from the search button: choosing "升序" alone
  // sends nothing.
  const list = useAdminList({
    load: (params) =>
      adminClient.get<PostPage>('/posts', { params }).catch(logFailure('Error fetching posts:')),
    // Without pagination in the answer the total counts as 0; the pager's text then still says one
    // page.
    read: ({ posts, pagination, stats }) => ({ rows: posts, total: pagination?.total ?? 0, stats }),
    filters,
    limit: 20,
    keepPage: ['period', 'status', 'search'],
    wait: ['sortBy', 'sortOrder'],
  });
  // Holds ticks across pages. A batch is refused when a selected post has changed since its row
  // was last shown, so the list and the selection have to belong together.
  const selection = useSelection(list);
  // Loads one post for the dialog. A failure is logged and told in a toast, and the list stays as
  // it is.
  const post = useOpenRecord(
    (id) => loadPost(id).catch(logFailure('Error fetching post detail:')),
    (error) => Toaster.error(kindOfFailure(error, '帖子不存在')),
  );
  const { page, pages } = list;

  // Makes a button for one decision in a row. Dropping the post afterwards matters when it is also
  // ticked: with 43 and 50 ticked and 50 approved here, a batch rejection that follows reaches
  // only 43.
  const decision = (id: number, label: string, work: string, success: string) => (
    <ActionButton
      inRow
      work={() => adminClient.act(path`/posts/${id}/${work}`)}
      success={success}
      failure={explain('操作失败')}
      reloads={[list.key]}
      done={() => selection.drop(id)}
    >
      {label}
    </ActionButton>
  );

  return (
    <AdminPage title="帖子管理">
      <FilterButtons list={list} name="period" options={periods} />
      <StatLine
        of={list.stats}
        stats={[
          ['总帖子', 'total'],
          ['已发布', 'approved', 'ok'],
          ['待审核', 'pending', 'warn'],
          ['已拒绝', 'rejected', 'error'],
        ]}
      />
      <FilterBar list={list} fields={fields} button="搜索" onButton={() => list.open()} />
      <AdminTable
        of={list}
        keeps="headings"
        empty="暂无帖子"
        selection={selection}
        columns={[
          ...columns(post.open),
          {
            head: '操作',
            // The two decisions are offered for pending posts only. They share one OneAtATime
            // because they are rival answers about the same post.
            cell: ({ id, status }) => (
              <>
                <RowButton aria-busy={post.opening === id} onClick={() => post.open(id)}>
                  详情
                </RowButton>
                {status === 'pending' && (
                  <OneAtATime>
                    {decision(id, '通过', 'approve', '帖子已通过')}
                    {decision(id, '拒绝', 'reject', '帖子已拒绝')}
                  </OneAtATime>
                )}
              </>
            ),
          },
        ]}
      >
        <ConsolePager
          list={list}
          sizes={[10, 20, 50, 100]}
          position={`第 ${page} 页 / 共 ${pages || 1} 页`}
        />
      </AdminTable>
      <SelectionBar selection={selection} unit="个帖子" actions={batchActions} done={() => list.open()} />
      {post.record && <PostDetails post={post.record} onClose={post.close} />}
    </AdminPage>
  );
}
