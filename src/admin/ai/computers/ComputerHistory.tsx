/*
 * Draws the past of one computer: a table of the server instances it has had and, below it, a
 * scrolling list of its events. The instances pass through the column definitions into AdminTable,
 * while the events are drawn one by one, with their detail printed as raw JSON. Both lists arrive
 * as props and nothing here fetches, sorts or cuts them, so the 100 in the second heading is plain
 * text and not a limit applied here.
 */
import { drawEach } from '../../../core/ui/controls/Boundary';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { SmallLine } from '../../kit/SmallLine';
import { Code } from './facts';
import { formatTime, versionsText } from './formats';
import type { ComputerDetail, PacInstance } from './records';

const columns: Column<PacInstance>[] = [
  { head: '代次', cell: ({ generation }) => generation },
  { head: '方式', cell: ({ provider }) => provider },
  { head: '实例 ID', cell: ({ cloudInstanceId }) => <Code>{cloudInstanceId}</Code> },
  { head: '状态', cell: ({ state }) => state },
  {
    head: '启动码有效期 / 使用时间',
    // Two times share this cell: the expiry of the startup code above, and the moment it was used
    // below. Neither is checked here, so a missing time shows as whatever formatTime gives for it.
    cell: ({ bootstrapExpiresAt, bootstrapConsumedAt }) => (
      <>
        {formatTime(bootstrapExpiresAt)}
        <SmallLine>{formatTime(bootstrapConsumedAt)}</SmallLine>
      </>
    ),
  },
  { head: '版本', cell: ({ versions }) => versionsText(versions) },
  { head: '可用开始', cell: ({ readyAt }) => formatTime(readyAt) },
  { head: '最后心跳', cell: ({ lastHeartbeatAt }) => formatTime(lastHeartbeatAt) },
];

/** The servers that a computer had, and what happened to it. */
export const ComputerHistory = ({ instances, events }: Pick<ComputerDetail, 'instances' | 'events'>) => (
  <>
    <FormSection title="实例">
      {instances.length === 0 ? (
        <p className="text-sm">还没有实例。</p>
      ) : (
        <AdminTable rows={instances} columns={columns} />
      )}
    </FormSection>
    <FormSection title="事件记录（最近 100 条）">
      <ul className="flex max-h-96 flex-col gap-1.5 overflow-y-auto text-[13px]">
        {drawEach(events, ({ id, createdAt, type, detail }) => (
          <li key={id} className="break-words">
            <span className="text-kv-muted">{formatTime(createdAt)}</span> <strong>{type}</strong>{' '}
            {detail !== undefined && detail !== null && (
              <code className="text-xs">{JSON.stringify(detail)}</code>
            )}
          </li>
        ))}
      </ul>
    </FormSection>
  </>
);
