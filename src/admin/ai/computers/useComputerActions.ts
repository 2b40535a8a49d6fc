import { unlessFoundDone } from '../../../core/api/queries';
import { askFor } from '../../../core/ui/browserDialogs';
import { adminClient } from '../../kit/adminClient';
import { useAdminAction } from '../../kit/useAdminAction';
import { addressOf, loadComputer, reloadComputer } from './detail';
import { ACTION_ERROR_TEXT, tellCause } from './failures';
import type { ComputerDetail } from './records';

interface Action {
  /** Without a question the caller has asked already. */
  ask?: (teamId: string) => string;
  isDone: (computer: ComputerDetail) => boolean;
}

const actions = {
  suspend: { ask: (id) => `暂停空间 ${id} 并关机？`, isDone: ({ state }) => state === 'suspended' },
  resume: { ask: (id) => `恢复空间 ${id} 并开机？`, isDone: ({ state }) => state === 'active' },
  delete: { isDone: ({ state }) => state === 'deleted' },
  'resize/start': {
    ask: (id) => `开始为空间 ${id} 扩容？用户会看到“正在扩容”。`,
    isDone: ({ resizeState }) => resizeState === 'in_progress',
  },
  'resize/finish': {
    ask: (id) => `确认空间 ${id} 已在腾讯云扩到 8G 并重新上线？`,
    isDone: ({ resizeState }) => resizeState === 'done',
  },
} satisfies Record<string, Action>;

/** What operators do to a computer, one thing at a time. */
export function useComputerActions(teamId: string) {
  const { run, busy } = useAdminAction<[name: keyof typeof actions, body?: object], void>(
    async (name, body = {}) => {
      await unlessFoundDone(adminClient.post(`${addressOf(teamId)}/${name}`, body), async () =>
        actions[name].isDone(await loadComputer(teamId)),
      );
      await reloadComputer(teamId);
    },
    {
      ask: (name) => {
        const action: Action = actions[name];
        return action.ask?.(teamId);
      },
      failure: tellCause(ACTION_ERROR_TEXT, '操作失败：'),
    },
  );

  function remove() {
    const typed = askFor(
      `删除后无法恢复：吊销凭据，删除电脑（自动开通的由系统删除，人工开通的会进入“待人工删除”），不退款。聊天记录和记忆保留。\n确认请输入空间 ID ${teamId}：`,
    );
    // The server compares it, an empty text as well.
    if (typed !== null) void run('delete', { confirmTeamId: typed.trim() });
  }

  return { run, remove, busy };
}

export type ComputerActions = ReturnType<typeof useComputerActions>;
