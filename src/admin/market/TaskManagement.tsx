/*
 * Shows a task at its own address and lets an operator decide about it. The id goes from the route
 * through RecordPage, which loads the task and hands it to TaskDetails; TaskWorks at the end turns
 * its status into buttons. Approval runs at once and reloads the task in place, deletion asks for
 * confirmation, and the other works open ReasonDialog first. Everything except approval leads back
 * to the list when it succeeds.
 */
import { useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { recordsIn } from '../../core/records';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Textarea } from '../../core/ui/controls/fields';
import { formatDateTime } from '../../core/ui/texts/dates';
import { ActionButton } from '../kit/ActionButton';
import { AdminTable, type Column } from '../kit/AdminTable';
import { FormDialog } from '../kit/FormDialog';
import { FormSection } from '../kit/FormSection';
import { usd } from '../kit/formats';
import { explainOrLog, logLoad } from '../kit/loggedFailures';
import { RecordPage } from '../kit/RecordPage';
import { useAdminAction } from '../kit/useAdminAction';
import {
  type AdminMarketTask,
  applicationTone,
  loadAdminTaskDetail,
  submitAdminTaskAction,
  type TaskApplication,
  type TaskWork,
  taskTones,
  worksOnPage,
} from './tasks';

/** One task with a page of its own, to which the disputes lead. */
export function TaskManagement() {
  const { id = '' } = useParams();
  // A new id remounts the page, so nothing kept in state for one task, such as a half-typed
  // reason, carries over to the next.
  return <TaskOf key={id} id={id} />;
}

/**
 * The route gives the id as text and the task holds a number; String makes both the same key.
 * keyOf('7') and keyOf(7) give ['console task', '7'], without which the reload after an approval
 * would miss the loaded record.
 */
const keyOf = (id: number | string) => ['console task', String(id)];

const TaskOf = ({ id }: { id: string }) => (
  <RecordPage
    title="任务详情"
    back={{ to: '/admin/tasks', label: '返回列表' }}
    missing="任务不存在"
    queryKey={keyOf(id)}
    load={() => loadAdminTaskDetail(id).catch(logLoad('获取任务详情'))}
  >
    {(task) => <TaskDetails task={task} />}
  </RecordPage>
);

const columns: Column<TaskApplication>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '申请者', cell: ({ applicant }) => applicant?.username },
  { head: '状态', cell: ({ status }) => <Badge tone={applicationTone(status)}>{status}</Badge> },
  { head: '申请时间', cell: ({ createdAt }) => formatDateTime(createdAt) },
];

function TaskDetails({ task }: { task: AdminMarketTask }) {
  const { creatorUser: publisher, budget, status = '' } = task;
  const applications = recordsIn<TaskApplication>(task.applications);
  return (
    <>
      <FormSection title="基本信息">
        <DetailRows
          rows={[
            ['ID:', task.id],
            ['标题:', task.title],
            ['发布者:', publisher && `${publisher.username ?? ''} (${publisher.email ?? ''})`],
            ['预算:', budget ? usd(budget) : 'US$'],
            ['任务类型:', task.taskType],
            [
              '任务状态:',
              <Badge key="status" tone={taskTones[status]}>
                {status}
              </Badge>,
            ],
            ['创建时间:', formatDateTime(task.createdAt)],
          ]}
        />
      </FormSection>
      <FormSection title="任务描述">
        <p className="text-sm wrap-anywhere whitespace-pre-wrap">{task.description}</p>
      </FormSection>
      <FormSection title="管理员备注">
        <p className="text-sm wrap-anywhere whitespace-pre-wrap">{task.adminNote || '无'}</p>
      </FormSection>
      <h2 className="text-base">申请记录 ({applications.length})</h2>
      <AdminTable low rows={applications} columns={columns} />
      <TaskWorks task={task} />
    </>
  );
}

/**
 * The works that open ReasonDialog. WorkWithReason is derived from these keys, so the type grows
 * with the list.
 */
const withReason = { reject: '拒绝', 'force-complete': '强制完成', 'force-cancel': '强制取消' };

type WorkWithReason = keyof typeof withReason;

function TaskWorks({ task }: { task: AdminMarketTask }) {
  const { id, status } = task;
  const navigate = useNavigate();
  const [asked, setAsked] = useState<WorkWithReason>();
  const leave = () => navigate('/admin/tasks');
  // Follows the status of the loaded task: once an approval has reloaded it as active, approve is
  // gone from the list and so is its button.
  const works = worksOnPage(status);

  const button = (work: TaskWork) => {
    // No success text and no leaving: the reloaded status is what tells the operator that it
    // worked.
    if (work === 'approve') {
      return (
        <ActionButton
          key={work}
          variant="primary"
          work={() => submitAdminTaskAction(id, work, { reason: '' })}
          failure={explainOrLog('批准任务')}
          reloads={[keyOf(id)]}
        >
          批准
        </ActionButton>
      );
    }
    // Goes without a reason and without a reload of this record, which no longer exists
    // afterwards; leave takes the operator to the list.
    if (work === 'delete') {
      return (
        <ActionButton
          key={work}
          variant="danger"
          ask="确定要删除这个任务吗？此操作不可恢复！"
          work={() => submitAdminTaskAction(id, work)}
          success={(message) => message}
          failure={explainOrLog('删除任务')}
          done={leave}
        >
          删除任务
        </ActionButton>
      );
    }
    // With approve and delete returned above, TypeScript narrows work to the keys of withReason,
    // so the lookup and setAsked accept it.
    return (
      <Button key={work} variant="outline" size="sm" onClick={() => setAsked(work)}>
        {withReason[work]}
      </Button>
    );
  };

  return (
    <div className="flex flex-wrap gap-2">
      {works.map(button)}
      {/* A task that has been decided about meanwhile leaves nothing to ask. */}
      {asked && works.includes(asked) && (
        <ReasonDialog id={id} work={asked} onClose={() => setAsked(undefined)} onDone={leave} />
      )}
    </div>
  );
}

interface ReasonDialogProps {
  id: number;
  work: WorkWithReason;
  onClose: () => void;
  onDone: () => void;
}

function ReasonDialog({ id, work, onClose, onDone }: ReasonDialogProps) {
  // Lives only as long as the dialog: closing it and opening it again starts with an empty field.
  const [text, setText] = useState('');
  // Sends the text as typed. Trimming only keeps the confirm button disabled on blanks: two spaces
  // cannot be sent, while 'x ' goes out with its blank.
  const { run, busy } = useAdminAction(() => submitAdminTaskAction(id, work, { reason: text }), {
    success: (message) => message,
    failure: explainOrLog('操作'),
    done: onDone,
  });
  return (
    <FormDialog
      title="操作原因"
      confirm="确认"
      size="sm"
      busy={busy}
      disabled={!text.trim()}
      onConfirm={run}
      onClose={onClose}
    >
      <Textarea
        aria-label="操作原因"
        rows={4}
        placeholder="请输入操作原因..."
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
    </FormDialog>
  );
}
