/*
 * Mounts a small page with one button that opens the AI browser viewer of team 11, together with
 * the query client, toasts and styles it is shown with.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { StrictMode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { AiBrowserView } from '../src/capabilities/browser/AiBrowserView';
import { queryClient } from '../src/core/api/queries';
import { storedLanguage } from '../src/core/session/language';
import { ToastHost } from '../src/core/ui/ToastHost';
import '../src/styles.css';

/** Shows what no screen of the program opens yet, for its browser test. */
function Parts() {
  // The viewer is mounted only while this is true, so closing it unmounts it and reopening starts
  // it afresh.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        View AI browser
      </button>
      {isOpen && <AiBrowserView teamId="11" language={storedLanguage()} onClose={() => setOpen(false)} />}
    </>
  );
}

// In development StrictMode runs effects twice on mounting, so the viewer has to bear being set
// up, torn down and set up again.
createRoot(document.getElementById('root') as HTMLElement).render(
  <StrictMode>
    <QueryClientProvider client={queryClient}>
      <Parts />
      <ToastHost />
    </QueryClientProvider>
  </StrictMode>,
);
