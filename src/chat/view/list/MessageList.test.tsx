/*
 * Shows the message list in a chat made of raw records and checks what its reader sees, hears and
 * can do. The constants at the top are the common parts of such records, and `open` puts them on
 * the screen. Where a test needs the server, it sets its own answers first and counts or records
 * the requests.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { progressLine } from '../../../testing/chatSamples';
import { server } from '../../../testing/platform';
import { showInChat } from '../../../testing/showInChat';
import { readMessage } from '../../model/readRecords';
import { MessageList } from './MessageList';

const ago = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
/**
 * Tests spread this first and put their own fields after it, so a later `created_at` wins:
 * `ago(6)` replaces `ago(1)`.
 */
const mine = { senderType: 'human', senderId: 1, sender: { username: 'Mira' }, created_at: ago(1) };
const weni = { senderType: 'agent', created_at: ago(1) };

/**
 * The text box and the button give the focus somewhere to go outside the list.
 */
const open = (messages: object[]) =>
  showInChat(
    <>
      <MessageList />
      <textarea aria-label="Message" />
      <button type="button">Send</button>
    </>,
    messages,
  );

const bubbleOf = async (text: string) => {
  // The class name contains a slash, which a selector takes only with a backslash before it.
  const bubble = (await screen.findByText(text)).closest<HTMLElement>('.group\\/message');
  if (!bubble) throw new Error(`"${text}" stands in no bubble.`);
  return within(bubble);
};

test('a message offers what its reader can do with it', async () => {
  const { user } = open([
    { id: 1, ...mine, content: 'old', created_at: ago(6) },
    { id: 2, ...mine, content: 'new' },
    { id: 3, ...weni, content: 'answer' },
    { id: 4, senderType: 'system', content: 'notice', created_at: ago(1) },
  ]);
  const buttons = async (text: string) =>
    (await bubbleOf(text)).getAllByRole('button').map((button) => button.getAttribute('aria-label'));
  // The two own messages differ in age: at one minute recalling is offered, at six it no longer
  // is. The agent's answer is as young as 'new' but isn't the reader's to recall.
  expect(await buttons('new')).toEqual(['Copy message', 'Recall message', 'Delete message']);
  expect(await buttons('old')).toEqual(['Copy message', 'Delete message']);
  expect(await buttons('answer')).toEqual(['Copy message', 'Delete message']);
  await expect(bubbleOf('notice')).rejects.toThrow();

  // Only the first write fails. The second click reaches the real method behind the spy, so one
  // button shows both outcomes.
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('Not allowed.'));
  const copy = (await bubbleOf('answer')).getByRole('button', { name: 'Copy message' });
  await user.click(copy);
  await screen.findByText('Copy failed: Not allowed.');
  expect(copy.title).toBe('Copy message');
  await user.click(copy);
  await waitFor(() => expect(copy.title).toBe('Copied'));
  expect(write).toHaveBeenLastCalledWith('answer');
});

test('whoever waits at the top on a bad line gets the older messages once it is better', async () => {
  // The fake clock also moves with real time; otherwise the `find…` queries, which wait by timers,
  // could hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  open(Array.from({ length: 30 }, (_, index) => ({ id: 100 + index, ...weni, content: `new ${index}` })));
  const button = await screen.findByRole('button', { name: 'Scroll up for earlier messages' });
  const answer = vi.fn(() =>
    HttpResponse.json({ success: true, data: [{ id: 1, ...weni, content: 'old' }] }),
  );
  // This covers the first call only; from the second on, the answer with 'old' applies.
  answer.mockImplementationOnce(HttpResponse.error as never);
  server.use(http.get('*/api/team-chat/11/messages', answer));
  // The one scroll event of the test: the second request has to come without the reader moving
  // again.
  fireEvent.scroll(button.closest('.overflow-y-auto') as Element);
  await vi.advanceTimersByTimeAsync(2000);
  expect(answer).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(3000);
  await screen.findByText('old');
  vi.useRealTimers();
});

