/*
 * Draws a password input with its label and, if wanted, a hint, an aside and a button that shows
 * the text. The screen around holds both the value and shown, so one state can serve several
 * fields. Further input props pass through rest, which is spread last and wins over what is set
 * here: an id given that way would cut the label and the hint loose.
 */
import { Eye, EyeOff, Lock } from 'lucide-react';
import { type ComponentProps, type ReactNode, useId } from 'react';
import { useText } from '../core/session/language';
import { IconButton } from '../core/ui/controls/Button';
import type { Input } from '../core/ui/controls/fields';
import { IconInput } from '../core/ui/controls/IconInput';

/**
 * type is left out because shown decides it.
 */
type PasswordFieldProps = Omit<ComponentProps<typeof Input>, 'type'> & {
  label: string;
  /** At the right end of the label's row. Tab leads to it after the field. */
  aside?: ReactNode;
  hint?: string;
  shown: boolean;
  /** Switches between hidden and plain text; without it the field has no button for that. */
  onToggle?: () => void;
  /** Tab passes that button by. */
  skipsToggle?: boolean;
};

export function PasswordField({
  label,
  aside,
  hint,
  shown,
  onToggle,
  skipsToggle,
  ...rest
}: PasswordFieldProps) {
  const t = useText();
  // Ties the label and the hint to the input, and differs between instances, so two password
  // fields on one screen do not clash.
  const id = useId();
  const toggleLabel = shown ? t('Hide password', '隐藏密码') : t('Show password', '显示密码');
  // The aside comes after the input in the markup and is only lifted to the label's row by its
  // absolute position, which is what gives the Tab order.
  return (
    <div className="relative flex flex-col gap-2">
      <label htmlFor={id} className="text-[13px] font-medium text-kv-body">
        {label}
      </label>
      <IconInput
        id={id}
        icon={Lock}
        type={shown ? 'text' : 'password'}
        required
        aria-describedby={hint && `${id}-hint`}
        end={
          onToggle && (
            <IconButton
              label={toggleLabel}
              size={40}
              tabIndex={skipsToggle ? -1 : undefined}
              onClick={onToggle}
            >
              {shown ? <EyeOff className="size-[18px]" /> : <Eye className="size-[18px]" />}
            </IconButton>
          )
        }
        {...rest}
      />
      {aside && <div className="absolute top-0 right-0 text-[13px]">{aside}</div>}
      {hint && (
        <p id={`${id}-hint`} className="text-[13px] text-kv-muted">
          {hint}
        </p>
      )}
    </div>
  );
}
