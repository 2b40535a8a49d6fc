import { useQuery } from '@tanstack/react-query';
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { apply } from '../api/queries';
import { useAction } from './useAction';

function Save({ work }: { work: () => Promise<unknown> }) {
  const { run, busy, error } = useAction(work, { ask: () => 'Go on?', failure: 'It did not work.' });
  return (
    <button type="button" onClick={() => run()}>
      Save {busy && 'busy'} {error}
    </button>
  );
}

test('a button asks first, works once however often it is pressed, and ends busy after a failure', async () => {
  let fail = () => {};
  const work = vi.fn(() => new Promise((_, reject) => (fail = () => reject(new Error()))));
  const { user } = show(<Save work={work} />);
  const press = () => user.click(screen.getByRole('button', { name: /Save/ }));

  await press();
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(work).not.toHaveBeenCalled();

  await press();
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await screen.findByText(/busy/);
  await press();
  fail();
  await screen.findByText('Save It did not work.');
  expect(work).toHaveBeenCalledOnce();
});

function RecordButton({ load }: { load: () => Promise<string> }) {
  const { data, refetch } = useQuery({ queryKey: ['record'], queryFn: load });
  return (
    <button type="button" onClick={() => refetch()}>
      {data}
    </button>
  );
}

test('a load that began before an action does not bring the old record back', async () => {
  const answers: ((value: string) => void)[] = [];
  const load = () => new Promise<string>((resolve) => answers.push(resolve));
  const { user } = show(<RecordButton load={load} />);
  answers[0]?.('old');
  await user.click(await screen.findByRole('button', { name: 'old' }));
  await apply(['record'], 'new');
  answers[1]?.('old');
  await waitFor(() => screen.getByRole('button', { name: 'new' }));
});
