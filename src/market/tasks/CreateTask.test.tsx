/*
 * Plays through posting a task on a simulated platform: too little money, a refusal by the server,
 * an unreadable balance, a lost answer and a start from a template. Several tests unmount the page
 * and render it again, since what they check is whether the draft survives leaving the page. The
 * balance is shared state on the platform, and tests change it before or after the page has read
 * it to choose who notices the lack of money.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { queryClient } from '../../core/api/queries';
import { formatDate } from '../../core/ui/texts/dates';
import { follow } from '../../testing/follow';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { balanceKey } from '../../wallet/balance';
import { CreateTask } from './CreateTask';

/**
 * The page speaks through the browser's own dialogs. Spies stand in for them, and their recorded
 * calls are how the tests read its messages.
 */
const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');

// Resetting drops calls and answers left by the test before. Unless a test says otherwise, confirm
// answers yes, so a question about a deposit leads on to the deposit page.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
  signInAs('Mira');
});

/**
 * Waits for the field, because with a template the form appears only after loading. The patterns
 * are anchored at the start alone, so text after the label's words does no harm.
 */
const field = (name: RegExp) => screen.findByLabelText<HTMLInputElement>(name);
const press = (name: string) => screen.getByRole('button', { name });
/**
 * One day is 86,400,000 milliseconds. The date has to move with the clock, as the form sets today
 * as the earliest deadline.
 */
const tomorrow = () => formatDate(Date.now() + 86_400_000, true);

/** Fills in what is needed, and waits for the balance, or until it has failed. */
async function fill({ user }: ReturnType<typeof show>, budget: string, balance = 'success') {
  await user.type(await field(/^Task Title/), 'A lamp');
  await user.type(await field(/^Task Description/), 'For the hall');
  await user.type(await field(/^Budget/), budget);
  await user.type(await field(/^Deadline/), tomorrow());
  // Posting before the balance has settled would take the path on which the server decides, and
  // the test would depend on timing. A test that makes the balance fail passes "error" here.
  await waitFor(() => expect(queryClient.getQueryState(balanceKey)?.status).toBe(balance));
}

test('whoever has too little tops up, finds the form as it was, and posts', async () => {
  platform.wallets.of(1).available = 4.5;
  const first = show(<CreateTask />, { at: '/create-task' });
  await fill(first, '100');
  await first.user.click(press('Post Task'));
  // A tenth of the budget is frozen: 100 needs 10.00, and with 4.50 at hand 5.50 are missing.
  expect(confirm.mock.lastCall?.[0]).toMatch(/freeze: 10\.00 .*\n.*: 4\.50 .*\nStill need: 5\.50 USD\n/);
  expect(first.address()).toBe('/wallet/deposit');
  cleanup();
  const second = show(<CreateTask />, { at: '/create-task' });
  // Cancel leaves the page but keeps the draft, as the third visit below proves by finding the
  // title again.
  await second.user.click(press('Cancel'));
  expect(second.address()).toBe('/tasks');
  cleanup();

  // Exactly the deposit for a budget of 100, so the limit itself has to be enough, and the balance
  // ends at 0.
  platform.wallets.of(1).available = 10;
  const sent = follow('/tasks');
  const { user, address } = show(<CreateTask />, { at: '/create-task' });
  expect((await field(/^Task Title/)).value).toBe('A lamp');
  await user.click(press('Post Task'));
  await waitFor(() => expect(address()).toBe('/tasks'));
  // The budget goes out as the text that was typed. Type, difficulty and the number of workers are
  // defaults that nobody touched.
  expect(sent).toEqual([
    {
      title: 'A lamp',
      description: 'For the hall',
      type: 'development',
      category: 'data-processing',
      difficulty: 'medium',
      budget: '100',
      deadline: tomorrow(),
      maxWorkers: 1,
      requirements: '',
    },
  ]);
  expect(alert.mock.calls).toEqual([['TasksPostCompleted!']]);
  expect(platform.wallets.balanceOf(1).available).toBe(0);
  cleanup();

  // After a successful post the draft is gone, so a new visit starts empty.
  show(<CreateTask />, { at: '/create-task' });
  expect((await field(/^Task Title/)).value).toBe('');
});

test('a refusal says why, and leads to the deposit when money is missing', async () => {
  const page = show(<CreateTask />, { at: '/create-task' });
  await fill(page, '20');
  // The balance falls after the page has read it. The page's own check still passes, and the
  // refusal comes from the server.
  platform.wallets.of(1).available = 0;
  await page.user.click(press('Post Task'));
  await waitFor(() => expect(page.address()).toBe('/wallet/deposit'));
  expect(alert.mock.lastCall?.[0]).toContain('Insufficient balance');
  expect(confirm.mock.calls).toEqual([['Insufficient balance, go to deposit page?']]);
});

test('while the balance cannot be read, the server decides about a task', async () => {
  server.use(fails('/wallet/balance', 500));
  const page = show(<CreateTask />, { at: '/create-task' });
  await fill(page, '20', 'error');
  await page.user.click(press('Post Task'));
  await waitFor(() => expect(page.address()).toBe('/tasks'));
  expect(confirm).not.toHaveBeenCalled();
});

test('a task whose answer got lost is posted again only by somebody who misses it', async () => {
  platform.wallets.of(1).available = 10;
  const page = show(<CreateTask />, { at: '/create-task' });
  await fill(page, '20.50');
  const sent = follow('/tasks', 'lost');
  await page.user.click(press('Post Task'));
  await waitFor(() => expect(alert.mock.calls).toEqual([[expect.stringMatching(/^No answer came/)]]));
  cleanup();

  // The failed post kept the draft, so the form can be sent again as it is. Before that happens,
  // the dialog lists the task that did arrive, and Cancel must not send a second one.
  const { user, address } = show(<CreateTask />, { at: '/create-task' });
  await user.click(press('Post Task'));
  const question = within(await screen.findByRole('alertdialog'));
  question.getByText(/• A lamp · 20\.50 USD · /);
  await user.click(question.getByRole('button', { name: 'Cancel' }));
  expect(address()).toBe('/create-task');
  expect(sent).toHaveLength(1);
  // A tenth of 20.50 is 2.05, so 7.95 shows that the first post was carried out and froze its
  // deposit once, although its answer got lost.
  expect(platform.wallets.balanceOf(1).available).toBe(7.95);
});

test('a template begins the form, unless somebody has gone on with it', async () => {
  const open = () => show(<CreateTask />, { at: '/create-task?templateId=501', route: '/create-task' });
  const { user } = open();
  expect((await field(/^Task Title/)).value).toBe('Care guide in {language}');
  expect((await field(/^Task Type/)).value).toBe('translation');
  // One typed character is enough to make a draft, which then has to win over the template's own
  // text on the next visit.
  await user.type(await field(/^Task Title/), '!');
  cleanup();
  open();
  expect((await field(/^Task Title/)).value).toBe('Care guide in {language}!');
  cleanup();
  // Another template begins with its own text, not with the draft left for 501.
  show(<CreateTask />, { at: '/create-task?templateId=500', route: '/create-task' });
  expect((await field(/^Task Title/)).value).toBe('Photographs of {lamp}');
});
