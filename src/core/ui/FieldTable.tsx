import { type ComponentProps, type ReactNode, useId } from 'react';
import { Input, Select, Textarea } from './fields';
import { mergeClasses } from './mergeClasses';
import { Switch } from './Switch';

/** The browser's own limits and helps. */
type Limits = Pick<
  ComponentProps<'input'>,
  'required' | 'min' | 'max' | 'step' | 'minLength' | 'maxLength' | 'pattern' | 'placeholder' | 'autoComplete'
>;

export interface FormField<Values> extends Limits {
  name: keyof Values & string;
  label: string;
  kind?: 'text' | 'email' | 'url' | 'password' | 'number' | 'date' | 'textarea' | 'check' | 'switch';
  /** The values of a choice with their labels. */
  options?: Record<string, string>;
  /** The lines of a `textarea`. */
  rows?: number;
  /** A line below the control. */
  hint?: ReactNode;
  /** Stands right of the control: a button that shows a password. */
  beside?: ReactNode;
  /** Takes the whole width of the form. */
  wide?: boolean;
  /** For keys and code. */
  mono?: boolean;
  /** Whether the field can be changed now. */
  enabled?: (values: Values) => boolean;
}

interface FieldTableProps<Values extends object> {
  fields: FormField<Values>[];
  values: Values;
  /** Hears what was typed, also of numbers: whoever sends it converts it. */
  onChange: (changes: Partial<Values>) => void;
  disabled?: boolean;
}

/** The fields of a form as a table: a row for each, in two columns where there is room. */
export function FieldTable<Values extends object>({ fields, ...form }: FieldTableProps<Values>) {
  return (
    <div className="grid items-start gap-x-5 gap-y-4 sm:grid-cols-2">
      {fields.map((field) => (
        <FieldRow key={field.name} field={field} {...form} />
      ))}
    </div>
  );
}

function FieldRow<Values extends object>({
  field,
  values,
  onChange,
  disabled,
}: Omit<FieldTableProps<Values>, 'fields'> & { field: FormField<Values> }) {
  const id = useId();
  const { name, label, kind = 'text', options, rows, hint, beside, wide, mono, enabled, ...limits } = field;
  const set = (value: unknown) => onChange({ [name]: value } as Partial<Values>);
  const common = {
    id,
    disabled: disabled || enabled?.(values) === false,
    'aria-describedby': hint ? `${id}-hint` : undefined,
  };
  const isBox = kind === 'check' || kind === 'switch';

  function control() {
    if (isBox) {
      const Box = kind === 'switch' ? Switch : 'input';
      const checked = Boolean(values[name]);
      return (
        <Box type="checkbox" {...common} checked={checked} onChange={(event) => set(event.target.checked)} />
      );
    }
    const text = {
      ...common,
      value: String(values[name] ?? ''),
      onChange: (event: { target: { value: string } }) => set(event.target.value),
      className: mono ? 'font-mono text-[13px]' : undefined,
    };
    if (options) {
      return (
        <Select required={limits.required} {...text}>
          {Object.entries(options).map(([value, name]) => (
            <option key={value} value={value}>
              {name}
            </option>
          ))}
        </Select>
      );
    }
    const { required, minLength, maxLength, placeholder } = limits;
    return kind === 'textarea' ? (
      <Textarea rows={rows} {...{ required, minLength, maxLength, placeholder }} {...text} />
    ) : (
      <Input type={kind} {...limits} {...text} />
    );
  }

  return (
    <div
      className={mergeClasses(
        'flex min-w-0 flex-col gap-2',
        (wide || isBox || kind === 'textarea') && 'sm:col-span-full',
      )}
    >
      <div className={isBox ? 'flex items-center gap-2.5' : 'contents'}>
        <label
          htmlFor={id}
          className={mergeClasses('text-[13px] font-medium text-kv-body', isBox && 'order-last text-sm')}
        >
          {label}
        </label>
        {beside ? (
          <div className="flex items-center gap-2 [&>button]:shrink-0">
            {control()}
            {beside}
          </div>
        ) : (
          control()
        )}
      </div>
      {hint && (
        <p id={`${id}-hint`} className="text-[13px] text-kv-muted">
          {hint}
        </p>
      )}
    </div>
  );
}
