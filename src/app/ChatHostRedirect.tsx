import { type ReactNode, useEffect } from 'react';
import { Link, useLocation } from 'react-router';
import { chatRedirectEnabled, platformOrigin } from '../config';
import { buildChatUrl } from '../core/session/platformSession';

function chatAddress(search: string) {
  try {
    return buildChatUrl(search);
  } catch {
    return undefined;
  }
}

/**
 * Where a deployment has a chat origin of its own, chat links of the platform lead there. Not in Safari, nor in any
 * browser on an iPhone: they keep the platform's session from it.
 */
export function ChatHostRedirect({ children }: { children: ReactNode }) {
  const { search } = useLocation();
  const active =
    chatRedirectEnabled && window.location.origin === platformOrigin && !navigator.vendor.startsWith('Apple');
  const address = active ? chatAddress(search) : undefined;
  useEffect(() => {
    if (address) window.location.replace(address);
  }, [address]);

  if (!active) return children;
  return (
    <main className="flex min-h-dvh items-center justify-center bg-white">
      {address ? <p role="status">正在进入聊天空间…</p> : <Link to="/agent-teams">请选择聊天空间</Link>}
    </main>
  );
}
