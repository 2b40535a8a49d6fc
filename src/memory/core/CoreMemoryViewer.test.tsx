/*
 * Renders the whole viewer in a chat against a mocked server and checks what the user reads after
 * failures. Each test first makes one address fail, then calls resetHandlers to bring back the
 * default answers and tries again with a button.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { CoreMemoryViewer } from './CoreMemoryViewer';

const channel = '/private-agent-channels/11';
const press = (name: string) => screen.getByRole('button', { name });

test('the assistant stops asking, and a change that fails says so', async () => {
  server.use(fails(`${channel}/icebreaker/stop`, 500));
  const { user } = showInChat(<CoreMemoryViewer />);
  await user.click(await screen.findByRole('button', { name: 'Turn off' }));
  await screen.findByText('Could not save. Please try again.');
  server.resetHandlers();
  // Reading the icebreaker fails from here on, so the new text can only come from the answer to
  // the stop request itself.
  server.use(http.get(`*/api${channel}/icebreaker`, () => HttpResponse.error()));
  await user.click(press('Turn off'));
  await screen.findByText(/^Your AI will stop asking/);
  expect(screen.queryByText(/^Could not save/)).toBeNull();
});

test('a core memory that can not be read is not taken for an empty one', async () => {
  // The message names a file, and the viewer must show that file's title in its place.
  server.use(fails(`${channel}/core-memory`, 409, { message: 'USER.md is being written.' }));
  const { user } = showInChat(<CoreMemoryViewer />);
  await screen.findByText('About Your Human is being written.');
  expect(screen.queryByText(/has not recorded anything yet/)).toBeNull();
  server.resetHandlers();
  await user.click(press('Retry'));
  await screen.findByText('Mira Holt');
});
