import { expect, test } from 'vitest';
import { safeLinkHref, webAddress } from './links';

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
