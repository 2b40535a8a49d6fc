/*
 * Asks the operator to confirm one decision on a withdrawal. WithdrawalDialog picks the dialog
 * that belongs to the decision, and the permission is checked when the confirm button is pressed,
 * not when the dialog opens. Approving and rejecting then run through useAdminAction, which gets
 * the lists to reload and onDecided as its last step; marking as paid ends in a message.
 */
import type { QueryKey } from '@tanstack/react-query';
import { useState } from 'react';
import { logFailure } from '../../../core/api/logFailure';
import { Input, Textarea } from '../../../core/ui/controls/fields';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { useAdminAuth } from '../../kit/account';
import { withdrawalsApi } from '../../kit/adminServices';
import { FormDialog } from '../../kit/FormDialog';
import { useAdminAction } from '../../kit/useAdminAction';
import type { Id } from '../cells';
import type { Decision } from './withdrawalEntries';

interface DialogProps {
  id: Id;
  /** The request as it is on the screen, and its list. */
  reloads: QueryKey[];
  /**
   * Handed to the actions as `done`. It is separate from onClose so that the owner can close more
   * than the dialog once a decision has gone through.
   */
  onDecided: () => void;
  /**
   * Leaves the dialog without deciding.
   */
  onClose: () => void;
}

/**
 * The components are function declarations further down, which are hoisted; as arrow constants
 * they would not exist yet when this object is built.
 */
const dialogs = {
  approve: ApproveWithdrawalDialog,
  reject: RejectWithdrawalDialog,
  markPaid: MarkPaidDialog,
};

export function WithdrawalDialog({ decision, ...props }: DialogProps & { decision: Decision }) {
  // The capital letter matters: JSX would take a lowercase name for an HTML element.
  const Dialog = dialogs[decision];
  return <Dialog {...props} />;
}

/** Runs only what the operator may do; else says so, and everything stays as it is. */
function usePermitted(right: Decision) {
  // The hook has to run during rendering, while the returned function asks for the right at the
  // press. Decision values double as permission names: 'markPaid' asks for
  // admin.withdrawals.markPaid, so renaming one changes the permission too.
  const { hasPermission } = useAdminAuth();
  return (work: () => unknown) => (hasPermission(`admin.withdrawals.${right}`) ? work() : tell('权限不足'));
}

function ApproveWithdrawalDialog({ id, reloads, onDecided, onClose }: DialogProps) {
  const permitted = usePermitted('approve');
  const approve = useAdminAction(
    () => withdrawalsApi.approve(id).catch(logFailure('Approve withdrawal error:')),
    { success: ({ message = '' }) => message, failure: '审核失败', reloads, done: onDecided },
  );
  return (
    <FormDialog
      title="确认审核通过"
      size="sm"
      confirm="确认通过"
      busy={approve.busy}
      onConfirm={() => permitted(approve.run)}
      onClose={onClose}
    >
      <p>确定要通过此提现申请吗？</p>
    </FormDialog>
  );
}

function RejectWithdrawalDialog({ id, reloads, onDecided, onClose }: DialogProps) {
  // Lives as long as the dialog is mounted, so a failed attempt that leaves the dialog open keeps
  // the text.
  const [reason, setReason] = useState('');
  const permitted = usePermitted('reject');
  // The reason goes out as typed. trim() below only tests for emptiness, and it does so before the
  // permission: an operator without the right who typed nothing is first asked for a reason.
  const reject = useAdminAction(
    () => withdrawalsApi.reject(id, reason).catch(logFailure('Reject withdrawal error:')),
    { success: ({ message = '' }) => message, failure: '拒绝失败', reloads, done: onDecided },
  );
  return (
    <FormDialog
      title="拒绝提现申请"
      size="sm"
      confirm="确认拒绝"
      variant="danger"
      busy={reject.busy}
      onConfirm={() => (reason.trim() ? permitted(reject.run) : tell('请输入拒绝原因'))}
      onClose={onClose}
    >
      <Textarea
        aria-label="拒绝原因"
        placeholder="请输入拒绝原因"
        value={reason}
        onChange={(event) => setReason(event.target.value)}
      />
    </FormDialog>
  );
}

/** The platform can't do that yet, and says so. */
function MarkPaidDialog({ onClose }: DialogProps) {
  const permitted = usePermitted('markPaid');
  return (
    <FormDialog
      title="标记为已支付"
      size="sm"
      confirm="确认"
      onConfirm={() => permitted(() => tell('标记为已支付功能待实现'))}
      onClose={onClose}
    >
      <Input aria-label="交易哈希" placeholder="请输入交易哈希（可选）" />
    </FormDialog>
  );
}
