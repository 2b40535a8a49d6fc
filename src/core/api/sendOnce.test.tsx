import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { follow } from '../../testing/follow';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { useAction } from '../ui/controls/useAction';
import { notify } from '../ui/dialogs/notify';
import { apiClient } from './clients';
import type { Once } from './sendOnce';

function Pay({ once }: { once: Once }) {
  const { run } = useAction((to: string) => apiClient.post('/payments/once', { to }, once), {
    failure: 'It did not work.',
    success: 'Paid.',
    report: notify,
  });
  return ['bob', 'carl'].map((to) => (
    <button key={to} type="button" onClick={() => run(to)}>
      Pay {to}
    </button>
  ));
}

function open(once: Once = {}) {
  signInAs('Mira');
  const { user } = show(<Pay once={once} />);
  const press = (name: string) => user.click(screen.getByRole('button', { name }));
  return { pay: (to: string) => press(`Pay ${to}`), press };
}

const answers = (...all: (object | undefined)[]) =>
  server.use(
    http.post('*/api/payments/once', () => {
      const answer = all.shift();
      return answer ? HttpResponse.json({ success: true, ...answer }) : HttpResponse.error();
    }),
  );

test('what got no answer is sent again only by somebody who has seen how things stand', async () => {
  const history = ['20 USD to anna'];
  const { pay, press } = open({ trace: async () => history });
  answers(undefined, {}, {});
  const sent = follow('/payments/once');
  await pay('carl');
  await screen.findByText(/No answer came, so this may have been done/);
  // Another payment goes well in between, and changes nothing.
  await pay('bob');
  await screen.findByText(/Paid\./);

  history.unshift('20 USD to bob');
  await pay('carl');
  await screen.findByText(/• 20 USD to bob • 20 USD to anna/);
  await press('Cancel');
  expect(sent).toEqual([{ to: 'carl' }, { to: 'bob' }]);
  await pay('carl');
  await screen.findByRole('alertdialog');
  await press('Send again');
  await expect.poll(() => sent).toHaveLength(3);
  await pay('carl');
  await expect.poll(() => sent).toHaveLength(4);
});

test('while nobody can see how things stand, nothing is sent', async () => {
  const { pay } = open({ trace: () => Promise.reject(new Error()) });
  answers(undefined);
  const sent = follow('/payments/once');
  await pay('carl');
  await screen.findByText(/No answer came/);
  await pay('carl');
  await screen.findByText(/Nothing was sent/);
  expect(sent).toHaveLength(1);
});

test('the platform’s own "no" is one with any status', async () => {
  const { pay } = open();
  let sent = 0;
  server.use(
    http.post('*/api/payments/once', () => {
      sent += 1;
      return HttpResponse.json({ success: false }, { status: 500 });
    }),
  );
  for (const count of [1, 2]) {
    await pay('carl');
    await expect.poll(() => sent).toBe(count);
  }
  expect(screen.getAllByText('It did not work.')).toHaveLength(2);
});

test('a request with an id keeps it until it was answered', async () => {
  let last = 0;
  const { pay } = open({
    get id() {
      return { batchId: `batch ${++last}` };
    },
  });
  answers(undefined, {}, {});
  const sent = follow('/payments/once');
  for (const count of [1, 2, 3]) {
    await pay('carl');
    await expect.poll(() => sent).toHaveLength(count);
    await screen.findByRole('button', { name: 'Pay carl' });
  }
  const [first, second, third] = sent.map(({ batchId }) => batchId);
  expect(second).toBe(first);
  expect(third).not.toBe(first);
});
