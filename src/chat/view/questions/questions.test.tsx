/*
 * Exercises the questions of a run in three settings, with the network answered by handlers that
 * each test installs. The first two go through the status card: one lets every reading fail and
 * then recover, the other counts readings while the card scrolls and its run ends. The third
 * drives the question desk with the keyboard and checks who has the focus after each step.
 * Handlers read variables of their test at the time of a request, so flipping a flag or resolving
 * a promise changes what the components see next.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { useStore } from 'zustand';
import { server } from '../../../testing/platform';
import { Scrolling, scroll } from '../../../testing/Scrolling';
import { showInChat } from '../../../testing/showInChat';
import { useOpenChat } from '../openChat';
import { RunStatusCard } from '../runs/RunStatusCard';
import { QuestionDesk } from './QuestionDesk';

function Card() {
  // Selecting from the store, not from a fixed object, lets the dispatched `run-read` reach the
  // card as a new `run`.
  const run = useStore(useOpenChat().conversation.store, ({ messages }) => messages[0]?.privateEvent);
  return run && <RunStatusCard run={run} />;
}

test('questions that could not be read are asked for again, also by a press', async () => {
  let isDown = true;
  const sets = [{ id: 'q', questions: [{ questionId: 'a', header: 'Colour', options: [] }] }];
  // `isDown` is looked up at each request, so one handler serves both the failing and the
  // recovered phase.
  const answer = () => HttpResponse.json(isDown ? { success: false } : { success: true, questions: sets });
  server.use(http.get('*/api/team-chat/11/private-events/:id/questions', answer));
  const runs = ['agent_running', 'replied'].map((agentRunStatus) => ({ agentRunStatus, hasQuestions: true }));
  const { user } = showInChat(
    runs.map((run, index) => (
      <RunStatusCard key={run.agentRunStatus} run={{ ...run, eventId: `e${index}` }} />
    )),
  );
  const refresh = () => screen.getAllByRole('button', { name: 'Status unavailable — refresh' });
  await waitFor(() => expect(refresh()).toHaveLength(2));
  isDown = false;
  // The second button belongs to the replied run, which isn't asked periodically and needs the
  // press. The working run is asked again every two seconds after a failure, so it can recover
  // without one.
  await user.click(refresh()[1] as HTMLElement);
  await waitFor(() => expect(screen.getAllByText(/Colour/)).toHaveLength(2));
});

test('a run is asked for its questions once, and again when it has ended since', async () => {
  let asked = 0;
  server.use(
    http.get('*/api/team-chat/11/private-events/e/questions', () => {
      asked += 1;
      // The header carries the number of the request, so the text on screen tells which reading it
      // came from.
      const question = { questionId: 'a', header: `Reading ${asked}`, options: [] };
      return HttpResponse.json({ success: true, questions: [{ id: 'q', questions: [question] }] });
    }),
  );
  const privateEvent = { eventId: 'e', agentRunStatus: 'agent_running' };
  const { conversation } = showInChat(
    <Scrolling>
      <Card />
    </Scrolling>,
    [{ id: 1, senderType: 'human', privateEvent }],
  );
  await screen.findByText(/Reading 1/);
  scroll();
  scroll();
  // `getByText` doesn't wait: the text has to be there at once, from the record that the
  // conversation keeps.
  expect(screen.getByText(/Reading 1/)).toBeTruthy();

  scroll();
  // The run ends between two scrolls. The kept record still says `wasWorking: true`, which against
  // the new status calls for reading 2; that one stores `false`, so no third follows.
  const run = { ...privateEvent, agentRunStatus: 'replied', finishedAt: new Date().toISOString() };
  conversation.engine.dispatch({ type: 'run-read', messageId: '1', run });
  scroll();
  await screen.findByText(/Reading 2/);
  scroll();
  scroll();
  expect(screen.getByText(/Reading 2/)).toBeTruthy();
});

test('questions leave the keyboard with who is writing, arrow keys only step through the options, and answers wait', async () => {
  const options = ['Red', 'Green', 'Blue'].map((label) => ({ label }));
  const questions = ['Colour', 'Second colour'].map((header) => ({ questionId: header, header, options }));
  let ask = () => {};
  // The promise runs its callback at once, so `ask` is already the resolver when the test calls
  // it. Until then the request hangs and the user can start typing.
  const asked = new Promise<void>((resolve) => (ask = resolve));
  server.use(
    http.get('*/api/team-chat/11/private-events/e/questions', async () => {
      await asked;
      const set = { id: 'q', status: 'pending', answerable: true, questions };
      return HttpResponse.json({ success: true, questions: [set] });
    }),
  );
  const desk = (
    <QuestionDesk runs={[{ eventId: 'e', agentRunStatus: 'agent_running' }]}>
      <textarea />
    </QuestionDesk>
  );
  const { user, unmount } = showInChat(desk);
  const box = screen.getByRole('textbox');
  await user.type(box, 'Hello ');
  ask();
  await screen.findByRole('dialog', { name: 'Colour' });
  await user.keyboard('Weni');
  // The dialog came in the middle of the typing. Had it taken the focus, "Weni" would be missing
  // from the box.
  expect(box).toHaveProperty('value', 'Hello Weni');

  await user.tab();
  await user.tab();
  // Two steps from Red, over Green, end on Blue; the dialog must still be at the first question,
  // since only Enter moves on.
  await user.keyboard('{ArrowDown}{ArrowDown}');
  expect(screen.getByRole('radio', { name: 'Blue' })).toHaveProperty('checked', true);
  await user.keyboard('{Enter}');
  const second = screen.getByRole('dialog', { name: 'Second colour' });
  expect(document.activeElement).toBe(second);
  await user.click(screen.getByRole('radio', { name: 'Red' }));
  await user.keyboard('{Escape}');
  expect(document.activeElement).toBe(box);

  // Mounting the desk anew must resume at the second question, and going back must find Blue still
  // chosen.
  unmount();
  const { user: later } = showInChat(desk);
  await screen.findByRole('dialog', { name: 'Second colour' });
  await later.click(screen.getByRole('button', { name: 'Back' }));
  expect(document.activeElement).toBe(screen.getByRole('dialog', { name: 'Colour' }));
  expect(screen.getByRole('radio', { name: 'Blue' })).toHaveProperty('checked', true);
});
