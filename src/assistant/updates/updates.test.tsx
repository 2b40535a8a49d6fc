/*
 * Plays updates through the whole team chat, with the server's answers replaced where a test needs
 * a failure or a job it didn't start. What matters is the link between an installation and the
 * text box: when it locks, when it opens, and that a draft survives. The tests with a fake clock
 * jump over the periods at which the record is read again.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

afterEach(() => void vi.useRealTimers());

function open() {
  signInAs('Mira');
  return show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
}

/**
 * The queries it returns are bound to the dialog open now, so a test calls it again after closing
 * one.
 */
async function openUpdate({ user }: ReturnType<typeof open>) {
  await user.click(await screen.findByRole('button', { name: 'Upgrade' }));
  return within(screen.getByRole('dialog', { name: 'AI computer update' }));
}

test('an update waits for consent, locks the text box while it runs, and gives it back as it was', async () => {
  // The fake clock also runs along with real time; otherwise the `find` queries, which poll, would
  // wait forever.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const view = open();
  const dialog = await openUpdate(view);
  const start = dialog.getByRole('button', { name: 'Update now' });
  expect(start).toHaveProperty('disabled', true);
  await view.user.click(dialog.getByRole('checkbox', { name: /^I understand/ }));
  await view.user.click(dialog.getByRole('button', { name: 'Later' }));

  const box = screen.getByRole('textbox');
  await view.user.type(box, 'Half a thought');
  // Closing with "Later" drops the tick, so consent has to be given again at each opening.
  const again = await openUpdate(view);
  const consent = again.getByRole('checkbox', { name: /^I understand/ });
  expect(consent).toHaveProperty('checked', false);
  await view.user.click(consent);
  await view.user.click(again.getByRole('button', { name: 'Update now' }));
  await again.findByRole('button', { name: 'Updating…' });
  await view.user.click(again.getByRole('button', { name: 'Later' }));
  expect(box).toHaveProperty('disabled', true);

  // A running job is read every 3 seconds, so the jump passes several reads. The job's step 4
  // shows as 5/7.
  await act(() => vi.advanceTimersByTimeAsync(30_000));
  await screen.findByText(/^Installing \(Plugin\) · Step 5\/7/);
  // By now 62 seconds have passed and the job has failed with its old version kept, which must
  // free the box with the draft untouched.
  await act(() => vi.advanceTimersByTimeAsync(32_000));
  await screen.findByText('Update failed. Previous version is retained.');
  expect(box).toMatchObject({ disabled: false, value: 'Half a thought' });
});

test('an update that begins by itself lets somebody finish what they write, and sends nothing', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { user } = open();
  await screen.findByRole('button', { name: 'Upgrade' });
  const box = screen.getByRole('textbox');
  await user.type(box, 'Half a');
  const data = { job: { status: 'installing', step: 4, totalSteps: 7 } };
  // From here the server reports a job that this page never started.
  server.use(http.get('*/api/personal-ai/11/upgrade', () => HttpResponse.json({ success: true, data })));
  // An idle record is read only every 5 minutes, so the page can't learn of the job sooner by
  // itself.
  await act(() => vi.advanceTimersByTimeAsync(5 * 60_000));
  await screen.findByText(/^Installing/);
  // The box keeps its focus and stays open, but Enter only adds a line break: a message sent now
  // would reach an assistant in the middle of an update.
  await user.keyboard(' thought{Enter}');
  expect(box).toMatchObject({ disabled: false, value: 'Half a thought\n' });
  // Leaving the box is what locks it.
  await user.tab();
  expect(box).toHaveProperty('disabled', true);
});

test('only the request decides whether a setting was saved', async () => {
  const view = open();
  const dialog = await openUpdate(view);
  const overnight = dialog.getByRole('checkbox', { name: /^Install updates overnight/ });
  // Waits until the box can be used again, so that `isOn` is compared with the settled state.
  const change = async (isOn: boolean) => {
    await view.user.click(overnight);
    await waitFor(() => expect(overnight).toMatchObject({ disabled: false, checked: isOn }));
  };
  // Only reading the record fails here. The save went through, so the box stays off without an
  // alert.
  server.use(fails('/personal-ai/11/upgrade', 500));
  await change(false);
  expect(dialog.queryByRole('alert')).toBeNull();
  // Now the save itself is refused, though with status 200. The click would have turned the box
  // on; it has to fall back to off.
  server.use(fails('/personal-ai/11/upgrade/settings', 200));
  await change(false);
  dialog.getByText('Unable to update. Please try again.');
});

test('a notice that was closed stays closed, in other browsers as well', async () => {
  const { user, unmount } = open();
  await screen.findByText('An update is available.');
  await user.click(screen.getByRole('button', { name: 'Dismiss' }));
  expect(screen.queryByText('An update is available.')).toBeNull();
  unmount();
  // With the local storage gone, only the server can still know that the notice was closed.
  localStorage.clear();
  open();
  await screen.findByRole('button', { name: 'Upgrade' });
  // The absence is checked after other parts have loaded; on an empty page it would prove nothing.
  await screen.findByRole('button', { name: /^Approval mode/ });
  expect(screen.queryByText('An update is available.')).toBeNull();
});
