/*
 * Simulates backup and restore jobs, whose progress is worked out from the clock whenever somebody
 * reads them. No timer runs: a job stores when it started, and record derives status, size and
 * checksum from that and the job's id. Each computer has its own list in memory, newest first, and
 * a new job goes to the front once no other is still running.
 */
import { createHash } from 'node:crypto';
import { done, refuse } from '../../answers.ts';
import type { Feature } from '../../context.ts';
import { day, second } from './records.ts';

interface Job {
  backupId: string;
  jobType: 'backup' | 'restore';
  triggerMode: 'scheduled' | 'manual' | 'restore';
  startedAt: number;
  sourceBackupId?: string;
  fails?: boolean;
}

const LENGTH = 12 * second;

/** The backups of the AI computers. Each takes some seconds; the first that an operator begins fails. */
export const fleetBackups: Feature = (api, { operator, logAndTell, fleet, now }) => {
  const known = new Map<string, Job[]>();
  const opened = now();

  const jobsOf = (teamId: string) => {
    // Made up for one, two and three days before this feature was set up. The list is stored at
    // the first call, so later calls get the same array and begin can add to it in place.
    const nightly = [1, 2, 3].map((ago): Job => {
      const startedAt = opened - ago * day;
      return { backupId: `bk-${teamId}-${ago}`, jobType: 'backup', triggerMode: 'scheduled', startedAt };
    });
    const one = fleet.list.find((one) => String(one.teamId) === teamId);
    const jobs = known.get(teamId) ?? (one && fleet.firstReadyOf(one) ? nightly : []);
    known.set(teamId, jobs);
    return jobs;
  };

  function record({ startedAt, fails, ...job }: Job) {
    const passed = now() - startedAt;
    // A job is queued for 3 seconds, running until 12 have passed, then completed or failed.
    const isOver = passed > LENGTH;
    const isKept = isOver && !fails && job.jobType === 'backup';
    // Four hex digits of the id's hash give 0 to 65535, so a job shows the same size at each
    // reading: 00ff is 255, which makes 35 files and 42295 bytes.
    const serial = Number.parseInt(createHash('sha256').update(job.backupId).digest('hex').slice(0, 4), 16);
    return {
      ...job,
      status: isOver ? (fails ? 'failed' : 'completed') : passed > 3 * second ? 'running' : 'queued',
      fileCount: isKept ? 20 + (serial % 60) : 0,
      sizeBytes: isKept ? 40_000 + serial * 9 : 0,
      sha256: isKept ? createHash('sha256').update(`${job.backupId} content`).digest('hex') : null,
      errorCode: isOver && fails ? 'UPLOAD_TIMEOUT' : null,
      createdAt: new Date(startedAt).toISOString(),
      completedAt: isOver ? new Date(startedAt + LENGTH).toISOString() : null,
    };
  }

  api.get('/admin/personal-ai/:team/backups', (c) => {
    operator(c, 'admin.pac.read');
    const place = { configured: true, region: 'ap-hongkong', bucket: 'kovalo-pac-backup', kmsEnabled: true };
    return done(c, { ...place, items: jobsOf(c.req.param('team')).map(record) });
  });

  const begin = (teamId: string, job: Omit<Job, 'backupId' | 'startedAt'>) => {
    const jobs = jobsOf(teamId);
    // Restores block as well, as they share the list. This relies on refuse not returning.
    const isBusy = jobs.some(({ startedAt }) => now() - startedAt < LENGTH);
    if (isBusy) refuse(409, '', 'BACKUP_ALREADY_RUNNING');
    jobs.unshift({ ...job, backupId: `bk-${teamId}-${now().toString(36)}`, startedAt: now() });
  };

  api.post('/admin/personal-ai/:team/backups/trigger', (c) => {
    const me = operator(c, 'admin.pac.read');
    const teamId = c.req.param('team');
    // Has to be asked before begin, which adds a manual job itself. Nightly and restore jobs don't
    // count.
    const fails = !jobsOf(teamId).some(({ triggerMode }) => triggerMode === 'manual');
    begin(teamId, { jobType: 'backup', triggerMode: 'manual', fails });
    logAndTell(me, 'computer.backup', ['computer', Number(teamId)]);
    return done(c);
  });

  api.post('/admin/personal-ai/:team/backups/:backup/restore', (c) => {
    const me = operator(c, 'admin.pac.read');
    const { team, backup } = c.req.param();
    if (!jobsOf(team).some(({ backupId }) => backupId === backup)) refuse(404, '', 'BACKUP_NOT_FOUND');
    begin(team, { jobType: 'restore', triggerMode: 'restore', sourceBackupId: backup });
    logAndTell(me, 'computer.restore', ['computer', Number(team)], { backupId: backup });
    return done(c);
  });
};
