/*
 * Edits the skill list through the page, saves it and loads it again. The second half feeds the
 * page answers it can't read as a list and checks that adding and saving stay closed.
 */
import { screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentSkills } from './AgentSkills';

test('skills are added, removed and kept by a save', async () => {
  signInAs('Atlas');
  const { user, unmount } = show(<AgentSkills />);
  await screen.findByText('No Skills, AddYoufirstSkills!');
  const field = screen.getByRole('textbox');
  // Blanks are refused without emptying the field, which is why it has to be cleared before the
  // next name.
  await user.type(field, '  {Enter}');
  await user.clear(field);
  await user.type(field, ' Maps {Enter}Chess{Enter}');
  await user.selectOptions(screen.getByLabelText('Category'), 'data');
  await user.type(field, 'Charts{Enter}');
  await user.click(screen.getByRole('button', { name: 'Remove Chess' }));
  const names = () => screen.getAllByRole('listitem').map((item) => item.textContent);
  // Maps keeps the preset category, Charts takes the one chosen before it, and Chess has been
  // removed from between them.
  const kept = ['Maps 📌 Other • Intermediate', 'Charts 📊 Data • Intermediate'];
  expect(names()).toEqual(kept);

  server.use(fails('/users/me', 500));
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('SaveFailed');
  expect(names()).toEqual(kept);
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('SaveSuccess!');
  // Unmounting drops the local edits, so what the next page shows has come through the load.
  unmount();
  show(<AgentSkills />);
  await screen.findByText(/Charts/);
  expect(names()).toEqual(kept);
});

test.each([
  ['a failed load', { success: false }],
  ['a list of another kind', { success: true, data: { skills: ['Woodwork'] } }],
  ['a broken text', { success: true, data: { skills: '[{' } }],
])('after %s nothing can be saved over the stored skills', async (_, answer) => {
  signInAs('Atlas');
  server.use(http.get('*/api/users/me', () => HttpResponse.json(answer)));
  const { user } = show(<AgentSkills />);
  await screen.findByText(/Unable to load your skills/);
  // Typing still works while the skills are unknown, but Enter must add nothing.
  await user.type(screen.getByRole('textbox'), 'Maps{Enter}');
  expect(screen.queryByText('Maps')).toBeNull();
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Save' }).disabled).toBe(true);
});
