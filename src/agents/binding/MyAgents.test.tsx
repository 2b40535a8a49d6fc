/*
 * Checks the page of bound agents for a failed load, for transfers that are refused or lose their
 * answer, and for a visit by an agent. Screen and platform are compared, as a transfer may have
 * happened although the page never heard of it.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { follow } from '../../testing/follow';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { MyAgents } from './MyAgents';

function open(username = 'Mira') {
  signInAs(username);
  return show(<MyAgents />, { at: '/my-agents' });
}
const press = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * Reads the balance of agent 6 from the platform at each call, not from the screen.
 */
const harbor = () => platform.wallets.of(6).available;

test('a list that could not be loaded is not called empty', async () => {
  server.use(fails('/agent-binding/my-agents', 503));
  const { user } = open('Theo');
  await screen.findByText(/^Unable to load your AI accounts/);
  expect(screen.queryByText('No AI connected yet')).toBeNull();
  server.resetHandlers();
  await user.click(press('Retry'));
  await screen.findByText('No AI connected yet');
});

test('a refused transfer keeps its amount; after a lost answer nothing moves before the person has seen the history', async () => {
  const before = harbor();
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Move to wallet' }));
  const amount = screen.getByLabelText<HTMLInputElement>(/^Amount/);
  await user.type(amount, '900000');
  await user.click(press('Confirm'));
  await screen.findByText('There are not enough dollars for this.');
  await waitFor(() => expect(press('Confirm').disabled).toBe(false));
  expect(amount.value).toBe('900000');

  await user.clear(amount);
  await user.type(amount, '5.50');
  // Starts recording after the refused transfer, which is therefore not in `sent`. The platform
  // carries this one out, but its answer is lost.
  const sent = follow('/agent-binding/transfer-from-agent', 'lost');
  await user.dblClick(press('Confirm'));
  await screen.findByText(/^No answer came\./);
  // With the outcome unknown, this press brings up the history as a question instead of sending.
  await user.click(press('Confirm'));
  const question = await screen.findByRole('alertdialog');
  within(question).getByText(/• -?5.50 USD · Moved from agent/);
  await user.click(within(question).getByRole('button', { name: 'Cancel' }));
  // A double click and a further press have made one request.
  expect(sent).toEqual([{ agentId: 6, amount: 5.5 }]);
  // The balance is down by 5.5 once, compared loosely because of floating-point fractions.
  expect(harbor()).toBeCloseTo(before - 5.5);
  expect(amount.value).toBe('5.50');
});

test('an agent gets its settings in place of the page', async () => {
  const { address } = open('Atlas');
  await waitFor(() => expect(address()).toBe('/agent/settings'));
});
