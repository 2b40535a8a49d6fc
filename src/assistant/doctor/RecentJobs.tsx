/*
 * Lists the given jobs in their order, each with its name, origin, state and time, and a download
 * button where hasBundle is set. It holds no state: a click passes the job to onSave, and the
 * owner of the list answers through saving, which marks the row.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import type { DoctorJob } from './doctorJobs';
import { doctorTime, jobName, jobStatus } from './doctorWords';

interface RecentJobsProps {
  jobs: readonly DoctorJob[];
  /** The job whose support bundle is being downloaded. */
  saving: DoctorJob | undefined;
  onSave: (job: DoctorJob) => void;
}

/** What the Doctor did lately, with the support bundles that are still there. */
export function RecentJobs({ jobs, saving, onSave }: RecentJobsProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  return (
    <div>
      <h4 className="font-semibold">{t('Recent Doctor Activity', '最近体检与修复记录')}</h4>
      <ul className="mt-1 divide-y divide-kv-hair">
        {drawEach(jobs, (job) => {
          // The ids are compared rather than the objects, because a status that is read again
          // during a download brings new job objects. While one bundle is on its way every
          // download button is disabled, but only this row's shows the progress.
          const isSaving = job.id === saving?.id;
          return (
            <li key={job.id} className="flex min-h-12 flex-wrap items-center gap-x-3 gap-y-1 py-2">
              <span className="font-medium">{t(...jobName(job))}</span>
              <Badge>{job.source === 'chat' ? '/doctor' : t('Settings', '设置页')}</Badge>
              <span>{t(...jobStatus(job))}</span>
              <span className="text-[13px] text-kv-muted">
                {doctorTime(job.completedAt || job.createdAt, language)}
              </span>
              {job.hasBundle && (
                <Button
                  variant="outline"
                  size="sm"
                  className="ml-auto"
                  disabled={!!saving}
                  loading={isSaving}
                  onClick={() => onSave(job)}
                >
                  {isSaving ? t('Downloading…', '下载中…') : t('Download', '下载')}
                </Button>
              )}
            </li>
          );
        })}
      </ul>
    </div>
  );
}
