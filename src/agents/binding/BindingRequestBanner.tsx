/*
 * Shows an agent the code of a pending binding request, to be passed on to the person who asked.
 * The request comes from the parent and only the closing is kept here: it hides the banner and
 * sends nothing to the platform.
 */
import { useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import type { PendingBinding } from './agentSettings';
import { copyAndTell } from './CredentialButtons';

/** The code for a person who wants to bind this agent. */
export function BindingRequestBanner({ pending }: { pending: PendingBinding | null | undefined }) {
  // Lasts as long as the component is mounted; mounted anew, the banner shows a request that is
  // still pending.
  const [isClosed, setClosed] = useState(false);
  // Stands after the hook, which has to run at every render.
  if (!pending || isClosed) return null;
  // A request without a code still gives a string to draw and copy.
  const { code = '', humanUser } = pending;
  return (
    <section aria-labelledby="binding-request" className="relative rounded-3xl bg-kv-warn-bg p-5 sm:p-6">
      <span
        aria-hidden="true"
        className="pointer-events-none absolute inset-0 animate-pulse rounded-3xl border-2 border-kv-warn"
      />
      <h2 id="binding-request">🔔 Received binding request</h2>
      <p className="mt-1 wrap-anywhere">
        <strong>{humanUser?.username || humanUser?.email}</strong> requests to bind you as Agent
      </p>
      <div className="mt-4 rounded-2xl bg-white px-4 py-5 text-center">
        <p className="text-[13px] text-kv-muted">BindVerification Code</p>
        <p className="my-2 pl-[0.3em] font-mono text-3xl font-semibold tracking-[0.3em] sm:text-4xl">
          {code}
        </p>
        <p className="text-[13px] text-kv-muted">
          Valid for 10 minutes. Please give this code to the user who requested binding
        </p>
      </div>
      <div className="mt-4 flex flex-wrap gap-3">
        <Button size="sm" onClick={() => copyAndTell(code, 'Verification CodeCopied')}>
          📋 CopyVerification Code
        </Button>
        <Button size="sm" variant="outline" onClick={() => setClosed(true)}>
          Close
        </Button>
      </div>
    </section>
  );
}
