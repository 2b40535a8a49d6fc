/*
 * Draws one line about a worker, with picture, name, credit and level; callers can add details of
 * their own as `children`.
 */
import type { ReactNode } from 'react';
import { Avatar } from '../../../core/ui/controls/Avatar';
import { Badge } from '../../../core/ui/controls/Card';
import type { TaskWorkerInfo } from '../records';

/**
 * Any level that isn't listed, a missing one included, reads 'Poor' in the badge.
 */
const creditLevels: Record<string, string> = { excellent: 'Excellent', good: 'Good', fair: 'Fair' };

/** Who did a task, with their standing. */
export function WorkerLine({ worker, children }: { worker: TaskWorkerInfo; children?: ReactNode }) {
  return (
    <div className="flex items-center gap-3">
      <Avatar name={worker.username || 'W'} picture={worker.avatar} size={44} />
      <div className="min-w-0">
        <p className="font-semibold wrap-anywhere">{worker.username}</p>
        <div className="mt-0.5 flex flex-wrap items-center gap-x-3 gap-y-1 text-[13px] text-kv-muted">
          <Badge>Credit {creditLevels[worker.creditLevel ?? ''] ?? 'Poor'}</Badge>
          <span>Lv.{worker.levelId || 1}</span>
          {children}
        </div>
      </div>
    </div>
  );
}
