import { type CSSProperties, type ReactNode, useEffect } from 'react';
import { useLocation } from 'react-router';
import { isNativeApp, isOnChatOrigin } from '../config';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { useVisibleBox } from '../core/ui/controls/useVisibleBox';
import { onDemand } from '../core/ui/loading/onDemand';
import { AccountNotice } from './AccountNotice';
import { PublicFooter } from './PublicFooter';
import { pageKind } from './pageKind';
import { SiteHeader } from './SiteHeader';

/** Below the screen: it may come after it. */
const LegacyFooter = onDemand(() => import('./LegacyFooter'), 'LegacyFooter', { loading: () => null });

/** What stands around the screens of the user's side. */
export function AppLayout({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  const { chat, framed, light } = pageKind(pathname, { isNativeApp, onChatOrigin: isOnChatOrigin });
  if (chat) return <ChatFrame>{children}</ChatFrame>;
  return (
    <div
      className={mergeClasses(
        'flex min-h-dvh flex-col bg-white text-kv-ink',
        light && 'kovalo-light-surface bg-kv-soft',
      )}
    >
      {/* The dark footer is taller than many pages: it begins below the window, also while a list still loads. */}
      <div className={mergeClasses('flex flex-1 flex-col', !light && 'min-h-dvh')}>
        {framed && <SiteHeader />}
        {framed && <AccountNotice />}
        <div className="flex flex-1 flex-col">{children}</div>
      </div>
      {framed && (light ? <PublicFooter /> : !pathname.startsWith('/team-chat') && <LegacyFooter />)}
    </div>
  );
}

/** Pins the chat to the visible part of the window, so that no keyboard covers it. Any other page scrolls in it. */
function ChatFrame({ children }: { children: ReactNode }) {
  const box = useVisibleBox();

  useEffect(() => {
    const root = document.documentElement;
    root.classList.add('kovalo-chat-document');
    return () => root.classList.remove('kovalo-chat-document');
  }, []);

  return (
    <div
      // The chat's parts share this height. Container units would do, but WebKit scrolls the lists inside a container.
      style={{ ...box, '--chat-height': box.height } as CSSProperties}
      className="kovalo-light-surface kovalo-chat-light kovalo-window fixed inset-x-0 overflow-auto bg-white text-kv-ink"
    >
      {children}
    </div>
  );
}
