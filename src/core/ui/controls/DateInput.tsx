import { type ComponentProps, useState } from 'react';
import { Input } from './fields';

/**
 * The one field for dates. React repeats the value of a field in its attribute, whereupon Firefox empties a date that is
 * being written: this one keeps its first attribute.
 */
export function DateInput({ value = '', ...rest }: Omit<ComponentProps<typeof Input>, 'type' | 'ref'>) {
  const [first] = useState(value);
  function write(field: HTMLInputElement | null) {
    if (field && field.value !== value) field.value = value;
  }
  // No other field is of this type.
  return <Input {...rest} type={'date' as 'text'} defaultValue={first} ref={write} />;
}
