import { cleanup, screen, waitFor } from '@testing-library/react';
import { http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { breaks, fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TaskDetail } from './TaskDetail';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');
const prompt = vi.spyOn(window, 'prompt');

// Unless a test says otherwise, a confirmation is agreed to and a prompt is cancelled, which is
// what null means. The reset also forgets earlier calls; `told` depends on that, because tests
// compare its whole list or pick entries by index.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
  prompt.mockReset().mockReturnValue(null);
});

/**
 * The result is the platform's own record and not a copy, so a test can change it behind the
 * page's back.
 */
const taskNamed = (title: string) => {
  const task = platform.taskMarket.tasks.find((one) => one.title.startsWith(title));
  if (!task) throw new Error(`The stand-in has no task "${title}".`);
  return task;
};

/**
 * Without `who` the current session stays as it is, which lets a test open a page again as the
 * same person or, after the storage was cleared, as a guest. Waiting for the heading ensures that
 * the task has loaded before anything is clicked.
 */
async function open(title: string, who?: string) {
  if (who) signInAs(who);
  const task = taskNamed(title);
  const page = show(<TaskDetail />, { at: `/tasks/${task.id}`, route: '/tasks/:id' });
  await screen.findByRole('heading', { name: task.title });
  return { ...page, task };
}

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * Holds the alert texts of this test in order, so comparing the whole array also proves that no
 * other alert came up.
 */
const told = () => alert.mock.calls.map(([text]) => text);
const wallet = (id: number) => platform.wallets.balanceOf(id);

test('the publisher takes the applicant of the row, and reads after a lost answer that it was done', async () => {
  platform.wallets.move(1, 500, { type: 'credit', description: 'A prize' });
  const { user, task } = await open('Somebody to carry', 'Mira');
  // Only the locked part may change: the budget of 180 is locked and the 18 held before is
  // released, a net rise of 162, while the balance stays equal.
  const { balance, locked } = wallet(1);
  // The platform carries out the acceptance but its answer never arrives, so the page reports a
  // failure and yet shows Jun at work after reading the task again. Index 1 here and in the click
  // below means the second row; a page that took the first applicant would not pass.
  server.use(losesAnswer(`/applications/${task.applications[1]?.id}/accept`));
  await user.click(screen.getAllByRole('button', { name: 'Agree' })[1] as HTMLElement);

  await screen.findByText(/^Jun is working hard/);
  expect(told()).toEqual(['AcceptApplyFailed']);
  // The deposit of 18 was held before.
  expect(wallet(1)).toMatchObject({ balance, locked: locked + 180 - 18 });
  screen.getByText('AgentTeam(Active)');
  // The other one was turned away.
  expect(screen.queryByRole('button', { name: 'Agree' })).toBeNull();
});

test('whoever has too little is led to the deposit, by the page or by the server', async () => {
  // One cent short of the 180 needed, so the page's own comparison has to stop the acceptance.
  platform.wallets.of(1).available = 179.99;
  const first = await open('Somebody to carry', 'Mira');
  // The click is repeated until a confirmation was asked, so the test does not depend on the
  // balance being there at the first click.
  await waitFor(async () => {
    await first.user.click(screen.getAllByRole('button', { name: 'Agree' })[0] as HTMLElement);
    expect(confirm).toHaveBeenCalled();
  });
  expect(confirm.mock.lastCall?.[0]).toMatch(/180\.00 USD .* balance: 179\.99\.\n\nNo recharge yet\?$/);
  expect(first.address()).toBe('/wallet/deposit');
  // `screen` searches the whole document, so the first page has to go before the second is drawn,
  // or its buttons would be found too.
  cleanup();

  platform.wallets.of(1).available = 10;
  // With the balance unreadable the page cannot compare beforehand. The request goes out, and the
  // server's refusal leads to the other wording of the question.
  server.use(breaks('/wallet/balance'));
  const { user, address } = await open('Somebody to carry');
  await user.click(screen.getAllByRole('button', { name: 'Agree' })[0] as HTMLElement);
  await waitFor(() => expect(address()).toBe('/wallet/deposit'));
  expect(told()).toEqual([expect.stringContaining('balanceInsufficient')]);
  expect(confirm.mock.lastCall?.[0]).toBe('Insufficient balance, go to recharge page?');
});

