/*
 * Shows the chat quota's reset cards, with the forms that grant them above the table and a button
 * to revoke each card that is still available. The cards and the numbers of available spaces come
 * in through info; nothing is kept here. Revoking goes through changeGateway, as granting does, so
 * the server's answer brings the new state of the list.
 */
import { path } from '../../../core/api/path';
import { formatDateTime } from '../../../core/ui/texts/dates';
import { ActionButton } from '../../kit/ActionButton';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { adminClient } from '../../kit/adminClient';
import { labelIn } from '../../kit/labelIn';
import { GrantToAll, GrantToSpace } from './GrantForms';
import { type CapabilityGatewaySnapshot, changeGateway, gatewayErrorText, type ResetCard } from './gateway';
import { RESET_CARD_STATUS_LABEL, sourceOf } from './quotas';

/**
 * Only "week" reads as weekly; whatever else arrives is shown as five hours. A space without a
 * name shows its id alone.
 */
const columns: Column<ResetCard>[] = [
  { head: '卡号', cell: ({ id }) => id },
  { head: '空间', cell: ({ team_id, team_name = '' }) => `${team_id} ${team_name}` },
  { head: '类型', cell: ({ chat_window }) => (chat_window === 'week' ? '每周' : '5 小时') },
  {
    head: '状态',
    cell: ({ status }) => (
      <span className={status === 'available' ? 'text-kv-ok' : 'text-kv-muted'}>
        {labelIn(RESET_CARD_STATUS_LABEL, status)}
      </span>
    ),
  },
  { head: '来源', cell: sourceOf },
  { head: '发放', cell: ({ granted_at }) => formatDateTime(granted_at) },
  { head: '过期', cell: ({ expires_at }) => (expires_at ? formatDateTime(expires_at) : '不过期') },
  { head: '使用', cell: ({ used_at }) => formatDateTime(used_at) },
  { head: '备注', whole: true, cell: ({ note }) => note },
  {
    head: '',
    // For a used or revoked card this is false, which React draws as nothing, so the cell stays
    // empty.
    cell: (card) =>
      card.status === 'available' && (
        <ActionButton
          inRow
          ask={`作废空间 ${card.team_id} 的这张重置卡？`}
          work={() => changeGateway(adminClient.delete(path`/pac-capabilities/reset-cards/${card.id}`))}
          failure={(error) => `作废失败：${gatewayErrorText(error)}`}
        >
          作废
        </ActionButton>
      ),
  },
];

/** The cards with which a space clears what it has used of its chat quota. */
export function ResetCards({ info }: { info: CapabilityGatewaySnapshot['chatQuota'] }) {
  // The forms stand even when there are no cards yet, since the first one is granted from here;
  // only the table is left out.
  return (
    <>
      <h3 className="mt-2 text-[15px]">重置卡</h3>
      <p className="-mt-2 text-[13px] text-kv-muted">
        用户在聊天页「能力与额度」里使用。5 小时卡清零当前 5 小时窗口；每周卡清零本周和当前 5
        小时窗口（不改变每周的重置时间）。重置卡由后台赠送（可发给单个空间，或一次发给所有可用的 Personal AI
        空间）；购买以后再开放。
      </p>
      <GrantToSpace />
      <GrantToAll available={info.availableSpaces} />
      {info.resetCards.length > 0 && <AdminTable low rows={info.resetCards} columns={columns} />}
    </>
  );
}
