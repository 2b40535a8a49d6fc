import type { Field } from '../../core/ui/controls/FieldTable';

/**
 * A field for a secret, which the server never gives back: it starts empty and says whether one is stored. An empty one
 * keeps it. The page empties the field after a save.
 */
export const secretField = <Name extends string>(field: Field<Name>, isStored: unknown): Field<Name> => ({
  kind: 'password',
  autoComplete: 'new-password',
  ...field,
  ...(isStored === true && { placeholder: '已配置（不回显）；留空保留原值' }),
});
