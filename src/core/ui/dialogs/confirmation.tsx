import { useRef } from 'react';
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

function Confirmation({ request }: { request: ConfirmRequest }) {
  const ok = useRef<HTMLButtonElement>(null);
  const quietSince = useRef(performance.now());
  function answer(given: Answer) {
    const pause = performance.now() - quietSince.current;
    const { readingMs } = confirmations.getState();
    // Whoever goes on pressing steadily hasn't read between which ways they choose.
    if (request.ways) quietSince.current = performance.now();
    if (pause >= readingMs * (request.ways ? 1.5 : 1)) answerConfirmation(given);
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
