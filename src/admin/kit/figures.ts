import type { ReactNode } from 'react';

/** A figure that is read from an answer: "-" while there is none, since nobody knows it. */
export const figureIn = <Answer>(answer: Answer | undefined, read: (answer: Answer) => ReactNode) =>
  answer === undefined ? '-' : read(answer);
