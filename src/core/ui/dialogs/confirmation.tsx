import { useEffect, useReducer, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { ApiError } from '../../api/errors';
import { pageText } from '../../session/texts';
import { Button } from '../controls/Button';
import { useFocusTrap } from '../focus/useFocusTrap';
import { tellsDestruction } from '../texts/wording';
import { type Answer, type ConfirmRequest, confirmations, type Ways } from './ConfirmHost';
import { DialogActions, DialogBackdrop, DialogPanel } from './Dialog';

let lastId = 0;

/** Asks the user before something happens. A question that names a destructive act looks dangerous by itself. */
export function confirmAction(question: unknown, options: { danger?: boolean } = {}): Promise<boolean> {
  const text = String(question ?? '');
  return enqueue({ text, danger: options.danger ?? tellsDestruction(text) }).then(Boolean);
}

/** Asks how the user wants to go on: in one of two ways, or not at all, which calls the work off. */
export async function chooseWay(text: string, ways: Ways): Promise<'yes' | 'other'> {
  const answer = await enqueue({ text, danger: false, ways });
  if (!answer) throw new ApiError({ lost: 'cancelled' });
  return answer === true ? 'yes' : answer;
}

function enqueue(request: Pick<ConfirmRequest, 'text' | 'danger' | 'ways'>): Promise<Answer> {
  if (confirmations.getState().hosts === 0) return Promise.resolve(window.confirm(request.text));
  lastId += 1;
  const id = lastId;
  return new Promise((resolve) => {
    confirmations.setState(({ queue }) => ({
      queue: [...queue, { ...request, id, Dialog: Confirmation, resolve }],
    }));
  });
}

function answerConfirmation(answer: Answer) {
  const [first, ...rest] = confirmations.getState().queue;
  confirmations.setState({ queue: rest });
  first?.resolve(answer);
}

/** Tells whether nobody has pressed anything for a while; each press begins it anew. */
function usePause(ms: number, presses: number) {
  const [quietAfter, setQuietAfter] = useState(ms === 0 ? 0 : -1);
  useEffect(() => {
    const timer = setTimeout(() => setQuietAfter(presses), ms);
    return () => clearTimeout(timer);
  }, [presses, ms]);
  return quietAfter === presses;
}

/**
 * In reading times, for what may have been done: somebody who presses every one and a half seconds never waits so long,
 * while two seconds are enough.
 */
const LONG_PAUSE = 3.4;

function Confirmation({ request: { text, danger, ways } }: { request: ConfirmRequest }) {
  const { readingMs } = confirmations.getState();
  const [presses, press] = useReducer((count: number) => count + 1, 0);
  const isRead = usePause(readingMs * (ways ? 1.5 : 1), presses);
  const isCalm = usePause(ways?.mayBeDone ? readingMs * LONG_PAUSE : 0, presses);
  const { standsOut = 'yes' } = ways ?? {};
  const ok = useRef<HTMLButtonElement>(null);

  function answer(given: Answer) {
    if (isRead && (isCalm || !given)) return answerConfirmation(given);
    // Whoever goes on pressing steadily hasn't read between which ways they choose.
    if (ways) press();
  }
  // Without a wish the keyboard is on "Cancel".
  const initial = ways?.mayBeDone ? undefined : ok;
  const panel = useFocusTrap<HTMLDivElement>({ initial, onEscape: () => answer(false) });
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
          {text}
        </p>
        <DialogActions>
          <Button variant="secondary" onClick={() => answer(false)}>
            {pageText('Cancel', '取消')}
          </Button>
          {ways?.other && (
            <Button
              variant={standsOut === 'other' ? 'primary' : 'secondary'}
              aria-disabled={!isCalm}
              onClick={() => answer('other')}
            >
              {ways.other}
            </Button>
          )}
          <Button
            ref={ok}
            variant={danger ? 'danger' : standsOut === 'yes' ? 'primary' : 'secondary'}
            aria-disabled={!isCalm}
            onClick={() => answer(true)}
          >
            {ways?.yes ?? pageText('OK', '确定')}
          </Button>
        </DialogActions>
      </DialogPanel>
    </DialogBackdrop>,
    document.body,
  );
}
