import { useEffect, useState } from 'react';
import type { PrivateEvent } from '../../model/records';
import { runLineText } from '../../model/runTexts';
import { Dots } from '../Dots';
import { useChatText } from '../openChat';

const CALM_MS = 500;

/** A request of the assistant that waits for the user; `eventId` names its run. */
export type PendingApproval = { eventId?: string | number | null };

interface RunStatusLineProps {
  run: PrivateEvent;
  /** Those of the whole space. */
  approvals: readonly PendingApproval[];
  /** The run has asked something. */
  selectionPending?: boolean;
}

/** The line above the composer that says what the assistant does with the user's message. */
export function RunStatusLine(props: RunStatusLineProps) {
  return <Line key={props.run.eventId} {...props} />;
}

function Line({ run, approvals, selectionPending = false }: RunStatusLineProps) {
  const t = useChatText();
  const [isCalm, setCalm] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setCalm(false), CALM_MS);
    return () => clearTimeout(timer);
  }, []);

  const approvalPending = approvals.some(({ eventId }) => String(eventId) === run.eventId);
  const isStopping = run.agentRunStatus === 'cancel_requested';
  const isWaiting = !isStopping && (approvalPending || selectionPending);
  // A short run never shows up here.
  if (isCalm && !isWaiting && !isStopping) return null;
  return (
    <div
      role="status"
      aria-atomic="true"
      className="flex animate-kv-rise items-center gap-2.5 px-2 py-1.5 text-[13px] text-kv-muted"
    >
      <Dots still={isWaiting} />
      {runLineText(run, { approvalPending, selectionPending }, t)}
    </div>
  );
}
