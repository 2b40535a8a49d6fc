/*
 * Renders the prompt at several addresses and checks which return target its link carries.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { show } from '../testing/show';
import { ChatSignInPrompt } from './ChatSignInPrompt';

// A leading zero, a number above 2^53 - 1 and an encoded ampersand each spoil the id, so the
// target falls back to /agent-teams.
test.each([
  ['?teamId=7', '/team-chat?teamId=7'],
  ['?teamId=007', '/agent-teams'],
  ['?teamId=9007199254740993', '/agent-teams'],
  ['?teamId=7%26admin', '/agent-teams'],
  ['', '/agent-teams'],
])('a sign-in from /login%s comes back to %s', (query, target) => {
  show(<ChatSignInPrompt />, { at: `/login${query}` });
  const { pathname, searchParams } = new URL(screen.getByRole<HTMLAnchorElement>('link').href);
  expect([pathname, searchParams.get('return')]).toEqual(['/login', target]);
});
