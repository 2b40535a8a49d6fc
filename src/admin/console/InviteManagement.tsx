/*
 * Lists the invitation codes of all users with their use this month, the rewards expected and
 * received, and a link to the page of each code. One paged request without filters feeds the
 * table, and the columns turn each record into text. The service supplies the number of pages,
 * which the line in the pager repeats.
 */
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { RowLink } from '../kit/RowButton';
import { useAdminList } from '../kit/useAdminList';
import { dollars, type InviteCodePage, type InviteCodeSummary } from './inviteCodes';

const columns: Column<InviteCodeSummary>[] = [
  { head: '用户', cell: (code) => code.username },
  { head: '邮箱', cell: (code) => code.email },
  { head: '邀请码', cell: (code) => <code>{code.inviteCode}</code> },
  { head: '已邀请', figure: true, cell: (code) => code.inviteCount },
  { head: '本月已用', figure: true, cell: (code) => code.usedThisMonth },
  {
    head: '本月剩余',
    figure: true,
    // Three or fewer left is drawn as a warning: 3 is "text-kv-warn", 4 is "text-kv-ok". The "/10"
    // is fixed text and doesn't follow the answer.
    cell: ({ remainingThisMonth: left }) => (
      <>
        <span className={mergeClasses('font-medium', left <= 3 ? 'text-kv-warn' : 'text-kv-ok')}>{left}</span>
        <span className="text-kv-muted">/10</span>
      </>
    ),
  },
  { head: '预计获得', figure: true, cell: (code) => `${dollars(code.estimatedReward)} USD` },
  {
    head: '真实获得',
    figure: true,
    // Nothing received yet reads "-", whereas an estimate of 0 in the column before is written out
    // as "0 USD".
    cell: ({ realReward }) => (realReward > 0 ? `${dollars(realReward)} USD` : '-'),
  },
  {
    head: 'AI 电脑奖励状态',
    // Each count falls back to 0 by itself, so a record without pacReward, or with just some of
    // its counts, still gives the whole sentence.
    cell: ({ pacReward }) => {
      const { grantedCards, pendingCards, skipped } = pacReward ?? {};
      return `已发 ${grantedCards ?? 0} 张 / 待发 ${pendingCards ?? 0} 张 / 不符合 ${skipped ?? 0} 人`;
    },
  },
  {
    head: '操作',
    // A code may contain a slash. Encoded, A/1 becomes A%2F1 and stays one segment of the route;
    // as it is, it would match another address.
    cell: ({ inviteCode }) => <RowLink to={`/admin/invites/${encodeURIComponent(inviteCode)}`}>详情</RowLink>,
  },
];

/** Everybody's invitation code, with this month's use and the rewards. */
export function InviteManagement() {
  const list = useAdminList({
    load: (params) => adminClient.get<InviteCodePage>('/invites', { params }),
    read: ({ list, totalPages }) => ({ rows: list, totalPages }),
    filters: {},
  });
  // The pager is left out when the first page is empty, but stays on an empty later page so that
  // there is a way back. With 0 pages the line says 1.
  const { rows, page, pages } = list;

  return (
    <AdminPage title="邀请码管理" line="查看用户邀请码使用情况及奖励统计">
      <AdminTable of={list} columns={columns} empty="暂无数据">
        {(rows.length > 0 || page > 1) && (
          <ConsolePager list={list} position={`第 ${page} / ${pages || 1} 页`} />
        )}
      </AdminTable>
    </AdminPage>
  );
}
