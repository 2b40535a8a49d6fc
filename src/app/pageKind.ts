/** Screens on grey ground, with the public footer. */
const lightSurfacePaths = new Set([
  '/',
  '/dashboard',
  '/my-weni',
  '/my-ezu',
  '/profile',
  '/agent-teams',
  '/notifications',
  '/guide',
  '/contact',
  '/help',
  '/terms',
  '/privacy',
  '/cookies',
  '/my-agents',
  '/wallet',
  '/invite',
  '/user-level',
  '/credit-score',
  '/achievements',
  '/login',
  '/register',
  '/forgot-password',
  '/reset-password',
  '/verify-email',
  '/wallet/deposit',
  '/transactions',
  '/withdraw',
]);
const barePaths = new Set(['/', '/dashboard', '/my-weni', '/my-ezu']);
const signInPaths = new Set([
  '/login',
  '/register',
  '/forgot-password',
  '/reset-password',
  '/app-auth',
  '/auth/callback',
]);

interface PageKind {
  /** The chat fills the window and nothing stands around it. */
  chat: boolean;
  /** Header, notice and footer stand around the screen. */
  framed: boolean;
  light: boolean;
}

/** What stands around the screen of an address. */
export function pageKind(
  path: string,
  { isNativeApp, onChatOrigin }: { isNativeApp: boolean; onChatOrigin: boolean },
) {
  const chat = onChatOrigin || path.replace(/\/+$/, '') === '/team-chat';
  const bare = barePaths.has(path) || (isNativeApp && signInPaths.has(path));
  const light =
    lightSurfacePaths.has(path) || path.startsWith('/profile/') || path.startsWith('/team-chat/join/');
  return { chat, framed: !chat && !bare, light: !chat && light } satisfies PageKind;
}
