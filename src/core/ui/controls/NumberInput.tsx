import { type ComponentProps, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { pageText } from '../../session/texts';
import { plainNumber, unclearNumber } from '../texts/plainAmount';
import { Input } from './fields';
import { mergeClasses } from './mergeClasses';

export interface NumberInputProps extends Omit<ComponentProps<typeof Input>, 'value' | 'onChange' | 'type'> {
  value: string;
  /** Hears the plain number, however it was written; what can't be read stays as typed, and its form isn't sent. */
  onChange: (number: string) => void;
  isMoney?: boolean;
  /** What speaks against any number, in place of the browser's own words about the limits. */
  problem?: string;
}

/**
 * The one field for numbers. In one of the browser's own, "2,000" is 2000 or nothing, "1。5" is 15, and nobody is told.
 */
export function NumberInput({
  value,
  onChange,
  isMoney,
  problem = '',
  min = '',
  max = '',
  step = '',
  ref,
  className,
  ...rest
}: NumberInputProps) {
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current as HTMLInputElement);
  const [typed, setTyped] = useState(value);
  const unclear = value === '' || plainNumber(value, isMoney) === value ? '' : pageText(...unclearNumber);

  useEffect(() => {
    // The browser knows what speaks against a number, and says it in its own language.
    const number = Object.assign(document.createElement('input'), { type: 'number', min, max, step, value });
    const isBeyond = !number.validity.valid;
    field.current?.setCustomValidity(
      unclear || problem || (isBeyond ? number.validationMessage || pageText(...unclearNumber) : ''),
    );
  }, [value, min, max, step, problem, unclear]);

  useEffect(() => {
    const form = unclear && field.current?.form;
    if (!form) return;
    // Some forms leave all checks to the server, which would hear of no number, or of another one.
    function hold(sending: Event) {
      if (field.current?.reportValidity()) return;
      sending.preventDefault();
      sending.stopImmediatePropagation();
    }
    form.addEventListener('submit', hold, true);
    return () => form.removeEventListener('submit', hold, true);
  }, [unclear]);

  return (
    <>
      <Input
        ref={field}
        inputMode="decimal"
        autoComplete="off"
        className={mergeClasses('user-invalid:border-kv-err', className)}
        value={plainNumber(typed, isMoney) === value ? typed : value}
        onChange={({ target }) => {
          setTyped(target.value);
          onChange(plainNumber(target.value, isMoney) ?? target.value.trim());
        }}
        {...rest}
      />{' '}
      {unclear && (
        <span role="alert" className="text-[13px] font-normal text-kv-err">
          {unclear}
        </span>
      )}
    </>
  );
}
