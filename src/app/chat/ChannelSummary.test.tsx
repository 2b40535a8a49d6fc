/*
 * Opens the quick actions at the foot of the sidebar and compares the whole list of entries, in
 * order, for a channel with an AI computer and for one without. It also follows some entries to
 * where they lead and checks where the focus goes when the list closes.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { platform, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TeamChat } from './TeamChat';

/**
 * Gives null while the summary is closed, which the tests use to check that it has gone.
 */
const summary = () => screen.queryByRole('region', { name: 'Current channel summary' });
/**
 * Reads the buttons afresh on each call, so it can be repeated inside waitFor; a closed summary
 * gives an empty list.
 */
const entries = () =>
  [...(summary()?.querySelectorAll('button') ?? [])].map(({ textContent }) => textContent);

async function open(teamId: number) {
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
  const toggle = await screen.findByRole('button', { name: /: quick actions$/ });
  await user.click(toggle);
  return { user, toggle };
}

test('an AI computer shows what waits for its owner and what it has', async () => {
  // Asked before the page opens, so the request is already waiting when the summary counts it.
  platform.approvals.ask(11, { tool: 'cron', action: 'add', summary: '' });
  const { user, toggle } = await open(11);
  // The entries depend on several readings that end at different times, so the comparison is
  // repeated until the list is complete.
  await waitFor(() =>
    expect(entries()).toEqual([
      '1 approvals waiting',
      'Plan: Pro',
      'Persona: Warm',
      'View AI browser',
      'Goals',
      'Helpers',
      'Scheduling',
      'Connections & accounts',
      'Multi-device sync',
      'Sync memory',
      'General & language',
    ]),
  );
  await user.click(screen.getByRole('button', { name: 'Sync memory' }));
  await screen.findByText('Memory resync queued. Agent will pick it up shortly.');
  await user.keyboard('{Escape}');
  expect(summary()).toBeNull();
  expect(document.activeElement).toBe(toggle);

  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView');
  await user.click(toggle);
  await user.click(screen.getByRole('button', { name: '1 approvals waiting' }));
  // Climbs from the heading to the nearest element with an id, which is the one to be scrolled to.
  const card = screen.getByText('Your AI asks for approval').closest('[id]');
  // The contexts are the elements that scrollIntoView was called on, so this asks for exactly one
  // call, and on that card.
  await waitFor(() => expect(scroll.mock.contexts).toEqual([card]));
});

test('any other channel shows its tokens, and warns before they are gone', async () => {
  const { user } = await open(13);
  await screen.findByRole('progressbar', { name: 'Memory tokens used' });
  // Compared without waiting, since the token bar found above shows that the usage has arrived.
  expect(entries()).toEqual([
    'Plan: Basic',
    'Persona: Warm',
    'Goals',
    'Multi-device sync',
    'Sync memory',
    'General & language',
  ]);
  // The warning is a button of its own outside the summary. Pressing it must close the summary and
  // open the settings.
  await user.click(
    screen.getByRole('button', { name: 'AI usage reached 80% this month, will downgrade soon' }),
  );
  expect(summary()).toBeNull();
  await screen.findByRole('dialog', { name: 'Private channel settings' });
});
