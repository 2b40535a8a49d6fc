/*
 * Joins the status that is read periodically with three actions: reading it again, starting a job
 * and saving a bundle. A start puts the job's id into started, which asks for frequent reads, and
 * follow compares each status with it until that job is over. For a bundle the end leads straight
 * on to the download. All three actions report into one shared problem, so there is one message at
 * a time to show.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { ApiError, codeOf, reason } from '../../core/api/errors';
import type { Text } from '../../core/session/texts';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { saveFile } from '../../core/ui/controls/saveAs';
import { useAction } from '../../core/ui/controls/useAction';
import { useProblem } from '../../core/ui/controls/useProblem';
import {
  type DoctorAction,
  type DoctorJob,
  doctorKey,
  isOver,
  JOB_PERIOD_MS,
  loadBundle,
  startDoctorJob,
  useDoctorStatus,
} from './doctorJobs';

function startFailure(error: unknown, t: Text) {
  // A retryAfterSec of 45 gives 45; a missing, zero or unreadable one, or an error of another
  // kind, gives 30.
  const seconds = (error instanceof ApiError && Number(error.body.retryAfterSec)) || 30;
  switch (codeOf(error)) {
    case 'DOCTOR_COOLDOWN':
      return t(
        `Please wait ${seconds}s before running this action again.`,
        `操作过于频繁，请在 ${seconds} 秒后再试。`,
      );
    case 'DOCTOR_ALREADY_RUNNING':
      return t(
        'A Doctor task is already running. Please wait a moment.',
        '当前已有体检/修复任务正在运行，请稍候。',
      );
    default:
      return reason(error, t('Failed to start Doctor task.', '启动电脑体检失败。'));
  }
}

/** The Doctor of the open space's AI computer: what is known, what its owner can do, and what is to be told of it. */
export function useDoctor() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  /** The job that was started here last, until the status tells of its end. */
  const [started, setStarted] = useState<{ id: string; action: DoctorAction; wasRunning: boolean }>();
  const [isSaved, setSaved] = useState(false);
  const problem = useProblem();
  // The status may not tell of that job yet.
  const often = started && { every: JOB_PERIOD_MS };
  const { data: status, dataUpdatedAt, refetch } = useDoctorStatus(teamId, often);
  const { report } = problem;
  const clear = () => {
    problem.clear();
    setSaved(false);
  };

  function readAgain() {
    problem.clear();
    // With throwOnError a failed read rejects, so refresh can turn it into its failure text.
    return refetch({ throwOnError: true });
  }
  const refresh = useAction(readAgain, {
    failure: (error) => reason(error, t('Failed to load Doctor status.', '加载电脑体检状态失败。')),
    report,
  });
  const open = useEffectEvent(refresh.run);
  // Reads the status once when the panel appears. The effect event reaches the current refresh.run
  // without making it a dependency, which could repeat the read.
  useEffect(() => void open(), []);

  async function startJob(action: DoctorAction) {
    clear();
    const job = await startDoctorJob(teamId, action);
    // An answer without a readable job leaves started undefined, so there is nothing to follow.
    setStarted(job && { id: job.id, action, wasRunning: false });
  }
  const start = useAction(startJob, {
    ask: (action) =>
      action === 'restart_gateway'
        ? t(
            'Restart Kovalo AI Service now? This takes ~5–15 seconds and stops any in-progress reply, while all memories, workspace files, and website logins remain safe.',
            '确定立即重启 Kovalo AI 服务吗？约需 5–15 秒，正在进行中的回复会被中断，但你的记忆、工作区文件和已登录网站均完整保留。',
          )
        : undefined,
    failure: (error) => startFailure(error, t),
    report,
    reloads: [doctorKey(teamId)],
  });

  useLeaveGuard(start.busy);

  async function saveBundle({ id }: DoctorJob) {
    clear();
    // loadBundle throws when the answer is no bundle, so in that case no file is saved.
    saveFile(await loadBundle(teamId, id), `kovalo-doctor-space-${teamId}-job-${id}.json`);
  }
  const save = useAction(saveBundle, {
    failure: (error) =>
      codeOf(error) === 'DOCTOR_BUNDLE_EXPIRED'
        ? t(
            'This diagnostic bundle has expired. Please export a fresh one.',
            '该诊断包已过期，请重新生成导出。',
          )
        : t('Failed to download diagnostic bundle.', '下载诊断包失败。'),
    report,
    done: () => setSaved(true),
  });

  const follow = useEffectEvent(() => {
    // While another bundle is being saved, the end of the started job is left for later. A change
    // of save.busy runs this again, and the download can follow then.
    if (!started || !status || save.busy) return;
    const { id, action, wasRunning } = started;
    const job = status.recentJobs.find((one) => one.id === id);
    if (status.activeJob?.id === id) {
      // Setting it just once matters: each new object in started triggers the effect again, so
      // without the test this would go round endlessly.
      if (!wasRunning) setStarted({ ...started, wasRunning: true });
    } else if (wasRunning || (job && isOver(job))) {
      // A job counts as over once it was seen active and no longer is, or when it is listed as
      // ended. One that is neither active nor listed yet keeps being awaited. Clearing started
      // also prevents a later status from starting the same download again.
      setStarted(undefined);
      // A bundle that was ready at once has its button.
      const isReady = wasRunning && job?.status === 'completed' && job.hasBundle;
      // For an export, a status with the job active sets wasRunning; a later one that lists it as
      // completed with hasBundle starts the download. If it failed or is missing from the list,
      // nothing is downloaded.
      if (action === 'bundle' && isReady) void save.run(job);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them may tell more of the job that was started
  useEffect(() => follow(), [status, started, save.busy]);

  return {
    status,
    started,
    isSaved,
    /** What went wrong, until the status has been read again. */
    problem: problem.unlessReadSince(dataUpdatedAt),
    refresh,
    start,
    save,
  };
}
