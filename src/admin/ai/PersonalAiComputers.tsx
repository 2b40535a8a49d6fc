/*
 * Shows the whole fleet from one load: the tasks that wait for an operator, the orphan check and
 * the table of computers. The release console stands outside the part that depends on how the
 * latest load went.
 */
import { AdminPage } from '../kit/AdminPage';
import { FailedLoad } from '../kit/FailedLoad';
import { failureWithCause, WaitingPage } from '../kit/WaitingPage';
import { FleetTable } from './computers/FleetTable';
import { FleetTodo } from './computers/FleetTodo';
import { useFleet } from './computers/fleet';
import { pricingText } from './computers/formats';
import { OrphanCheck } from './computers/OrphanCheck';
import { VmUpgradeConsole } from './releases/VmUpgradeConsole';

/** All AI computers: what waits for an operator, and how each of them is. */
export function PersonalAiComputers() {
  const load = useFleet();
  // Only a load without any data takes over the whole page. When a reload fails, the older data is
  // still there, so rendering goes on and the release console stays mounted with what was typed in
  // it; the lists give way to the failure.
  if (!load.data) return <WaitingPage of={load} />;
  const { todo, computers, pricing } = load.data;
  return (
    <AdminPage title="Personal AI 电脑">
      <VmUpgradeConsole />
      {load.isError ? (
        <FailedLoad of={load}>{failureWithCause(load.error)}</FailedLoad>
      ) : (
        <>
          <FleetTodo todo={todo} />
          <OrphanCheck />
          <h2 className="mt-2 text-base">全部电脑（{computers.length}）</h2>
          <p className="-mt-3 text-[13px] text-kv-muted">
            用量按对话额度的算法计：输入、输出、缓存写入全额，缓存读取按比例折算。今日按北京时间；本月为额度周期。活跃度看近
            7 天日均用量占套餐日均额度（月额度 ÷ 30）：≥80% 高频，30–80% 活跃，以下为普通，7
            天没有用量为不活跃。
            {pricing &&
              ` 估算费用按公开价折成人民币：${pricingText(pricing)}。MiniMax 对话实际走 Token Plan（包月），按量价只作参考。`}
          </p>
          <FleetTable computers={computers} />
        </>
      )}
    </AdminPage>
  );
}
