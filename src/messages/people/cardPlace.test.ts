/*
 * Runs `cardPlace` over a table of triggers in a phone and a desktop window.
 */
import { expect, test } from 'vitest';
import { cardPlace } from './cardPlace';

const phone = { width: 390, height: 844 };
const desktop = { width: 1280, height: 800 };

// At the right edge 300 + 288 exceeds 390, so left is 390 - 288 - 16 = 86. Above: 844 - 720 leaves
// 124, under 400, and 700 exceeds 400, so top is 700 - 400 - 8 = 292.
test.each([
  ['below its trigger', { left: 20, top: 80, bottom: 100 }, phone, { left: 20, top: 108 }],
  ['away from the right edge', { left: 300, top: 80, bottom: 100 }, phone, { left: 86, top: 108 }],
  ['away from the left edge', { left: 2, top: 80, bottom: 100 }, phone, { left: 8, top: 108 }],
  ['above where only that has room', { left: 20, top: 700, bottom: 720 }, phone, { left: 20, top: 292 }],
  ['below without room anywhere', { left: 20, top: 390, bottom: 450 }, phone, { left: 20, top: 458 }],
  ['inside a wide window', { left: 1200, top: 80, bottom: 100 }, desktop, { left: 980, top: 108 }],
])('the card stands %s', (_, trigger, view, place) => {
  // `toMatchObject` leaves the height unchecked.
  expect(cardPlace(trigger, view, view === phone)).toMatchObject(place);
});
