import { FieldTable } from '../../core/ui/FieldTable';
import { FormDialog } from '../kit/FormDialog';
import { type AdminPermission, groupPermissions, type RoleForm } from './admins';

interface AdminRoleDialogProps {
  form: RoleForm;
  permissions: AdminPermission[];
  busy: boolean;
  onChange: (form: RoleForm) => void;
  onConfirm: () => unknown;
  onClose: () => void;
}

export function AdminRoleDialog({ form, permissions, onChange, ...dialog }: AdminRoleDialogProps) {
  const { permissionKeys } = form;
  const toggle = (key: string) =>
    onChange({
      ...form,
      permissionKeys: permissionKeys.includes(key)
        ? permissionKeys.filter((one) => one !== key)
        : [...permissionKeys, key],
    });

  return (
    <FormDialog title="创建角色" confirm="创建" size="lg" {...dialog}>
      <FieldTable
        fields={[
          { name: 'name', label: '角色名称', required: true, wide: true },
          { name: 'description', label: '描述', kind: 'textarea', rows: 3 },
        ]}
        values={form}
        onChange={(changes) => onChange({ ...form, ...changes })}
        disabled={dialog.busy}
      />
      <fieldset disabled={dialog.busy}>
        <legend className="mb-3 text-[13px] font-medium text-kv-body">
          权限
          <span aria-hidden="true" className="text-kv-err">
            {' *'}
          </span>
        </legend>
        <div className="gap-x-5 sm:columns-3">
          {groupPermissions(permissions).map(([label, group]) => (
            <fieldset key={label} className="mb-4 break-inside-avoid">
              <legend className="mb-1 text-[13px] text-kv-muted">{label}</legend>
              {group.map(({ key, name }) => (
                <label key={key} className="flex min-h-8 items-center gap-2.5 pointer-coarse:min-h-10">
                  <input
                    type="checkbox"
                    checked={permissionKeys.includes(key)}
                    onChange={() => toggle(key)}
                  />
                  {name || key}
                </label>
              ))}
            </fieldset>
          ))}
        </div>
      </fieldset>
    </FormDialog>
  );
}
