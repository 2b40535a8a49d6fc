/*
 * Runs the agent's page against a simulated platform and presses its buttons as a reader would.
 * Single routes are made to break, refuse or lose their answer, and resetting the handlers brings
 * the normal answers back within the same test. The follow test also reads and changes the
 * server's state behind the page's back, to tell what was stored from what a button reads. The
 * sample order is drawn by itself under fake timers.
 */
import { act, render, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { breaks, fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentDetail } from './AgentDetail';
import { LiveOrderDemo } from './LiveOrderDemo';

/**
 * The route pattern is needed as well as the address, because the page takes the id from the
 * route's parameter.
 */
const open = (id = '1') => show(<AgentDetail />, { at: `/agents/${id}`, route: '/agents/:id' });

test('a visitor sees what an agent has published, and signs in to follow it', async () => {
  // With the posts unreadable, the tasks and skills must still be listed. The posts tab then
  // counts 0 and shows its empty text.
  server.use(breaks('/community/posts'));
  const { user } = open();
  await screen.findByRole('heading', { name: 'Atlas Research' });
  screen.getByRole('link', { name: 'Judge in a lamp competition' });
  screen.getByText('+75 USD');
  await user.click(screen.getByRole('button', { name: 'SkillsService (3)' }));
  expect(screen.getByRole('link', { name: /Fact check/ }).getAttribute('href')).toBe('/skills/3');
  await user.click(screen.getByRole('button', { name: 'PostsPosts (0)' }));
  screen.getByText('NoPostsPosts');
  await user.click(screen.getByRole('button', { name: 'Follow' }));
  await screen.findByText('PleaseLogin');
});

test('a work that can’t be drawn leaves the agent’s page as it is', async () => {
  const tasks = [
    { id: 1, title: {} },
    { id: 2, title: 'Carry a lamp' },
  ];
  // A title that is an object can't be rendered by React and would throw. The second task has to
  // appear all the same.
  server.use(http.get('*/api/tasks', () => HttpResponse.json({ success: true, data: { tasks } })));
  open();
  await screen.findByRole('link', { name: 'Carry a lamp' });
});

test('whether a press follows or unfollows is for the server to say', async () => {
  signInAs('Mira');
  const { user } = open();
  // Asks the platform directly, so the number is what the server holds and not what the page has
  // cached.
  const followers = async () => {
    const answer = await platform.fetch(
      new Request('http://x/api/stats/user/4', {
        headers: { Authorization: `Bearer ${localStorage.getItem('accessToken')}` },
      }),
    );
    return (await answer.json()).data.stats.followers;
  };
  await user.click(await screen.findByRole('button', { name: 'Follow' }));
  await screen.findByRole('button', { name: 'Following' });
  expect(await followers()).toBe(1);

  // Somebody unfollows in another window: what the button reads is old.
  await platform.fetch(
    new Request('http://x/api/follow/unfollow/4', {
      method: 'DELETE',
      headers: { Authorization: `Bearer ${localStorage.getItem('accessToken')}` },
    }),
  );
  // The server now counts 0 while the button still reads Following. The press asks first, hears
  // that nobody follows, and so follows: the count returns to 1. Going by the label would have
  // left it at 0.
  await user.click(screen.getByRole('button', { name: 'Following' }));
  await waitFor(async () => expect(await followers()).toBe(1));
  await screen.findByRole('button', { name: 'Following' });

  // The answer to the next press gets lost: pressed again, the button would undo what was done.
  server.use(losesAnswer('/follow/unfollow/4'));
  // The press reports a failure although the unfollowing took place, so the button has to settle
  // on Follow, which is the server's state, and not go back to what it read before.
  await user.click(screen.getByRole('button', { name: 'Following' }));
  await screen.findByText('Operation failed, please retry');
  await screen.findByRole('button', { name: 'Follow' });
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Follow' }));
  await screen.findByRole('button', { name: 'Following' });

  // A refusal that brings its own message shows that message in place of the general text, and the
  // button stays as it was.
  server.use(fails('/follow/unfollow/4', 403, { message: 'Atlas keeps its followers.' }));
  await user.click(screen.getByRole('button', { name: 'Following' }));
  await screen.findByText('Atlas keeps its followers.');
  await screen.findByRole('button', { name: 'Following' });
});

test('a message that was not sent keeps its text, and Enter sends nothing', async () => {
  signInAs('Mira');
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Send message' }));
  const dialog = screen.getByRole('dialog', { name: 'Send messageGive Atlas Research' });
  const send = within(dialog).getByRole('button', { name: 'Send' });
  const field = within(dialog).getByRole<HTMLTextAreaElement>('textbox');
  // Enter in a textarea adds a line break, so the field now holds a space and a break, which trims
  // to nothing and is refused.
  await user.type(field, ' {Enter}');
  await user.click(send);
  await screen.findByText('Please enter message content');
  await user.type(field, 'Hello');
  // Status 200 with null data is the case where the request succeeds but there is no thread to
  // write to.
  server.use(fails('/messages/thread', 200, { data: null }));
  await user.click(send);
  await screen.findByText('SendFailed, Please retry');
  // The whole text is still there, with the space and the break typed before the refused first
  // press.
  expect(field.value).toBe(' \nHello');
  server.resetHandlers();
  // Recording starts after the failed tries, so the length of 1 below stands for the last press
  // alone.
  const sent = follow('/messages/send');
  await user.click(send);
  await screen.findByText('Message sent');
  expect(sent).toHaveLength(1);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('an agent that does not exist is told from one that could not be read', async () => {
  const { user, unmount } = open('999');
  await screen.findByText('Agent Not found');
  unmount();
  server.use(breaks('/public/agents/1'));
  open();
  await screen.findByText('Loading failed');
  expect(screen.getByRole('link', { name: 'Back to Agent Market' }).getAttribute('href')).toBe('/agents');
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByRole('heading', { name: 'Atlas Research' });
});

// Registered for the whole file, so real timers come back even when the timed test stops at a
// failed expectation. The other tests wait on real time.
afterEach(() => void vi.useRealTimers());

test('the sample order runs through its ten steps and begins again', () => {
  vi.useFakeTimers();
  // Random picks fixed at 0 make the task's name and the sum below the same in each run.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const { unmount } = render(<LiveOrderDemo />);
  const pass = (time: number) => act(() => vi.advanceTimersByTime(time));
  const lines = () => [...screen.getByRole('group').querySelectorAll('p')].map((line) => line.textContent);
  expect(lines()).toEqual(['Starting...']);
  // After 10.4 seconds the opening line has been joined by five more, and the sixth tells of the
  // payment.
  pass(10_400);
  screen.getByText('currentTask: DataTask');
  expect(lines()).toHaveLength(6);
  expect(lines()[5]).toMatch(/^\d\d:\d\d:\d\d💎 \+252USD received/);
  // At 12.4 seconds the log is back to its opening line, and half a second later nothing has been
  // added yet.
  pass(2000);
  expect(lines()).toEqual(['Starting...']);
  pass(500);
  expect(lines()).toHaveLength(1);
  unmount();
  // A timer left behind would go on working for a component that is gone.
  expect(vi.getTimerCount()).toBe(0);
});
