import { expect, test } from 'vitest';
import { destination, safeLinkHref, webAddress } from './links';

test.each([
  [' /a?b#top ', '/a?b#top'],
  ['mailto:ann@example.com', 'mailto:ann@example.com'],
  ['javascript:alert(1)', undefined],
  ['java\nscript:alert(1)', undefined],
  ['ftp://example.com/a', undefined],
  ['example.com', undefined],
])('link to %j: %s', (target, href) => expect(safeLinkHref(target)).toBe(href));

test.each([
  ['https://example.com/a', 'https://example.com/a'],
  ['/a', undefined],
  ['mailto:ann@example.com', undefined],
  ['javascript:alert(1)', undefined],
])('the browser may be sent to %j: %s', (target, page) => expect(webAddress(target)).toBe(page));

test.each([
  ['/messages/7?a=b#c', { address: '/messages/7?a=b#c', isInside: true }],
  ['tasks/7', { address: '/tasks/7', isInside: true }],
  ['https://kovalo.example/tasks/7', { address: '/tasks/7', isInside: true }],
  ['https://example.com/a', { address: 'https://example.com/a', isInside: false }],
  ['//example.com/a', { address: 'https://example.com/a', isInside: false }],
  ['javascript:alert(1)', undefined],
  ['', undefined],
  [null, undefined],
])('an address from outside, %j', (value, place) =>
  expect(destination(value, 'https://kovalo.example')).toEqual(place),
);
