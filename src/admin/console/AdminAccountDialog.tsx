import type { QueryKey } from '@tanstack/react-query';
import { type Field, FieldTable } from '../../core/ui/FieldTable';
import { adminsApi } from '../kit/adminServices';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { type AdminForm, telling } from './admins';

interface AdminAccountDialogProps {
  /** The account that is edited; without one a new account is made. */
  id?: number;
  form: AdminForm;
  roles: [id: number, name: string][];
  /** The list of accounts. */
  list: QueryKey;
  onChange: (form: AdminForm) => void;
  onSaved: () => void;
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
  id,
  form,
  roles,
  list,
  onChange,
  onSaved,
  onClose,
}: AdminAccountDialogProps) {
  const isNew = id === undefined;
  const { run, busy } = useAdminAction(
    () => (isNew ? adminsApi.createAdmin(form) : adminsApi.updateAdmin(id, form)),
    {
      ...(isNew ? telling('管理员创建成功', '创建失败', list) : telling('管理员更新成功', '更新失败', list)),
      done: onSaved,
    },
  );
  const fields: Field<keyof AdminForm>[] = [
    ...(isNew ? [{ name: 'username', label: '用户名', required: true, autoComplete: 'off' } as const] : []),
    { name: 'email', label: '邮箱', kind: 'email', required: true, autoComplete: 'off' },
    isNew
      ? { ...newPassword, label: '密码', required: true }
      : { ...newPassword, label: '密码（留空不修改）', placeholder: '留空不修改' },
    {
      name: 'roleId',
      label: '角色',
      kind: 'select',
      options: [['', '请选择角色'], ...roles],
      required: true,
    },
    { name: 'status', label: '状态', kind: 'select', options: statuses },
  ];
  return (
    <FormDialog
      title={isNew ? '创建管理员' : `编辑管理员 - ${form.username}`}
      confirm={isNew ? '创建' : '更新'}
      dismiss={isNew ? 'anyhow' : 'escape'}
      busy={busy}
      onConfirm={run}
      onClose={onClose}
    >
      <FieldTable
        fields={fields}
        values={form}
        onChange={(changes) => onChange({ ...form, ...changes })}
        disabled={busy}
      />
    </FormDialog>
  );
}
