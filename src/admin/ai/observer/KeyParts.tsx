import type { ReactNode } from 'react';
import { DetailRows } from '../../../core/ui/controls/DetailRows';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import type { ObserverKeyStatus } from './observerKeys';

/** The state of a key, in the server's words, or that it isn't known yet. */
export function KeyStatusRows({ status }: { status: ObserverKeyStatus | undefined }) {
  const text = (value: unknown) => (status ? value?.toString() : '加载中...');
  return (
    <DetailRows
      rows={[
        ['configured', text(status?.configured)],
        ['rotation state', text(status?.state)],
        ['previous 仍启用', text(status?.previousActive)],
      ]}
    />
  );
}

interface PasswordFieldProps extends Pick<Field, 'placeholder' | 'hint'> {
  value: string;
  onChange: (value: string) => void;
}

/** Whoever changes a key proves once more who they are. */
export const PasswordField = ({ value, onChange, ...field }: PasswordFieldProps) => (
  <FieldTable
    className="max-w-md sm:grid-cols-1"
    fields={[
      {
        ...field,
        name: 'password',
        label: '管理员密码（重新认证）',
        kind: 'password',
        autoComplete: 'new-password',
      },
    ]}
    values={{ password: value }}
    onChange={({ password = '' }) => onChange(password)}
  />
);

/** Whether the other side takes the key. */
export const ValidationResult = ({ accepted, children }: { accepted: boolean; children: ReactNode }) => (
  <p role="status" className={`text-sm ${accepted ? 'text-kv-ok' : 'text-kv-err'}`}>
    {children}
  </p>
);
