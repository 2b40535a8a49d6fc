/*
 * Checks how the texts of the release form become the values sent to the server: the list of
 * spaces, the entry for a component, and the registration as a whole.
 */
import { expect, test } from 'vitest';
import { componentOf, emptyForm, newRow, readTeams, registrationOf } from './releaseForm';

// A full-width comma does not separate, so the whole text becomes NaN. An empty piece becomes 0,
// which is below the lowest id, 1. The last number is 2 to the power of 53, one more than the
// largest safe integer.
test.each([
  [' ', null],
  ['12, 13', [12, 13]],
  ['12，13', undefined],
  ['12,,13', undefined],
  ['12,', undefined],
  ['0', undefined],
  ['1.5', undefined],
  ['9007199254740992', undefined],
])('the spaces "%s" are read as %o', (text, ids) => {
  if (ids === undefined) expect(() => readTeams(text)).toThrow('空间 ID 请用英文逗号分隔');
  else expect(readTeams(text)).toEqual(ids);
});

test('a component keeps the texts that belong to its kind, and a commit whatever it is', () => {
  // Each kind gets every text, so whatever is missing from a result was left out because of the
  // kind.
  const typed = { version: ' 1 ', commit: ' abc ', targetTag: ' tag ', packages: 'curl, , git' };
  const of = (kind: 'config_pack' | 'docker_images' | 'os_patch') =>
    componentOf({ ...newRow(kind), ...typed }, { filename: 'f', sha256: 's' });
  const common = { filename: 'f', sha256: 's', version: '1', commit: 'abc' };
  expect(of('config_pack')).toEqual({ kind: 'config_pack', ...common });
  expect(of('docker_images')).toEqual({ kind: 'docker_images', ...common, targetTag: 'tag' });
  expect(of('os_patch')).toEqual({ kind: 'os_patch', ...common, packages: ['curl', 'git'] });
});

test('a registration has numbers, and a reboot at the deepest level alone', () => {
  const form = { ...emptyForm, requiresReboot: true, minDiskFreeMb: '512', autoDays: '7' };
  const registration = registrationOf({ ...form, level: 'C' }, []);
  expect(registration).toMatchObject({ minDiskFreeMb: 512, autoDays: 7, teams: null, requiresReboot: false });
  expect(registration).not.toHaveProperty('imageVersion');
  expect(registrationOf({ ...form, level: 'D' }, []).requiresReboot).toBe(true);
});
