/*
 * Drives the memory views through the whole chat page, as a signed-in member would, against a
 * mocked platform. The helpers open a space by its id and go on to the panel beside a group or to
 * a category of the private channel's settings. The tests then press buttons by their labels and
 * wait for texts. Failures are laid over the usual handlers with server.use and lifted with
 * server.resetHandlers, so one test can fail first and succeed afterwards. The expected counts
 * depend on what the mock holds for each space.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../app/chat/TeamChat';
import { fails, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';

function open(teamId: number) {
  signInAs('Mira');
  return show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
}

async function openBesideGroup() {
  const chat = open(12);
  await chat.user.click(await screen.findByRole('button', { name: 'Memory' }));
  return chat;
}

/**
 * The settings button is awaited because the page is still loading. The category is looked up at
 * once, so it has to be there as soon as the settings open.
 */
async function openSettings(teamId: number, category: string) {
  const chat = open(teamId);
  await chat.user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await chat.user.click(screen.getByRole('button', { name: category }));
  return chat;
}

/**
 * Goes from a text to the row around it, so that a button is pressed in that row and no other. The
 * cast covers the null that closest can return: the text has to stand inside an li.
 */
const itemWith = (text: string) => screen.getByText(text).closest('li') as HTMLElement;
const milk = 'Out of milk';

test('members add and delete what is remembered of a group; a failure says so and keeps the text', async () => {
  const { user } = await openBesideGroup();
  await user.click(await screen.findByRole('button', { name: '+ Add Memory' }));
  await user.type(screen.getByPlaceholderText('Write what you want to remember...'), milk);
  // The members take the place of the whole panel.
  await user.click(screen.getByRole('button', { name: 'Members' }));
  // The draft has to outlive the panel here, as nothing types it again before "Save".
  await user.click(screen.getByRole('button', { name: 'Memory' }));
  // The 9 chosen here comes back as "9/10" on the saved row.
  await user.click(await screen.findByRole('button', { name: '9' }));
  server.use(fails('/team-memories/12', 400));
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Could not save this. Please retry.');

  // Another tab in between changes nothing.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: '📊 Daily' }));
  await user.click(screen.getByRole('button', { name: '🧠 Smart Memory' }));
  await user.click(screen.getByRole('button', { name: 'Save' }));
  // The lookup throws as long as the text stands in no row; waitFor repeats it until the saved
  // memory is in the list.
  await waitFor(() => within(itemWith(milk)).getByText('9/10'));

  // Only the address of a single memory fails, so the row is still there for the second attempt.
  server.use(fails('/team-memories/12/:id', 500));
  // Finds the row anew at each call, since the list may have been drawn again between the two
  // attempts.
  const remove = async () => {
    await user.click(within(itemWith(milk)).getByRole('button', { name: 'Delete' }));
    await user.click(await screen.findByRole('button', { name: 'OK' }));
  };
  await remove();
  await screen.findByText('Could not delete this. Please retry.');
  server.resetHandlers();
  await remove();
  await waitFor(() => expect(screen.queryByText(milk)).toBeNull());
});

test('a failed load is no empty memory', async () => {
  // Set before the page opens, so that the very first read fails.
  server.use(fails('/team-memories/12', 400));
  const { user } = await openBesideGroup();
  await screen.findByText('Loading failed. Please retry.');
  // This text belongs to a list that was read and found empty; after a failure it would wrongly
  // say that nothing is remembered.
  expect(screen.queryByText('No smart memory yet')).toBeNull();
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('Our dimmers work with 0–10 V.');
});

test('the settings show memories in pages, and the last one moves up when its memories are gone', async () => {
  const { user } = await openSettings(13, 'Memory');
  // 47 memories at 20 a page make three pages of 20, 20 and 7.
  await screen.findByText('1 / 3 · 47');
  for (const page of ['2', '3']) {
    await user.click(screen.getByRole('button', { name: 'Next' }));
    await screen.findByText(`${page} / 3 · 47`);
    // Waits for the rows as well as the position, so that the deleting below finds the last page
    // drawn.
    await screen.findAllByRole('button', { name: 'Delete' });
  }
  // Seven deletions, from 46 left down to 40, empty the third page. Waiting for each new count
  // keeps the next press from hitting the old list.
  for (let left = 46; left >= 40; left -= 1) {
    await user.click(screen.getAllByRole('button', { name: 'Delete' })[0] as HTMLElement);
    await user.click(await screen.findByRole('button', { name: 'OK' }));
    await screen.findByText(new RegExp(`· ${left}$`));
  }
  // 40 / 20 leaves two pages. The third is gone, so the view has to fall back to the second and
  // show its full 20 rows.
  await screen.findByText('2 / 2 · 40');
  expect(await screen.findAllByRole('button', { name: 'Delete' })).toHaveLength(20);
});

test('a list that can’t be read again says so', async () => {
  const { user } = await openSettings(13, 'Memory');
  const [first] = await screen.findAllByRole('button', { name: 'Delete' });
  // Only reading is replaced, and with a network failure instead of a status. The deletion still
  // gets its usual answer, and the failure comes from reading the list after it.
  server.use(http.get('*/api/team-memories/13', () => HttpResponse.error()));
  await user.click(first as HTMLElement);
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  await screen.findByText('Loading failed. Please retry.');
});

test('the settings hold on to what is being written, and to a search while another category is open', async () => {
  const { user } = await openSettings(11, 'Chat history');
  // This search is looked for again at the end, after the settings have shown another category.
  await user.type(await screen.findByRole('searchbox'), 'brass');
  await user.click(screen.getByRole('button', { name: 'Memory' }));
  await user.click(await screen.findByRole('button', { name: '+ Add a memory' }));
  await user.type(screen.getByRole('textbox', { name: 'Memory' }), milk);
  await user.click(screen.getByRole('button', { name: 'Chat history' }));
  // The unsaved text holds back the change of category, so the editor and its "Save" are still
  // there to press. Once saved, the same press goes through.
  await screen.findByText('Finish the current operation or resolve unsaved changes first.');
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Added.');
  await user.click(screen.getByRole('button', { name: 'Chat history' }));
  expect(screen.getByRole('searchbox')).toHaveProperty('value', 'brass');
});

test('the assistant gets its memory anew once; the next press finds that under way', async () => {
  const { user } = await openSettings(11, 'Memory');
  const resync = await screen.findByRole('button', { name: 'Resync to current Memory' });
  await user.click(resync);
  await screen.findByText('Memory resync queued. Agent will pick it up shortly.');
  await user.click(resync);
  await screen.findByText('Memory resync is already pending.');
});

test('the reports of a channel are weekly or daily', async () => {
  const { user } = await openSettings(11, 'Reports');
  // Awaited before any press, so it also checks that the weekly reports open first.
  await screen.findByText(/Weekly Summary/);
  await user.click(screen.getByRole('button', { name: 'Daily report' }));
  await screen.findByText('14 issues');
});
