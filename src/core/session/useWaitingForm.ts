import { useState, useSyncExternalStore } from 'react';
import { isRecord } from '../records';
import { useAuth } from './auth';
import { unsentTexts, watchUnsentTexts } from './unsentTexts';
import { userIdOf } from './user';

/**
 * A form that whoever leaves it, to verify an address or to top up, finds again as it was. It waits in the tab until
 * `forget`: when it has been sent, or was cancelled. That empties it wherever it is open, also for somebody who left it
 * while it was being sent and has come back. Its values have to survive JSON.
 */
export function useWaitingForm<Form extends object>(place: string, empty: Form) {
  const { user } = useAuth();
  const texts = unsentTexts(userIdOf(user));
  const waiting = useSyncExternalStore(watchUnsentTexts, () => texts.get(place));
  const [wasWaiting] = useState(waiting !== '');
  const formIn = (text: string): Form => ({ ...empty, ...read<Form>(text) });
  return {
    form: formIn(waiting),
    /** Somebody filled it in before: what comes from elsewhere, a template say, leaves it alone. */
    wasWaiting,
    /** Changes that build on the present values are a function. */
    change(changes: Partial<Form> | ((form: Form) => Partial<Form>)) {
      const form = formIn(texts.get(place));
      const changed = typeof changes === 'function' ? changes(form) : changes;
      texts.set(place, JSON.stringify({ ...form, ...changed }));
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
