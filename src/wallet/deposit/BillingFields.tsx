/*
 * Draws inputs for a billing address from data, with labels kept as pairs of texts that t chooses
 * from.
 */
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { type BillingField, countries } from './billing';

export function BillingFields({ fields }: { fields: BillingField[] }) {
  const t = useText();
  // A field without a placeholder of its own shows its label there; its remaining properties go
  // straight to the input.
  return drawEach(fields, ({ id, label, placeholder = label, ...rest }) => (
    <FieldLabel key={id}>
      {t(...label)}
      <Input id={id} placeholder={t(...placeholder)} {...rest} />
    </FieldLabel>
  ));
}

/**
 * The select is uncontrolled: it starts at CN, and the choice is held by the element itself.
 */
export function CountryField() {
  const t = useText();
  return (
    <FieldLabel className="col-span-full">
      {t('Country or region', '国家或地区')}
      <Select id="awx-country" defaultValue="CN" autoComplete="billing country">
        {countries.map(([code, ...name]) => (
          <option key={code} value={code}>
            {t(...name)}
          </option>
        ))}
      </Select>
    </FieldLabel>
  );
}
