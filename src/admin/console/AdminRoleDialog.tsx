import type { QueryKey } from '@tanstack/react-query';
import { toggled } from '../../core/records';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { adminsApi } from '../kit/adminServices';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FormDialog } from '../kit/FormDialog';
import { useAdminAction } from '../kit/useAdminAction';
import { type AdminPermission, emptyRole, groupPermissions, telling } from './admins';

interface AdminRoleDialogProps {
  permissions: AdminPermission[];
  /** The list that comes with the roles. */
  list: QueryKey;
  onClose: () => void;
}

export function AdminRoleDialog({ permissions, list, onClose }: AdminRoleDialogProps) {
  const waiting = useWaitingForm('new role', emptyRole);
  const { form, change, forget } = waiting;
  const { run, busy } = useAdminAction(() => adminsApi.createRole(form).then(forget), {
    ...telling('角色创建成功', '创建失败', list),
    done: onClose,
  });
  const { permissionKeys } = form;
  const toggle = (key: string) => change({ permissionKeys: toggled(permissionKeys, key) });

  return (
    <FormDialog
      title="创建角色"
      confirm="创建"
      size="lg"
      dismiss="anyhow"
      busy={busy}
      onConfirm={run}
      onClose={onClose}
    >
      <ConsoleUnsavedNote of={waiting} />
      <FieldTable
        fields={[
          { name: 'name', label: '角色名称', required: true, wide: true },
          { name: 'description', label: '描述', kind: 'textarea', rows: 3 },
        ]}
        values={form}
        onChange={change}
        disabled={busy}
      />
      <fieldset disabled={busy}>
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
