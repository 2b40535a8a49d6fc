/*
 * Puts messages back into a text box, edits its text and checks which of them are still sent under
 * their own id, and where they stand. State passes from `putBack` through `rewrite` to
 * `messagesIn`; reading what the tab holds is checked apart.
 */
import { expect, it } from 'vitest';
import { fromTab, messagesIn, type Outgoing, putBack, rewrite } from './outgoing';

const outgoing = (text: string): Outgoing => ({ id: text, text, files: [] });
const one = outgoing('one');
const lines = outgoing('a\nb');

/** "|" is the caret behind each change. */
it.each<[string, Outgoing[], string[], string[]]>([
  ['goes first', [one], ['one\ntwo|'], ['=one', 'two']],
  ['goes in its place', [one, lines], ['one\nmore\n|a\nb\n'], ['=one', 'more', '=a\nb']],
  ['is not what reads the same', [one], ['one|one\n', 'one\n|one\n'], ['one', '=one']],
  ['is new once it was changed', [one, lines], ['one!|\na\nb\n'], ['one!', '=a\nb']],
  ['is new once somebody went on in its line', [one], ['one two|'], ['one two']],
  ['is itself once the change is undone', [one], ['on|\n', 'one|\n'], ['=one']],
  ['is gone with its text', [one, one], ['|one\n', 'one\none|\n'], ['=one', 'one']],
])('what came back %s', (_, messages, changes, expected) => {
  const box = changes.reduce(
    (state, change) => rewrite(state, change.replace('|', ''), change.indexOf('|')),
    putBack({ text: '', returned: [] }, messages),
  );
  const sent = messagesIn({ ...box, attachments: [] });
  // `outgoing` gives a message its text as id, while newly written text gets one from `newId`, so
  // "=" marks a message that is still itself.
  expect(sent.map(({ id, text }) => (id === text ? `=${text}` : text))).toEqual(expected);
});

it('puts messages below those that came back before, or above, and above what is being written', () => {
  const box = putBack({ text: 'typed', returned: [] }, [one]);
  // `one` ends at 0 + 3 + 1 = 4, so the lines go in there, before "typed".
  expect(putBack(box, [lines]).text).toBe('one\na\nb\ntyped');
  expect(putBack(box, [lines], 0).text).toBe('a\nb\none\ntyped');
});

it('takes what the tab holds for nothing where it can’t be read', () => {
  // The first text fails in `JSON.parse`, the second only at `message.files.map`.
  for (const text of ['{', '{"messages":[{}]}'])
    expect(fromTab(text)).toEqual({ attachments: [], returned: [] });
});
