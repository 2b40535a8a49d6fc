import { fireEvent, screen } from '@testing-library/react';
import { type ReactNode, useState } from 'react';

/** Stands for the message list, which draws only what is near: `scroll` takes everything away and brings it back. */
export function Scrolling({ children }: { children: ReactNode }) {
  const [isNear, setNear] = useState(true);
  return (
    <>
      <button type="button" onClick={() => setNear(!isNear)}>
        Scroll
      </button>
      {isNear && children}
    </>
  );
}

export const scroll = () => fireEvent.click(screen.getByRole('button', { name: 'Scroll' }));
