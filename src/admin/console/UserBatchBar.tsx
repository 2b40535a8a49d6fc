/*
 * Offers three actions on the ticked accounts, and describes to `SelectionBar` what each needs,
 * asks, sends and says on failure. A ban needs a length and a reason besides; the length comes
 * from the select in the bar and is kept in a ref until the request goes out.
 */
import { useRef } from 'react';
import { isFromPlatform, reason } from '../../core/api/errors';
import { logBreakdown } from '../../core/api/logFailure';
import { adminClient } from '../kit/adminClient';
import { type BatchAction, SelectionBar } from '../kit/SelectionBar';
import { SmallSelect } from '../kit/SmallSelect';
import type { Id, Selection } from '../kit/useSelection';

/**
 * The keys go to the server as they are, as the `duration` of a ban; the texts are the select's
 * options.
 */
const durations = {
  '1h': '封禁1小时',
  '5h': '封禁5小时',
  '1w': '封禁1周',
  '1m': '封禁1个月',
  permanent: '永久封禁',
};

/**
 * One request carries all ids, for example `/users/batch-ban` with `userIds`, `reason` and
 * `duration`. Unban and delete send the ids alone.
 */
const send = (work: 'ban' | 'unban' | 'delete', userIds: Id[], details = {}) =>
  adminClient
    .act(`/users/batch-${work}`, { userIds, ...details })
    .catch(logBreakdown(`Batch ${work} error:`, isFromPlatform));

/** Bans, unbans or deletes all ticked accounts with one request. */
export function UserBatchBar({ selection, done }: { selection: Selection; done: () => void }) {
  const durationSelect = useRef<HTMLSelectElement>(null);
  /** As it was chosen when the button was pressed: the field goes while another list loads. */
  const duration = useRef<string>(undefined);

  const actions: BatchAction[] = [
    {
      label: '批量封禁',
      variant: 'danger-outline',
      // Returns the text of what is missing, or `false` to go on: an empty choice gives the text,
      // `1w` gives `false`. It must run before `send`, which reads the length noted here.
      lack() {
        duration.current = durationSelect.current?.value;
        return !duration.current && '请选择封禁时长';
      },
      prompt: {
        question: '请输入封禁原因：',
        place: selection.ids.map((id) => `ban of user ${id}`),
        missing: '请输入封禁原因',
      },
      question: (ids) => `确定要封禁选中的 ${ids.length} 个用户吗？`,
      // Inside this function `reason` is the text typed for the ban and hides the import of that
      // name, which `failure` uses on the next line.
      send: (ids, reason) => send('ban', ids, { reason, duration: duration.current }),
      failure: (error) => reason(error, '批量封禁失败'),
    },
    {
      label: '批量解封',
      variant: 'ok-outline',
      question: (ids) => `确定要解封选中的 ${ids.length} 个用户吗？`,
      send: (ids) => send('unban', ids),
      failure: (error) => reason(error, '批量解封失败'),
    },
    {
      label: '批量删除',
      variant: 'danger',
      question: (ids) => `确定要删除选中的 ${ids.length} 个用户吗？此操作不可恢复！`,
      send: (ids) => send('delete', ids),
      failure: (error) => reason(error, '批量删除失败'),
    },
  ];

  return (
    <SelectionBar selection={selection} unit="个用户" actions={actions} done={done}>
      <SmallSelect ref={durationSelect} aria-label="封禁时长" defaultValue="" options={durations}>
        <option value="" disabled>
          选择封禁时长
        </option>
      </SmallSelect>
    </SelectionBar>
  );
}
