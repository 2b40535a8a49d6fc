import type { FormField } from '../../core/ui/FieldTable';

/**
 * A field for a secret, which the server never gives back: it starts empty and says whether one is stored. An empty one
 * keeps it. The page empties the field after a save.
 */
export const secretField = <Values>(field: FormField<Values>, isStored: unknown): FormField<Values> => ({
  kind: 'password',
  autoComplete: 'new-password',
  ...field,
  placeholder: isStored === true ? '已配置（不回显）；留空保留原值' : field.placeholder,
});
