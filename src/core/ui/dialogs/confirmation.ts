import { createStore } from 'zustand/vanilla';
import { tellsDestruction } from '../texts/wording';

/** What the button says that goes on, if not "OK", and the one for another way. */
type Ways = { yes: string; other?: string };

export type Answer = boolean | 'other';

export interface ConfirmRequest {
  id: number;
  text: string;
  danger: boolean;
  ways?: Ways;
  resolve: (answer: Answer) => void;
}

interface Confirmations {
  /** The questions that wait for an answer; only the first is shown. */
  queue: ConfirmRequest[];
  hosts: number;
  /** How long a question stands there before it can be answered: an earlier press was meant for something else. */
  readingMs: number;
}

export const confirmations = createStore<Confirmations>(() => ({ queue: [], hosts: 0, readingMs: 500 }));

let lastId = 0;

/** Asks the user before something happens. A question that names a destructive act looks dangerous by itself. */
export function confirmAction(
  question: unknown,
  options: { danger?: boolean; yes?: string } = {},
): Promise<boolean> {
  const text = String(question ?? '');
  const danger = options.danger ?? tellsDestruction(text);
  return enqueue({ text, danger, ...(options.yes && { ways: { yes: options.yes } }) }).then(
    (answer) => answer === true,
  );
}

/** Asks how the user wants to go on: in one of two ways, or not at all. */
export const chooseWay = (text: string, ways: Ways) => enqueue({ text, danger: false, ways });

function enqueue(request: Omit<ConfirmRequest, 'id' | 'resolve'>): Promise<Answer> {
  if (confirmations.getState().hosts === 0) return Promise.resolve(window.confirm(request.text));
  lastId += 1;
  const id = lastId;
  return new Promise((resolve) => {
    confirmations.setState(({ queue }) => ({ queue: [...queue, { ...request, id, resolve }] }));
  });
}

/** Nobody answers the questions of a page that has been left. */
export function refuseConfirmations() {
  const { queue } = confirmations.getState();
  confirmations.setState({ queue: [] });
  for (const { resolve } of queue) resolve(false);
}

export function answerConfirmation(answer: Answer) {
  const [first, ...rest] = confirmations.getState().queue;
  confirmations.setState({ queue: rest });
  first?.resolve(answer);
}
