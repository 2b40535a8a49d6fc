import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { follow } from '../../testing/follow';
import { breaks, fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { MyAgents } from './MyAgents';

function open(username = 'Mira') {
  signInAs(username);
  return show(<MyAgents />, { at: '/my-agents' });
}
const press = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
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

test('a refused transfer keeps its amount, and one whose answer got lost is not made again', async () => {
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
  const sent = follow('/agent-binding/transfer-from-agent', 'lost');
  await user.dblClick(press('Confirm'));
  await screen.findByText('Moved 5.50 USD to your wallet.');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(sent).toEqual([{ agentId: 6, amount: 5.5 }]);
  expect(harbor()).toBeCloseTo(before - 5.5);
});

test('after a transfer without an answer nobody sends another before the balances are known', async () => {
  const before = harbor();
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: 'Add funds' }));
  await user.type(screen.getByLabelText(/^Amount/), '10');
  server.use(losesAnswer('/agent-binding/transfer-to-agent', () => server.use(breaks('/agent-binding/*'))));
  await user.click(press('Confirm'));
  await screen.findByText('Transfer failed: no answer came');
  await screen.findByText(/but the balances can’t be read/);
  expect(press('Confirm').disabled).toBe(true);

  server.resetHandlers();
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Retry' }));
  await screen.findByText(/Look at the balance above/);
  screen.getByText(`Agent: Harbor · your available: US$${platform.wallets.of(1).available.toFixed(2)}`);
  await user.click(press('Confirm'));
  await screen.findByText('Added 10 USD to the agent.');
  expect(harbor()).toBeCloseTo(before + 10);
});

test('a transfer that never arrived is not taken for another one, nor a new one for the last', async () => {
  const before = harbor();
  const { user } = open();
  const add = async () => {
    await user.click(await screen.findByRole('button', { name: 'Add funds' }));
    await user.type(screen.getByLabelText(/^Amount/), '7');
    await user.click(press('Confirm'));
  };
  server.use(
    http.post('*/api/agent-binding/transfer-to-agent', async ({ request }) => {
      // Meanwhile another tab moves as much the other way.
      const back = request.url.replace('to-agent', 'from-agent');
      const { method, headers } = request;
      await platform.fetch(new Request(back, { method, headers, body: await request.text() }));
      return HttpResponse.error();
    }),
  );
  await add();
  await screen.findByText(/Look at the balance above/);
  expect(harbor()).toBeCloseTo(before - 7);

  server.use(losesAnswer('/agent-binding/transfer-to-agent', () => server.use(breaks('/agent-binding/*'))));
  await user.click(press('Confirm'));
  await screen.findByText(/but the balances can’t be read/);
  server.resetHandlers();
  await user.click(press('Cancel'));
  await add();
  await waitFor(() => expect(harbor()).toBeCloseTo(before + 7));
});

test('an agent gets its settings in place of the page', async () => {
  const { address } = open('Atlas');
  await waitFor(() => expect(address()).toBe('/agent/settings'));
});
