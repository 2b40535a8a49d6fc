/*
 * Checks both directions between addresses and sections: which section an address shows and where
 * a wrong one is sent, then which address a chosen section gets.
 */
import { expect, test } from 'vitest';
import { correctedAddress, currentSection, sectionAddress } from './sectionAddress';

/**
 * 'ezu' is listed, yet ?tab=ezu shows 'account' until the address is corrected to /my-weni.
 */
const sections = ['account', 'ezu', 'usage', 'wallet', 'general'];

// 'constructor' is there because a plain lookup in an object would find the inherited property.
test.each([
  ['/dashboard', '?tab=credit&x=1', 'account', '/dashboard?x=1'],
  ['/dashboard', '?tab=level', 'account', '/dashboard'],
  ['/dashboard', '?tab=', 'account', undefined],
  ['/dashboard', '?tab=usage&x=1', 'usage', undefined],
  ['/dashboard', '?tab=constructor', 'account', '/dashboard'],
  ['/dashboard', '?tab=ezu&x=1', 'account', '/my-weni?x=1'],
  ['/dashboard', '?tab=personal-ai', 'account', '/my-weni?mode=pc'],
  ['/dashboard', '?tab=ai', 'account', '/my-weni?mode=plugin'],
  ['/dashboard', '?tab=spaces&mode=pc', 'account', '/my-weni?mode=pc'],
  ['/my-ezu', '?tab=wallet', 'ezu', undefined],
])('%s%s shows %s and belongs at %s', (pathname, search, section, corrected) => {
  expect(currentSection(pathname, search, sections)).toBe(section);
  expect(correctedAddress(pathname, search, sections)).toBe(corrected);
});

// The mode belongs to the Weni page, so it goes along with the old tab, while x=1 stays.
test('choosing a section keeps what else the address asks for', () => {
  expect(sectionAddress('usage', '?mode=pc&x=1')).toBe('/dashboard?x=1&tab=usage');
  expect(sectionAddress('ezu', '?tab=usage&x=1')).toBe('/my-weni?x=1');
  expect(sectionAddress('ezu', '?tab=usage')).toBe('/my-weni');
});
