/*
 * Shows the events found by the safety check with figures, filters and decisions, and the policy
 * form on demand. useModeration holds the list, the summary and the state of running work; reviews
 * and unbans go through its decide, each under a key that isBusy is asked for. Suspending opens a
 * dialog instead, which gets the event and the same moderation object. The policy comes from
 * usePolicy and feeds both the form and one of the cards.
 */
import { useState } from 'react';
import { path } from '../../core/api/path';
import { Button, type ButtonVariant } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable } from '../kit/AdminTable';
import { useAdminAuth } from '../kit/account';
import { adminClient } from '../kit/adminClient';
import { ConsolePager } from '../kit/ConsolePager';
import { FilterBar } from '../kit/FilterBar';
import { figureIn } from '../kit/figures';
import { NumberCards } from '../kit/NumberCards';
import { RowButton } from '../kit/RowButton';
import { eventColumns } from './moderation/EventCells';
import { PolicyForm } from './moderation/PolicyForm';
import { eventFields, type ModerationEvent, policyLine } from './moderation/records';
import { SuspendUserDialog } from './moderation/SuspendUserDialog';
import { useModeration } from './moderation/useModeration';
import { usePolicy } from './moderation/usePolicy';

/** What the safety check has found in the chats, what operators say to it, and the policy by which it acts. */
export function ContentModeration() {
  const { admin, hasPermission } = useAdminAuth();
  // Decides whether a row gets buttons at all and is handed on to the policy form. A super_admin
  // needs no separate permission.
  const mayAct = admin?.role === 'super_admin' || hasPermission('admin.users.ban');
  const moderation = useModeration();
  // The buttons ask isBusy twice, for their look and again on a click, since aria-disabled alone
  // does not keep a click from arriving.
  const { list, summary, decide, isBusy } = moderation;
  const policy = usePolicy();
  const [showsPolicy, setShowsPolicy] = useState(false);
  // The event whose person is about to be suspended; while it is set, the dialog is open, and
  // closing sets it back to undefined.
  const [suspended, setSuspended] = useState<ModerationEvent>();
  const { page, pages } = list;

  // The key names the event, so reviews of different events do not block each other.
  const review = ({ id }: ModerationEvent, status: 'false_positive' | 'confirmed') =>
    decide({
      key: `event-${id}`,
      send: () => adminClient.act(path`/moderation/events/${id}/review`, { status }),
      success: status === 'confirmed' ? '已确认违规留痕' : '已标记为误报',
    });

  // Asks first and does nothing on a no. The key names the person and not the event: if user 3 has
  // two rows, both wait under unban-3.
  function unban(event: ModerationEvent) {
    const { userId } = event;
    if (!ask(`确认提前解除用户 #${userId} 的冻结状态？`)) return;
    void decide({
      key: `unban-${userId}`,
      async send() {
        // Has to come before the unban: if it rejects, the second request is not sent and the
        // suspension stays as it is.
        await moderation.expectSuspension(event);
        await adminClient.act(path`/moderation/users/${userId}/unban`, {});
      },
      success: `用户 #${userId} 已解冻`,
    });
  }

  /** A button that stays where the keyboard is while its work goes on. */
  const button = (text: string, key: string, work: () => unknown, variant?: ButtonVariant) => (
    <RowButton variant={variant} aria-disabled={isBusy(key)} onClick={() => isBusy(key) || work()}>
      {text}
    </RowButton>
  );

  // A pending event gets both review buttons, and a suspended person gets the lifting in place of
  // the suspending. Reviewing and suspending share the event's key, so while a review runs none of
  // the three can be pressed; lifting waits for the person's key instead.
  function actionsOf(event: ModerationEvent) {
    const key = `event-${event.id}`;
    return (
      <>
        {event.reviewStatus === 'pending' && (
          <>
            {button('误报', key, () => review(event, 'false_positive'))}
            {button('确认警告', key, () => review(event, 'confirmed'))}
          </>
        )}
        {event.isBanned
          ? button('解除冻结', `unban-${event.userId}`, () => unban(event), 'ok-outline')
          : button('冻结用户', key, () => setSuspended(event), 'danger-outline')}
      </>
    );
  }

  return (
    <AdminPage
      title="内容安全与合规审查"
      line="实时规则快检 + 语义模型复审 + 72 小时/7 天长期行为追踪（含套取 Token/密钥、黑客、色情、暴恐等）。"
      actions={
        <div className="flex flex-wrap gap-2">
          <Button variant="outline" size="sm" onClick={() => setShowsPolicy(!showsPolicy)}>
            {showsPolicy ? '收起策略配置' : '策略与自动保护设置'}
          </Button>
          <Button variant="outline" size="sm" onClick={() => list.open()}>
            刷新
          </Button>
        </div>
      }
    >
      {/* In sight from every row, and without a place of its own: no row moves when they come and go. */}
      <div className="sticky top-17 z-5 -order-1 -mb-4 flex h-0 flex-col items-center gap-2 *:max-w-md *:shrink-0 *:shadow-kv-float">
        {moderation.error && <Notice>{moderation.error}</Notice>}
        {moderation.success && <Notice tone="success">{moderation.success}</Notice>}
      </div>
      <NumberCards
        of={summary}
        cards={[
          { label: '待审核事件', figure: ({ pendingCount }) => pendingCount ?? 0 },
          {
            label: '待审核高危/极高危',
            // A summary without this count shows 0.
            figure: ({ pendingHighCount }) => pendingHighCount ?? 0,
            tone: 'error',
          },
          {
            label: '7 天内反复/经常性违规用户',
            figure: ({ repeatUsersCount }) => repeatUsersCount ?? 0,
            tone: 'warn',
          },
          {
            label: '当前处置模式 / 自动保护',
            // While the form is open the card follows the values being edited, so the operator
            // sees the effect before saving; otherwise it shows the stored policy.
            figure: () => (
              <span className="block pt-0.5 text-sm">
                {figureIn(policy.stored, (stored) => policyLine(showsPolicy ? policy.values : stored))}
              </span>
            ),
          },
        ]}
      />
      {showsPolicy && policy.stored && <PolicyForm moderation={moderation} policy={policy} mayAct={mayAct} />}
      <FilterBar list={list} fields={eventFields} />
      <AdminTable
        of={list}
        keeps="rows"
        waiting="加载中…"
        columns={[
          ...eventColumns,
          { head: '处置操作', figure: true, cell: (event) => mayAct && actionsOf(event) },
        ]}
        empty="暂无符合条件的违规记录"
      >
        {pages > 1 && <ConsolePager list={list} position={`${page} / ${pages}`} />}
      </AdminTable>
      {suspended && (
        <SuspendUserDialog
          event={suspended}
          moderation={moderation}
          onClose={() => setSuspended(undefined)}
        />
      )}
    </AdminPage>
  );
}
