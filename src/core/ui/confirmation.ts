import { createStore } from 'zustand/vanilla';
import { tellsDestruction } from './wording';

export interface ConfirmRequest {
  id: number;
  text: string;
  danger: boolean;
  resolve: (answer: boolean) => void;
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
export function confirmAction(question: unknown, options: { danger?: boolean } = {}): Promise<boolean> {
  const text = String(question ?? '');
  if (confirmations.getState().hosts === 0) return Promise.resolve(window.confirm(text));
  const danger = options.danger ?? tellsDestruction(text);
  lastId += 1;
  const id = lastId;
  return new Promise((resolve) => {
    confirmations.setState(({ queue }) => ({ queue: [...queue, { id, text, danger, resolve }] }));
  });
}

/** Nobody answers the questions of a page that has been left. */
export function refuseConfirmations() {
  const { queue } = confirmations.getState();
  confirmations.setState({ queue: [] });
  for (const { resolve } of queue) resolve(false);
}

export function answerConfirmation(answer: boolean) {
  const [first, ...rest] = confirmations.getState().queue;
  confirmations.setState({ queue: rest });
  first?.resolve(answer);
}
