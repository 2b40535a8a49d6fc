import { expect, it } from 'vitest';
import { messagesIn, type Outgoing, putBack } from './outgoing';

const outgoing = (text: string): Outgoing => ({ id: text, text, files: [] });
const one = outgoing('one');
const lines = outgoing('a\nb');

it.each<[string, string, Outgoing[], string[], string[]]>([
  ['goes first', 'one\ntwo', [one], ['one'], ['two']],
  ['goes first, wherever it stands', 'a\nb\n\nmore\none', [one, lines], ['one', 'a\nb'], ['more']],
  ['is new once it was changed', 'one!\ntwo', [one], [], ['one!\ntwo']],
  ['is new once somebody went on in its line', 'one two', [one], [], ['one two']],
  ['is no other message with the same text', 'one\none', [one], ['one'], ['one']],
  ['is gone with its text', ' ', [one], [], []],
])('what came back %s: %j', (_, text, returned, old, written) => {
  const messages = messagesIn({ text, attachments: [], returned });
  const isOld = (message: Outgoing) => returned.includes(message);
  expect(messages.filter(isOld).map((message) => message.text)).toEqual(old);
  expect(messages.slice(old.length).map((message) => message.text)).toEqual(written);
});

it('puts messages below those that came back before, and above what is being written', () => {
  expect(putBack({ text: 'one\ntyped', returned: [one] }, [lines])).toEqual({
    text: 'one\na\nb\ntyped',
    returned: [one, lines],
  });
});
