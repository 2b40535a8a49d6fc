/*
 * Tests what a user sees of `useAction`: the question before the work, the busy state, the message
 * after a failure and the records loaded again. Small components put this state into the text of a
 * button, so the tests press it and wait for the text to change. Promises that are settled by
 * hand, or never, fix the order in which answers arrive. The last test covers `apply` alone,
 * against a load that is still under way.
 */
import { useQuery } from '@tanstack/react-query';
import { screen, waitFor } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { breaks, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { apiClient } from '../../api/clients';
import { ApiError } from '../../api/errors';
import { apply } from '../../api/queries';
import { ask } from '../dialogs/browserDialogs';
import { toasts } from '../dialogs/toasts';
import { useAction } from './useAction';

/**
 * The button reads "Save busy" during the work and "Save It did not work." after a failure, which
 * is why the tests look it up by /Save/.
 */
function Save({ work }: { work: () => Promise<unknown> }) {
  const { run, busy, error } = useAction(work, { ask: () => 'Go on?', failure: 'It did not work.' });
  return (
    <button type="button" onClick={() => run()}>
      Save {busy && 'busy'} {error}
    </button>
  );
}

test('a button asks first, works once however often it is pressed, and ends busy after a failure', async () => {
  // Does nothing until `work` runs and puts its own reject here; from then on the test decides
  // when the work fails.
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
  // This press comes while the work is still open. The single call counted at the end shows that
  // it started nothing.
  await press();
  fail();
  await screen.findByText('Save It did not work.');
  expect(work).toHaveBeenCalledOnce();
});

function Delete({ work }: { work: () => Promise<unknown> }) {
  // The number shown is the number of loads, so "Loaded 2" proves that the record was read again.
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
  // The first question is answered with no, the second with yes.
  const asked = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValueOnce(true);
  const { user } = show(<Delete work={work} />);
  await user.click(await screen.findByText('Loaded 1'));
  expect(asked).toHaveBeenCalledExactlyOnceWith('Delete it?');
  // The text still has to be "Loaded 1" here: a refusal neither works nor loads.
  await user.click(screen.getByText('Loaded 1'));
  await screen.findByText('Loaded 2 It did not work.');
  expect(work).toHaveBeenCalledOnce();
});

/**
 * Puts a query that fails on the same screen as the button, to show that its error doesn't hold
 * the action back.
 */
function SaveBeside({ work }: { work: () => Promise<unknown> }) {
  useQuery({ queryKey: ['broken'], queryFn: () => apiClient.get('/broken') });
  return <Save work={work} />;
}

test('after a lost answer the next press sends, whatever else could not be read', async () => {
  const lost = new ApiError({ lost: 'network' });
  const work = vi.fn(() => Promise.reject(lost));
  server.use(breaks('/broken'));
  const { user } = show(<SaveBeside work={work} />);
  for (const count of [1, 2]) {
    await user.click(screen.getByRole('button', { name: /Save/ }));
    await user.click(screen.getByRole('button', { name: 'OK' }));
    // The count must rise with each round: a second press that sent nothing would leave it at 1.
    await waitFor(() => expect(work).toHaveBeenCalledTimes(count));
    await screen.findByText('Save It did not work.');
  }
});

// The last column is the number of toasts: a failure reaches Mira, who began the work, but not
// Jun.
test.each([
  ['whoever has left the screen hears', 'Mira', 1],
  ['somebody else who has signed in meanwhile does not hear', 'Jun', 0],
])('%s what became of the work', async (_, who, count) => {
  signInAs('Mira');
  let fail = () => {};
  const work = () => new Promise((_, reject) => (fail = () => reject(new Error())));
  const { user } = show(
    <Leave>
      <Save work={work} />
    </Leave>,
  );
  await user.click(screen.getByRole('button', { name: /Save/ }));
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  await user.click(screen.getByRole('button', { name: 'Leave' }));
  // The user has to change before the work fails, as the case is about who is signed in when the
  // outcome arrives.
  signInAs(who);
  fail();
  await waitFor(() => expect(toasts.getState().items).toHaveLength(count));
});

/**
 * Takes its children off the screen while their work goes on.
 */
function Leave({ children }: { children: ReactNode }) {
  const [hasLeft, setLeft] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setLeft(true)}>
        Leave
      </button>
      {!hasLeft && children}
    </>
  );
}

function Close({ load }: { load: () => Promise<string> }) {
  const [isOpen, setOpen] = useState(true);
  const { data } = useQuery({ queryKey: ['slow'], queryFn: load });
  const { run, busy } = useAction(() => Promise.resolve(), {
    failure: 'It did not work.',
    reloads: [['slow']],
    // Closing shows in the text, so the test can tell when the action has come to its end.
    done: () => setOpen(false),
  });
  return (
    <button type="button" onClick={() => run()}>
      {data} {isOpen ? 'open' : 'closed'} {busy && 'busy'}
    </button>
  );
}

test('work that has succeeded ends, though a record that loads again gets no answer', async () => {
  // The first load answers "first"; every later one stays open for good.
  const load = vi.fn(() => new Promise<string>(() => {})).mockResolvedValueOnce('first');
  const { user } = show(<Close load={load} />);
  await user.click(await screen.findByText('first open'));
  await screen.findByText('first open busy');
  // The button is busy while the reload is waited for, and closes without its answer. That takes
  // longer than the one second that `findByText` allows by default.
  await screen.findByText('first closed', {}, { timeout: 4000 });
  expect(load).toHaveBeenCalledTimes(2);
});

/**
 * A press starts another load while the old record stays on show.
 */
function RecordButton({ load }: { load: () => Promise<string> }) {
  const { data, refetch } = useQuery({ queryKey: ['record'], queryFn: load });
  return (
    <button type="button" onClick={() => refetch()}>
      {data}
    </button>
  );
}

test('a load that began before an action does not bring the old record back', async () => {
  // Holds the resolver of each load in the order they began: 0 is the first load, 1 the one
  // started by the press.
  const answers: ((value: string) => void)[] = [];
  const load = () => new Promise<string>((resolve) => answers.push(resolve));
  const { user } = show(<RecordButton load={load} />);
  answers[0]?.('old');
  await user.click(await screen.findByRole('button', { name: 'old' }));
  // The new record is put in while load 1 is open. Its late "old" must not replace it.
  await apply(['record'], 'new');
  answers[1]?.('old');
  await waitFor(() => screen.getByRole('button', { name: 'new' }));
});
