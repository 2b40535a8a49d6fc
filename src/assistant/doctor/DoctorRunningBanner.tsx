/*
 * Chooses one job to tell of and turns it into a strip with a look, a line of text and buttons.
 * The status comes from the record that the settings panel reads too. Which ended job is still
 * news is decided by useResult, which holds the ids of those already known in state and compares
 * each status with them.
 */
import { CircleCheck, Stethoscope, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { useSettingsLink } from '../../chat/channel/places';
import { Strip } from '../../chat/view/composer/Strip';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Text } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { type DoctorJob, type DoctorStatus, isOver, useDoctorStatus } from './doctorJobs';
import { jobInChat } from './doctorWords';

const looks = {
  running: { Icon: Stethoscope, colours: '' },
  well: { Icon: CircleCheck, colours: 'border-transparent bg-kv-ok-bg text-kv-ok' },
  troubled: { Icon: TriangleAlert, colours: 'border-transparent bg-kv-warn-bg text-kv-warn' },
};

function lookOf(job: DoctorJob) {
  if (!isOver(job)) return looks.running;
  // Only an overall "fail" spoils a completed job: one with "warn", or with no summary at all,
  // still looks well. A completed check that found a failure gets the warning colours, although
  // its line says that it completed.
  const isWell = job.status === 'completed' && job.summary?.overallStatus !== 'fail';
  return isWell ? looks.well : looks.troubled;
}

function lineOf(job: DoctorJob, t: Text) {
  const name = t(...jobInChat(job));
  if (!isOver(job)) {
    return t(
      `Doctor is running ${name} on your AI Computer (usually 10–25s)…`,
      `正在为你的 AI 电脑执行「${name}」（通常 10–25 秒）…`,
    );
  }
  if (job.status === 'completed') return t(`Doctor ${name} completed.`, `AI 电脑「${name}」已完成。`);
  const code = job.errorCode || 'TIMEOUT';
  return t(`Doctor did not finish (${code}).`, `AI 电脑体检未完成（${code}）。`);
}

/** What the Doctor does on the AI computer, and then how it ended. */
export function DoctorRunningBanner() {
  const t = useChatText();
  const { teamId, isComputerOwner } = useOpenChat().channel;
  const { data: status } = useDoctorStatus(teamId, isComputerOwner);
  const { result, dismiss } = useResult(status);
  const openDoctor = useSettingsLink('doctor');
  // A running job hides an earlier result, so the strip never tells of two jobs at once.
  const job = status?.activeJob ?? result;
  if (!isComputerOwner || !job) return null;

  const { Icon, colours } = lookOf(job);
  return (
    <Strip
      icon={<Icon className="size-5" />}
      className={colours}
      actions={
        openDoctor && (
          <Button variant="outline" size="sm" onClick={() => openDoctor()}>
            {isOver(job)
              ? t('View Report / Export Bundle', '查看详情 / 导出诊断包')
              : t('Open Doctor', '查看体检详情')}
          </Button>
        )
      }
      {...(isOver(job) && { onDismiss: dismiss })}
    >
      <p role="status">{lineOf(job, t)}</p>
    </Strip>
  );
}

/** The job that ended while the space was open, until it is dismissed or another one begins. */
function useResult(status: DoctorStatus | undefined) {
  const ended = status?.recentJobs.filter(isOver) ?? [];
  // Undefined means that no status has been seen yet, which differs from an empty set, where every
  // ended job would be news.
  const [known, setKnown] = useState<ReadonlySet<string>>();
  const result = known && ended.find(({ id }) => !known.has(id));
  const dismiss = () => setKnown(new Set(ended.map(({ id }) => id)));
  // Setting state while rendering makes React render again at once, and it settles because no
  // result is left after it. If a and b had ended when the first status came, both are known and
  // stay silent; c ends later and is shown; once d is active, c becomes known too and does not
  // come back when d is over.
  if (status && (!known || (status.activeJob && result))) dismiss();
  return { result, dismiss };
}
