/*
 * Draws a labelled, required email input whose value the screen around it holds: each change goes
 * out through onChange as a plain string, and the new value comes back in as a prop.
 */
import { Mail } from 'lucide-react';
import { useText } from '../core/session/language';
import { FieldLabel } from '../core/ui/controls/fields';
import { IconInput } from '../core/ui/controls/IconInput';

interface EmailFieldProps {
  value: string;
  onChange: (value: string) => void;
  placeholder?: string;
}

export function EmailField({ value, onChange, placeholder = 'you@example.com' }: EmailFieldProps) {
  const t = useText();
  return (
    <FieldLabel>
      {t('Email', '邮箱')}
      <IconInput
        icon={Mail}
        type="email"
        autoComplete="email"
        required
        placeholder={placeholder}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </FieldLabel>
  );
}
