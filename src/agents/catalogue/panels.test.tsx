/*
 * Runs the two panels and the "/" menu against a mocked platform, through what a user can see and
 * press. Each test starts from answers that work, then replaces one with a failure or a new state
 * and loads again. Together they hold the panels and the menu to different promises: outdated
 * skills stay readable in their panel, while outdated tools and commands are no longer offered.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { filterSlashCommands } from '../../chat/model/slashCommands';
import { reload } from '../../core/api/queries';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { showInChat } from '../../testing/showInChat';
import { SkillsPanel } from './SkillsPanel';
import { ToolsPanel } from './ToolsPanel';

const catalogue = '/private-agent-channels/11/openclaw';

test('tools stand under their purpose, and none after a reload that failed', async () => {
  const { user } = showInChat(<ToolsPanel />);
  within(await screen.findByRole('region', { name: 'Files' })).getByText('/tool exec');
  // The group is folded, so its tools can be looked for only after this press.
  await user.click(screen.getByRole('button', { name: 'Workboard · 2 tools' }));
  screen.getByText('/tool workboard_move');
  screen.getByText('4 system or unavailable tools are not shown.');
  // A search without a match empties the list; it is cleared again so that the missing tool at the
  // end can't be blamed on the search.
  await user.type(screen.getByRole('searchbox'), 'nothing like it');
  screen.getByText('No matching available tools.');
  await user.clear(screen.getByRole('searchbox'));

  // From here on the same address fails, while the panel still holds the snapshot from before.
  server.use(fails(`${catalogue}/tools`, 500));
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  await screen.findByText('Could not load tools. Refresh to retry.');
  // The old snapshot is still known, but it is no longer fresh, so its tools must go.
  expect(screen.queryByText('/tool exec')).toBeNull();
});

test('a skill shows its text without anything that could be followed or loaded', async () => {
  // Holds one of each thing that must not get through: a link, raw HTML and a picture.
  const text = 'Read [the guide](https://kovalo.test) first.\n\n<b>Bold</b> ![](https://kovalo.test/a.png)';
  server.use(
    fails(`${catalogue}/skills/weather`, 409),
    http.get(`*/api${catalogue}/skills/invoice-table`, ({ request }) => {
      // The revision asked for is sent back, since an answer for another revision is refused.
      const revision = new URL(request.url).searchParams.get('revision');
      const data = { revision, detail: { status: 'ready', body: text } };
      return HttpResponse.json({ success: true, data });
    }),
  );
  const { user } = showInChat(<SkillsPanel />);
  await user.click(await screen.findByRole('button', { name: 'Invoice table' }));
  const article = within(screen.getByRole('article'));
  // Comparing the inner HTML, not just the words, shows that the link has become plain text inside
  // its paragraph.
  expect((await article.findByText('Read the guide first.')).innerHTML).toBe('Read the guide first.');
  expect(screen.getByRole('article').querySelector('a, b, img')).toBeNull();
  await user.click(article.getByRole('button', { name: '← Back to list' }));
  // The list was hidden, not removed, so the focus can return to the very button that opened the
  // skill.
  await waitFor(() =>
    expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Invoice table' })),
  );

  // The mocked platform withholds this text by itself; the next skill gets the 409 set up above.
  await user.click(screen.getByRole('button', { name: 'Contract review' }));
  await screen.findByText(/^Original text withheld/);
  await user.click(screen.getByRole('button', { name: '← Back to list' }));
  await user.click(screen.getByRole('button', { name: 'Weather' }));
  await screen.findByText('Snapshot changed. Refresh the list.');

  server.use(fails(`${catalogue}/skills`, 500));
  await user.click(screen.getByRole('button', { name: 'Refresh snapshot' }));
  await screen.findByText('Loading failed. Previous content retained.');
  // All 7 skills are still listed, but none counts as available, because a failed reload leaves
  // the snapshot no longer fresh.
  screen.getByText(/^7 items · Currently available: 0$/);
  screen.getByRole('button', { name: 'Weather' });
});

test('"/" offers what works, and a new key begins with nothing', async () => {
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
  const box = await screen.findByRole('textbox');
  // Reads the commands in the order in which the menu shows them.
  const offered = () =>
    screen.queryAllByRole('option').map((entry) => entry.querySelector('code')?.textContent);
  // Taken from the code itself, so the test needs no change when a built-in command is added.
  const builtIn = filterSlashCommands('', 'en', true).map(({ command }) => command);
  await user.type(box, '/');
  await waitFor(() => expect(offered()).toEqual([...builtIn, '/accounting', '/skill', '/tool']));
  // The "/" is already there. "sk" and Enter put in "/skill ", then "inv" and Enter complete the
  // name with a space after it, so "July" follows as the first word of the request.
  await user.type(box, 'sk{Enter}inv{Enter}July');
  expect(box).toHaveProperty('value', '/skill invoice-table July');

  server.use(fails(`${catalogue}/skills`, 500));
  // Reloads what is cached for this channel, so the failing answer for skills is met; `act` lets
  // the drawing settle first.
  await act(() => reload(['channel', '11']));
  await user.clear(box);
  await user.type(box, '/');
  // Only "/skill" is gone: the tools loaded well, and each catalogue is judged for itself.
  await waitFor(() => expect(offered()).toEqual([...builtIn, '/accounting', '/tool']));
  await user.click(screen.getByRole('button', { name: 'More / Attach' }));
  await user.click(screen.getByRole('menuitem', { name: 'Skills' }));
  // The menu of skills under the button still shows the old list, unlike the "/" menu.
  screen.getByRole('menuitem', { name: /^Invoice table/ });

  // The real settings are fetched with a token so that the answer below differs from them in one
  // field only.
  const settings = await platform.fetch(
    new Request('http://localhost/api/private-agent-channels/11/settings', {
      headers: { Authorization: `Bearer ${platform.tokens.issue('access', 1)}` },
    }),
  );
  const { data } = (await settings.json()) as { data: object };
  server.use(
    http.get('*/api/private-agent-channels/11/settings', () =>
      HttpResponse.json({ success: true, data: { ...data, tokenGeneration: 2 } }),
    ),
  );
  // With the new generation the list kept from before must not show up again, and as the catalogue
  // still fails, nothing takes its place.
  await act(() => reload(['channel', '11', 'settings']));
  await screen.findByText('No skills available in this space');
});
