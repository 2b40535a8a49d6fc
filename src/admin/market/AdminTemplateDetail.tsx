import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { path } from '../../core/api/path';
import { Button } from '../../core/ui/Button';
import { LoadingSpinner } from '../../core/ui/Spinner';
import { absorbSecondClick } from '../../core/ui/secondClick';
import { Toaster } from '../../core/ui/toasts';
import type { TaskTemplate } from '../../market/tasks/records';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { FormDialog } from '../kit/FormDialog';
import { unlessGone } from '../kit/sendEach';
import { useAdminAction } from '../kit/useAdminAction';
import { useLeaveOnRefusal } from '../kit/useLeaveOnRefusal';
import { TemplateFields } from './TemplateFields';
import { loadAdminTemplate, saveAdminTemplate, type TemplateChanges } from './templates';

const report = (text: string) => void Toaster.error(text);

/** One template with all its texts, which operators correct. */
export function AdminTemplateDetail() {
  const { id = '' } = useParams();
  return <TemplateOf key={id} id={id} />;
}

function TemplateOf({ id }: { id: string }) {
  const leaveOnRefusal = useLeaveOnRefusal();
  const key = ['console template', id];
  const { data, error, isFetching } = useQuery({ queryKey: key, queryFn: () => loadAdminTemplate(id) });
  /** There are some, if only none yet, while somebody edits. */
  const [changes, setChanges] = useState<TemplateChanges>();
  const [isDeleting, setDeleting] = useState(false);

  const fail = useEffectEvent((cause: unknown) => {
    leaveOnRefusal(cause);
    report('加载模板详情失败');
  });
  useEffect(() => {
    if (error) fail(error);
  }, [error]);

  const save = useAdminAction((template: TaskTemplate) => saveAdminTemplate(template, changes ?? {}), {
    failure: '更新失败',
    report,
    done: () => {
      Toaster.success('更新成功');
      setChanges(undefined);
    },
    reloads: [key],
  });

  if (isFetching && !changes) return <LoadingSpinner size="lg" className="flex min-h-[70vh]" />;
  if (!data) return <p className="p-8 text-center text-kv-muted">模板不存在</p>;
  return (
    <AdminPage
      title={`模板详情 #${data.id}`}
      line={data.name}
      back={{ to: '/admin/templates', label: '← 返回列表' }}
      actions={
        <div className="flex gap-2">
          {changes ? (
            <>
              <Button size="sm" aria-disabled={save.busy} onClick={() => save.run(data)}>
                {save.busy ? '保存中...' : '保存修改'}
              </Button>
              <Button
                size="sm"
                variant="outline"
                aria-disabled={save.busy}
                onClick={(press) => {
                  if (save.busy) return;
                  absorbSecondClick(press);
                  setChanges(undefined);
                }}
              >
                取消编辑
              </Button>
            </>
          ) : (
            <>
              <Button
                size="sm"
                onClick={(press) => {
                  absorbSecondClick(press);
                  setChanges({});
                }}
              >
                编辑模板
              </Button>
              <Button size="sm" variant="danger" onClick={() => setDeleting(true)}>
                删除模板
              </Button>
            </>
          )}
        </div>
      }
    >
      <TemplateFields
        template={data}
        changes={changes}
        disabled={save.busy}
        onChange={(change) => setChanges((now) => ({ ...now, ...change }))}
      />
      {isDeleting && <DeletionDialog template={data} onClose={() => setDeleting(false)} />}
    </AdminPage>
  );
}

function DeletionDialog({ template, onClose }: { template: TaskTemplate; onClose: () => void }) {
  const navigate = useNavigate();
  const { run, busy } = useAdminAction(
    () => unlessGone(adminClient.delete(path`/templates/${template.id}`)),
    {
      failure: '删除失败',
      report,
      done: () => {
        Toaster.success('删除成功');
        navigate('/admin/templates');
      },
    },
  );
  return (
    <FormDialog
      title="确认删除"
      confirm="确认删除"
      variant="danger"
      size="sm"
      busy={busy}
      onConfirm={run}
      onClose={onClose}
    >
      <p className="wrap-anywhere">确定要删除模板 "{template.name}" 吗？此操作不可撤销。</p>
    </FormDialog>
  );
}
