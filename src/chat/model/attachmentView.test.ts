/*
 * Checks how kind and name decide a file's view, how sizes are written and which swipes count.
 */
import { expect, it } from 'vitest';
import { attachmentView, formatFileSize } from './attachmentView';
import { swipeStep } from './swipe';

// A video ending leaves images and audio as they are, so "live.mov" stays an image.
it.each([
  ['image', 'lamp.zip', 'file'],
  ['document', 'clip.MP4', 'video'],
  ['audio', 'clip.mp4', 'audio'],
  ['image', 'live.mov', 'image'],
  ['web', 'page', 'file'],
  ['image', undefined, 'image'],
  ['sticker', undefined, 'file'],
])('shows the kind "%s" named %s as %s', (kind, name, view) => expect(attachmentView(kind, name)).toBe(view));

it('writes sizes as people read them', () => {
  expect([1023, 1536, 5 * 1024 * 1024, undefined].map(formatFileSize)).toEqual([
    '1023 B',
    '1.5 KB',
    '5.0 MB',
    undefined,
  ]);
});

it('takes only a clear sideways swipe for a step', () => {
  // Too short, too slanted, then left and right.
  const swipes = [swipeStep(-40, 0), swipeStep(80, 60), swipeStep(-80, 20), swipeStep(80, 20)];
  expect(swipes).toEqual([0, 0, 1, -1]);
});
