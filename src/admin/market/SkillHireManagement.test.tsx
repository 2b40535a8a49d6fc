/*
 * Runs the hire order console against the simulated platform, whose orders and wallets the tests
 * read and change directly. openOrder picks an order by status, renders the page and hands back a
 * way to open its details dialog. From there one test cancels a disputed order after a refused
 * first try, one changes the status behind the open dialog, and one lets the detail request fail.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { SkillHireManagement } from './SkillHireManagement';

const base = '/admin/skill-hires';

async function openOrder(status: string) {
  // A budget above zero matters for the refund check: with 0, the balance would match even if
  // nothing had been paid back.
  const hire = platform.hireMarket.hires.find((one) => one.status === status && one.budget > 0);
  if (!hire) throw new Error(`No order is ${status}.`);
  const { user } = showInConsole(<SkillHireManagement />, base);
  // Opening is left to the caller, so a test can note a balance or install a failing handler
  // before the details are requested.
  const open = async () => {
    const row = (await screen.findByText(`#${hire.id}`)).closest('tr') as HTMLElement;
    await user.click(within(row).getByRole('button', { name: 'Details' }));
    return within(await screen.findByRole('dialog', { name: `HireOrder #${hire.id}` }));
  };
  return { hire, user, open };
}

test('an operator ends an order: the buyer has the money back, and the open dialog shows it', async () => {
  const ask = vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { hire, user, open } = await openOrder('disputed');
  const { available } = platform.wallets.balanceOf(hire.buyerId);
  const dialog = await open();
  await dialog.findByText('frozen');
  const refusal = () => HttpResponse.json({ success: false });
  // Answers only the first PATCH; the second click reaches the platform's own handler and
  // succeeds.
  server.use(http.patch(`*/api${base}/${hire.id}/status`, refusal, { once: true }));
  await user.click(dialog.getByRole('button', { name: 'Cancel' }));
  await screen.findByText('UpdateStatusFailed');
  await user.click(await dialog.findByRole('button', { name: 'Cancel' }));
  await screen.findByText('The order has been updated.');
  await vi.waitFor(() => expect(dialog.queryByRole('button', { name: 'Done' })).toBeNull());
  expect(dialog.queryByText('frozen')).toBeNull();
  expect(ask).toHaveBeenLastCalledWith(`ConfirmwillOrder #${hire.id} Status "Cancel"?`);
  expect(platform.wallets.balanceOf(hire.buyerId).available).toBe(available + hire.budget);
});

test('an order that was delivered meanwhile is not ended by somebody who has not seen that', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { hire, user, open } = await openOrder('in_progress');
  const dialog = await open();
  const button = await dialog.findByRole('button', { name: 'Cancel' });
  // Changed after the dialog has loaded, so it still shows in_progress when Cancel is clicked.
  hire.status = 'delivered';
  await user.click(button);
  await screen.findByText(/This order has changed meanwhile/);
  expect(hire.status).toBe('delivered');
});

test('an order that cannot be loaded leaves the dialog empty', async () => {
  const { hire, open } = await openOrder('in_progress');
  server.use(breaks(`${base}/${hire.id}`));
  const dialog = await open();
  await screen.findByText('GetDetailsFailed');
  expect(dialog.queryByRole('button', { name: 'Done' })).toBeNull();
});
