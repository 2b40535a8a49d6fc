/*
 * Turns a `CreditForm` description into a working form, so one component serves recharge,
 * withdrawal and transfer. What is typed is kept here as strings by field name, and a submit hands
 * it to `sendCredits` through `useAction`. While that runs, `busy` locks the fields and the
 * button. Success empties the form, whereas a refusal leaves the text for another try.
 */
import { type FormEvent, useState } from 'react';
import { explain } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input, Select, Textarea } from '../../core/ui/controls/fields';
import { MoneyInput } from '../../core/ui/controls/MoneyInput';
import { Options } from '../../core/ui/controls/Options';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { type CreditForm, emptyCreditForm, isComplete, sendCredits } from './creditForms';
import { creditBalanceKey, creditHistoryKey } from './credits';

/** Moves dollars: asks how many and where to, and sends them. */
export function CreditFormPanel({ form }: { form: CreditForm }) {
  // The initial values are taken on the first render only. A different `form` given to the same
  // instance would not reset them, so each form needs its own key.
  const [typed, setTyped] = useState(() => emptyCreditForm(form));
  const { run, busy } = useAction(sendCredits, {
    failure: explain(form.failure),
    report: notify,
    reloads: [creditBalanceKey, creditHistoryKey],
    // Emptying goes back to the starting values, so a select returns to its first option and not
    // to a blank.
    done: () => setTyped(emptyCreditForm(form)),
  });

  function submit(event: FormEvent) {
    // Otherwise the browser would submit the form itself and load a new page.
    event.preventDefault();
    void run(form, typed);
  }

  return (
    // The server decides about amounts, also about those that the browser's own check refuses.
    <form noValidate onSubmit={submit} className="flex max-w-md flex-col gap-4">
      {form.fields.map(({ name, label, placeholder, options, isNote }) => {
        // The amount stays a string here too; `sendCredits` turns it into a number.
        const change = (value: string) => setTyped({ ...typed, [name]: value });
        const field = {
          placeholder,
          disabled: busy,
          value: typed[name] ?? '',
          // `MoneyInput` passes the text itself and not an event. Its `onChange` therefore stands
          // after the spread, where the later prop wins over this one.
          onChange: ({ target }: { target: { value: string } }) => change(target.value),
        };
        return (
          <FieldLabel key={name}>
            {label}
            {options ? (
              <Select {...field}>
                <Options of={options} />
              </Select>
            ) : isNote ? (
              <Textarea rows={3} {...field} />
            ) : name === 'amount' ? (
              <span className="flex items-center gap-3">
                <MoneyInput min={0} {...field} onChange={change} />
                USD
              </span>
            ) : (
              <Input autoComplete="off" {...field} />
            )}
          </FieldLabel>
        );
      })}
      <Button type="submit" size="lg" loading={busy} disabled={busy || !isComplete(form, typed)}>
        {busy ? form.busy : form.button}
      </Button>
    </form>
  );
}
