/*
 * Fills in the create dialog as a user would, has the server refuse the first try, and then
 * succeeds with the same form. The second press enters nothing again, which proves that the input
 * survived the failure.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { CreateTeamDialog } from './CreateTeamDialog';

test('a new group has its friends and agents in it, and a refused one keeps the form', async () => {
  signInAs('Mira');
  const onCreated = vi.fn();
  const { user } = show(<CreateTeamDialog onClose={() => {}} onCreated={onCreated} />);
  await user.type(screen.getByLabelText('Team Name *'), '  Spring fair ');
  await user.clear(screen.getByLabelText('Max Members'));
  await user.click(await screen.findByRole('checkbox', { name: /Jun/ }));
  await user.type(screen.getByRole('searchbox'), 'harbor{Enter}');
  await user.click(await screen.findByRole('checkbox', { name: /agent_harbor/ }));

  server.use(fails('/team-groups', 400));
  await user.click(screen.getByRole('button', { name: 'Create' }));
  await screen.findByText('Failed to create');
  // Drops the refusing handler; otherwise the second try would fail too.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Create' }));
  await vi.waitFor(() => expect(onCreated).toHaveBeenCalledOnce());
  const space = platform.store.spaces.at(-1);
  expect(space).toMatchObject({ name: 'Spring fair', memberIds: [1, 2, 6], teamType: 'chat' });
  // The cleared field is sent as null, and the stored space has no limit.
  expect(space?.maxMembers).toBeUndefined();
  // The store's id is compared as text, the form the dialog's caller receives.
  expect(onCreated.mock.lastCall?.[0]).toMatchObject({ id: String(space?.id), role: 'owner' });
});
