import { type ComponentProps, type ReactNode, useId } from 'react';
import { DateInput } from './DateInput';
import { Input, Select, Textarea } from './fields';
import { MoneyInput } from './MoneyInput';
import { mergeClasses } from './mergeClasses';
import { NumberInput } from './NumberInput';
import { Options } from './Options';
import { Switch } from './Switch';

type Choice = string | number | boolean;

/** What the browser itself sees to: limits when the form is sent, and help while it is filled in. */
type Limits = Pick<
  ComponentProps<'input'>,
  | 'required'
  | 'min'
  | 'max'
  | 'step'
  | 'minLength'
  | 'maxLength'
  | 'pattern'
  | 'title'
  | 'placeholder'
  | 'autoComplete'
>;

/** One field of a form as data. */
export interface Field<Name extends string = string> extends Limits {
  name: Name;
  /** Without one, the placeholder names the field. */
  label?: string;
  kind?:
    | 'text'
    | 'number'
    | 'money'
    | 'date'
    | 'email'
    | 'url'
    | 'password'
    | 'textarea'
    | 'select'
    | 'checkbox'
    | 'switch';
  /** Of a select: what is stored and how it reads. */
  options?: readonly (readonly [value: Choice, text: string])[];
  /** Stands below the field. */
  hint?: ReactNode;
  /** Stands right of the control: a button that shows a password. */
  beside?: ReactNode;
  /** The lines of a text of several lines. */
  rows?: number;
  /** Takes the whole width; texts of several lines and boxes do so anyway. */
  wide?: boolean;
  /** For keys and code. */
  mono?: boolean;
  disabled?: boolean;
  /** What stands in place of the control while nobody edits. */
  shown?: ReactNode;
}

/** What a form hears of its fields: where the record has a number, somebody may have typed a text. */
type Typed<Values> = {
  [Name in keyof Values]?: number extends Values[Name] ? Values[Name] | string : Values[Name];
};

interface FieldTableProps<Values extends object> {
  fields: readonly Field<keyof Values & string>[];
  values: Values;
  /**
   * Hears of the one value that changed, and of its field. What was typed stays a text: the page converts it when it
   * sends.
   */
  onChange: (change: Typed<NoInfer<Values>>, field: Field) => void;
  /** None of the fields can be changed now. */
  disabled?: boolean | undefined;
  className?: string;
}

/** The fields of a form, drawn from a table: in two columns where there is room. */
export function FieldTable<Values extends object>({
  fields,
  values,
  onChange,
  disabled,
  className,
}: FieldTableProps<Values>) {
  return (
    <div className={mergeClasses('grid items-start gap-x-5 gap-y-4 sm:grid-cols-2', className)}>
      {fields.map((field) => (
        <FieldRow
          key={field.name}
          field={disabled ? { ...field, disabled } : field}
          value={values[field.name]}
          onChange={(value) => onChange({ [field.name]: value } as Typed<Values>, field)}
        />
      ))}
    </div>
  );
}

interface FieldRowProps {
  field: Field;
  value: unknown;
  onChange: (value: Choice) => void;
}

function FieldRow({ field, value, onChange }: FieldRowProps) {
  const { label, hint, beside, wide, kind = 'text' } = field;
  const id = useId();
  const isShown = field.shown !== undefined;
  const isBox = !isShown && (kind === 'checkbox' || kind === 'switch');
  const control = isShown ? (
    <output id={id} className="text-sm wrap-anywhere whitespace-pre-wrap">
      {field.shown}
    </output>
  ) : (
    <Control {...{ id, field, value, onChange }} />
  );
  return (
    <div
      className={mergeClasses(
        'flex min-w-0 flex-col gap-2',
        (wide ?? (isBox || kind === 'textarea')) && 'sm:col-span-full',
      )}
    >
      <div className={isBox ? 'flex items-center gap-2.5' : 'contents'}>
        {label && (
          <label
            htmlFor={id}
            className={mergeClasses(
              'text-[13px] font-medium text-kv-body',
              isBox && 'order-last text-sm font-normal text-kv-ink',
            )}
          >
            {label}
            {field.required && (
              <span aria-hidden="true" className="text-kv-err">
                {' *'}
              </span>
            )}
          </label>
        )}
        {beside ? (
          <div className="flex items-center gap-2 [&>button]:shrink-0">
            {control}
            {beside}
          </div>
        ) : (
          control
        )}
      </div>
      {hint && (
        <div id={`${id}-hint`} className="text-[13px] text-kv-muted">
          {hint}
        </div>
      )}
    </div>
  );
}

function Control({ id, field, value, onChange }: FieldRowProps & { id: string }) {
  const {
    label,
    kind = 'text',
    options = [],
    hint,
    rows = 3,
    mono,
    beside: _,
    wide: __,
    shown: ___,
    ...limits
  } = field;
  const common = {
    id,
    'aria-label': label ? undefined : limits.placeholder,
    'aria-describedby': hint ? `${id}-hint` : undefined,
    ...limits,
  };
  if (kind === 'checkbox' || kind === 'switch') {
    const Box = kind === 'switch' ? Switch : 'input';
    const checked = Boolean(value);
    return (
      <Box
        type="checkbox"
        {...common}
        checked={checked}
        onChange={({ target }) => onChange(target.checked)}
      />
    );
  }
  const typed = {
    ...common,
    value: String(value ?? ''),
    onChange: ({ target }: { target: { value: string } }) => onChange(target.value),
    className: mono ? 'font-mono text-[13px]' : undefined,
  };
  if (kind === 'textarea') return <Textarea rows={rows} {...typed} />;
  if (kind === 'money') return <MoneyInput {...typed} onChange={onChange} />;
  if (kind === 'number') return <NumberInput {...typed} onChange={onChange} />;
  if (kind === 'date') return <DateInput {...typed} />;
  if (kind !== 'select') return <Input type={kind} {...typed} />;

  function choose({ target }: { target: { value: string } }) {
    const chosen = options.find(([option]) => String(option) === target.value);
    onChange(chosen ? chosen[0] : target.value);
  }
  return (
    <Select {...typed} onChange={choose}>
      <Options of={options.map(([option, text]) => [String(option), text])} chosen={typed.value} />
    </Select>
  );
}
