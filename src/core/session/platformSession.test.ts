/*
 * Checks which queries and codes the address builders refuse and how they write the others.
 */
import { expect, test } from 'vitest';
import { buildChatUrl, buildInviteUrl } from './platformSession';

// '1e3' fails because only digits count; the last id is 2^53 + 1, past the safe integers.
test.each([
  '',
  '?teamId=',
  '?teamId=0',
  '?teamId=012',
  '?teamId=-3',
  '?teamId=1e3',
  '?teamId=9007199254740993',
])('the query "%s" names no space', (query) => {
  expect(() => buildChatUrl(query)).toThrow('Invalid chat teamId');
});

test('addresses carry what they are given and nothing more', () => {
  expect(buildChatUrl('?teamId=12&x=1')).toMatch(/\/\?teamId=12$/);
  expect(buildInviteUrl('a/b')).toMatch(/\/team-chat\/join\/a%2Fb$/);
  expect(() => buildInviteUrl('   ')).toThrow('Invalid invite code');
});
