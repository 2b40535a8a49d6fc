import { useState } from 'react';
import { reason } from '../../core/api/errors';
import { Button } from '../../core/ui/Button';
import { useAction } from '../../core/ui/useAction';
import { adminClient } from '../kit/adminClient';
import { ask, askFor, tell } from '../kit/browserDialogs';
import { SelectionBar } from '../kit/SelectionBar';
import { SmallSelect } from '../kit/SmallSelect';
import type { Selection } from '../kit/useSelection';

const durations = [
  ['1h', '封禁1小时'],
  ['5h', '封禁5小时'],
  ['1w', '封禁1周'],
  ['1m', '封禁1个月'],
  ['permanent', '永久封禁'],
];

interface UserBatchBarProps {
  selection: Selection;
  /** Follows every batch that succeeded. */
  done: () => void;
}

/** Bans, unbans or deletes all ticked accounts with one request, also those of other pages. */
export function UserBatchBar(props: UserBatchBarProps) {
  return (
    <SelectionBar selection={props.selection} unit="个用户">
      <BatchButtons {...props} />
    </SelectionBar>
  );
}

const failures = { ban: '批量封禁失败', unban: '批量解封失败', delete: '批量删除失败' };

function BatchButtons({ selection, done }: UserBatchBarProps) {
  const [duration, setDuration] = useState('');
  const { ids } = selection;
  const { run, busy } = useAction(
    (work: keyof typeof failures, details: object) =>
      adminClient.post<null>(`/users/batch-${work}`, { userIds: ids, ...details }),
    {
      failure: (error, work) => reason(error, failures[work]),
      report: tell,
      done: ({ message }) => {
        tell(message);
        selection.clear();
        done();
      },
    },
  );

  function startBan() {
    if (!duration) return tell('请选择封禁时长');
    const why = askFor('请输入封禁原因：');
    if (!why) return tell('请输入封禁原因');
    if (ask(`确定要封禁选中的 ${ids.length} 个用户吗？`)) void run('ban', { reason: why, duration });
  }

  function startUnban() {
    if (ask(`确定要解封选中的 ${ids.length} 个用户吗？`)) void run('unban', {});
  }

  function startDelete() {
    if (ask(`确定要删除选中的 ${ids.length} 个用户吗？此操作不可恢复！`)) void run('delete', {});
  }

  return (
    <>
      <SmallSelect
        aria-label="封禁时长"
        value={duration}
        onChange={(event) => setDuration(event.target.value)}
      >
        <option value="" disabled>
          选择封禁时长
        </option>
        {durations.map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </SmallSelect>
      <Button variant="danger-outline" size="sm" disabled={busy} onClick={startBan}>
        批量封禁
      </Button>
      <Button variant="outline" size="sm" disabled={busy} onClick={startUnban} className="text-kv-ok">
        批量解封
      </Button>
      <Button variant="danger" size="sm" disabled={busy} onClick={startDelete}>
        批量删除
      </Button>
    </>
  );
}
