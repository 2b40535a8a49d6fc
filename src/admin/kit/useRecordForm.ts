import { useState } from 'react';
import { ExplainedError, statusOf } from '../../core/api/errors';
import type { Raw } from '../../core/records';
import { pageText } from '../../core/session/texts';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { chooseWay } from '../../core/ui/dialogs/confirmation';
import { plainNumber, unclearNumber } from '../../core/ui/texts/plainAmount';
import { clashesOf, clashText, type Edit, type FieldName } from './edits';

interface RecordFormOptions<Values extends object, Result> {
  /** Names the record: what an operator changes waits under this name until it was saved or given up. */
  place: string;
  /** The record as the screen knows it, in the form's own terms. */
  shown: Values;
  /** Reads it as it is now; nothing where it has gone. */
  read: () => Promise<Values | undefined>;
  /** Sends the whole record. */
  send: (record: Values) => Promise<Result>;
  /** Puts what was sent on the screen, where nothing else does; without its secrets. */
  keep?: (record: Values) => Promise<unknown>;
}

/** What such fields hold is written down nowhere, and lives no longer than the form. */
const isSecret = (name: string, autoComplete?: string) =>
  autoComplete === 'new-password' || /pass|secret|(private|api)_?key/i.test(name);

/**
 * The one way to change a stored record. The form holds only what this operator has changed. A save reads the record
 * just before, lays the changes over it, and asks where somebody else has changed the same.
 */
export function useRecordForm<Values extends object, Result>(options: RecordFormOptions<Values, Result>) {
  const shown = options.shown as Raw;
  const waiting = useWaitingForm<Edits>(options.place, {});
  const [secrets, setSecrets] = useState<Raw>({});
  const [looked, setLooked] = useState<Edits>({});
  const edits = Object.entries({ ...waiting.form, ...looked }).filter(
    (entry): entry is [string, Edit] => !!entry[1],
  );
  const changed = edits.filter(([name, { value }]) => !isSame(value, shown[name]));
  const isChanged = changed.some(([name]) => !looked[name]);
  const changes = { ...valuesOf(changed), ...secrets } as Partial<Values>;

  /** What was only looked at is a change as soon as somebody edits or saves it. */
  function takeLooked() {
    waiting.change(looked);
    setLooked({});
  }

  function change(
    changes: Partial<Values>,
    { label, options, kind, required, autoComplete }: FieldName = {},
  ) {
    takeLooked();
    for (const [name, value] of Object.entries(changes)) {
      if (isSecret(name, autoComplete)) setSecrets((now) => ({ ...now, [name]: value }));
      else {
        waiting.change(({ [name]: edit }) => {
          const before = edit ? edit.before : shown[name];
          return {
            [name]: isSame(value, before) ? undefined : { value, before, label, options, kind, required },
          };
        });
      }
    }
  }

  /** The field that says what is wrong may stand on another tab. */
  function expectNumbers() {
    for (const [name, { value, label = name, kind, required }] of changed) {
      const isNumber = kind === 'number' || kind === 'money';
      if (
        isNumber &&
        (value !== '' || required) &&
        plainNumber(String(value), kind === 'money') === undefined
      ) {
        throw new ExplainedError(`${label}: ${pageText(...unclearNumber)}`);
      }
    }
  }

  async function readNow() {
    const record = await options.read().catch((error) => {
      if (statusOf(error) !== 404) throw error;
    });
    if (record) return record as Raw;
    throw new ExplainedError(pageText('This has been deleted meanwhile.', '此内容已被删除，无法保存。'));
  }

  /** Gives what is left of the edits once the operator has decided about those that somebody else's stand against. */
  async function settle(now: Raw) {
    const clashes = clashesOf(edits, now);
    if (clashes.length === 0) return edits;
    const way = await chooseWay(clashText(clashes, now), {
      yes: pageText('Use mine', '用我的'),
      other: pageText('Keep theirs', '保留现在的'),
    });
    const isMine = way === 'yes';
    waiting.change(
      Object.fromEntries(
        clashes.map(([name, edit]) => [name, isMine ? { ...edit, before: now[name] } : undefined]),
      ),
    );
    return isMine ? edits : edits.filter((edit) => !clashes.includes(edit));
  }

  return {
    values: { ...shown, ...changes } as Values,
    changes,
    change,
    isChanged,
    /** There are changes of an earlier visit. */
    isFound: waiting.isFound && isChanged,
    forgetFound: waiting.forgetFound,
    /** Shows other values. Whoever only looks at them has changed nothing. */
    look: (values: Partial<Values>) =>
      setLooked(
        Object.fromEntries(
          Object.entries(values).map(([name, value]) => [name, { value, before: shown[name] }]),
        ),
      ),
    async save() {
      takeLooked();
      expectNumbers();
      const now = await readNow();
      const record = { ...now, ...valuesOf(await settle(now)) } as Raw;
      const result = await options.send({ ...record, ...secrets } as Values);
      await options.keep?.(record as Values);
      // What was typed since then changes what was sent.
      waiting.change((left) =>
        Object.fromEntries(
          Object.entries(left).map(([name, edit]) => [
            name,
            edit && !isSame(edit.value, record[name]) ? { ...edit, before: record[name] } : undefined,
          ]),
        ),
      );
      return result;
    },
    forgetSecrets: () => setSecrets({}),
    /** Gives up all changes. */
    forget() {
      waiting.forget();
      setLooked({});
      setSecrets({});
    },
  };
}

type Edits = Record<string, Edit | undefined>;

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const valuesOf = (edits: [string, Edit][]): Raw =>
  Object.fromEntries(edits.map(([name, { value }]) => [name, value]));
