/*
 * Draws everything from the one object that useDoctor returns and keeps no state of its own. A
 * button press goes to start.run and a download from the list of jobs to save.run; what comes of
 * them returns as a new status, started, isSaved or problem. The buttons come from doctorActions,
 * so they stand there before the first status has arrived, while the report and the job list wait
 * for it.
 */
import { RefreshCw } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import type { DoctorAction } from './doctorJobs';
import { doctorActions, jobName } from './doctorWords';
import { LatestReport } from './LatestReport';
import { RecentJobs } from './RecentJobs';
import { useDoctor } from './useDoctor';

/** Lets the owner of an AI computer have it checked, repaired and restarted, and shows what was found. */
export function DoctorPanel() {
  const t = useChatText();
  const { status, started, isSaved, problem, refresh, start, save } = useDoctor();
  // A job that was asked for in the chat counts here as well, so it also disables the action
  // buttons below.
  const job = status?.activeJob;
  // This job may lack a summary, since readReport gives undefined for anything that is no record.
  // The panel then falls back to the text that there is no report yet.
  const report = status?.latestCompleted;
  // The job that the status names goes before the one started here, whose text only bridges the
  // time until a status shows it. With neither of them the value is undefined, and that is what
  // lets the notice of a downloaded bundle appear.
  const progress = job
    ? t(
        `Running ${jobName(job)[0]}… Waiting for your AI Computer (usually 10–25s).`,
        `正在执行「${jobName(job)[1]}」… 等待 AI 电脑回传结果（通常 10–25 秒）。`,
      )
    : started && t(...doctorActions[started.action].started);
  // The text about a missing report needs a status, so it cannot claim that there is none while
  // nothing has been read. Until then a LoadingLine stands at the end, unless there is a problem
  // to tell instead.
  return (
    <section className="flex flex-col gap-5 text-sm">
      <Notice tone="info">
        <p className="font-semibold text-kv-ink">
          {t('Safe diagnostics & self-healing — zero user data loss', '安全体检与自愈 —— 绝不删除用户数据')}
        </p>
        <p className="mt-1">
          {t(
            'Doctor runs independently of the AI chat queue, so it can recover your AI Computer even when the gateway is stalled. Memories, chat history, workspace files, accounting ledgers, credentials, and website browser logins are never deleted. You can also type /doctor directly in chat.',
            '电脑体检通过独立控制通道运行，即使 AI 网关已卡死也能将其救活。你的记忆、聊天记录、工作区文件、账本、授权凭证和已登录网站的 Cookie 均受保护绝不删除。你也可以直接在聊天框发送 /doctor 触发。',
          )}
        </p>
      </Notice>
      <div className="flex flex-wrap gap-2">
        {(Object.keys(doctorActions) as DoctorAction[]).map((action) => {
          const { button, cooling = button, variant } = doctorActions[action];
          // An action without an entry counts as 0 and is free. With 12 seconds left for a repair,
          // its button is disabled and reads "Safe Repair (12s)"; nothing in this component counts
          // down, so the number changes with the status.
          const seconds = status?.cooldowns[action] ?? 0;
          return (
            <Button
              key={action}
              variant={variant}
              size="sm"
              disabled={!!job || !!started || start.busy || seconds > 0}
              loading={start.pending?.[0] === action}
              onClick={() => start.run(action)}
            >
              {seconds > 0 ? `${t(...cooling)} (${seconds}s)` : t(...button)}
            </Button>
          );
        })}
        <Button variant="ghost" size="sm" disabled={refresh.busy} onClick={() => refresh.run()}>
          <RefreshCw aria-hidden="true" className={mergeClasses('size-4', refresh.busy && 'animate-spin')} />
          {t('Refresh', '刷新')}
        </Button>
      </div>
      <p className="text-[13px] text-kv-muted">
        {t(
          'Support bundles are automatically redacted (no chat messages, memories, workspace file contents, passwords, or cookies) and expire after 24 hours.',
          '导出给客服的诊断包已自动强脱敏（不含聊天内容、记忆、工作区文件内容、密码或 Cookie），并在 24 小时后自动清除。',
        )}
      </p>
      {progress ? (
        <LoadingLine>{progress}</LoadingLine>
      ) : (
        isSaved && (
          <Notice tone="success">
            {t('Redacted support bundle downloaded.', '已下载脱敏诊断包，可直接发给客服。')}
          </Notice>
        )
      )}
      <InSight>{problem && <Notice>{problem}</Notice>}</InSight>
      {report?.summary ? (
        <LatestReport report={report.summary} completedAt={report.completedAt} />
      ) : (
        status && (
          <p className="text-kv-muted">
            {t(
              'No Doctor report yet. Click "Run Check" or "Safe Repair" to inspect your AI Computer.',
              '暂无体检记录。点击上方「运行体检」或「一键修复」即可检查你的 AI 电脑状态。',
            )}
          </p>
        )
      )}
      {!status && !problem && <LoadingLine />}
      {!!status?.recentJobs.length && (
        <RecentJobs jobs={status.recentJobs} saving={save.pending?.[0]} onSave={save.run} />
      )}
    </section>
  );
}
