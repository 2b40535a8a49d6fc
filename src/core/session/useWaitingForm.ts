import { useRef, useState } from 'react';
import { isRecord } from '../records';
import { useAuth } from './auth';
import { unsentTexts } from './unsentTexts';
import { userIdOf } from './user';

/**
 * A form that whoever leaves it, to verify an address or to top up, finds again as it was. It waits in the tab until
 * `forget`: when it has been sent, or was cancelled. Its values have to survive JSON.
 * With `isWanted`, a form that waits from another occasion stays out.
 */
export function useWaitingForm<Form extends object>(
  place: string,
  empty: Form,
  isWanted: (waiting: Partial<Form>) => boolean = () => true,
) {
  const { user } = useAuth();
  const texts = unsentTexts(userIdOf(user));
  const [found] = useState(() => {
    const waiting = read<Form>(texts.get(place));
    return waiting && isWanted(waiting) ? waiting : undefined;
  });
  const [form, setForm] = useState<Form>({ ...empty, ...found });
  const latest = useRef(form);
  return {
    form,
    /** Somebody filled it in before: what comes from elsewhere, a template say, leaves it alone. */
    wasWaiting: found !== undefined,
    /** What comes later, after an upload say, is made from the form as it is by then. */
    change(changes: Partial<Form> | ((form: Form) => Partial<Form>)) {
      const made = typeof changes === 'function' ? changes(latest.current) : changes;
      latest.current = { ...latest.current, ...made };
      setForm(latest.current);
      texts.set(place, JSON.stringify(latest.current));
    },
    forget: () => texts.set(place, ''),
  };
}

function read<Form>(text: string): Partial<Form> | undefined {
  try {
    const form: unknown = JSON.parse(text);
    return isRecord(form) ? (form as Partial<Form>) : undefined;
  } catch {
    return undefined;
  }
}
