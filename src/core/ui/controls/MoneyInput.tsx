import { NumberInput, type NumberInputProps } from './NumberInput';

/** A field for money. */
export const MoneyInput = (props: Omit<NumberInputProps, 'isMoney'>) => (
  <NumberInput isMoney step={0.01} {...props} />
);
