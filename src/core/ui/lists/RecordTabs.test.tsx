/*
 * Clicks through tabbed lists whose records lie in an array in memory. The `own` tab reads `lamps`
 * and `isBroken` anew at each load, so assigning to them decides what the next answer is. A card
 * deletes from the same array and then has the lists reloaded. Both variables outlive a test, so
 * each test sets them before it draws.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { show } from '../../../testing/show';
import { useAction } from '../controls/useAction';
import { RecordCard } from './RecordCard';
import { type RecordTab, RecordTabs } from './RecordTabs';

interface Lamp {
  id: number;
  title: string;
}

let lamps: Lamp[] = [];
let isBroken = false;

function LampCard({ lamp, reload }: { lamp: Lamp; reload: () => Promise<unknown> }) {
  const remove = useAction(
    async () => {
      // The entry has to be gone before the reload, or the list would come back with it.
      lamps = lamps.filter((one) => one !== lamp);
      await reload();
    },
    { failure: '' },
  );
  return (
    <RecordCard
      to={`/lamps/${lamp.id}`}
      title={lamp.title}
      open="View"
      actions={
        <button type="button" onClick={() => remove.run()}>
          Delete {lamp.title}
        </button>
      }
    />
  );
}

const own: RecordTab<Lamp> = {
  key: 'own',
  label: 'Own lamps',
  async load(page) {
    if (isBroken) throw new Error();
    // Pages count from 1 and hold two lamps: of three lamps, page 2 is `slice(2, 4)`, only the
    // third, and `pages` is 2.
    const rows = lamps.slice((page - 1) * 2, page * 2);
    return { rows, pages: Math.ceil(lamps.length / 2), total: lamps.length };
  },
  card: (lamp, reload) => <LampCard lamp={lamp} reload={reload} />,
  empty: 'No lamps',
  failure: 'The lamps are out.',
};
const lent: RecordTab<Lamp> = {
  ...own,
  key: 'lent',
  label: 'Lent lamps',
  load: async () => ({ rows: [] }),
  empty: 'Nobody has any',
};

test('lists turn their pages, and whoever deletes the last entry of a page is led to the one before', async () => {
  lamps = [1, 2, 3].map((id) => ({ id, title: `Lamp ${id}` }));
  isBroken = false;
  const { user } = show(<RecordTabs tabs={[own]} heading={(total) => <h1>{total} lamps</h1>} />);
  await screen.findByRole('heading', { name: '3 lamps' });
  expect(screen.getByRole('link', { name: 'Lamp 1' }).getAttribute('href')).toBe('/lamps/1');

  await user.click(screen.getByRole('button', { name: 'Next' }));
  // Leaves two lamps, so page 2 is now empty and `pages` falls to 1.
  await user.click(await screen.findByRole('button', { name: 'Delete Lamp 3' }));
  await screen.findByText('Lamp 1');
  // The pager is drawn only for more than one page.
  expect(screen.queryByRole('button', { name: 'Previous' })).toBeNull();
});

test('a list begins with its first page, also for whoever comes back to it', async () => {
  lamps = [1, 2, 3].map((id) => ({ id, title: `Lamp ${id}` }));
  isBroken = false;
  const { user } = show(<RecordTabs tabs={[own, lent]} />);
  await screen.findByText('Lamp 1');
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await screen.findByText('Lamp 3');
  await user.click(screen.getByRole('button', { name: 'Lent lamps' }));
  await screen.findByText('Nobody has any');
  await user.click(screen.getByRole('button', { name: 'Own lamps' }));
  // Lamp 1 stands on the first page only; a remembered second page would show Lamp 3.
  await screen.findByText('Lamp 1');
});

test('a page that cannot be loaded says so, keeps the way back, and is not taken for an empty list', async () => {
  lamps = [1, 2, 3].map((id) => ({ id, title: `Lamp ${id}` }));
  isBroken = false;
  const { user } = show(<RecordTabs tabs={[own]} />);
  await screen.findByText('Lamp 1');
  isBroken = true;
  await user.click(screen.getByRole('button', { name: 'Next' }));
  await screen.findByText('The lamps are out.');
  // The text for an empty list needs `rows` to be an empty array, which a failed load must not
  // leave behind.
  expect(screen.queryByText('No lamps')).toBeNull();
  isBroken = false;
  // This button exists only if the page count of the earlier answer outlives the failure.
  await user.click(screen.getByRole('button', { name: 'Previous' }));
  await screen.findByText('Lamp 2');
  await waitFor(() => expect(screen.queryByText('The lamps are out.')).toBeNull());
});
