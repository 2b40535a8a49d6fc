/** The keys of the keyboard that are no characters, as X11 numbers them. */
const specialKeys = {
  Backspace: 0xff08,
  Tab: 0xff09,
  Enter: 0xff0d,
  Escape: 0xff1b,
  Delete: 0xffff,
} as const;

export type SpecialKey = keyof typeof specialKeys;

export const isSpecialKey = (key: string): key is SpecialKey => Object.hasOwn(specialKeys, key);

/** A key as the remote browser gets it; characters have no code. */
export type Key = [keysym: number, code: string | null];

export const specialKey = (name: SpecialKey): Key => [specialKeys[name], name];

const asKeys: Record<string, SpecialKey> = { '\r': 'Enter', '\n': 'Enter', '\t': 'Tab' };

/** The keys that write a text. */
export function keysOf(text: string): Key[] {
  return [...text].flatMap((character): Key[] => {
    const name = asKeys[character];
    if (name) return [specialKey(name)];
    const point = character.codePointAt(0) ?? 0;
    if (point < 32 || point === 127) return [];
    return [[point > 255 ? 0x01000000 | point : point, null]];
  });
}

/** What the field of an on-screen keyboard holds at rest, so that Backspace finds something to delete. */
export const restingText = '\u200b';

/** What somebody did in that field: wrote a text, deleted backwards, or nothing. */
export function readField(value: string, inputType = ''): { text: string } | 'Backspace' | undefined {
  const text = value.replaceAll(restingText, '');
  if (text === '' && value !== '') return undefined;
  return value === '' || inputType === 'deleteContentBackward' ? 'Backspace' : { text };
}
