import { parsed, recordsIn } from '../records';

/** Something that was sent and has not ended. */
export interface OpenWish {
  /** Tells it from others of its step. */
  sign: string;
  user: string | null | undefined;
  name: string;
  /** Its idempotency key. */
  id?: Record<string, unknown> | undefined;
  /** By the server's clock; of an unclear one, the first time. */
  sentAt: number;
  /**
   * "refused": it was not done, and keeps its id for another try. "unclear": nobody knows. "seen": nobody knows, but the
   * person has seen how things stand, and went on with something else.
   */
  state: 'refused' | 'unclear' | 'seen';
}

/** Where the browser stores nothing, they last as long as the page. */
const kept = new Map<string, string>();

/** The open wishes of one step, in this tab or, those that cost money, in the whole browser. */
export function openWishes(step: unknown, isPayment = false, name = 'unanswered') {
  const place = `${name} ${signOf(step)}`;
  const storage = () => (isPayment ? localStorage : sessionStorage);

  function read(): OpenWish[] {
    try {
      return recordsIn(parsed(kept.get(place) ?? storage().getItem(place)));
    } catch {
      return [];
    }
  }
  /** Changes the list; nothing stays of an empty one. */
  function change(next: (open: OpenWish[]) => OpenWish[]) {
    const open = next(read());
    const text = JSON.stringify(open);
    kept.delete(place);
    try {
      if (open.length > 0) storage().setItem(place, text);
      else storage().removeItem(place);
    } catch {
      kept.set(place, text);
    }
  }
  return { place, read, change };
}

/** For so long the same wish means the same request, without a question. */
const SAME_WISH_MS = 600_000;
/** Who wants the same later than that wants another one: the server would only repeat its old answer. */
const ID_LASTS_MS = 86_400_000;

/**
 * How a wish goes out, whose last try is known unless it has ended. The first row that fits counts.
 *
 * | what was sent           | its age           | asks                         | id                           |
 * | ----------------------- | ----------------- | ---------------------------- | ---------------------------- |
 * | nothing                 |                   | only about others            | new                          |
 * | refused                 | less than a day   | only about others            | same, or new at a new price  |
 * | refused                 | a day or more     | only about others            | new                          |
 * | anything else, no id    | any               | yes                          | none                         |
 * | unclear                 | up to ten minutes | if its name tells of changes | same                         |
 * | unclear or seen         | less than a day   | yes                          | same                         |
 * | unclear or seen         | a day or more     | yes                          | new                          |
 */
export function nextTry(
  last: OpenWish | undefined,
  { name, id: newId }: Pick<OpenWish, 'name' | 'id'>,
  now: number,
) {
  const lost = last?.state === 'refused' ? undefined : last;
  const age = now - (last?.sentAt ?? 0);
  const isOld = age >= ID_LASTS_MS;
  // Whoever has agreed to another price wants another order, unless the first one may have been done.
  const isRepriced = !lost && last?.id?.expectedAmount !== newId?.expectedAmount;
  const keepsId = !!last?.id && !isOld && !isRepriced;
  const repeated = keepsId ? lost : undefined;
  return {
    id: keepsId ? { ...newId, ...last.id } : newId,
    /** The last try, if nobody knows what has become of it. */
    lost,
    /** The same, if the server gets that request again. */
    repeated,
    isOld,
    /** The person has to see how things stand. Another name tells that they have changed, maybe by the last try. */
    asks: repeated?.state !== 'unclear' || repeated.name !== name || age < 0 || age > SAME_WISH_MS,
  };
}

/** Tells things apart without keeping them: what somebody sends has no place in the browser's storage. */
export function signOf(thing: unknown) {
  const text = JSON.stringify(thing instanceof FormData ? [...thing].map(entryOf) : thing) ?? '';
  let [a, b] = [0x811c9dc5, 0x9e3779b9];
  for (let index = 0; index < text.length; index++) {
    const code = text.charCodeAt(index);
    a = Math.imul(a ^ code, 0x01000193);
    b = Math.imul(b ^ code, 0x85ebca6b) ^ (b >>> 13);
  }
  return `${(a >>> 0).toString(36)}-${(b >>> 0).toString(36)}-${text.length}`;
}

const entryOf = ([name, value]: [string, FormDataEntryValue]) =>
  value instanceof File ? [name, value.name, value.size, value.lastModified] : [name, value];
