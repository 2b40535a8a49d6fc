/*
 * Starts the user interface: a short splash in the browser, then the providers for queries,
 * session and socket around the router and its screens. While the splash shows, none of the
 * providers is mounted, yet the transport and the first screen are already being fetched. Inside
 * the router, Screens ties the address to the document's language, the error boundary, the feature
 * gate and the routes.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { BrowserRouter, useLocation, useNavigate } from 'react-router';
import { isNativeApp } from '../config';
import { loadTransport } from '../core/api/client';
import { queryClient } from '../core/api/queries';
import { isConsole } from '../core/features';
import { useAppEvent } from '../core/realtime/events';
import { SocketProvider } from '../core/realtime/SocketProvider';
import { AuthProvider } from '../core/session/auth';
import { chatAddress } from '../core/session/chatAddress';
import { useUiLanguage } from '../core/session/language';
import { ConfirmHost } from '../core/ui/dialogs/ConfirmHost';
import { ToastHost } from '../core/ui/dialogs/ToastHost';
import { LoadingScreen } from '../core/ui/loading/LoadingScreen';
import { onDemand } from '../core/ui/loading/onDemand';
import { AppRoutes, prefetchScreen } from './AppRoutes';
import { ErrorBoundary } from './ErrorBoundary';
import { FeatureGate } from './FeatureGate';
import { useReadersPlace } from './useReadersPlace';

const splashMs = 1000;

/** The start does without it. */
const nothing = () => null;
/**
 * Both the loading and the failed state draw nothing, so a chunk that can't be fetched costs only
 * this help and leaves the screens alone.
 */
const KeyboardPlace = onDemand(() => import('./KeyboardPlace'), 'KeyboardPlace', {
  loading: nothing,
  failed: nothing,
});

export function App() {
  // A native app skips the splash and mounts the providers on its first render.
  const [splash, setSplash] = useState(!isNativeApp);
  useEffect(() => {
    if (!splash) return;
    const timer = setTimeout(() => setSplash(false), splashMs);
    return () => clearTimeout(timer);
  }, [splash]);

  // Runs once on mount, whether or not there is a splash. The frame callback comes just before a
  // paint, and the timeout inside it moves the work behind that paint.
  useEffect(() => {
    // Not before the first paint.
    requestAnimationFrame(() =>
      setTimeout(() => {
        // This is only a head start, so a failure is swallowed instead of surfacing as an
        // unhandled rejection.
        loadTransport().catch(() => {});
        // Reads the window's address because the router isn't mounted during the splash.
        prefetchScreen(window.location.pathname);
      }),
    );
  }, []);

  if (splash) return isConsole() ? <ConsoleSplash /> : <LoadingScreen />;
  return (
    <QueryClientProvider client={queryClient}>
      <AuthProvider>
        <SocketProvider>
          {/* A transition would keep the old screen on display while the next one loads. */}
          <BrowserRouter useTransitions={false}>
            <Screens />
            <KeyboardPlace />
            <ConfirmHost />
          </BrowserRouter>
          <ToastHost />
        </SocketProvider>
      </AuthProvider>
    </QueryClientProvider>
  );
}

/** The screens, with what catches them while they load, when they break and when their feature is closed. */
function Screens() {
  const { pathname } = useLocation();
  const language = useUiLanguage();
  // Console pages are marked as Chinese whatever language the user chose, so that screen readers
  // and hyphenation follow the text shown.
  const pageLanguage = isConsole(pathname) ? 'zh-CN' : language;
  useEffect(() => {
    document.documentElement.lang = pageLanguage;
  }, [pageLanguage]);
  useReadersPlace();
  const navigate = useNavigate();
  // From the bare /team-chat the new address replaces the entry, so Back doesn't land on it again.
  // From anywhere else it is pushed, and Back returns to the page left.
  useAppEvent('kovalo:open-space', (teamId) =>
    navigate(chatAddress(teamId), { replace: pathname === '/team-chat' }),
  );
  return (
    <ErrorBoundary address={pathname}>
      <FeatureGate>
        <AppRoutes />
      </FeatureGate>
    </ErrorBoundary>
  );
}

function ConsoleSplash() {
  return (
    <div className="flex min-h-dvh flex-col items-center justify-center gap-5 bg-kv-ink text-white">
      <span className="flex size-16 items-center justify-center rounded-2xl bg-kv-accent text-2xl font-semibold">
        AI
      </span>
      <p className="animate-pulse text-xs tracking-[0.2em] uppercase">Loading System</p>
    </div>
  );
}
