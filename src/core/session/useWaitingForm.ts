import { useSyncExternalStore } from 'react';
import { useLocation } from 'react-router';
import { parsed, partOf } from '../records';
import { useAuth } from './auth';
import { unsentTexts, watchUnsentTexts, writingOperator } from './unsentTexts';
import { userIdOf } from './user';

/** In small letters, the names of fields that hold a password, a key or a card's number. */
type Secret =
  `${string}${'password' | 'secret' | 'api_key' | 'apikey' | 'private_key' | 'privatekey' | 'cardnumber'}${string}`;

/** Such a field is refused: what it holds is written down nowhere, and needs a state of its own. */
export type WithoutSecrets<Form> =
  Extract<Lowercase<keyof Form & string>, Secret> extends never ? unknown : never;

/** The fields that are not as they were. */
const changesTo = <Form extends object>(before: Form, now: object) =>
  Object.fromEntries(
    Object.entries(now).filter(
      ([name, value]) => JSON.stringify(value) !== JSON.stringify(before[name as keyof Form]),
    ),
  ) as Partial<Form>;

/** Who types on this page: the console's belong to its operator, whoever is signed in as a user. */
function useWriter() {
  const { user } = useAuth();
  const { pathname } = useLocation();
  return pathname.startsWith('/admin') ? writingOperator() : userIdOf(user);
}

/**
 * The one way to keep what people type: whoever leaves a form, or has to sign in again, finds it as it was. Its place
 * names the record that it is about. Only what somebody changed waits there, in the tab; every other field is as `empty`
 * has it now, be that a first value or what is stored. Values have to survive JSON.
 */
export function useWaitingForm<Form extends object>(place: string, empty: Form & WithoutSecrets<Form>) {
  const texts = unsentTexts(useWriter());
  const waiting = useSyncExternalStore(watchUnsentTexts, () => texts.get(place));
  const changesIn = (text: string) => changesTo<Form>(empty, partOf(parsed(text)));
  const changes = changesIn(waiting);
  const form: Form = { ...empty, ...changes };

  function keep(typed: object) {
    const left = changesTo<Form>(empty, typed);
    texts.set(place, Object.keys(left).length > 0 ? JSON.stringify(left) : '');
  }

  return {
    form,
    /** What somebody changed, for a save that sends nothing else. */
    changes,
    isChanged: Object.keys(changes).length > 0,
    /** What builds on the present values is a function. */
    change(next: Partial<Form> | ((form: Form) => Partial<Form>)) {
      const typed = changesIn(texts.get(place));
      keep({ ...typed, ...(typeof next === 'function' ? next({ ...empty, ...typed }) : next) });
    },
    /**
     * For what was sent, or is given up. It empties the form wherever it is open, also for somebody who left it while it
     * was being sent and has come back; what they have typed since then stays.
     */
    forget: () => keep(changesTo(form, changesIn(texts.get(place)))),
  };
}

export type WaitingForm<Form extends object> = ReturnType<typeof useWaitingForm<Form>>;
