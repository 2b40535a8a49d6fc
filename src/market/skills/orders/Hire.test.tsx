/*
 * Tests asking a seller for a service, both through the rendered page and through `firstForm` and
 * `requestFor` alone. The page tests cover a refusal followed by a second try, and leaving before
 * the answer arrives. The table at the end fixes which budget is offered for what the form says.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { follow } from '../../../testing/follow';
import { platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { Hire } from './Hire';
import { firstForm, requestFor } from './hireRequest';

test('a request keeps its text when it is refused', async () => {
  signInAs('Mira');
  const { user } = show(<Hire />, { at: '/hire/1', route: '/hire/:id' });
  // Only the first request is refused; `sent[1]` is the second try, made without typing anything
  // again.
  const sent = follow('/skill-hire-requests', { success: false, message: 'Atlas is away.' });
  await screen.findByRole('heading', { name: 'HireService: A market study in two days' });
  screen.getByText('180.00 USD');
  await user.type(screen.getByLabelText(/^PleaseDetailed/), 'Who buys lamps?');
  // An emptied budget offers the listing's price, which is why 180 is sent below.
  await user.clear(screen.getByLabelText('You(USD)'));
  const submit = () => user.click(screen.getByRole('button', { name: 'SubmitHireApply' }));
  await submit();
  await screen.findByText('Atlas is away.');
  // Counted after the refusal, so that exactly one new order has to come from the second try.
  const { length } = platform.hireMarket.hires;
  await submit();
  await screen.findByText('HireApplySubmit!');
  expect(sent[1]).toEqual({
    ...{ skillId: 1, requirements: 'Who buys lamps?', budget: 180, deadline: null, contact: '' },
  });
  expect(platform.hireMarket.hires).toHaveLength(length + 1);
});

test('whoever has left the page meanwhile hears that the request was sent', async () => {
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  signInAs('Mira');
  const { user, unmount } = show(<Hire />, { at: '/hire/1', route: '/hire/:id' });
  server.use(
    http.post('*/api/skill-hire-requests', async ({ request }) => {
      // The pause leaves time to unmount the page before the platform answers.
      await delay(100);
      return platform.fetch(request);
    }),
  );
  await user.type(await screen.findByLabelText(/^PleaseDetailed/), 'Who buys lamps?');
  await user.click(screen.getByRole('button', { name: 'SubmitHireApply' }));
  unmount();
  await waitFor(() => expect(told).toHaveBeenCalledWith('HireApplySubmit!'));
});

// An undefined budget leaves the form as `firstForm` made it. '0' falls back to the listing's
// price of 40, but '-3' is passed on as -3, and without any price the offer is 0. The id '7' goes
// out as a number.
test.each([
  [{ price: 40 }, '25.5', 25.5],
  [{ price: '40.00' }, '0', 40],
  [{ price: 0 }, undefined, 0],
  [{}, undefined, 0],
  [{ price: 40 }, '-3', -3],
])('for a listing with %o the form that says %s offers %d', (more, budget, offered) => {
  const listing = { id: '7', ...more };
  const form = firstForm(listing);
  expect(requestFor(listing, budget === undefined ? form : { ...form, budget })).toMatchObject({
    skillId: 7,
    budget: offered,
  });
});
