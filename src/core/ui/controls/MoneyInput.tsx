import { type ComponentProps, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useText } from '../../session/language';
import { plainAmount, unclearAmount } from '../texts/plainAmount';
import { Input } from './fields';
import { mergeClasses } from './mergeClasses';

interface MoneyInputProps extends Omit<ComponentProps<typeof Input>, 'value' | 'onChange' | 'type'> {
  value: string;
  /** Hears the amount as a plain number, however it was written; what could mean several stays as typed. */
  onChange: (amount: string) => void;
  /** What speaks against any amount, in place of the browser's own words about the limits. */
  problem?: string;
}

/** A field for money. A number field of the browser would drop the comma of "12,50" and make 1250 of it. */
export function MoneyInput({
  value,
  onChange,
  problem = '',
  min,
  max,
  step = 0.01,
  ref,
  className,
  ...rest
}: MoneyInputProps) {
  const t = useText();
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current as HTMLInputElement);
  const [typed, setTyped] = useState(value);

  const unclear = t(...unclearAmount);
  useEffect(() => {
    // The browser knows what speaks against a number, and says it in its own language.
    const number = document.createElement('input');
    Object.assign(number, { type: 'number', min: min ?? '', max: max ?? '', step, value });
    const isSound = number.validity.valid && (value === '' || plainAmount(value) === value);
    field.current?.setCustomValidity(problem || (isSound ? '' : number.validationMessage || unclear));
  }, [value, min, max, step, problem, unclear]);

  return (
    <Input
      ref={field}
      inputMode="decimal"
      autoComplete="off"
      className={mergeClasses('user-invalid:border-kv-err', className)}
      value={plainAmount(typed) === value ? typed : value}
      onChange={({ target }) => {
        if (/[^-\d\s.,]/.test(target.value)) return;
        setTyped(target.value);
        onChange(plainAmount(target.value) ?? target.value);
      }}
      {...rest}
    />
  );
}
