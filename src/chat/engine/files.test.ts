/*
 * Runs a sequence of requests against a room of 10 bytes and checks which of them reach the media
 * service.
 */
import { expect, it } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { createFiles } from './files';
import type { Media } from './media';

it('keeps the files wanted last, as many as there is room for, and tries failed ones again', async () => {
  const loads: string[] = [];
  const media = {
    async fetchMediaContent(id: string) {
      loads.push(id);
      if (id === 'lost') throw new ApiError({ lost: 'network' });
      return new Blob(['12345'], { type: id === 'page' ? 'text/html' : 'image/png' });
    },
  } as unknown as Media;
  const files = createFiles(media, new AbortController().signal, 10);
  for (const id of ['a', 'b', 'lost', 'a', 'page', 'c', 'a', 'page', 'lost', 'b']) {
    await files.attachment(id).catch(() => {});
  }
  // A picture has 5 bytes, so two fit: c pushes out b, since a was wanted again meanwhile, and the
  // last b loads anew.
  expect(loads).toEqual(['a', 'b', 'lost', 'page', 'c', 'page', 'lost', 'b']);
});
