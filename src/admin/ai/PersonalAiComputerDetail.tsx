/*
 * Renders the operators' page for one AI computer, picked by the `teamId` in the route. A single
 * load feeds the summary, the usage panel and the history, and its state decides which operations
 * and server forms are offered. The backup section is given just the team id and loads its own
 * data. Either server form can hand up a grant, which is held next to the load and shown as a
 * startup file below the forms.
 */
import { useState } from 'react';
import { useParams } from 'react-router';
import { AdminPage } from '../kit/AdminPage';
import { labelIn } from '../kit/labelIn';
import { WaitingPage } from '../kit/WaitingPage';
import { BackupSection } from './computers/BackupSection';
import { ComputerHistory } from './computers/ComputerHistory';
import { OperationsSection, ResizeSection } from './computers/ComputerSections';
import { isLinkable, isReplaceable, type PacStartupGrant, useComputer } from './computers/detail';
import { MemoryTokens } from './computers/facts';
import { formatTime, SUSPEND_LABEL, timeLeft } from './computers/formats';
import { PacUsagePanel } from './computers/PacUsagePanel';
import type { ComputerDetail } from './computers/records';
import { LinkServer, ReplaceServer } from './computers/ServerForm';
import { StartupFile } from './computers/StartupFile';
import { useComputerActions } from './computers/useComputerActions';

/** The AI computer of the space in the address, with everything that operators do to one. */
export function PersonalAiComputerDetail() {
  const { teamId = '' } = useParams();
  // The key remounts everything when the address moves to another space. Without it, a grant
  // obtained for space 7 would still be on screen under the title of space 8.
  return <ComputerOf key={teamId} teamId={teamId} />;
}

function ComputerOf({ teamId }: { teamId: string }) {
  const load = useComputer(teamId);
  const actions = useComputerActions(teamId);
  // Kept here and not in the forms, because a form disappears as soon as a reload changes what
  // `isLinkable` or `isReplaceable` answers, while the startup file has to stay readable.
  const [grant, setGrant] = useState<PacStartupGrant>();
  const computer = load.data;
  // A failed reload hides the page even when older data is still at hand. The sections unmount
  // then and lose their local state, but the grant survives because this component stays mounted.
  if (!computer || load.isError) return <WaitingPage of={load} />;

  const { state, usage, instances, events, pricing } = computer;
  // Both forms share one setter, so a newer grant replaces the one shown before.
  const server = { teamId, onGrant: setGrant };
  return (
    <AdminPage title={`空间 ${teamId}`} back={{ to: '/admin/personal-ai', label: '← Personal AI 电脑' }}>
      <Summary computer={computer} />
      {computer.resizeState && <ResizeSection computer={computer} actions={actions} />}
      {(state === 'active' || state === 'suspended') && (
        <OperationsSection computer={computer} actions={actions} />
      )}
      {isLinkable(computer) && <LinkServer {...server} />}
      {isReplaceable(computer) && <ReplaceServer {...server} />}
      {grant && <StartupFile grant={grant} />}
      {usage && <PacUsagePanel usage={usage} versions={instances[0]?.versions} pricing={pricing} />}
      <BackupSection teamId={teamId} />
      <ComputerHistory instances={instances} events={events} />
    </AdminPage>
  );
}

/**
 * Facts that may be absent bring their own words along or leave no trace. `??` is used for the
 * counters so that a generation of 0 is printed as 0 and not as a dash.
 */
function Summary({ computer }: { computer: ComputerDetail }) {
  // `deleteAfter` is read only inside the paragraph about the suspension, so it stays invisible
  // without a `suspendReason`.
  const { failureCode, readyBy, suspendReason, deleteAfter, deletedAt, memoryTokens, pendingPlan } = computer;
  return (
    <div className="flex flex-col gap-1 text-sm [&_.text-kv-muted]:text-[13px]">
      <p>
        套餐 {computer.plan} · {computer.provisioning === 'manual' ? '人工开通' : '自动开通'} · 状态{' '}
        <strong>{computer.state}</strong>
        {failureCode && ` · 失败原因 ${failureCode}`} · 代次 {computer.generation ?? '—'} · 尝试{' '}
        {computer.attempt ?? 0} 次
      </p>
      <p className="text-kv-muted">
        创建 {formatTime(computer.createdAt)} · 可用开始 {formatTime(computer.readyAt)}
        {readyBy && ` · 开通截止 ${formatTime(readyBy)}（剩余 ${timeLeft(readyBy)}）`}
      </p>
      {suspendReason && (
        <p className="text-kv-warn">
          暂停原因：{labelIn(SUSPEND_LABEL, suspendReason)} · 暂停于 {formatTime(computer.suspendedAt)}
          {deleteAfter && ` · 未续费将于 ${formatTime(deleteAfter)} 删除（剩余 ${timeLeft(deleteAfter)}）`}
        </p>
      )}
      {deletedAt && <p className="text-kv-muted">已于 {formatTime(deletedAt)} 删除。</p>}
      <p>
        记忆 Token（本月，observer 分析记忆用）：
        <MemoryTokens budget={memoryTokens} />
        {!memoryTokens && '（读不到 observer 用量）'}
      </p>
      {pendingPlan && <p className="text-kv-muted">用户已选择到期后改为 {pendingPlan}（续费时生效）。</p>}
    </div>
  );
}
