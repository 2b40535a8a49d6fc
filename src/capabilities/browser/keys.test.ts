/*
 * Checks both directions of typing: text turned into keys, and the content of the hidden field
 * turned into what was typed.
 */
import { expect, test } from 'vitest';
import { keysOf, readField, restingText } from './keys';

const enter = [0xff0d, 'Enter'];

// 中 is 0x4e2d, above 255, so it gets 0x01000000 added; é at 0xe9 stays as it is. Control
// characters without a key vanish.
test.each([
  [
    'aé',
    [
      [0x61, null],
      [0xe9, null],
    ],
  ],
  [
    '中😀',
    [
      [0x01004e2d, null],
      [0x0101f600, null],
    ],
  ],
  ['\r\n\t', [enter, enter, [0xff09, 'Tab']]],
  ['a\u0007\u007f', [[0x61, null]]],
])('%j is written with its keys', (text, keys) => expect(keysOf(text)).toEqual(keys));

test.each([
  [`${restingText}ab`, 'insertText', { text: 'ab' }],
  [`a${restingText}b`, undefined, { text: 'ab' }],
  ['', 'deleteContentBackward', 'Backspace'],
  ['', undefined, 'Backspace'],
  ['a', 'deleteContentBackward', 'Backspace'],
  [restingText, undefined, undefined],
])('a field that holds %j after %s says %j', (value, inputType, typed) =>
  expect(readField(value, inputType)).toEqual(typed),
);