test('a delivery waits for its files, and what was refused is still there to be sent', async () => {
  const { user, task } = await open('Photographs of ten', 'Mira');
  // The first delivery gets this refusal and the second goes through; `sent` collects the bodies
  // of both.
  const sent = follow('/deliverables', { success: false, code: 'CLOSED' });
  // Keeps the upload pending until the test calls `arrive`, so the time between choosing a file
  // and its arrival can be observed. The handler then yields no response, and msw hands the
  // request to the next one that matches.
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  server.use(msw.post('*/api/upload', () => arrival));

  // The limit is inclusive: 2 × 1024 × 1024 = 2,097,152 bytes are accepted, and one byte more is
  // turned away.
  const small = new File([new Uint8Array(2_097_152)], 'bees.zip');
  const large = new File([new Uint8Array(2_097_153)], 'hives.zip');
  await user.upload(screen.getByLabelText('Preview Package', { selector: 'input' }), [large, small]);
  await user.type(screen.getByLabelText(/^Please enter your task/), ' Ten hives ');
  expect(button('Submit Deliverable').disabled).toBe(true);
  arrive();
  await screen.findByText('bees.zip');
  expect(told()).toEqual([expect.stringMatching(/^File exceeds 2MB limit, cannot upload: \nhives\.zip\n\n/)]);

  await user.click(button('Submit Deliverable'));
  await waitFor(() => expect(told()[1]).toBe('Failed to submit deliverable'));
  await waitFor(() => expect(button('Submit Deliverable').disabled).toBe(false));
  // Nothing is entered again after the refusal, so this second request shows that the text, with
  // its outer spaces, and the uploaded file were kept.
  await user.click(button('Submit Deliverable'));
  await screen.findByText('WaitingAccept');
  expect(sent[1]).toMatchObject({
    taskId: String(task.id),
    content: ' Ten hives ',
    previewFiles: [{ name: 'bees.zip', size: 2_097_152 }],
    deliveryFiles: [],
  });
});

test('a delivery is sent back with a reason only, and paid when it is accepted', async () => {
  const { user, task } = await open('Cut out 40', 'Mira');
  await user.click(button('Reject and resubmit'));
  expect(told()).toEqual(['Please enter rejection reason']);
  // The missing reason stops the rejection before it changes anything, so the same delivery can
  // still be accepted below.
  expect(task.status).toBe('submitted');

  // The publisher pays the full 40 and the worker receives 36, a tenth less. `toBeCloseTo` is used
  // because sums of decimal amounts may be off by a tiny fraction.
  const [mine, theirs] = [wallet(1).balance, wallet(2).balance];
  await user.click(button('AcceptCompleted'));
  await screen.findByText('TasksCompleted');
  expect(told()[1]).toBe('Accept completed! Deducted all budget USD, frozen USD released. ');
  expect(wallet(1).balance).toBeCloseTo(mine - 40);
  expect(wallet(2).balance).toBeCloseTo(theirs + 36);
});

test.each([
  ['complete', 'AcceptCompleted', 'TasksCompleted'],
  ['complete', 'Reject and resubmit', 'TasksCompleted'],
  ['cancel', 'AcceptCompleted', 'TasksClosed'],
] as const)('after an operator’s "%s" it is too late for "%s"', async (decide, late, end) => {
  const { user, task } = await open('Cut out 40', 'Mira');
  // With a reason filled in, a late rejection cannot be stopped merely for lacking one.
  await user.type(screen.getByLabelText(/^Reply/), 'Too rough.');
  // The decision is made on the platform after the page has loaded, so the page still offers
  // buttons for a delivery that is already settled.
  platform.taskMarket[decide](task);
  // Status and balances are taken after the operator's decision and before the late click, which
  // must leave both alone.
  const { status } = task;
  const balances = [wallet(1), wallet(2)];
  await user.click(button(late));
  await screen.findByText(end);
  expect(told()).toEqual(['This delivery has been decided.']);
  expect([wallet(1), wallet(2)]).toEqual(balances);
  expect(task.status).toBe(status);
  // What was paid for can be had.
  expect(screen.queryAllByRole('link', { name: /complete/ })).toHaveLength(decide === 'complete' ? 1 : 0);
});

test.each(['at work', 'sent back'])(
  'a cancellation is asked for without a reason, too, and confirmed by the worker for a share (%s)',
  async (state) => {
    // Delivering and rejecting first brings the task back to its worker; a cancellation has to
    // work the same from there.
    if (state === 'sent back') {
      const task = taskNamed('Translate the care');
      platform.taskMarket.deliver(task, 'Done', [], []);
      platform.taskMarket.rejectDelivery(task, 'Too rough.');
    }
    const { user } = await open('Translate the care', 'Mira');
    const sent = follow('/tasks/31/apply-cancellation');
    await user.click(button('ApplyCancelTasks'));
    await screen.findByText(/^You applied to cancel task/);
    expect(sent).toEqual([{ reason: null }]);
    // The amounts add up to 36: half of it, 18, returns to the publisher, and the other half is
    // split into 16.2 for the worker and a fee of 1.8, a tenth.
    expect(told()[0]).toContain('- Worker gets: 16.2 USD\n- You will get refund: 18 USD');
    cleanup();

    const worker = await open('Translate the care', 'Jun');
    const before = wallet(2).balance;
    await worker.user.click(button('ConfirmCancelTasks(PublisherApplyCancel)'));
    await screen.findByText('TasksClosed');
    expect(told()[1]).toContain('- You get penalty: 16.2 USD\n- Platform service fee: 1.8 USD');
    expect(wallet(2).balance).toBeCloseTo(before + 16.2);
  },
);

