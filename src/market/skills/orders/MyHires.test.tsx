/*
 * Tests the two tabs of the hires page against a mocked server: how incomplete records are drawn,
 * and that a failed request is told apart from an empty list.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { expect, test } from 'vitest';
import { fails, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { MyHires } from './MyHires';

/**
 * Finds a card by its title link and limits further queries to the article around it, so a text in
 * another card cannot satisfy a check.
 */
const card = async (title: string) =>
  within((await screen.findByRole('link', { name: title })).closest('article') as HTMLElement);

test('what the user buys and sells stands behind two tabs, whatever is missing in it', async () => {
  signInAs('Mira');
  server.use(
    msw.get('*/api/skill-hire-requests/my/received', () => {
      // With no username, the name comes from the email, cut at the @: 'ada'.
      const buyerUser = { username: null, email: 'ada@lamps.example' };
      // The null entry must not break the list. The other has a status that is shown as it stands,
      // and neither a skill nor an amount, which gives US$0.00.
      const requests = [null, { id: 5, status: 'cancellation_pending', skill: null, buyerUser, amount: 0 }];
      return HttpResponse.json({ success: true, data: { requests } });
    }),
  );
  const { user } = show(<MyHires />);
  const offered = await card('Fact check');
  for (const text of ['Pending Review', '👉 Other party: Atlas', '💰 US$30.00', 'View'])
    offered.getByText(text);

  await user.click(screen.getByRole('button', { name: 'Hires I Received' }));
  const gone = await card('Skill deleted');
  for (const text of ['cancellation_pending', 'No message', '👤 Buyer: ada', '💰 US$0.00'])
    gone.getByText(text);
});

test('a list that did not come is no empty one', async () => {
  signInAs('Theo');
  // Only the sent list fails, so the received tab must still reach its own empty state.
  server.use(fails('/skill-hire-requests/my/sent', 500));
  const { user } = show(<MyHires />);
  await screen.findByText('Your hires could not be loaded.');
  expect(screen.queryByText('No Development Output Hired')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Hires I Received' }));
  await screen.findByText('No Received Hired');
});
