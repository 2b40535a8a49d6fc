/*
 * Checks `pageKind` with a table of addresses, settings and the expected surroundings.
 */
import { expect, test } from 'vitest';
import { pageKind } from './pageKind';

/**
 * Both settings are off the chat origin; the row that is on it spells its settings out.
 */
const app = { isNativeApp: true, onChatOrigin: false };
const web = { isNativeApp: false, onChatOrigin: false };

// The rows cover the exceptions: a trailing slash still means the chat, the chat origin overrides
// the light ground of "/wallet", and "/login" loses its frame only in the app.
test.each([
  ['/team-chat/', app, { chat: true, framed: false, light: false }],
  ['/team-chat/join/abc', app, { chat: false, framed: true, light: true }],
  ['/wallet', { isNativeApp: false, onChatOrigin: true }, { chat: true, framed: false, light: false }],
  ['/dashboard', app, { chat: false, framed: false, light: true }],
  ['/messages', app, { chat: false, framed: true, light: false }],
  ['/login', app, { chat: false, framed: false, light: true }],
  ['/login', web, { chat: false, framed: true, light: true }],
  ['/profile/edit', web, { chat: false, framed: true, light: true }],
  ['/user/7', web, { chat: false, framed: true, light: false }],
])('%s in %o', (path, settings, kind) => {
  expect(pageKind(path, settings)).toEqual(kind);
});
