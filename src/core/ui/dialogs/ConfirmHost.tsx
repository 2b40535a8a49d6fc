import { type ComponentType, useEffect } from 'react';
import { useLocation } from 'react-router';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** The ways in which the user can go on. */
export interface Ways {
  /** What the button says that goes on, if not "OK". */
  yes: string;
  other?: string;
  /** It may have been done already. Then Enter calls it off, and whoever goes on pressing goes on with nothing. */
  mayBeDone?: boolean;
  /** The way that fits what is known, if not the first. */
  standsOut?: 'yes' | 'other' | 'neither';
}

export type Answer = boolean | 'other';

export interface ConfirmRequest {
  id: number;
  text: string;
  danger: boolean;
  ways?: Ways;
  /** Shows the question. Whoever asks brings it along: the start of the program asks nothing. */
  Dialog: ComponentType<{ request: ConfirmRequest }>;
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

/** Nobody answers the questions of a page that has been left. */
export function refuseConfirmations() {
  const { queue } = confirmations.getState();
  confirmations.setState({ queue: [] });
  for (const { resolve } of queue) resolve(false);
}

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
  return request && <request.Dialog key={request.id} request={request} />;
}
