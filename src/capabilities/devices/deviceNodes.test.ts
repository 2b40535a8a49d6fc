/*
 * Checks which rows `deviceOffers` gives for a device, one table row per case, with each result
 * cut down to English label and visible content.
 */
import { expect, test } from 'vitest';
import { deviceOffers } from './deviceNodes';

/**
 * Numbered from one: `domains(2)` gives "1.example" and "2.example".
 */
const domains = (count: number) => Array.from({ length: count }, (_, index) => `${index + 1}.example`);

// Five sites against four pin the limit: only the fifth brings a "+1". The `null` root must be
// dropped, and a phone's roots give no folder row.
test.each([
  [{ deviceType: 'desktop_mac' }, { Folders: 'None yet' }],
  [
    { deviceType: 'desktop_win', roots: [{ path: '/a', label: 'A' }, null, { path: '/b' }] },
    { Folders: ['A', '/b'] },
  ],
  [
    { deviceType: 'mobile_ios', roots: [{ path: '/a' }], capabilities: ['calendar.local', 'browser.local'] },
    { 'Local browser': 'Ready', 'Local calendar': 'Ready' },
  ],
  [
    { deviceType: 'mobile_ios', browserDomains: domains(5), capabilities: ['browser.local'] },
    { 'Local browser': [...domains(4), '+1'] },
  ],
  [
    {
      deviceType: 'mobile_ios',
      browserDomains: domains(4),
      capabilities: ['browser.local', 'local_agent:codex'],
    },
    { 'Local browser': domains(4), 'Local CLI': ['codex'] },
  ],
])('%j offers %j', (device, offers) => {
  const shown = deviceOffers({ deviceId: '1', ...device }).map(({ label, items, none }) => [
    label[0],
    items.length > 0 ? items : none?.[0],
  ]);
  // Comparing objects leaves the order of the rows unchecked.
  expect(Object.fromEntries(shown)).toEqual(offers);
});
