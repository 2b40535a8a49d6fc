import { useQuery } from '@tanstack/react-query';
import { ApiError, reason } from '../../core/api/errors';
import { apply, reload } from '../../core/api/queries';
import type { DesktopBridge, DeviceIdentity, LocalAgentsState, ShellAnswer } from '../../core/native/bridges';
import { emitApp } from '../../core/realtime/events';
import { recordsIn } from '../../core/records';
import { type Language, type Text, textIn } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import type { AuthorizedFolder } from './deviceNodes';

/** What the desktop shell lets people set about this computer. */
export type ComputerNode = NonNullable<DesktopBridge['deviceNode']>;

interface ComputerRecord {
  /** Nobody knows the computer before it is set up. */
  identity?: DeviceIdentity;
  folders: AuthorizedFolder[];
}

const computerKey = ['this-computer'];
const recordKey = [...computerKey, 'record'];
const agentsKey = [...computerKey, 'agents'];

export const useComputerRecord = (node: ComputerNode) =>
  useQuery({
    queryKey: recordKey,
    queryFn: async (): Promise<ComputerRecord> => {
      const identity = await node.getIdentity();
      return identity?.ok ? { identity, folders: recordsIn(identity.roots) } : { folders: [] };
    },
  });

/** The coding agents; `forced` tells whether the shell has to look for them again. */
export const useAgentsState = (node: ComputerNode, forced: { current: boolean }) =>
  useQuery({
    queryKey: agentsKey,
    queryFn: async () => accept(await node.getLocalAgents?.({ forceDetect: forced.current })),
    enabled: !!node.getLocalAgents,
  });

function accept<Answer extends ShellAnswer>(answer: Answer | undefined): Answer {
  if (!answer?.ok) throw new ApiError({ body: { message: answer?.error } });
  return answer;
}

interface ComputerChange {
  work: () => Promise<void>;
  /** What a failure says that the shell has no words for. */
  failure: string;
}

/** What each part of the computer's panel gets. */
export interface ComputerPartProps {
  node: ComputerNode;
  language: Language;
  /** Changes something about the computer, one thing at a time. */
  change: (change: ComputerChange) => Promise<boolean>;
  busy: boolean;
  /** Puts a text into the panel's line for what went wrong; the empty one clears it. */
  report: (text: string) => void;
}

/** Carries out what a button asks of the shell, and reports what went wrong. */
export function useShellAction(language: Language, report: (text: string) => void) {
  return useAction(
    ({ work }: ComputerChange) => {
      report('');
      return work();
    },
    { failure: (error, { failure }) => shellFailure(error, textIn(language), failure), report },
  );
}

/** What a failure says: the shell's own words, else those of the step that failed. */
function shellFailure(error: unknown, t: Text, otherwise: string) {
  const words = reason(error, otherwise);
  if (words !== 'FOLDER_FORBIDDEN_SYSTEM_PATH') return words;
  return t(
    'System folders and root drives cannot be authorized for safety.',
    '出于安全保护，系统关键目录、盘符根目录和敏感目录不允许授权。',
  );
}

/** Tells the server what the computer offers now, and reads it again as soon as the shell has caught up. */
function settle() {
  emitApp('kovalo:device-node-updated');
  setTimeout(() => void reload(computerKey), 400);
}

const keepFolders = (folders: unknown) =>
  apply<ComputerRecord>(recordKey, (record) => record && { ...record, folders: recordsIn(folders) });

export async function authorizeFolder(node: ComputerNode) {
  const answer = await node.pickAndAddFolder?.();
  if (answer?.canceled) return;
  await keepFolders(accept(answer).folders);
  settle();
}

export async function removeFolder(node: ComputerNode, { id, path }: AuthorizedFolder) {
  await keepFolders(accept(await node.removeFolder?.(id || path)).folders);
  settle();
}

export async function saveAlias(node: ComputerNode, alias: string) {
  const identity = accept(await node.setLabel?.(alias));
  await apply<ComputerRecord>(recordKey, (record) => record && { ...record, identity });
  settle();
}

export async function updateAgents(
  node: ComputerNode,
  change: { enabled: boolean } | { allowedAgents: string[] },
) {
  await apply<LocalAgentsState>(agentsKey, accept(await node.updateLocalAgents?.(change)));
  settle();
}

export async function stopRun(node: ComputerNode, runId: string) {
  // The shell needn't say that it went well.
  accept({ ok: true, ...(await node.cancelLocalAgent?.(runId)) });
  await reload(computerKey);
}

/** Where the browser begins that a person opens. */
const searchPage = 'https://duckduckgo.com/';

export async function openLocalBrowser(node: ComputerNode) {
  const payload = { url: searchPage, manual: true };
  accept(await node.execJob({ action: 'browser_open', payload }));
}
