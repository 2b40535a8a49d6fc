import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLocation } from 'react-router';
import { useStore } from 'zustand';
import { pageText } from '../../session/texts';
import { Button } from '../controls/Button';
import { useFocusTrap } from '../focus/useFocusTrap';
import {
  type Answer,
  answerConfirmation,
  type ConfirmRequest,
  confirmations,
  refuseConfirmations,
} from './confirmation';
import { DialogActions, DialogBackdrop, DialogPanel } from './Dialog';

/**
 * Shows the questions of `confirmAction`, one after the other, above every dialog. A change of address answers all of
 * them with "no".
 */
export function ConfirmHost() {
  const request = useStore(confirmations, (state) => state.queue[0]);
  useEffect(() => {
    confirmations.setState(({ hosts }) => ({ hosts: hosts + 1 }));
    return () => confirmations.setState(({ hosts }) => ({ hosts: hosts - 1 }));
  }, []);
  const { pathname, search } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another address is the reason
  useEffect(() => refuseConfirmations, [pathname, search]);
  return request && <Confirmation key={request.id} request={request} />;
}

function Confirmation({ request }: { request: ConfirmRequest }) {
  const ok = useRef<HTMLButtonElement>(null);
  const [shownAt] = useState(() => performance.now());
  function answer(given: Answer) {
    if (performance.now() - shownAt >= confirmations.getState().readingMs) answerConfirmation(given);
  }
  const panel = useFocusTrap<HTMLDivElement>({ initial: ok, onEscape: () => answer(false) });
  return createPortal(
    <DialogBackdrop className="z-[10000]" onPress={() => answer(false)}>
      <DialogPanel
        ref={panel}
        size="sm"
        role="alertdialog"
        aria-modal="true"
        aria-labelledby="kovalo-confirm-text"
        aria-describedby="kovalo-confirm-text"
      >
        <p id="kovalo-confirm-text" className="break-words whitespace-pre-line">
          {request.text}
        </p>
        <DialogActions>
          <Button variant="secondary" onClick={() => answer(false)}>
            {pageText('Cancel', '取消')}
          </Button>
          {request.ways?.other && (
            <Button variant="secondary" onClick={() => answer('other')}>
              {request.ways.other}
            </Button>
          )}
          <Button ref={ok} variant={request.danger ? 'danger' : 'primary'} onClick={() => answer(true)}>
            {request.ways?.yes ?? pageText('OK', '确定')}
          </Button>
        </DialogActions>
      </DialogPanel>
    </DialogBackdrop>,
    document.body,
  );
}