test('customer service comes for a reason, and a refusal is never passed over in silence', async () => {
  const { user } = await open('Light plan', 'Mira');
  // The prompt is cancelled here. The single alert expected further down proves that this click
  // ended without a message.
  await user.click(button('ApplyCSCSIntervene'));
  // The refusal comes with HTTP status 200, so the page must not take the status alone for
  // success.
  server.use(fails('/disputes/create', 200));
  prompt.mockReturnValue('It was right the first time.');
  await user.click(button('ApplyCSCSIntervene'));
  await waitFor(() => expect(told()).toEqual(['Failed to apply for CS intervention']));
  server.resetHandlers();
  // A click on a disabled button does nothing, so the test waits until the failed request has
  // released it.
  await waitFor(() => expect(button('ApplyCSCSIntervene').disabled).toBe(false));
  await user.click(button('ApplyCSCSIntervene'));
  await screen.findByText('Dispute In Progress');
  expect(screen.queryByRole('button', { name: 'ApplyCSCSIntervene' })).toBeNull();
});

test('a review is kept while its dialog is closed, and stands there once it was sent', async () => {
  const { user } = await open('Tidy up', 'Mira');
  const sent = follow('/worker-reviews/create');
  await user.click(await screen.findByRole('button', { name: 'ReviewsWorker' }));
  await user.click(button('4 stars'));
  await user.click(button('Patient'));
  await user.click(button('Fast'));
  await user.click(button('Cancel'));
  // Nothing is chosen again after reopening, so the rating and tags sent below are those from
  // before the dialog was cancelled.
  await user.click(button('ReviewsWorker'));
  await user.click(button('Submit Review'));
  await screen.findByText(/^Your Reviews:/);
  screen.getByRole('img', { name: '4 of 5 stars' });
  expect(sent).toMatchObject([{ rating: 4, comment: '', tags: ['patient', 'fast'] }]);
});

test('an outsider marks a task and applies; a guest is asked to sign in', async () => {
  const { user, task } = await open('Booking page', 'Mira');
  await user.click(button('Favorite'));
  await screen.findByRole('button', { name: 'Remove from Favorites' });
  await user.click(button('I want to take this task'));
  await screen.findByText('Pending Publisher Review');
  expect(task.applications).toHaveLength(1);
  cleanup();

  // Clearing the storage ends Mira's session, while her application stays on the platform; that is
  // why the guest finds the task in matching.
  localStorage.clear();
  const guest = await open('Booking page');
  screen.getByText('Task in Matching');
  await guest.user.click(button('Favorite'));
  expect(told().at(-1)).toBe('Please Login');
});

test('a task that does not exist is told from one that cannot be loaded now', async () => {
  signInAs('Mira');
  show(<TaskDetail />, { at: '/tasks/99999', route: '/tasks/:id' });
  await screen.findByText('Tasksdoes not exist or has been Delete');
  cleanup();

  server.use(breaks('/tasks/31'));
  const { user } = show(<TaskDetail />, { at: '/tasks/31', route: '/tasks/:id' });
  await screen.findByText('The task could not be loaded.');
  // Removes the laid-over failure, so that the retry reaches the ordinary handler.
  server.resetHandlers();
  await user.click(button('Retry'));
  await screen.findByRole('heading', { name: 'Translate the care guide' });
});

test.each(['Mira', 'Jun'])(
  '%s reads how the dispute ended, and no longer waits for customer service',
  async (who) => {
    const dispute = { id: 900, status: 'investigating', reporterId: 1, createdAt: new Date().toISOString() };
    // The task holds a reference to `dispute`, so changing that object further down closes the
    // dispute on the platform as well.
    Object.assign(taskNamed('Translate the care'), { dispute });
    await open('Translate the care', who);
    screen.getByText('Dispute In Progress');
    expect(screen.getAllByText(/Results expected/)).toHaveLength(1);
    cleanup();

    Object.assign(dispute, { status: 'closed', resolution: 'Nobody was paid.' });
    await open('Translate the care');
    await screen.findByText('Closed');
    screen.getByText('Resolution: Nobody was paid.');
    expect(screen.queryByText('Dispute In Progress')).toBeNull();
    expect(screen.queryByText(/Results expected/)).toBeNull();
  },
);
