/*
 * Turns a `ModerationEvent` into the cells of the events table: who wrote the message, how grave
 * it is, what was found, and when and how it was dealt with. Codes such as the severity and the
 * repeat flag get their words and colours from the tables in `records.ts`. Many fields of an event
 * are optional, so the cells put a dash, a zero or the user's number in place of what is absent.
 * `suspensionOf` is shared with the dialog that suspends a user, so that both word a suspension
 * alike.
 */
import { Badge } from '../../../core/ui/controls/Card';
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Column } from '../../kit/AdminTable';
import { labelIn } from '../../kit/labelIn';
import { PageLink } from '../../kit/PageLink';
import { SmallLine } from '../../kit/SmallLine';
import { type ModerationEvent, repeatFlags, reviewStatuses, severityOf } from './records';

const time = (value: string | null | undefined) => formatDateTime(value, 'zh');

/** What the table says of an event; the page adds what can be done about it. */
export const eventColumns: Column<ModerationEvent>[] = [
  { head: '用户 / 累计违规', cell: (event) => <Writer event={event} /> },
  {
    head: '违规分类与风险',
    // The label is split off so that the rest of the look, `tone` and `className`, can be spread
    // onto the badge. An event with neither stage nor score reads `检测：- (0 分)`.
    cell: ({ severity, categoryLabelZh, detectionStage, riskScore }) => {
      const { label, ...look } = severityOf(severity);
      return (
        <>
          <Badge {...look}>{label}</Badge>
          <div className="mt-1 w-32 whitespace-normal">
            <p>{categoryLabelZh}</p>
            <p className="text-xs text-kv-muted">{`检测：${detectionStage || '-'} (${riskScore ?? 0} 分)`}</p>
          </div>
        </>
      );
    },
  },
  {
    head: '触发内容摘录',
    whole: true,
    cell: ({ excerpt, l2Reason }) => (
      <>
        <p className="wrap-anywhere whitespace-pre-wrap">{excerpt}</p>
        {l2Reason && <p className="mt-1 text-xs text-kv-muted">语义判官：{l2Reason}</p>}
      </>
    ),
  },
  {
    head: '时间 / 状态',
    cell: ({ createdAt, reviewStatus, actionTaken }) => (
      <>
        {time(createdAt) || '-'}
        <p className="font-medium">{labelIn(reviewStatuses, reviewStatus)}</p>
        <SmallLine>动作：{actionTaken || '-'}</SmallLine>
      </>
    ),
  },
];

/**
 * A missing end date reads as a permanent suspension, not as none. Check `isBanned` before calling
 * this, as both callers do, or somebody who was never suspended is shown as frozen for ever.
 */
export const suspensionOf = ({ banUntil }: ModerationEvent) =>
  `已冻结${banUntil ? `至 ${time(banUntil)}` : '（永久）'}`;

function Writer({ event }: { event: ModerationEvent }) {
  const { userId, username, email, teamId, isBanned, repeatFlag } = event;
  // A flag without an entry in `repeatFlags` finds nothing, and the last badge is then left out.
  const repeated = repeatFlags[repeatFlag ?? ''];
  return (
    <div className="flex w-48 flex-wrap items-center gap-x-1.5 gap-y-1 max-lg:w-40 max-sm:w-28">
      <PageLink to={`/admin/users/${userId}`}>{username || `用户 #${userId}`}</PageLink>
      {isBanned && (
        <Badge tone="error" className="h-auto min-h-6 rounded-xl [&>span]:whitespace-normal">
          {suspensionOf(event)}
        </Badge>
      )}
      <div className="w-full">
        <SmallLine>{`${email ?? ''} · 空间 #${teamId ?? '-'}`}</SmallLine>
      </div>
      <Badge>{`累计 ${event.userViolationTotal ?? 0} 次`}</Badge>
      <Badge>{`72h 内 ${event.userViolation72h ?? 0} 次`}</Badge>
      {repeated && (
        <Badge tone={repeated.tone} className={repeated.className}>
          {repeated.label}
        </Badge>
      )}
    </div>
  );
}
