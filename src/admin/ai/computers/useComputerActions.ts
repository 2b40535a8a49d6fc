/*
 * Gives the page of one computer its actions: run asks the question that belongs to a name, posts
 * to the address ending in that name, and reloads what is stored under the computer's key.
 * Deletion goes through remove, which has the operator type the space's id and then calls run.
 */
import { askFor } from '../../../core/ui/dialogs/browserDialogs';
import { adminClient } from '../../kit/adminClient';
import { useAdminAction } from '../../kit/useAdminAction';
import { addressOf, keyOf } from './detail';
import { ACTION_ERROR_TEXT, tellCause } from './failures';

/**
 * The keys are both the names that run accepts and the last part of the address, so renaming one
 * changes the request.
 */
const questions = {
  suspend: (id: string) => `暂停空间 ${id} 并关机？`,
  resume: (id: string) => `恢复空间 ${id} 并开机？`,
  'resize/start': (id: string) => `开始为空间 ${id} 扩容？用户会看到“正在扩容”。`,
  'resize/finish': (id: string) => `确认空间 ${id} 已在腾讯云扩到 8G 并重新上线？`,
  // It has been asked already.
  delete: () => undefined,
};

/** What operators do to a computer, one thing at a time. */
export function useComputerActions(teamId: string) {
  const { run, busy } = useAdminAction<[name: keyof typeof questions, body?: object], unknown>(
    (name, body = {}) => adminClient.act(`${addressOf(teamId)}/${name}`, body),
    {
      ask: (name) => questions[name](teamId),
      failure: tellCause(ACTION_ERROR_TEXT, '操作失败：'),
      reloads: [keyOf(teamId)],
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
