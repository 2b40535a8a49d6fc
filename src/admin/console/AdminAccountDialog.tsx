/*
 * A dialog with one form that makes an operator account, or edits the account it is given. That
 * one prop decides the texts, the fields and the request that is sent. The form holds what is
 * typed; its save is run by the action hook, and a success drops the secrets and closes the
 * dialog.
 */
import type { QueryKey } from '@tanstack/react-query';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { adminsApi } from '../kit/adminServices';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { useRecordForm } from '../kit/useRecordForm';
import { type AdminForm, type AdminRow, emptyAdmin, findAccount, formOf, telling } from './admins';

interface AdminAccountDialogProps {
  /** The account that is edited; without one a new account is made. */
  account?: AdminRow;
  /** A form that is out of sight keeps what was typed. */
  isOpen?: boolean;
  roles: [id: number, name: string][];
  /** The list of accounts. */
  list: QueryKey;
  onClose: () => void;
}

export const statuses = [
  ['active', '活跃'],
  ['disabled', '禁用'],
] as const;

const newPassword = {
  name: 'password',
  kind: 'password',
  minLength: 6,
  autoComplete: 'new-password',
} as const;

export function AdminAccountDialog({
  account,
  isOpen = true,
  roles,
  list,
  onClose,
}: AdminAccountDialogProps) {
  const form = useRecordForm({
    place: account ? `account ${account.id}` : 'new account',
    shown: account ? formOf(account) : emptyAdmin,
    // An edited account is looked up again, since the row on the screen may be older than a
    // colleague's change; a new one has nothing to compare with but the empty form.
    read: async () => (account ? findAccount(account) : emptyAdmin),
    send: (typed: AdminForm) =>
      account ? adminsApi.updateAdmin(account.id, typed) : adminsApi.createAdmin(typed),
  });
  const { run, busy } = useAdminAction(form.save, {
    ...(account ? telling('管理员更新成功', '更新失败', list) : telling('管理员创建成功', '创建失败', list)),
    done() {
      form.forgetSecrets();
      onClose();
    },
  });
  const fields: Field<keyof AdminForm>[] = [
    ...(account ? [] : [{ name: 'username', label: '用户名', required: true, autoComplete: 'off' } as const]),
    { name: 'email', label: '邮箱', kind: 'email', required: true, autoComplete: 'off' },
    account
      ? { ...newPassword, label: '密码（留空不修改）', placeholder: '留空不修改' }
      : { ...newPassword, label: '密码', required: true },
    {
      name: 'roleId',
      label: '角色',
      kind: 'select',
      options: [['', '请选择角色'], ...roles],
      required: true,
    },
    { name: 'status', label: '状态', kind: 'select', options: statuses },
  ];

  // This return has to stay below the hooks: React needs the same hooks in each render, and they
  // keep the typed values while nothing is shown.
  if (!isOpen) return null;
  return (
    <FormDialog
      title={account ? `编辑管理员 - ${account.username}` : '创建管理员'}
      confirm={account ? '更新' : '创建'}
      dismiss={account ? 'escape' : 'anyhow'}
      busy={busy}
      onConfirm={run}
      onClose={() => {
        // Cancelling an edit drops what was typed; a new account that is cancelled stays in the
        // form for the next opening.
        if (account) form.forget();
        onClose();
      }}
    >
      <ConsoleUnsavedNote of={form} />
      <FieldTable fields={fields} values={form.values} onChange={form.change} disabled={busy} />
    </FormDialog>
  );
}
