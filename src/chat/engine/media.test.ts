/*
 * Checks which request, if any, the file address of an older message leads to; the mocked download
 * answers with the path and params it was given.
 */
import { expect, it, vi } from 'vitest';
import type { Api } from './api';
import { createMedia } from './media';

it.each([
  ['stored-1', '8', ['/upload/stored-1', { teamId: '3' }]],
  ['2026/a lamp?.png', '8', ['/upload/2026/a%20lamp%3F.png', { teamId: '3' }]],
  ['/uploads/../x.png', '8', ['/team-chat/3/attachments/legacy', { messageId: '8', teamId: '3' }]],
  ['/uploads/x.png', '', undefined],
  ['../auth/profile', '8', undefined],
  ['a/../../wallet', '8', undefined],
])('reads the attachment "%s" of message "%s" from %j', async (address, messageId, request) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const bytes = vi.fn(async (path: string, { params }: { params: object }) => [path, params]);
  const media = createMedia({ bytes } as unknown as Api, '3');
  const asked = await media.loadLegacyAttachment(address, messageId).catch(() => undefined);
  // A refused address has to fail before the download is called: its error becomes undefined and
  // the count stays 0.
  expect([asked, bytes.mock.calls.length]).toEqual([request, request ? 1 : 0]);
});
