/*
 * Shows one invitation code to an operator: details of the inviter, four figures, and a paged
 * table of the people invited. The code comes from the address, is put into the request path, and
 * the answer is split into rows, paging and a remainder that holds the inviter and the counts.
 * Until that remainder is there, a waiting page stands in for everything else. Both the figures
 * and the table tolerate absent fields, so a sparse answer still gives a full page.
 */
import { useParams } from 'react-router';
import { path } from '../../core/api/path';
import { withoutNulls } from '../../core/records';
import { Badge, Card } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { formatDateTime } from '../../core/ui/texts/dates';
import { rewardStatusCopy } from '../../wallet/invitations/rewardStatus';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { LoadingCover } from '../kit/LoadingCover';
import { type NumberCard, NumberCards } from '../kit/NumberCards';
import { SmallLine } from '../kit/SmallLine';
import { useAdminList } from '../kit/useAdminList';
import { WaitingPage } from '../kit/WaitingPage';
import { dollars, type InviteCodeDetail, type InviteCounts, type InviteeRecord } from './inviteCodes';

/**
 * Keyed by the rewardType of a record. A type that isn't listed here, or none at all, shows as "-"
 * in the table.
 */
const triggers = new Map([
  ['task', '任务完成'],
  ['skill', '技能雇佣'],
]);

/**
 * Only a positive amount gets a plus sign: 5 gives "+5", 0 gives "-". An absent amount also gives
 * "-", because undefined > 0 is false.
 */
const reward = (amount: number) => (amount > 0 ? `+${dollars(amount)}` : '-');

const columns: Column<InviteeRecord>[] = [
  {
    head: '被邀请人邮箱',
    whole: true,
    // Without an email the ID names the person, so invitee 17 reads "用户17" with "ID: 17" below it.
    // The || lets an empty email fall back as well.
    cell: ({ inviteeEmail, inviteeId }) => (
      <>
        {inviteeEmail || `用户${inviteeId}`}
        <SmallLine>ID: {inviteeId}</SmallLine>
      </>
    ),
  },
  { head: '注册日期', cell: (invitee) => formatDateTime(invitee.inviteeRegisteredAt, 'zh') || '-' },
  {
    head: '状态',
    cell: ({ rewardSent }) =>
      rewardSent ? <Badge tone="ok">已完成</Badge> : <Badge tone="warn">待完成</Badge>,
  },
  {
    head: 'AI 电脑奖励状态',
    whole: true,
    // Also called when pacReward is null or absent; the person then counts as registered without
    // an AI computer.
    cell: ({ pacReward }) => rewardStatusCopy(pacReward, 'zh').text,
  },
  { head: '触发类型', cell: ({ rewardType }) => triggers.get(rewardType ?? '') ?? '-' },
  {
    head: '邀请人奖励',
    figure: true,
    cell: (invitee) => <span className="text-kv-ok">{reward(invitee.inviterReward)}</span>,
  },
  {
    head: '被邀请人奖励',
    figure: true,
    cell: (invitee) => <span className="text-kv-info">{reward(invitee.inviteeReward)}</span>,
  },
];

/**
 * The defaults in these parameters fill in for undefined but not for null. That works because the
 * counts come from an answer that went through withoutNulls first.
 */
const cards: NumberCard<InviteCounts>[] = [
  { label: '总邀请人数', figure: ({ totalInvites = 0 }) => totalInvites },
  { label: '已完成', figure: ({ completed = 0 }) => completed, tone: 'ok' },
  { label: '待完成', figure: ({ pending = 0 }) => pending, tone: 'warn' },
  { label: '已获USD', figure: ({ totalReward }) => dollars(totalReward), tone: 'info' },
];

/** One invitation code: whose it is, and who came with it. */
export function InviteDetail() {
  // The router hands over the decoded value, so the address part A%2F1 arrives here as A/1.
  const { inviteCode = '' } = useParams();
  // The key makes a new DetailOf for another code. Without it the page number and the loaded rows
  // of the previous code would carry over.
  return <DetailOf key={inviteCode} code={inviteCode} />;
}

function DetailOf({ code }: { code: string }) {
  const list = useAdminList({
    // The path tag encodes the code again, so A/1 is asked for as /invites/detail/A%2F1 and its
    // slash doesn't add a path segment.
    load: (params) => adminClient.get<InviteCodeDetail>(path`/invites/detail/${code}`, { params }),
    // What is left after list and pagination, namely inviter and stats, travels together as the
    // stats of the list. The paging fields are spread first, so rows and stats can't be
    // overwritten by them.
    read: ({ list, pagination, ...stats }) => ({ ...pagination, rows: list, stats: withoutNulls(stats) }),
    filters: {},
  });
  // Nothing below can be drawn without the answer. A page that fails to load ends up here too,
  // with the text for failure and a way to retry.
  if (!list.stats) return <WaitingPage of={list}>数据加载失败</WaitingPage>;

  // The inner stats may be gone after withoutNulls, for instance when the service sent null. The
  // empty object then lets the cards that have defaults show 0.
  const { inviter, stats = {} } = list.stats;
  return (
    <LoadingCover loading={list.isFetching}>
      <AdminPage title="邀请人信息" back={{ to: '/admin/invites', label: '← 返回邀请码管理' }}>
        <Card>
          <DetailRows
            rows={[
              ['用户', inviter?.username],
              ['邮箱', inviter?.email],
              ['邀请码', inviter && <code className="font-bold">{inviter.inviteCode}</code>],
              ['累计邀请', `${inviter?.totalInvites ?? 0} 人`],
            ]}
          />
        </Card>
        <NumberCards of={stats} cards={cards} />
        <h2 className="text-base">邀请记录</h2>
        <AdminTable of={list} keeps="rows" columns={columns} empty="暂无邀请记录">
          <ConsolePager list={list} position={`第 ${list.page} / ${list.pages || 1} 页`} />
        </AdminTable>
      </AdminPage>
    </LoadingCover>
  );
}
