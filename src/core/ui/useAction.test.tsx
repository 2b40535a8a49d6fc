/*
 * Drives `useAction` through small buttons that write its state and the loaded data into their own
 * text, so the tests read everything off the page. Promises that a test settles by hand, or that
 * never settle, hold the work or a load at the moment in question. The last test does without the
 * hook and checks that a value set with `apply` outlives a load that was already on its way.
 */
import { useQuery } from '@tanstack/react-query';
import { screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { apply } from '../api/queries';
import { ask } from './browserDialogs';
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
  // Does nothing until `work` is called; then it rejects the promise of that call. Until the test
  // uses it, the work stays open and the button busy.
  let fail = () => {};
  const work = vi.fn(() => new Promise((_, reject) => (fail = () => reject(new Error()))));
  const { user } = show(<Save work={work} />);
  const press = () => user.click(screen.getByRole('button', { name: /Save/ }));

  await press();
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  // A refused question ends `run` before the work is called, and its `finally` frees the button
  // for the next press.
  expect(work).not.toHaveBeenCalled();

  await press();
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await screen.findByText(/busy/);
  // The hook's `running` ref is still set here, so `run` returns false at once: no second
  // question, no second call.
  await press();
  fail();
  // A plain string has to match the button's whole text, so this also proves that "busy" has gone.
  await screen.findByText('Save It did not work.');
  expect(work).toHaveBeenCalledOnce();
});

function Delete({ work }: { work: () => Promise<unknown> }) {
  // Each load answers with the next number, so the button's text tells how often the record was
  // loaded.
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

/**
 * Only read when the query runs, by which time the module has been evaluated, so it may stand
 * below the component. Nothing resets it: another test that renders `Delete` would not start at 1.
 */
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
  // The first load answers "first"; each later one gets a promise that never settles.
  const load = vi.fn(() => new Promise<string>(() => {})).mockResolvedValueOnce('first');
  const { user } = show(<Close load={load} />);
  await user.click(await screen.findByText('first open'));
  // The work itself is done at once. What keeps the button busy is the reload, which the hook
  // awaits before it calls `done`, so the text still says "open".
  await screen.findByText('first open busy');
  // Gets here only if the wait for the silent reload comes to an end by itself. That takes longer
  // than the second that `findByText` allows by default, hence the timeout.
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
  // One entry for each load, in the order they began: 0 is the load on mounting, 1 the one that
  // the click starts.
  const answers: ((value: string) => void)[] = [];
  const load = () => new Promise<string>((resolve) => answers.push(resolve));
  const { user } = show(<RecordButton load={load} />);
  answers[0]?.('old');
  await user.click(await screen.findByRole('button', { name: 'old' }));
  // The second load is still open at this point, so its "old" arrives after the newer value and
  // must not replace it.
  await apply(['record'], 'new');
  answers[1]?.('old');
  await waitFor(() => screen.getByRole('button', { name: 'new' }));
});
