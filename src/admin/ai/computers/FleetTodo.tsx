import type { ReactNode } from 'react';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Notice } from '../../../core/ui/controls/Notice';
import { GrowingList } from '../../../core/ui/lists/GrowingList';
import { ActionButton } from '../../kit/ActionButton';
import { consoleFailure } from '../../kit/consoleFailure';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { Code, Facts, MemoryTokens, SpaceLink } from './facts';
import { confirmServer, fleetKey } from './fleet';
import { formatTime, PLAN_LABEL, RESIZE_LABEL, STATE_LABEL, timeLeft } from './formats';
import type { AdminPersonalAiComputer as Computer, PacFleetTodo, ServerTask } from './records';

/** What waits for an operator. */
export const FleetTodo = ({ todo }: { todo: PacFleetTodo }) => (
  <>
    <Banner
      computers={todo.resize}
      title={`有 ${todo.resize.length} 台电脑待扩容`}
      text="：用户已升级到 Max，承诺 24 小时内把内存从 4G 扩到 8G。进入电脑详情页，先点「开始扩容」，再到腾讯云操作，完成后点「扩容完成」。"
      line={resizeLine}
    />
    <Banner
      computers={todo.memoryTokens}
      title={`有 ${todo.memoryTokens.length} 台电脑的记忆 Token 即将用完或已用完`}
      text="：用完后 observer 停止分析记忆（聊天不受影响）。需要时在 observer 后台「LLM 配置」调高 AI 电脑额度。"
      line={(computer) => (
        <Facts>
          <SpaceLink of={computer} />
          {labelIn(PLAN_LABEL, computer.plan)}
          <MemoryTokens budget={computer.memoryTokens} />
        </Facts>
      )}
    />
    <p className="text-[13px] text-kv-muted">
      所有 Personal AI 的电脑：Basic 人工开通（轻量应用服务器），Pro / Max 自动开通（腾讯云
      CVM）。在线状态按最近 5 分钟内有无心跳判断。
    </p>
    <div className="grid grid-cols-[repeat(auto-fill,minmax(min(280px,100%),1fr))] gap-3">
      <FleetTodoBox
        title="待人工开通"
        hint="已付款的 Basic，截止前未就绪会自动全额退款。"
        empty="没有待开通的订单。"
        computers={todo.pendingManual}
        line={(computer) => (
          <Facts>
            <SpaceLink of={computer} />
            {computer.ownerName || computer.ownerId}
            {labelIn(STATE_LABEL, computer.state)}
            <span>
              剩余 <strong>{timeLeft(computer.readyBy)}</strong>
            </span>
          </Facts>
        )}
      />
      <FleetTodoBox
        title="即将到期"
        hint="7 天内到期。人工开通的电脑需要在腾讯云续费或停机。"
        empty="没有即将到期的电脑。"
        computers={todo.expiring}
        line={(computer) => (
          <Facts>
            <SpaceLink of={computer} />
            {labelIn(PLAN_LABEL, computer.plan)}
            {computer.provisioning === 'manual' ? '人工' : '自动'}
            {formatTime(computer.endsAt) + (computer.autoRenew ? ' · 已开自动续费' : '')}
          </Facts>
        )}
      />
      <FleetTodoBox
        title="异常"
        hint="7 天内开通失败、可用但离线、自动开通超时。"
        empty="没有异常。"
        computers={todo.abnormal}
        line={(computer) => (
          <Facts>
            <SpaceLink of={computer} />
            {faultOf(computer)}
          </Facts>
        )}
      />
      <FleetTodoBox
        title="待人工删除"
        hint="开通失败或退款后，人工开通的服务器需要在腾讯云控制台删除，删完在这里确认。"
        empty="没有待删除的服务器。"
        computers={todo.manualDeletions}
        line={(task) => (
          <Server
            task={task}
            question={`确认已在腾讯云控制台删除 ${task.cloudInstanceId}（空间 ${task.teamId}）？`}
            what="deleted"
            button="确认已删除"
          />
        )}
      />
      <FleetTodoBox
        title="待人工关机 / 开机"
        hint="人工开通的服务器暂停后要在腾讯云控制台关机，恢复后要开机，做完在这里确认。自动开通的电脑由系统处理。"
        empty="没有待处理的服务器。"
        computers={todo.manualPower}
        line={(task) => {
          // Anything but 'stop' is read as starting the server. The same word then goes into the
          // fact, the question and the button, so they cannot disagree: for 'stop' they read 需要关机,
          // 关机？ and 确认已关机.
          const action = task.action === 'stop' ? '关机' : '开机';
          return (
            <Server
              task={task}
              fact={<strong>需要{action}</strong>}
              question={`确认已在腾讯云控制台把 ${task.cloudInstanceId}（空间 ${task.teamId}）${action}？`}
              what="power"
              button={`确认已${action}`}
            />
          );
        }}
      />
    </div>
  </>
);

interface ListProps<Item> {
  title: string;
  computers: Item[];
  /** One of them in a line. */
  line: (computer: Item) => ReactNode;
}

