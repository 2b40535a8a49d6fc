/*
 * Defines the wide table of all computers handed to it, one row for each, with its space, owner,
 * plan, usage, state and server. Each column turns one record into a cell by itself, and the
 * shared formatters and label tables do the wording. Many fields may be missing, so the cells
 * choose between a dash, a zero and leaving a part out, and these three do not mean the same. No
 * state is kept here.
 */
import { Badge, type BadgeTone } from '../../../core/ui/controls/Card';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { labelIn } from '../../kit/labelIn';
import { SmallLine } from '../../kit/SmallLine';
import { ActivityBadge, Code, MemoryTokens, SpaceLink } from './facts';
import {
  formatCny,
  formatTime,
  formatTokens,
  installedSummary,
  PLAN_LABEL,
  providerCallsText,
  RESIZE_LABEL,
  STATE_LABEL,
  SUSPEND_LABEL,
  versionsText,
} from './formats';
import type { AdminPersonalAiComputer as Computer } from './records';

/**
 * Covers three states only. For any other one the lookup gives undefined, and the badge is drawn
 * without a tone of its own.
 */
const stateTones: Record<string, BadgeTone> = { active: 'ok', suspended: 'warn', failed: 'error' };

const columns: Column<Computer>[] = [
  {
    head: '空间',
    cell: (computer) => (
      <>
        <SpaceLink of={computer} />
        <SmallLine>ID {computer.teamId}</SmallLine>
      </>
    ),
  },
  {
    head: '用户',
    // The fallbacks use ||, so an empty string counts as missing too: an empty name becomes a
    // dash, and an empty email gives way to the owner's ID.
    cell: ({ ownerName, ownerEmail, ownerId }) => (
      <>
        {ownerName || '—'}
        <SmallLine>{ownerEmail || ownerId}</SmallLine>
      </>
    ),
  },
  {
    head: '套餐',
    // The resize line shows only while there is work left. Without a resize, or once it is 'done',
    // the cell falls back to the plan and the change that is pending, if there is one.
    cell: ({ plan, pendingPlan, resizeState }) => (
      <>
        {labelIn(PLAN_LABEL, plan)}
        {pendingPlan && <SmallLine>到期后改为 {labelIn(PLAN_LABEL, pendingPlan)}</SmallLine>}
        {resizeState && resizeState !== 'done' && (
          <strong className="block text-xs text-kv-warn">{labelIn(RESIZE_LABEL, resizeState)}</strong>
        )}
      </>
    ),
  },
  { head: '活跃度', cell: ({ usage }) => <ActivityBadge usage={usage} /> },
  {
    head: '今日用量 · 估算费用',
    figure: true,
    whole: true,
    // A dash means that there is no usage record at all. A record without calls shows 0 次 instead,
    // and the colon appears only together with a text of calls by provider.
    cell: ({ usage }) => {
      if (!usage) return '—';
      const { today } = usage;
      const calls = providerCallsText(today);
      return (
        <>
          {formatTokens(today.counted)} · {formatCny(today.costCny)}
          <SmallLine>
            {today.calls ?? 0} 次{calls && `：${calls}`}
          </SmallLine>
        </>
      );
    },
  },
  {
    head: '本月用量 / 月额度 · 估算费用',
    figure: true,
    whole: true,
    // A quota that is missing or 0 becomes a dash, but the percentage is replaced only when it is
    // undefined. A percent of 0 therefore shows as 0%, which is a real figure early in a month.
    cell: ({ usage }) => {
      if (!usage) return '—';
      const { month } = usage;
      const calls = providerCallsText(month);
      return (
        <>
          {formatTokens(month.counted)} / {month.quota ? formatTokens(month.quota) : '—'} ·{' '}
          {formatCny(month.costCny)}
          <SmallLine>
            {month.percent === undefined ? '—' : `${month.percent}%`}
            {calls && ` · ${calls}`}
          </SmallLine>
        </>
      );
    },
  },
  {
    head: '近 7 天日均',
    figure: true,
    // The share of the daily quota is left out when undefined but kept when it is 0, while missing
    // active days count as 0.
    cell: ({ usage }) => {
      if (!usage) return '—';
      const { averageDaily, dailySharePercent, activeDays = 0 } = usage.last7;
      return (
        <>
          {formatTokens(averageDaily)}
          <SmallLine>
            {dailySharePercent !== undefined && `日额度 ${dailySharePercent}%`} · {activeDays} 天有用
          </SmallLine>
        </>
      );
    },
  },
  {
    head: '记忆 Token（本月）',
    figure: true,
    cell: ({ memoryTokens }) => <MemoryTokens budget={memoryTokens} />,
  },
  { head: '已装', cell: ({ usage }) => installedSummary(usage) },
  { head: '开通方式', cell: ({ provisioning }) => (provisioning === 'manual' ? '人工' : '自动') },
  {
    head: '状态',
    // The default turns a missing state into an empty string, because stateTones needs a string as
    // its index. The deletion time stands inside the suspend reason, so a deleteAfter without a
    // reason is not drawn.
    cell: ({ state = '', failureCode, suspendReason, deleteAfter }) => (
      <>
        <Badge tone={stateTones[state]}>{labelIn(STATE_LABEL, state)}</Badge>
        {failureCode && <span className="block text-xs text-kv-err">{failureCode}</span>}
        {suspendReason && (
          <span className="block text-xs text-kv-warn">
            {labelIn(SUSPEND_LABEL, suspendReason)}
            {deleteAfter && `，${formatTime(deleteAfter)} 删除`}
          </span>
        )}
      </>
    ),
  },
  {
    head: '实例',
    cell: ({ cloudInstanceId, generation }) => (
      <>
        <Code>{cloudInstanceId}</Code>
        <SmallLine>代次 {generation ?? '—'}</SmallLine>
      </>
    ),
  },
  {
    head: '在线 / 最后心跳',
    // Online or offline is told only for an active computer, since a paused or failed one is not
    // expected to report. The last heartbeat stays visible in every state.
    cell: ({ state, online, lastHeartbeatAt }) => (
      <>
        {state === 'active' ? (
          <strong className={online ? 'text-kv-ok' : 'text-kv-warn'}>{online ? '在线' : '离线'}</strong>
        ) : (
          '—'
        )}
        <SmallLine>{formatTime(lastHeartbeatAt)}</SmallLine>
      </>
    ),
  },
  { head: '版本（镜像 / OpenClaw / 插件）', cell: ({ versions }) => versionsText(versions) },
  { head: '可用开始', cell: ({ readyAt }) => formatTime(readyAt) },
  { head: '到期', cell: ({ endsAt }) => formatTime(endsAt) },
  { head: '自动续费', cell: ({ autoRenew }) => (autoRenew ? '开' : '关') },
];

/**
 * The teamId identifies a row, so the list must hold each space no more than once.
 */
export const FleetTable = ({ computers }: { computers: Computer[] }) => (
  <AdminTable columns={columns} rows={computers} rowKey={({ teamId }) => teamId} />
);
