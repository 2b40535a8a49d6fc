import { expect, it, vi } from 'vitest';
import { loadLegacyAttachment } from './media';

const requests = vi.hoisted(() => [] as [path: string, params: object][]);
vi.mock('../../core/api/clients', () => ({
  http: {
    bytes: async (path: string, { params }: { params: object }) => requests.push([path, params]),
  },
}));

it.each([
  ['stored-1', '8', ['/upload/stored-1', { teamId: '3' }]],
  ['2026/a lamp?.png', '8', ['/upload/2026/a%20lamp%3F.png', { teamId: '3' }]],
  ['/uploads/../x.png', '8', ['/team-chat/3/attachments/legacy', { messageId: '8', teamId: '3' }]],
  ['/uploads/x.png', '', undefined],
  ['../auth/profile', '8', undefined],
  ['a/../../wallet', '8', undefined],
])('reads the attachment "%s" of message "%s" from %j', async (address, messageId, request) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  requests.length = 0;
  await loadLegacyAttachment(address, { teamId: '3', messageId }).catch(() => {});
  expect(requests).toEqual(request ? [request] : []);
});
