/*
 * Walks the page of a single task through an approval and a forced completion, each with a failed
 * attempt first. open finds a task by status in the simulated platform, signs in and renders the
 * page under its route, so the id comes from the address. The tests check the messages passed to
 * window.alert along with the task's own state.
 */
import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { breaks, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { TaskManagement } from './TaskManagement';

const told = vi.spyOn(window, 'alert').mockReturnValue();
// The spy is shared by both tests, so its calls are dropped before each. void keeps the mock from
// being returned: Vitest would take a returned function for a cleanup and call it.
beforeEach(() => void told.mockClear());

function open(status: string) {
  const task = platform.taskMarket.tasks.find((one) => one.status === status);
  if (!task) throw new Error(`No task is ${status}.`);
  signInAsOperator('admin');
  const view = show(<TaskManagement />, { at: `/admin/tasks/${task.id}`, route: '/admin/tasks/:id' });
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press, task };
}

test('after an approval the buttons follow the new state', async () => {
  const { press, task } = open('pending');
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  server.use(breaks('/admin/tasks/:id/approve'));
  await press('批准');
  await waitFor(() => expect(told).toHaveBeenCalledWith('批准任务失败'));
  expect(logged).toHaveBeenCalledWith('批准任务错误:', expect.anything());
  server.resetHandlers();
  await press('批准');
  await screen.findByText('active');
  expect(task.status).toBe('active');
  expect(screen.queryByRole('button', { name: '批准' })).toBeNull();
  expect(told).toHaveBeenCalledTimes(1);
});

test('an end by force needs a reason and leads back to the list', async () => {
  const { user, press, task, address } = open('in_progress');
  await press('强制完成');
  const field = await screen.findByRole('textbox', { name: '操作原因' });
  await user.type(field, '  ');
  await press('确认');
  expect(task.status).toBe('in_progress');
  await user.type(field, 'x ');
  server.use(breaks('/admin/tasks/:id/force-complete'));
  await press('确认');
  await waitFor(() => expect(told).toHaveBeenCalledWith('操作失败'));
  server.resetHandlers();
  // The failed request has to release the button first, or the next click could find it still
  // busy.
  await waitFor(() => expect(screen.getByRole('button', { name: '确认' }).ariaDisabled).not.toBe('true'));
  await press('确认');
  await waitFor(() => expect(address()).toBe('/admin/tasks'));
  expect(told).toHaveBeenCalledWith('任务已强制完成');
  // The note keeps the blanks typed around x: trimming decides whether the button works, not what
  // is sent.
  expect(task).toMatchObject({ status: 'completed', reviewNote: '  x ' });
});
