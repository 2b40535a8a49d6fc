import { useRef, useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { serverTime } from '../../core/api/serverClock';
import { type BrowserTakeover, isClosed, takeoverPath } from './takeovers';
import { lastInputOf } from './viewerRules';

const REPORT_MS = 5000;

/** Notes when the owner last did something in the remote browser, and tells the server now and then. */
export function useActivity(teamId: string, item: BrowserTakeover) {
  const known = [item.mode, item.lastInputAt, item.controlAt, item.activeAt].join();
  const [last, setLast] = useState({ known, at: lastInputOf(item) });
  if (last.known !== known) setLast({ known, at: lastInputOf(item) });
  const reported = useRef(0);

  function onInput() {
    if (item.mode === 'view' || isClosed(item)) return;
    const now = serverTime();
    // A moving pointer draws nothing again before the clock does.
    setLast((before) => (now - before.at < 1000 ? before : { known, at: now }));
    if (now - reported.current < REPORT_MS) return;
    reported.current = now;
    apiClient.act(`${takeoverPath(teamId, item.takeoverId)}/activity`, {}).catch(() => {});
  }

  return { lastInput: last.at, onInput };
}
