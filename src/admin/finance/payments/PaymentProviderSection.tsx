/*
 * Draws the form section of one payment provider: its switch, its fields, its payment methods if
 * it has any, and a button that tests the connection. The values belong to the parent, and each
 * edit goes up through `onChange`. The section itself only remembers whether API keys are
 * readable. Every field passes through `withState`, which decides whether it is open, what hint it
 * has and how it is drawn.
 */
import { useState } from 'react';
import { reason } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { Button } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { Switch } from '../../../core/ui/controls/Switch';
import { ActionButton } from '../../kit/ActionButton';
import { adminClient } from '../../kit/adminClient';
import type { FieldName } from '../../kit/edits';
import { FormSection } from '../../kit/FormSection';
import { noSecrets, type PaymentForm, type Provider } from './paymentProviders';

interface PaymentProviderSectionProps {
  provider: Provider;
  values: PaymentForm;
  /**
   * `change` holds only the fields that were edited, to be merged into the values.
   */
  onChange: (change: Partial<PaymentForm>, field: FieldName) => void;
  /** Nothing was loaded yet. */
  closed: boolean;
  saving: boolean;
  /** The secrets that have to be typed again. */
  unsaved: string[];
}

/** One payment provider. While it is off, its fields are closed and keep what they hold. */
export function PaymentProviderSection({
  provider: { id, name, title, account, fields, methods },
  values,
  onChange,
  closed,
  saving,
  unsaved,
}: PaymentProviderSectionProps) {
  // One choice for the whole section, and keys start hidden.
  const [isShown, setShown] = useState(false);
  // For the id "alipay" this is "alipay_enabled". `as const` keeps that literal type, so it can
  // index the form's values.
  const enabled = `${id}_enabled` as const;
  // The switch itself heeds only `closed`. If it followed `isOff` too, a provider that is off
  // could never be turned on again.
  const isOff = closed || !values[enabled];

  /** A save empties the secrets: nothing is typed there meanwhile. */
  function withState(field: Field<keyof PaymentForm>): Field<keyof PaymentForm> {
    // Only secrets close during a save; the other fields can still be edited.
    const disabled = isOff || (saving && field.name in noSecrets);
    // The warning goes as soon as something is typed, though the name stays in `unsaved` until a
    // save succeeds.
    const isMissing = unsaved.includes(field.name) && !values[field.name];
    const hint = isMissing ? <span className="text-kv-err">可能未保存，请重新输入。</span> : field.hint;
    // Other secrets leave here and keep the kind that their definition gives them.
    if (!field.name.endsWith('_api_key')) return { ...field, disabled, hint };
    const beside = (
      <Button variant="outline" size="sm" onClick={() => setShown(!isShown)}>
        {isShown ? '隐藏' : '显示'}
      </Button>
    );
    return { ...field, disabled, hint, beside, kind: isShown ? 'text' : 'password' };
  }

  return (
    <FormSection
      title={title}
      aside={
        <label htmlFor={enabled} className="flex min-h-10 items-center gap-2 text-sm">
          启用
          <Switch
            id={enabled}
            checked={values[enabled]}
            disabled={closed}
            onChange={({ target }) => onChange({ [enabled]: target.checked }, { label: title })}
          />
        </label>
      }
    >
      <FieldTable fields={fields(values).map(withState)} values={values} onChange={onChange} />
      {methods && (
        <fieldset className="rounded-2xl bg-kv-soft p-4">
          <legend className="float-left mb-3 text-[13px] font-medium text-kv-body">支付方式开关：</legend>
          <FieldTable
            fields={methods}
            values={values}
            onChange={onChange}
            disabled={isOff}
            className="clear-both"
          />
        </fieldset>
      )}
      <div>
        <ActionButton
          disabled={isOff || !values[account]}
          work={() => adminClient.act(path`/payment-settings/${id}/test`)}
          failure={(error) => {
            // A reason from the server is added to the message, as in "连接失败: 商户证书已过期". Without one
            // the plain text has to do.
            const told = reason(error, '');
            return told ? `连接失败: ${told}` : '测试连接失败';
          }}
          success={`${name} 连接成功！`}
        >
          测试连接
        </ActionButton>
      </div>
    </FormSection>
  );
}
