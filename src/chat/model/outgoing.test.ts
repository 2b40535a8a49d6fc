import { expect, it } from 'vitest';
import { fromTab, messagesIn, type Outgoing, putBack } from './outgoing';

const outgoing = (text: string): Outgoing => ({ id: text, text, files: [] });
const one = outgoing('one');
const lines = outgoing('a\nb');

it.each<[string, string, Outgoing[], (Outgoing | string)[]]>([
  ['goes first', 'one\ntwo', [one], [one, 'two']],
  ['goes in its place, wherever it stands', 'a\nb\n\nmore\none', [one, lines], [lines, 'more', one]],
  ['is new once it was changed', 'one!\ntwo', [one], ['one!\ntwo']],
  ['is new in its old place', 'one!\na\nb\n', [one, lines], ['one!', lines]],
  ['is new once somebody went on in its line', 'one two', [one], ['one two']],
  ['is no other message with the same text', 'one\none', [one], [one, 'one']],
  ['is gone with its text', ' ', [one], []],
])('what came back %s: %j', (_, text, returned, expected) => {
  const messages = messagesIn({ text, attachments: [], returned });
  expect(messages.map((message) => (returned.includes(message) ? message : message.text))).toEqual(expected);
});

it('puts messages below those that came back before, and above what is being written', () => {
  const returned = [one, lines];
  expect(putBack({ text: 'one\ntyped', returned: [one] }, [], [lines])).toEqual({
    text: 'one\na\nb\ntyped',
    returned,
  });
  expect(putBack({ text: 'one\n', returned: [one] }, [outgoing('b\n')], []).text).toBe('b\none\n');
});

it('takes what the tab holds for nothing where it can’t be read', () => {
  for (const text of ['{', '{"messages":[{}]}'])
    expect(fromTab(text)).toEqual({ attachments: [], returned: [] });
});
