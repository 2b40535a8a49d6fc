/*
 * Lists the cloud backups of one computer and lets operators make a new one or restore an old one.
 * Backup jobs and restore jobs share one list, and small functions turn each job into the words of
 * its columns. A single action covers both operations: called without a job it triggers a backup,
 * called with one it restores from it. Afterwards the list is reloaded under its query key.
 */
import { newest } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { readNow } from '../../../core/api/queries';
import { Button } from '../../../core/ui/controls/Button';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { consoleFailure } from '../../kit/consoleFailure';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { RowButton } from '../../kit/RowButton';
import { SmallLine } from '../../kit/SmallLine';
import { useAdminAction } from '../../kit/useAdminAction';
import { addressOf, backupsOf, type PacBackupJob, useBackups } from './detail';
import { Code } from './facts';
import { formatTime } from './formats';

const TRIGGER_LABEL = { scheduled: '定时', manual: '手动', restore: '管理员恢复' };
const STATUS_LABEL = { queued: '排队中', running: '进行中…', completed: '已完成', failed: '失败' };

/**
 * Any type other than `restore` reads as a backup.
 */
const kindOf = ({ jobType }: PacBackupJob) => (jobType === 'restore' ? '恢复' : '备份');
const triggerOf = ({ triggerMode }: PacBackupJob) => labelIn(TRIGGER_LABEL, triggerMode);
const statusOf = ({ status }: PacBackupJob) => labelIn(STATUS_LABEL, status);

/**
 * Gives `newest` a way to read the current list from the server and to put a job into the same
 * three words that the table shows for it.
 */
const newestJobs = (teamId: string) =>
  newest(
    async () => (await readNow(backupsOf(teamId))).items,
    (job) => [kindOf(job), triggerOf(job), statusOf(job)],
  );

/** What there is to say about a job beside its columns. */
function noteOn({ errorCode, sourceBackupId, summary }: PacBackupJob) {
  if (errorCode) return <span className="text-kv-err">{errorCode}</span>;
  if (sourceBackupId) return `源 ${sourceBackupId}`;
  const paused = summary?.pausedCronJobs;
  // Compared with undefined so that 0 paused tasks is still reported; a plain truth test would
  // turn it into a dash.
  return paused === undefined ? '—' : `已暂停 ${paused} 个定时任务`;
}

const columns: Column<PacBackupJob>[] = [
  {
    head: '创建时间',
    cell: ({ createdAt, backupId }) => (
      <>
        {formatTime(createdAt)}
        <SmallLine>
          <code>{backupId}</code>
        </SmallLine>
      </>
    ),
  },
  { head: '类型', cell: kindOf },
  { head: '触发方式', cell: triggerOf },
  {
    head: '状态',
    cell: (job) => (
      <span className={job.status === 'failed' ? 'text-kv-err' : undefined}>{statusOf(job)}</span>
    ),
  },
  { head: '文件数', figure: true, cell: ({ fileCount }) => fileCount || '—' },
  {
    head: '大小',
    figure: true,
    // For example, 1536 bytes become "1.5 KB". A size that is missing or 0 becomes a dash.
    cell: ({ sizeBytes }) => (sizeBytes ? `${(sizeBytes / 1024).toFixed(1)} KB` : '—'),
  },
  { head: 'SHA-256', cell: ({ sha256 }) => (sha256 ? <code>{sha256.slice(0, 12)}…</code> : '—') },
  { head: '备注 / 错误码', cell: noteOn },
];

/** The encrypted backups of a computer, which come back on any server. */
export function BackupSection({ teamId }: { teamId: string }) {
  const load = useBackups(teamId);
  const backups = load.data;
  // The optional argument selects the operation everywhere below: the address, the name, the
  // question and the failure text all have to branch on it in the same way.
  const act = useAdminAction<[backup?: PacBackupJob], unknown>(
    (backup) => {
      // Leads to `/backups/<id>/restore` for a given job and to `/backups/trigger` without one.
      const place = backup ? `${path`/${backup.backupId}`}/restore` : '/trigger';
      // A backup is named by the time it was completed, or by its creation while no completion
      // time is known. The question below uses the same rule, so both show the same time.
      const name = backup ? `恢复 ${formatTime(backup.completedAt || backup.createdAt)}` : '立即备份';
      return adminClient.post(
        `${addressOf(teamId)}/backups${place}`,
        {},
        { name, newest: newestJobs(teamId) },
      );
    },
    {
      // A restore overwrites the workspace files and restarts the gateway, so its question spells
      // out the space, the backup and the consequences.
      ask: (backup) =>
        backup
          ? `确认将空间 ${teamId} 恢复到备份 ${backup.backupId}（${formatTime(backup.completedAt || backup.createdAt)}）？\n将覆盖 AI 电脑当前的核心工作区文件（SOUL.md / USER.md / MEMORY.md / accounting / memory / skills），已恢复的定时任务会默认为「已暂停」安全状态，并自动重启 AI 网关。`
          : `立即为空间 ${teamId} 创建一次云端加密备份（上传至 COS）？不影响正在进行的对话。`,
      failure: (error, backup) => `${backup ? '触发恢复失败' : '触发备份失败'}：${consoleFailure(error)}`,
      reloads: [backupsOf(teamId).queryKey],
    },
  );

  // The error and the list are independent of each other: after a failed reload, the older rows
  // stay visible under the message. A new backup needs a loaded and configured storage, whereas
  // refreshing is possible without it.
  return (
    <FormSection title="云端加密备份与换机恢复（COS）">
      <p className="text-sm text-kv-body">
        {!backups && !load.isError && '正在加载备份配置…'}
        {backups &&
          (backups.configured ? (
            <>
              对象存储：<strong>已配置</strong> · 地域 <Code>{backups.region}</Code> · 桶{' '}
              <Code>{backups.bucket}</Code> · 加密 {backups.kmsEnabled ? 'SSE-KMS' : 'SSE-COS'} ·
              每日凌晨自动备份 + 随时手动恢复（需 VM 插件 ≥ 4.0.28）。
            </>
          ) : (
            '对象存储未配置（需在服务器 env 配置 KOVALO_BACKUP_S3_*）。'
          ))}
      </p>
      <div className="flex gap-2">
        <Button variant="outline" size="sm" disabled={act.busy} onClick={() => load.refetch()}>
          刷新
        </Button>
        <Button size="sm" disabled={act.busy || !backups?.configured} onClick={() => act.run()}>
          立即备份
        </Button>
      </div>
      {load.isError && (
        <p role="alert" className="text-sm text-kv-err">
          备份列表加载失败：{consoleFailure(load.error)}
        </p>
      )}
      {backups?.items.length === 0 && <p className="text-sm">暂无云端备份记录。</p>}
      {backups && backups.items.length > 0 && (
        <AdminTable
          rows={backups.items}
          rowKey={({ backupId }) => backupId}
          columns={[
            ...columns,
            {
              head: '操作',
              // Only a completed backup with a checksum can be restored. Restore jobs stand in the
              // same list and get a dash, as do queued, running and failed ones. While any action
              // runs, the buttons of all rows are disabled.
              cell: (backup) =>
                backup.jobType === 'backup' && backup.status === 'completed' && backup.sha256 ? (
                  <RowButton disabled={act.busy} onClick={() => act.run(backup)}>
                    恢复到此备份
                  </RowButton>
                ) : (
                  '—'
                ),
            },
          ]}
        />
      )}
    </FormSection>
  );
}
