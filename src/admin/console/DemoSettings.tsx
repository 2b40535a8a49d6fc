import { type FormEvent, useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { tell } from '../../core/ui/dialogs/browserDialogs';
import { AdminPage } from '../kit/AdminPage';
import { FormSection } from '../kit/FormSection';

interface DemoSettingsProps<Values extends object> {
  title: string;
  line: string;
  defaults: Values;
  /** The parts of the form; which fields are open may depend on the others. */
  sections: (values: Values) => [title: string, fields: Field<keyof Values & string>[]][];
}

/** A form that lives as long as its page: nothing of it is stored yet, and it says so. */
export function DemoSettings<Values extends object>({
  title,
  line,
  defaults,
  sections,
}: DemoSettingsProps<Values>) {
  const [values, setValues] = useState(defaults);

  function save(event: FormEvent) {
    event.preventDefault();
    tell('设置已保存（演示模式）');
  }

  return (
    <AdminPage title={title} line={line}>
      <form onSubmit={save} className="flex flex-col gap-4">
        {sections(values).map(([name, fields]) => (
          <FormSection key={name} title={name}>
            <FieldTable
              fields={fields}
              values={values}
              onChange={(change) => setValues((now) => ({ ...now, ...change }))}
            />
          </FormSection>
        ))}
        <Button type="submit" className="self-start">
          保存设置
        </Button>
      </form>
    </AdminPage>
  );
}
