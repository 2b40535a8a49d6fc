import { drawEach } from './Boundary';

/** Values with their labels; a list where the order matters, since numbers always come first in a record. */
export type Choices = Record<string, string> | readonly (readonly [value: string | number, label: string])[];

const isList = (choices: Choices): choices is Exclude<Choices, Record<string, string>> =>
  Array.isArray(choices);

/** What a `Select` offers. What is chosen but not offered stays chosen until somebody changes it. */
export function Options({ of, chosen }: { of: Choices; chosen?: unknown }) {
  const offered = isList(of) ? of : Object.entries(of);
  const isOldChoice = !!chosen && !offered.some(([value]) => String(value) === String(chosen));
  return (
    <>
      {drawEach(offered, ([value, label]) => (
        <option key={value} value={value}>
          {label}
        </option>
      ))}
      {isOldChoice && <option>{String(chosen)}</option>}
    </>
  );
}
