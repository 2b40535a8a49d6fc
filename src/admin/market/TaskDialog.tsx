/*
 * Lays out a task from the list, with its publisher, text and applications, and offers the works
 * its status allows. Nothing is loaded here: the task comes in as a prop, and the parent decides
 * how long the dialog stays. Pressing a work only stores it in state, which mounts TaskWorkDialog
 * on top; that one sends the request. Backing out there clears the choice and returns to the task,
 * while success is passed on to onDone and then to onClose.
 */
import type { QueryKey } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { recordsIn } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { formatDateTime } from '../../core/ui/texts/dates';
import { usd } from '../kit/formats';
import { TaskWorkDialog } from './TaskWorkDialog';
import {
  type AdminMarketTask,
  applicationTone,
  type TaskApplication,
  type TaskWork,
  taskTones,
  worksInList,
} from './tasks';

/**
 * Typed as a Record over TaskWork, so a work added to that type fails to compile until it has a
 * label here.
 */
const buttons: Record<TaskWork, string> = {
  approve: '审核通过',
  reject: '审核拒绝',
  'force-complete': '强制完成',
  'force-cancel': '强制取消',
  delete: '删除任务',
};

interface TaskDialogProps {
  task: AdminMarketTask;
  /**
   * Query keys handed through to TaskWorkDialog, to be reloaded after a work has been carried out.
   */
  reloads: QueryKey[];
  onClose: () => void;
  /**
   * Called after a work has succeeded, just before onClose, with the work and the task it was done
   * to.
   */
  onDone: (work: TaskWork, task: AdminMarketTask) => void;
}

/** One task of the list, with what an operator can do about it. */
export function TaskDialog({ task, reloads, onClose, onDone }: TaskDialogProps) {
  // The work being asked about; undefined while no question is open.
  const [work, setWork] = useState<TaskWork>();
  // An absent status becomes an empty text for the badge and the tone lookup, while worksInList
  // below gets the raw value.
  const { creatorUser: publisher, status = '' } = task;
  const applications = recordsIn<TaskApplication>(task.applications);
  // Worked out anew on each render. If approve is chosen and a reload brings a status whose list
  // lacks it, the stored choice no longer matches and the question disappears unanswered.
  const works = worksInList(task.status);

  return (
    <Modal title="任务详情" closeLabel="关闭" size="lg" onClose={onClose}>
      <p className="text-sm wrap-anywhere text-kv-muted">
        #{task.id} - {task.title}
      </p>
      <div className="grid gap-x-8 sm:grid-cols-2">
        <section>
          <Heading>基本信息</Heading>
          <DetailRows
            rows={[
              ['预算：', usd(task.budget)],
              [
                '状态：',
                <Badge key="status" tone={taskTones[status]}>
                  {status}
                </Badge>,
              ],
              ['类型：', task.taskType || '普通任务'],
              ['创建时间：', formatDateTime(task.createdAt, 'zh')],
            ]}
          />
        </section>
        <section>
          <Heading>发布者信息</Heading>
          <DetailRows
            rows={[
              ['用户名：', publisher?.username || '未知'],
              ['邮箱：', publisher?.email || '未知'],
              ['状态：', publisher?.isBanned ? '已封禁' : '正常'],
            ]}
          />
        </section>
      </div>
      <Heading>任务描述</Heading>
      <p className="text-sm wrap-anywhere whitespace-pre-wrap">{task.description}</p>
      {applications.length > 0 && (
        <>
          <Heading>申请列表 ({applications.length})</Heading>
          <ul className="divide-y divide-kv-hair text-sm">
            {drawEach(applications, ({ id, applicant, createdAt, status, message }) => (
              <li key={id} className="py-2">
                <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
                  <strong className="font-medium wrap-anywhere">{applicant?.username || '未知用户'}</strong>
                  <span className="text-xs text-kv-muted">{formatDateTime(createdAt, 'zh')}</span>
                  <Badge tone={applicationTone(status)} className="ml-auto">
                    {status}
                  </Badge>
                </div>
                {message && <p className="mt-1 wrap-anywhere whitespace-pre-wrap text-kv-body">{message}</p>}
              </li>
            ))}
          </ul>
        </>
      )}
      <Heading>管理员操作</Heading>
      <div className="flex flex-wrap gap-2">
        {works.map((one) => (
          <Button
            key={one}
            size="sm"
            variant={one === 'approve' ? 'primary' : one === 'delete' ? 'danger' : 'outline'}
            onClick={() => setWork(one)}
          >
            {buttons[one]}
          </Button>
        ))}
      </div>
      {/* A task that has been decided about meanwhile leaves nothing to ask. */}
      {work && works.includes(work) && (
        <TaskWorkDialog
          task={task}
          work={work}
          reloads={reloads}
          onClose={() => setWork(undefined)}
          onDone={() => {
            // The parent hears of the result first. The stored work is not reset, since onClose is
            // there to take away this dialog with the question in it.
            onDone(work, task);
            onClose();
          }}
        />
      )}
    </Modal>
  );
}

const Heading = ({ children }: { children: ReactNode }) => (
  <h3 className="mt-6 mb-2 text-sm font-semibold">{children}</h3>
);
