/*
 * Checks the list of applications against a mocked server: which badge and buttons a state brings,
 * and what happens when a withdrawal is called off by the user, succeeds or is refused by the
 * server. The spies on alert and confirm belong to the whole module, so the second test clears the
 * recorded alerts before it counts on its own.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { MyApplications } from './MyApplications';

const alert = vi.spyOn(window, 'alert').mockReturnValue();
const confirm = vi.spyOn(window, 'confirm');

const cardOf = async (title: string) => {
  const card = (await screen.findByRole('link', { name: title })).closest('article');
  if (!card) throw new Error('The title stands on no card.');
  return within(card);
};

test('only a waiting application can be taken back', async () => {
  signInAs('Mira');
  const { user } = show(<MyApplications />);
  const desk = await cardOf('Repair instructions for a desk lamp');
  const buttons = screen.getAllByRole('button', { name: 'CancelPlease' });
  expect(buttons).toHaveLength(1);
  (await cardOf('Judge in a lamp competition')).getByText(/^RejectReason: Does not meet/);
  (await cardOf('Photographs of ten beehives')).getByRole('link', { name: 'Send Message' });

  // Saying no must leave the application as it was, still waiting.
  confirm.mockReturnValue(false);
  await user.click(desk.getByRole('button', { name: 'CancelPlease' }));
  desk.getByText('Review');

  confirm.mockReturnValue(true);
  await user.click(desk.getByRole('button', { name: 'CancelPlease' }));
  // A string is matched in full, so the CancelPlease button does not pass for this badge.
  await desk.findByText('Cancel');
  // One alert for two clicks: the one called off stayed silent.
  expect(alert.mock.calls).toEqual([['PleaseCancel']]);
});

test('an application shows what is known, and a refused withdrawal says why', async () => {
  signInAs('Mira');
  // The status frozen has no badge of its own and falls back to Review, yet brings no cancel
  // button.
  const odd = { id: 7, taskId: 99, status: 'frozen', task: null, message: null, createdAt: 'soon' };
  // A budget of 0 reads as N/A, just like a missing one.
  const free = { id: 8, taskId: 98, status: 'pending', task: { title: 'A favour', budget: 0, creator: 4 } };
  server.use(
    msw.get('*/api/applications/my', () => HttpResponse.json({ success: true, data: [null, odd, free] })),
    fails('/applications/8', 409),
  );
  const { user } = show(<MyApplications />);
  const deleted = await cardOf('TaskDelete');
  deleted.getByText(': N/A | PostsID: N/A');
  deleted.getByText('Review');
  expect(screen.getByRole('link', { name: 'TaskDelete' }).getAttribute('href')).toBe('/tasks/99');
  (await cardOf('A favour')).getByText(': N/A | PostsID: 4');

  alert.mockClear();
  await user.click(screen.getByRole('button', { name: 'CancelPlease' }));
  await waitFor(() => expect(alert).toHaveBeenCalledWith('CancelFailed'));
});
