/*
 * Lists the market's tasks for operators, who filter them, open one in a dialog, or take down and
 * delete several at once. One list object from useAdminList carries filters, page and rows to the
 * filter bars, the table and the pager. Ticked rows live in a selection of their own, which the
 * batch actions work through one id at a time. Opening a row loads the task's details first, and
 * the dialog appears only once that record is there. Work done in the dialog reloads both the list
 * and the open record.
 */
import { path } from '../../core/api/path';
import { Badge } from '../../core/ui/controls/Card';
import { notify } from '../../core/ui/dialogs/notify';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { formatDateTime } from '../../core/ui/texts/dates';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar, FilterButtons, type FilterField, periods } from '../kit/FilterBar';
import { usd } from '../kit/formats';
import { RowButton } from '../kit/RowButton';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { StatLine } from '../kit/StatLine';
import { sendEach, unlessGone } from '../kit/sendEach';
import { useAdminList } from '../kit/useAdminList';
import { tellFailedLoad } from '../kit/useFailedLoad';
import { useOpenRecord } from '../kit/useOpenRecord';
import { type Id, useSelection } from '../kit/useSelection';
import { TaskDialog } from './TaskDialog';
import { type AdminMarketTask, loadAdminTaskDetail, taskTones } from './tasks';

/**
 * The server sends the number of pages ready-made in pagination, so no total of the rows is
 * needed.
 */
interface TaskPage {
  tasks?: AdminMarketTask[];
  pagination?: { totalPages?: number };
  stats?: { total?: number; active?: number; pending?: number; completed?: number };
}

const filters = { period: 'all', search: '', status: '' };

/**
 * The keys are the status values as the server knows them and go into the query unchanged:
 * choosing 待审核 sends status=pending.
 */
const fields: FilterField<typeof filters>[] = [
  { name: 'search', label: '搜索任务标题或描述...' },
  {
    name: 'status',
    label: '状态',
    options: {
      '': '所有状态',
      active: '进行中',
      pending: '待审核',
      in_progress: '已派单',
      completed: '已完成',
      cancelled: '已取消',
    },
  },
];

/**
 * The badge shows the raw status, and a task without one gets an empty text. The 操作 column isn't
 * here because its button needs the state of the open record, which only the component has.
 */
const columns: Column<AdminMarketTask>[] = [
  { head: 'ID', cell: ({ id }) => `#${id}` },
  { head: '标题', cell: ({ title }) => title },
  { head: '发布者', cell: ({ creatorUser }) => creatorUser?.username || '未知' },
  { head: '预算', figure: true, cell: ({ budget }) => usd(budget) },
  { head: '状态', cell: ({ status = '' }) => <Badge tone={taskTones[status]}>{status}</Badge> },
  { head: '创建时间', cell: ({ createdAt }) => formatDateTime(createdAt, 'zh') },
];

/**
 * Makes one batch action out of its verb, the number of ticked rows, a warning and the request for
 * one id. With 删除 and 3 the button reads "批量删除 (3)" and success is told as "批量删除成功".
 */
function batch(
  label: string,
  count: number,
  warning: string,
  send: (id: Id) => Promise<unknown>,
): BatchAction {
  // The warning decides the look as well: an action with one is drawn as dangerous, and an empty
  // one gives a plain outline.
  return {
    label: `批量${label} (${count})`,
    variant: warning ? 'danger' : 'outline',
    question: () => `确定${label}选中的 ${count} 个任务吗？${warning}`,
    send: async (ids) => {
      // The ids go out through sendEach, and a rejected request skips the success message. Tasks
      // handled before it stay changed, so the batch may have to be run again.
      await sendEach(ids, send);
      return { message: `批量${label}成功` };
    },
    failure: `批量${label}失败`,
  };
}

/** Every task of the market: operators let new ones in, and end those that are stuck. */
export function AdminTaskManagement() {
  // Period and status keep the page number, so a narrower filter can leave the operator on page 2
  // of 1. The search waits for its submission and starts again at page 1.
  const list = useAdminList({
    load: (params) => adminClient.get<TaskPage>('/tasks', { params }),
    read: ({ tasks, pagination, stats }) => ({ rows: tasks, totalPages: pagination?.totalPages, stats }),
    filters,
    limit: 10,
    keepPage: ['period', 'status'],
    wait: ['search'],
    failed: (error) => tellFailedLoad(error, '加载任务列表失败'),
  });
  const selection = useSelection(list);
  // A failed load of the details gives a toast and no record, so no dialog opens.
  const task = useOpenRecord(loadAdminTaskDetail, () => Toaster.error('加载任务详情失败'));
  const { page, pages } = list;
  // The action labels contain this number, so the actions are built anew on each render rather
  // than once outside, as those for skills are.
  const count = selection.ids.length;

  return (
    <AdminPage title="任务管理" line="管理平台上的所有任务">
      <FilterButtons list={list} name="period" options={periods} />
      <StatLine
        of={list.stats}
        stats={[
          ['总任务', 'total'],
          ['进行中', 'active', 'ok'],
          ['待审核', 'pending', 'warn'],
          ['已完成', 'completed', 'accent'],
        ]}
      />
      <FilterBar list={list} fields={fields} button="搜索" />
      <AdminTable
        of={list}
        keeps="rows"
        empty="暂无任务"
        selection={selection}
        columns={[
          ...columns,
          {
            head: '操作',
            // Only the row whose details are being fetched is marked busy, by comparing its id
            // with the one that is opening.
            cell: ({ id }) => (
              <RowButton aria-busy={task.opening === id} onClick={() => task.open(id)}>
                查看
              </RowButton>
            ),
          },
        ]}
      >
        <ConsolePager list={list} sizes={[10, 50, 100]} position={`第 ${page} 页，共 ${pages} 页`} />
      </AdminTable>
      <SelectionBar
        selection={selection}
        unit="个任务"
        report={notify}
        actions={[
          batch('下架', count, '', (id) => unlessGone(adminClient.act(path`/tasks/${id}/expire`, {}))),
          batch('删除', count, '此操作不可恢复！', (id) =>
            unlessGone(adminClient.act(path`/tasks/${id}/delete`, {})),
          ),
        ]}
        done={() => list.open()}
      />
      {task.record && (
        <TaskDialog
          task={task.record}
          reloads={[list.key, task.key]}
          onClose={task.close}
          onDone={(work, { id }) => {
            // A task deleted in the dialog may still be ticked. Without this its id would stay in
            // the selection, and the next batch would count it and send a request for it.
            if (work === 'delete') selection.drop(id);
          }}
        />
      )}
    </AdminPage>
  );
}
