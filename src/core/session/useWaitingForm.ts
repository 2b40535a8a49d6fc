import { useState, useSyncExternalStore } from 'react';
import { useLocation } from 'react-router';
import { isConsole } from '../features';
import { parsed, partOf } from '../records';
import { useAuth } from './auth';
import { unsentTexts, watchUnsentTexts, writingOperator } from './unsentTexts';
import { userIdOf } from './user';

/** In small letters, the names of fields that hold a password, a key, or the number of a card or a bank account. */
type Secret =
  `${string}${'password' | 'secret' | 'api_key' | 'apikey' | 'private_key' | 'privatekey' | 'cardnumber' | 'accountnumber'}${string}`;

/** Such a field is refused: what it holds is written down nowhere. */
export type WithoutSecrets<Form> =
  Extract<Lowercase<keyof Form & string>, Secret> extends never
    ? unknown
    : 'a secret needs a useState of its own';

/** The fields that are not as they were. */
const changesTo = <Form extends object>(before: Partial<Form>, now: object) =>
  Object.fromEntries(
    Object.entries(now).filter(
      ([name, value]) => JSON.stringify(value) !== JSON.stringify(before[name as keyof Form]),
    ),
  ) as Partial<Form>;

const count = (fields: object) => Object.keys(fields).length;

/** Who types on this page: the console's belong to its operator, whoever is signed in as a user. */
function useWriter() {
  const { user } = useAuth();
  const { pathname } = useLocation();
  return isConsole(pathname) ? writingOperator() : userIdOf(user);
}

/**
 * The one way to keep what people type: whoever leaves a form, or has to sign in again, finds it as it was. Its place
 * names what it is about: the record, and its version if there are several. Only what somebody changed waits there, in
 * the tab; every other field is as `empty` has it now, be that a first value or what is stored. Values have to survive
 * JSON. Over a stored record an `UnsavedNote` tells whoever comes back which of the two they see.
 */
export function useWaitingForm<Form extends object>(place: string, empty: Form & WithoutSecrets<Form>) {
  const texts = unsentTexts(useWriter());
  const waiting = useSyncExternalStore(watchUnsentTexts, () => texts.get(place));
  const changesIn = (text: string) => changesTo<Form>(empty, partOf(parsed(text)));
  const changes = changesIn(waiting);
  const form: Form = { ...empty, ...changes };
  /** What was there when the form opened. */
  const [opened, setOpened] = useState({ place, changes });
  if (opened.place !== place) setOpened({ place, changes });

  const write = (left: Partial<Form>) => texts.set(place, count(left) > 0 ? JSON.stringify(left) : '');
  const typed = () => changesIn(texts.get(place));
  /** The values of this moment, for work that goes on longer than a page is drawn. */
  const latest = (): Form => ({ ...empty, ...typed() });

  return {
    form,
    latest,
    /** What somebody changed, for a save that sends nothing else. */
    changes,
    isChanged: count(changes) > 0,
    /** Some of it is of an earlier visit, and nobody has touched that since. */
    isFound: count(changesTo(opened.changes, changes)) < count(changes),
    /** What builds on the present values is a function. */
    change(next: Partial<Form> | ((form: Form) => Partial<Form>)) {
      const now = latest();
      write(changesTo<Form>(empty, { ...now, ...(typeof next === 'function' ? next(now) : next) }));
    },
    /**
     * For what was sent, or is given up. It empties the form wherever it is open, also for somebody who left it while it
     * was being sent and has come back; what they have typed since then stays, be it the old value.
     */
    forget: () => write(changesTo(form, latest())),
    /** Gives up what an earlier visit has left. */
    forgetFound: () => write(changesTo(opened.changes, typed())),
  };
}

export type WaitingForm<Form extends object> = ReturnType<typeof useWaitingForm<Form>>;