/** Hundreds of them scroll in their own place, so that what stands below stays near. */
const TodoList = <Item extends Computer | ServerTask>({
  computers,
  line,
  className,
}: Pick<ListProps<Item>, 'computers' | 'line'> & { className: string }) => (
  <div className="max-h-72 overflow-y-auto">
    <GrowingList items={computers}>
      {(drawn) => (
        <ul className={`flex flex-col ${className}`}>
          {drawEach(drawn, (item) => (
            // A computer may have several servers that wait.
            <li key={'instanceId' in item ? `server ${item.instanceId}` : item.teamId}>{line(item)}</li>
          ))}
        </ul>
      )}
    </GrowingList>
  </div>
);

/**
 * Disappears completely when nothing waits, unlike FleetTodoBox, which stays in the grid and shows
 * its empty text.
 */
function Banner({ title, text, computers, line }: ListProps<Computer> & { text: string }) {
  if (computers.length === 0) return null;
  return (
    <Notice tone="warning">
      <strong>{title}</strong>
      {text}
      <TodoList computers={computers} line={line} className="mt-2 gap-1 text-kv-ink" />
    </Notice>
  );
}

/**
 * Stands below FleetTodo, which uses it. This works because FleetTodo reads the constant when it
 * renders, after the whole module has run; reading it while the module loads would throw. The
 * overdue flag comes with the record and is not worked out from the due time, so the 20 hours in
 * the text have to be kept in step with the rule that sets the flag.
 */
const resizeLine = (computer: Computer) => (
  <Facts>
    <SpaceLink of={computer} />
    {computer.provisioning === 'manual' ? '轻量服务器' : '云服务器 CVM'}
    <Code>{computer.cloudInstanceId}</Code>
    {labelIn(RESIZE_LABEL, computer.resizeState)}
    {`升级于 ${formatTime(computer.resizeRequestedAt)}`}
    <span>
      {computer.resizeOverdue ? (
        <strong className="text-kv-err">已超过 20 小时，截止 {formatTime(computer.resizeDueAt)}</strong>
      ) : (
        `截止 ${formatTime(computer.resizeDueAt)}`
      )}
      （剩余 {timeLeft(computer.resizeDueAt)}）
    </span>
  </Facts>
);

interface FleetTodoBoxProps<Item> extends ListProps<Item> {
  /**
   * Stays visible whether or not the list has entries, so it has to make sense for an empty box
   * too.
   */
  hint: string;
  empty: string;
}

function FleetTodoBox<Item extends Computer>({
  title,
  hint,
  empty,
  computers,
  line,
}: FleetTodoBoxProps<Item>) {
  // The count in the title is that of the full list, whatever part of it GrowingList has handed on
  // for drawing so far.
  return (
    <FormSection title={`${title}（${computers.length}）`}>
      <p className="-mt-3 text-xs text-kv-muted">{hint}</p>
      <div className="text-[13px]">
        {computers.length === 0 ? (
          <p className="text-kv-muted">{empty}</p>
        ) : (
          <TodoList computers={computers} line={line} className="list-disc gap-1.5 pl-4" />
        )}
      </div>
    </FormSection>
  );
}

/**
 * Works out the fault from the state, because the record does not name it. A failed computer shows
 * its code, or a dash when that is empty; an active one is taken to be offline; any other state is
 * taken as a setup that ran out of time. This holds only for computers from the abnormal list,
 * since a healthy active one would be called offline as well.
 */
function faultOf({ state, failureCode, lastHeartbeatAt }: Computer) {
  if (state === 'failed') return `失败：${failureCode || '—'}`;
  return state === 'active' ? `离线，最后心跳 ${formatTime(lastHeartbeatAt)}` : '开通超时';
}

interface ServerProps {
  /**
   * Carries two IDs with different uses: cloudInstanceId is shown, so that the operator can find
   * the server in the cloud console, and instanceId is what the confirmation sends.
   */
  task: ServerTask;
  /**
   * Optional. The parts of the line are built as an array and filtered by Boolean, so a missing
   * fact leaves no empty entry among them. Being in an array is also why the two parts before it
   * carry keys.
   */
  fact?: ReactNode;
  question: string;
  /**
   * Sent with the instance ID to say which kind of work was done. 'power' stands for stopping and
   * starting alike, and the direction is not passed along from here.
   */
  what: 'deleted' | 'power';
  button: string;
}

/** A server that somebody has seen to in the cloud's own console, and says so here. */
const Server = ({ task, fact, question, what, button }: ServerProps) => (
  <>
    <Facts>
      {[<SpaceLink key="space" of={task} />, <Code key="id">{task.cloudInstanceId}</Code>, fact].filter(
        Boolean,
      )}
    </Facts>{' '}
    <ActionButton
      inRow
      ask={question}
      work={() => confirmServer(task.instanceId, what)}
      reloads={[fleetKey]}
      failure={(error) => `操作失败：${consoleFailure(error)}`}
    >
      {button}
    </ActionButton>
  </>
);
