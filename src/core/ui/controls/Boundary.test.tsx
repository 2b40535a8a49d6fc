/*
 * Draws a list with two odd records through `drawEach`, to check both moments at which one can
 * fail: in the callback, and later when a component renders.
 */
import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { drawEach } from './Boundary';

/**
 * The name 7 fails here, during rendering, where only a `Boundary` can catch it.
 */
const Name = ({ of }: { of: { name: string } }) => of.name.toUpperCase();

function Bees() {
  // `null` already throws at `toString` in the callback, which `drawEach` catches itself. The last
  // record has no id and so gets the key `place 3`.
  const [bees, setBees] = useState<{ id?: number; name: unknown }[]>([
    { id: 1, name: 'Mason' },
    { id: 2, name: 7 },
    { id: 3, name: null },
    { name: 'Carder' },
  ]);
  return (
    <>
      <ul>
        {drawEach(bees, (bee) => (
          <li key={bee.id} title={(bee.name as string).toString()}>
            <Name of={bee as { name: string }} />
          </li>
        ))}
      </ul>
      <button type="button" onClick={() => setBees(bees.map((bee) => ({ ...bee, name: 'Leafcutter' })))}>
        Load again
      </button>
    </>
  );
}

test('what can’t be drawn, or read, is left out until it can, and the others stay', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { user } = show(<Bees />);
  const names = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent);
  expect(names()).toEqual(['MASON', 'CARDER']);
  // Loading makes new record objects. The changed `of` is what lets the broken `Boundary` try
  // again.
  await user.click(screen.getByRole('button'));
  expect(names()).toEqual(Array(4).fill('LEAFCUTTER'));
});
