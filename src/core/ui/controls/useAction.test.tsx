import { useQuery } from '@tanstack/react-query';
import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { ApiError, ExplainedError } from '../../api/errors';
import { apply } from '../../api/queries';
import { ask } from '../dialogs/browserDialogs';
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

function Delete({ work }: { work: () => Promise<unknown> }) {
  const { data } = useQuery({ queryKey: ['count'], queryFn: async () => ++loads });
  const { run, error } = useAction(work, {
    ask: () => 'Delete it?',
    confirm: ask,
    failure: 'It did not work.',
    reloads: [['count']],
  });
  return (
    <button type="button" onClick={() => run()}>
      Loaded {data} {error}
    </button>
  );
}

let loads = 0;

test('after a "no" in the browser\'s dialog nothing follows; after a lost answer the record is loaded again', async () => {
  const work = vi.fn(() => Promise.reject(new Error()));
  const asked = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValueOnce(true);
  const { user } = show(<Delete work={work} />);
  await user.click(await screen.findByText('Loaded 1'));
  expect(asked).toHaveBeenCalledExactlyOnceWith('Delete it?');
  await user.click(screen.getByText('Loaded 1'));
  await screen.findByText('Loaded 2 It did not work.');
  expect(work).toHaveBeenCalledOnce();
});

function Vote({ work, load }: { work: () => Promise<unknown>; load: () => Promise<string> }) {
  const { data } = useQuery({ queryKey: ['vote'], queryFn: load });
  const { run, error } = useAction(work, { failure: 'It did not work.', reloads: [['vote']] });
  return (
    <button type="button" onClick={() => run()}>
      {data}: {error}
    </button>
  );
}

test('while nobody can see what became of the last try, a press only loads the record', async () => {
  const lost = new ApiError({ lost: 'network' });
  const load = vi.fn(async () => 'voted').mockResolvedValueOnce('none');
  for (const _ of [1, 2]) load.mockRejectedValueOnce(lost);
  const work = vi.fn(() => Promise.reject(lost));
  const { user } = show(<Vote work={work} load={load} />);
  await user.click(await screen.findByText('none:'));
  await user.click(await screen.findByText('none: It did not work.'));
  await user.click(await screen.findByText(/^none: How things stand could not be loaded/));
  await user.click(await screen.findByText(/^voted: This is up to date now/));
  await screen.findByText('voted: It did not work.');
  expect(work).toHaveBeenCalledTimes(2);
});

test('a try that is looked up elsewhere is not held up by an earlier one', async () => {
  const lost = new ApiError({ lost: 'network' });
  const load = vi.fn(() => Promise.reject(lost));
  for (const _ of [1, 2]) load.mockResolvedValueOnce('none' as never);
  const work = vi.fn(() => Promise.reject(new ExplainedError('Press again.'))).mockRejectedValueOnce(lost);
  const { user } = show(<Vote work={work} load={load} />);
  await user.click(await screen.findByText('none:'));
  await user.click(await screen.findByText('none: It did not work.'));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  await user.click(await screen.findByText('none: Press again.'));
  await waitFor(() => expect(work).toHaveBeenCalledTimes(3));
});

test('what only reads is simply tried again', async () => {
  const lost = Object.assign(new ApiError({ lost: 'network' }), { hasOnlyRead: true });
  const load = vi.fn(() => Promise.reject(lost)).mockResolvedValueOnce('none' as never);
  const work = vi.fn(() => Promise.reject(lost));
  const { user } = show(<Vote work={work} load={load} />);
  for (const _ of [1, 2]) await user.click(await screen.findByText(/^none:/));
  await waitFor(() => expect(work).toHaveBeenCalledTimes(2));
});

function Close({ load }: { load: () => Promise<string> }) {
  const [isOpen, setOpen] = useState(true);
  const { data } = useQuery({ queryKey: ['slow'], queryFn: load });
  const { run, busy } = useAction(() => Promise.resolve(), {
    failure: 'It did not work.',
    reloads: [['slow']],
    done: () => setOpen(false),
  });
  return (
    <button type="button" onClick={() => run()}>
      {data} {isOpen ? 'open' : 'closed'} {busy && 'busy'}
    </button>
  );
}

test('work that has succeeded ends, though a record that loads again gets no answer', async () => {
  const load = vi.fn(() => new Promise<string>(() => {})).mockResolvedValueOnce('first');
  const { user } = show(<Close load={load} />);
  await user.click(await screen.findByText('first open'));
  await screen.findByText('first open busy');
  await screen.findByText('first closed', {}, { timeout: 4000 });
  expect(load).toHaveBeenCalledTimes(2);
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
