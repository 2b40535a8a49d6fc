/*
 * Checks how the catalogue is split into sections and what counts as connected, on plain data
 * without rendering anything.
 */
import { expect, test } from 'vitest';
import { readCapabilities } from '../records';
import { type Connection, connectionSections, isConnected } from './catalog';

const titles = (language: 'en' | 'zh', isOn: (item: Connection) => boolean) =>
  connectionSections(language, isOn).map(({ title, items }) => `${title[0]} ${items.length}`);

test('what is connected comes first, then the groups in the order of the language', () => {
  expect(titles('en', () => false)).toEqual(['Calendar 4', 'Popular worldwide 13', 'Popular in China 8']);
  // Four calendars and 'x' make 5. The Calendar group is left empty and drops out, and the
  // worldwide group falls from 13 to 12.
  expect(titles('zh', ({ id }) => id.includes('calendar') || id === 'x')).toEqual([
    'Connected 5',
    'Popular in China 8',
    'Popular worldwide 12',
  ]);
});

test('an account counts as connected while it is there, a site only while it is signed in', () => {
  const accounts = readCapabilities({
    oauthAccounts: { notion: { status: 'invalid_key' }, icloud_calendar: { status: 'pending' } },
    browserAccounts: {
      x: { status: 'logged_in' },
      youtube: { status: 'expired' },
      taobao: { status: 'logged_in', pendingAction: 'logout' },
    },
  });
  if (!accounts) throw new Error('No record.');
  const connected = (hasLocalCalendar: boolean) =>
    connectionSections('en', (item) => isConnected(item, accounts, hasLocalCalendar))[0]?.items.map(
      ({ id }) => id,
    );
  // The order is the catalogue's, not the record's: 'notion' is given first but comes after the
  // calendar. The expired site and the one being signed out are left out.
  expect(connected(false)).toEqual(['icloud_calendar', 'notion', 'x']);
  expect(connected(true)).toContain('local_calendar');
});
