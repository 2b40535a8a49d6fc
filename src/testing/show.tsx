import { QueryClientProvider } from '@tanstack/react-query';
import { render } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { MemoryRouter, parsePath, Route, Routes, useLocation } from 'react-router';
import { queryClient } from '../core/api/queries';
import { AuthProvider } from '../core/session/auth';
import { ConfirmHost } from '../core/ui/dialogs/ConfirmHost';
import { ToastHost } from '../core/ui/dialogs/ToastHost';

interface Place {
  /** The address that is open. */
  at?: string;
  /** The pattern of the screen's route, for screens that read parameters. */
  route?: string;
  /** What the page before handed over. */
  state?: object;
}

function Address({ onChange }: { onChange: (address: string) => void }) {
  const { pathname, search } = useLocation();
  onChange(pathname + search);
  return null;
}

/**
 * Shows a screen as the application does, with session, toasts and questions around it. Gives the user who presses
 * and types, and the address that is open.
 */
export function show(screen: ReactNode, { at = '/', route = at.replace(/[?#].*/, ''), state }: Place = {}) {
  let address = at;
  const view = render(
    <QueryClientProvider client={queryClient}>
      <AuthProvider>
        <MemoryRouter initialEntries={[{ ...parsePath(at), state }]}>
          <Address onChange={(open) => (address = open)} />
          <Routes>
            <Route path={route} element={screen} />
            <Route path="*" element={null} />
          </Routes>
          <ConfirmHost />
        </MemoryRouter>
        <ToastHost />
      </AuthProvider>
    </QueryClientProvider>,
  );
  return { ...view, user: userEvent.setup(), address: () => address };
}
