/*
 * Checks readReleasePointer by spreading one change at a time over a sound pointer and asking only
 * whether a pointer comes back, not what it holds.
 */
import { expect, test } from 'vitest';
import { readReleasePointer } from './channelPlugin';

/**
 * The url repeats the version, so a case that tests the version's pattern must change both;
 * otherwise the mismatched url alone would have it refused.
 */
const sound = {
  version: '3.1.0-r2',
  url: '/downloads/kovalo-channel-openclaw-v3.1.0-r2.zip',
  sha256: '0a'.repeat(32),
  size: 41_000,
};

test.each([
  ['a sound pointer', {}, true],
  ['a guide version of any kind', { guideVersion: null }, true],
  ['the package of another version', { url: '/downloads/kovalo-channel-openclaw-v3.0.9.zip' }, false],
  [
    'a version that leads elsewhere',
    { version: '../x', url: '/downloads/kovalo-channel-openclaw-v../x.zip' },
    false,
  ],
  ['a digest in capital letters', { sha256: '0A'.repeat(32) }, false],
  ['a digest that is followed by more', { sha256: `${'0a'.repeat(32)}\n$(id)` }, false],
  ['a digest in a list', { sha256: ['0a'.repeat(32)] }, false],
  ['no size', { size: 0 }, false],
  ['a size in part', { size: 1.5 }, false],
  ['a size as text', { size: '41000' }, false],
])('%s', (_, change, isAccepted) => {
  expect(readReleasePointer({ ...sound, ...change }) !== undefined).toBe(isAccepted);
});
