/*
 * Draws the foldable developer section in which a person switches local CLI agents on, ticks which
 * of them may run, and stops the one that is running. Its data comes from the agents query in
 * computerNode. Changes to the switch, the ticks and the run go through the panel's shared
 * `change`, so its `busy` locks them together, while looking for agents again runs as an action of
 * its own. Both kinds put their errors into the panel's one line through `report`. Nothing is
 * drawn until the first answer has arrived.
 */
import { RefreshCw } from 'lucide-react';
import { useRef } from 'react';
import type { LocalAgent } from '../../core/native/bridges';
import { recordsIn, toggled } from '../../core/records';
import { textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { Fold } from '../../core/ui/controls/Fold';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { Switch } from '../../core/ui/controls/Switch';
import {
  type ComputerPartProps,
  stopRun,
  updateAgents,
  useAgentsState,
  useShellAction,
} from './computerNode';

/**
 * Extends what each part of the panel gets by one fact, which decides only whether the folder
 * warning appears; it does not lock the switch or the ticks.
 */
interface LocalAgentsProps extends ComputerPartProps {
  /** There is a folder in which they may run. */
  hasFolders: boolean;
}

/** The coding agents on this computer, for developers who let the assistant run them. */
export function LocalAgents({ node, language, change, busy, report, hasFolders }: LocalAgentsProps) {
  const t = textIn(language);
  // A ref rather than state, because the query function reads `current` at the moment it fetches.
  // A state value would reach that function only after another render, too late for the refetch
  // that follows at once.
  const isForced = useRef(false);
  // The query is enabled only if the shell has `getLocalAgents`. An answer that is not `ok` is
  // thrown there, so `data` holds accepted answers only.
  const { data, refetch } = useAgentsState(node, isForced);
  // A second action beside `change`: its `busy` spins and locks the re-detect button alone, so the
  // switch and the ticks stay usable during a slow search.
  const detection = useShellAction(language, report);
  // Covers the first load and a first load that failed. It has to stay below the hooks, which
  // React needs in the same order on each render.
  if (!data) return null;
  // A shell that leaves `enabled` out counts as off. `activeRun` may linger with another status,
  // so the box further down asks for 'running' as well.
  const { enabled = false, activeRun } = data;
  // The base for the next list to send. The ticks themselves are drawn from each agent's own
  // `allowed`, not from this list.
  const allowed = data.allowedAgents ?? [];

  // Has the shell search again instead of answering an ordinary read: the flag is raised, the
  // query fetched once, and the flag lowered, so later background reads go out with `forceDetect`
  // false.
  const detect = () =>
    detection.run({
      work: async () => {
        isForced.current = true;
        // `refetch` resolves even when the query fails and hands the error back in its result.
        // That is why the next line can lower the flag without a `finally`.
        const { error } = await refetch();
        isForced.current = false;
        // Thrown again so that the action sees a failure and reports it; without this a failed
        // search would look like a finished one.
        if (error) throw error;
      },
      failure: t('Unable to detect local CLI agents.', '没能检测本机代码助手。'),
    });

  // Sends the whole list of allowed ids with this one switched, not a single id. With ['codex']
  // allowed, ticking an agent with the id 'claude' should send both, and unticking 'codex' an
  // empty list.
  const toggle = ({ id }: LocalAgent) =>
    change({
      work: () => updateAgents(node, { allowedAgents: toggled(allowed, id) }),
      failure: t('Unable to change the allowed CLI agents.', '没能更改允许的代码助手。'),
    });

  return (
    <Fold
      title={
        <span className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
          {t(
            'Developer: Local CLI Agents (Codex / Claude / Gemini)',
            '开发者选项：本机代码助手（Codex / Claude / Gemini）',
          )}
          <Badge tone={enabled ? 'ok' : 'neutral'}>
            {enabled ? t('Enabled', '已开启') : t('Off', '默认关闭')}
          </Badge>
        </span>
      }
      className="text-sm"
    >
      <div className="flex flex-col gap-4">
        {/* biome-ignore lint/a11y/noLabelWithoutControl: the switch is the control */}
        <label className="flex items-start justify-between gap-6 text-kv-muted">
          {t(
            'Optional for developers. When enabled, Weni can invoke whitelisted local CLI agents strictly inside your authorized folders above, and ALWAYS asks for your chat approval card before every run.',
            '开发者可选功能。开启后，Weni 仅可在上方已授权文件夹内调用白名单本机 CLI 助手，且每次运行前都必须经你点击聊天审批卡人工确认。',
          )}
          <Switch
            checked={enabled}
            disabled={busy}
            onChange={() =>
              change({
                // Only `enabled` goes into this request; the list of allowed agents is not part of
                // it.
                work: () => updateAgents(node, { enabled: !enabled }),
                failure: t('Failed to update local CLI agents setting.', '更新本机代码助手开关失败。'),
              })
            }
          />
        </label>
        {enabled && !hasFolders && (
          <Notice tone="warning">
            {t(
              'Authorize at least one project folder above before Weni can run a local CLI agent.',
              '请先在上方至少授权一个项目文件夹，Weni 才能调用本机代码助手。',
            )}
          </Notice>
        )}
        {activeRun?.status === 'running' && (
          <div className="flex items-center gap-4 rounded-2xl bg-kv-info-bg px-4 py-3">
            <div className="min-w-0 flex-1">
              <p className="font-medium">
                {t(`Running ${activeRun.agentId}…`, `正在运行 ${activeRun.agentId}…`)}
              </p>
              <p className="text-[13px] break-words text-kv-muted">{activeRun.cwd}</p>
            </div>
            <Button
              variant="outline"
              size="sm"
              disabled={busy || !activeRun.runId}
              onClick={() =>
                change({
                  // The button is disabled without a `runId`, so the fallback is there for the
                  // type. `stopRun` takes an answer without `ok` as success, then reloads under
                  // the key that the computer's record and the agents share.
                  work: () => stopRun(node, activeRun.runId ?? ''),
                  failure: t('Unable to stop the run.', '没能停止运行。'),
                })
              }
            >
              {t('Stop', '停止')}
            </Button>
          </div>
        )}
        <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
          <h4 className="font-medium">
            {t('Detected CLI agents on this computer', '本机检测到的 CLI 助手')}
          </h4>
          <Button variant="ghost" size="sm" disabled={detection.busy} onClick={detect}>
            <RefreshCw
              aria-hidden="true"
              className={mergeClasses('size-4', detection.busy && 'animate-spin')}
            />
            {t('Re-detect', '重新检测')}
          </Button>
        </div>
        <ul className="divide-y divide-kv-hair">
          {drawEach(recordsIn<LocalAgent>(data.agents), (agent) => (
            <li key={agent.id}>
              <label className="flex items-center gap-3 py-3">
                <input
                  type="checkbox"
                  checked={agent.allowed ?? false}
                  disabled={busy || !agent.installed}
                  onChange={() => toggle(agent)}
                />
                <span className="min-w-0 flex-1">
                  <span className="block font-medium">{agent.label}</span>
                  <span className="block text-[13px] break-words text-kv-muted">
                    {agent.installed
                      ? agent.version || agent.path
                      : t('Not installed on PATH', '未在系统 PATH 中检测到')}
                  </span>
                </span>
                <Badge tone={agent.installed ? 'ok' : 'neutral'}>
                  {agent.installed ? t('Installed', '已安装') : t('Missing', '未安装')}
                </Badge>
              </label>
            </li>
          ))}
        </ul>
      </div>
    </Fold>
  );
}