test('the lines of a finished run fold into one button, and a failed run says so', async () => {
  const progressMessages = [1, 2, 3, 4, 5, 6].map((id) => progressLine(id));
  const run = { eventId: 'e', hasQuestions: false, agentRunStatus: 'failed', statusText: 'event error' };
  const { user } = open([{ id: 1, ...mine, content: 'go', privateEvent: { ...run, progressMessages } }]);
  await screen.findByText(/this task couldn’t be completed/);
  // Folded lines are absent from the document, not just hidden.
  expect(screen.queryByText('step 3')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Process log · View 6 progress updates' }));
  expect(screen.getAllByText(/^step \d/)).toHaveLength(6);
});

test('questions open by themselves, lead on and are sent together', async () => {
  const option = (label: string) => ({ label });
  const set = {
    ...{ id: 'q', status: 'pending', answerable: true },
    questions: [
      { questionId: 'a', question: 'Which colour?', options: [option('Red'), option('Blue')] },
      { questionId: 'b', question: 'Which sizes?', options: [option('S'), option('L')], multiSelect: true },
      { questionId: 'c', question: 'For whom?' },
    ],
  };
  const sent = vi.fn();
  // The POST handler replaces this, so a later GET reports the set as answered.
  let questions: object[] = [set];
  const address = '*/api/team-chat/11/private-events/e/questions';
  server.use(
    http.get(address, () => HttpResponse.json({ success: true, questions })),
    http.post(`${address}/q/answer`, async ({ request }) => {
      // Noted before the failure is decided, so the first attempt counts as call 1 and fails, and
      // the second goes through.
      sent(await request.json());
      if (sent.mock.calls.length === 1) return HttpResponse.error();
      questions = [{ ...set, status: 'answered', answers: { a: ['Blue'] } }];
      return HttpResponse.json({ success: true });
    }),
  );
  const run = { eventId: 'e', agentRunStatus: 'agent_running' };
  const { user } = open([{ id: 1, ...mine, content: 'go', privateEvent: run }]);

  await screen.findByRole('dialog', { name: 'Which colour?' });
  // With the focus in the text box, Escape leaves the panel open, and Tab doesn't lead into it.
  // Only after a click on the panel does Escape close it.
  await user.click(screen.getByRole('textbox', { name: 'Message' }));
  await user.keyboard('{Escape}');
  const panel = screen.getByRole('dialog');
  await user.keyboard('{Tab}');
  expect(panel.contains(document.activeElement)).toBe(false);
  await user.click(panel);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'View questions' }));
  // One choice is enough here, and the next question comes by itself. Where several may be chosen,
  // 'Next' is needed.
  await user.click(screen.getByRole('radio', { name: 'Blue' }));
  await user.click(screen.getByRole('checkbox', { name: 'S' }));
  await user.click(screen.getByRole('checkbox', { name: 'L' }));
  await user.click(screen.getByRole('button', { name: 'Next' }));
  const submit = screen.getByRole<HTMLButtonElement>('button', { name: 'Submit' });
  // Blanks alone are no answer. 'Theo' is typed after them, yet what is sent below is 'Theo'
  // without the blanks.
  await user.type(screen.getByLabelText('Other / Your answer'), '  ');
  expect(submit.disabled).toBe(true);
  await user.type(screen.getByLabelText('Other / Your answer'), 'Theo');

  await user.click(submit);
  await screen.findByText('Submission needs confirmation. Refresh the status.');
  // The failed attempt keeps the panel and its answers, so the same button sends all three again.
  await waitFor(() => expect(submit.disabled).toBe(false));
  await user.click(submit);
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(sent).toHaveBeenLastCalledWith({
    kind: 'answer',
    answers: { a: ['Blue'], b: ['S', 'L'], c: ['Theo'] },
  });
  expect(await screen.findByText('Blue')).toBeTruthy();
});

test('what others write is told once and without its marks, a failure as well, and nothing of before', async () => {
  const { conversation } = open([{ id: 1, ...weni, content: 'history' }]);
  await screen.findByText('history');
  // `act` lets React finish drawing before the log is read.
  const tell = (raw: object) => {
    const message = readMessage(raw);
    if (message) act(() => conversation.engine.dispatch({ type: 'message-arrived', message }));
  };
  tell({ id: 2, ...mine, content: 'mine' });
  tell({ id: 3, ...weni, content: '## Done\n**All** of it is in [the list](https://kovalo.test).' });
  tell({ id: 4, senderType: 'system', content: 'Jun has joined', created_at: ago(0) });
  const told = () => [...screen.getByRole('log').children].map((line) => line.textContent);
  // The whole log is compared, so 'history' and the reader's own 'mine' are shown to be left out.
  // Heading marks, stars and the link's address are gone, the line break has become a space, and
  // the notice has no name before it.
  expect(told()).toEqual(['Weni: Done All of it is in the list.', 'Jun has joined']);

  const run = { eventId: 'e', agentRunStatus: 'agent_running' };
  // The run arrives while at work and fails afterwards under the same `eventId`; that change is
  // what gets told, with the status text as its words.
  tell({ id: 5, ...mine, content: 'go', privateEvent: run });
  const end = { agentRunStatus: 'failed', statusText: 'The page is gone.' };
  act(() => conversation.engine.dispatch({ type: 'run-status', run: { ...run, ...end } }));
  expect(told().at(-1)).toBe('Weni: The page is gone.');
});
