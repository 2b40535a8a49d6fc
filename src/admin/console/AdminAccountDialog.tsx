import { type Field, FieldTable } from '../../core/ui/FieldTable';
import { FormDialog } from '../kit/FormDialog';
import type { AdminForm } from './admins';

interface AdminAccountDialogProps {
  /** The account that is edited, by its name; without one a new account is made. */
  edited?: string;
  form: AdminForm;
  roles: [id: number, name: string][];
  busy: boolean;
  onChange: (form: AdminForm) => void;
  onConfirm: () => unknown;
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

export function AdminAccountDialog({ edited, form, roles, onChange, ...dialog }: AdminAccountDialogProps) {
  const isNew = edited === undefined;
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
      title={isNew ? '创建管理员' : `编辑管理员 - ${edited}`}
      confirm={isNew ? '创建' : '更新'}
      {...dialog}
    >
      <FieldTable
        fields={fields}
        values={form}
        onChange={(changes) => onChange({ ...form, ...changes })}
        disabled={dialog.busy}
      />
    </FormDialog>
  );
}
