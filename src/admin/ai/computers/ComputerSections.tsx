/*
 * Draws two blocks of controls for one computer: the guided move to more memory, and the pausing,
 * resuming and deleting. Both only read the computer record and hand each click to the shared
 * actions object, so the state on screen changes when a new record comes in through the props. The
 * resize runs in two clicks with work by hand in between: start, then the change in the cloud
 * console, then finish.
 */
import { Button } from '../../../core/ui/controls/Button';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { currentInstance } from './detail';
import { Code } from './facts';
import { formatTime, RESIZE_LABEL } from './formats';
import type { ComputerDetail } from './records';
import type { ComputerActions } from './useComputerActions';

interface SectionProps {
  computer: ComputerDetail;
  /**
   * While its busy flag is true, the buttons drawn from it are disabled, which keeps a second
   * click from sending another action before the first has ended.
   */
  actions: ComputerActions;
}

/** The move to a larger server, of which the cloud's part is done by hand. */
export function ResizeSection({ computer, actions }: SectionProps) {
  const { resizeState, resizeRequestedAt, resizeDueAt, resizeStartedAt, resizeDoneAt } = computer;
  // The resize state picks the controls: 'queued' offers the start, 'in_progress' offers the
  // finish, and 'done' hides the written steps as well. In a state with no button the row holds no
  // child at all, so empty:hidden removes it and its gap.
  return (
    <FormSection title={`Max 扩容：${labelIn(RESIZE_LABEL, resizeState)}`}>
      <p className="text-[13px] text-kv-muted">
        用户于 {formatTime(resizeRequestedAt)} 升级到 Max，额度已生效；承诺 {formatTime(resizeDueAt)}{' '}
        前把内存从 4G 扩到 8G。
        {resizeStartedAt && ` 开始扩容 ${formatTime(resizeStartedAt)}。`}
        {resizeDoneAt && ` 完成 ${formatTime(resizeDoneAt)}。`}
      </p>
      {resizeState !== 'done' && (
        <ol className="flex list-decimal flex-col gap-1 pl-5 text-sm">
          <li>点「开始扩容」，用户页面会显示“正在扩容，几分钟后恢复”。</li>
          <li>
            到腾讯云控制台找到实例 <Code>{currentInstance(computer)?.cloudInstanceId}</Code>：
            {computer.provisioning === 'manual'
              ? '轻量应用服务器 →「升级套餐」，选 2 核 8G 的套餐（会自动重启）。'
              : '云服务器 CVM → 先「关机」，再「调整配置」选 2 核 8G 机型，然后「开机」。'}
          </li>
          <li>等电脑重新上线（约 1–3 分钟），点「扩容完成」。系统会检查开始扩容后收到过新心跳。</li>
        </ol>
      )}
      <div className="flex gap-2 empty:hidden">
        {resizeState === 'queued' && (
          <Button size="sm" disabled={actions.busy} onClick={() => actions.run('resize/start')}>
            开始扩容
          </Button>
        )}
        {resizeState === 'in_progress' && (
          <Button size="sm" disabled={actions.busy} onClick={() => actions.run('resize/finish')}>
            扩容完成
          </Button>
        )}
      </div>
    </FormSection>
  );
}

/**
 * Pausing is offered in the 'active' state alone. Every other state, 'failed' included, gets both
 * resume and delete, so an active computer has to be paused before its deletion is offered here.
 */
export const OperationsSection = ({ computer, actions }: SectionProps) => (
  <FormSection title="操作">
    <p className="text-sm text-kv-body">
      暂停：电脑上的 AI
      停止处理和主动发消息，并关机；用户不能再发新消息。管理员暂停不会自动删除，用户续费也不会解除。到期暂停的，用户续费后自动恢复。
    </p>
    <div className="flex flex-wrap gap-2">
      {computer.state === 'active' ? (
        <Button variant="outline" size="sm" disabled={actions.busy} onClick={() => actions.run('suspend')}>
          暂停并关机
        </Button>
      ) : (
        <>
          <Button variant="outline" size="sm" disabled={actions.busy} onClick={() => actions.run('resume')}>
            恢复并开机
          </Button>
          <Button variant="danger-outline" size="sm" disabled={actions.busy} onClick={actions.remove}>
            删除电脑…
          </Button>
        </>
      )}
    </div>
  </FormSection>
);
