/*
 * Runs the knowledge base inside the whole team chat against a mocked server, from uploading and
 * searching to editing and deleting. Uploads and summaries move on with time, so the clock is
 * faked and pass drives it. Tests start either in the settings of a private channel, which takes
 * files, or beside a group, which takes texts. Failures are laid over the normal handlers with
 * server.use and lifted with resetHandlers to show that a retry works.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

// The fake clock also moves along with real time, so that the waiting find queries don't hang.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

/**
 * Taken while the module loads, before beforeEach replaces the global one, so it still waits in
 * real time.
 */
const laterInTruth = setTimeout;

/** Time passes in steps, between which the answers arrive. */
async function pass(seconds: number) {
  // Goes in steps of two seconds and rounds up: pass(6) takes three steps, pass(3) takes two.
  for (let step = 0; step < seconds; step += 2) {
    await act(() => vi.advanceTimersByTimeAsync(2000));
    // Mocked answers need real time to arrive, so each step leaves them 20 real milliseconds
    // before the clock jumps again.
    await act(() => new Promise((resolve) => laterInTruth(resolve, 20)));
  }
}

function openChat(teamId: number) {
  signInAs('Mira');
  return show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
}

/** Mira's own channel has room for one file. */
async function openSettings() {
  const { user } = openChat(11);
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(screen.getByRole('button', { name: 'Knowledge base' }));
  return user;
}

/** The group has two documents, and takes a third one as a text. */
async function openBesideGroup() {
  const { user } = openChat(12);
  await user.click(await screen.findByRole('button', { name: 'Memory' }));
  await user.click(await screen.findByRole('button', { name: '📚 Knowledge Base' }));
  return user;
}

const press = (name: string | RegExp, where?: HTMLElement) =>
  (where ? within(where) : screen).getByRole('button', { name });
/**
 * Climbs from the name to its list item, so that later queries stay within one document.
 */
const cardOf = async (name: string) => (await screen.findByText(name)).closest('li') as HTMLElement;
const choose = (label: RegExp | string, file: File) =>
  fireEvent.change(screen.getByLabelText(label), { target: { files: [file] } });
/**
 * The button that opens the form is called "Upload" as well, so presses that send must be scoped
 * to the form.
 */
const form = () => screen.getByText('Upload document').closest('form') as HTMLElement;

async function upload(user: Awaited<ReturnType<typeof openSettings>>, file: File) {
  // Opens the form only if it isn't open yet, then waits for the picker, which appears once it is
  // known that files are taken.
  if (!screen.queryByText('Upload document'))
    await user.click(await screen.findByRole('button', { name: 'Upload' }));
  await screen.findByText(/^Select file/);
  choose(/^Select file/, file);
  await user.click(press('Upload', form()));
}

const guide = new File(['Linen needs 5 days.'], 'times.md');

test('a file is followed until it is safe, and nobody leaves it by accident', async () => {
  const user = await openSettings();
  await screen.findByText('No documents uploaded yet');
  await upload(user, guide);
  await pass(2);
  await screen.findByText(/^Scanning #/);
  // In the settings a running upload can't be left: the form won't close, and switching the
  // section brings up a message instead.
  expect(press('Close', form())).toHaveProperty('disabled', true);
  await user.click(press('Overview'));
  await screen.findByText(/^Finish the current operation/);

  // Once the upload has come far enough, the form closes by itself and the document is listed as
  // still processing.
  await pass(6);
  await cardOf('times.md');
  expect(screen.queryByText('Upload document')).toBeNull();
  screen.getByText('⚙ 1 processing');
});

test('a search shows the passages with its words marked, and nothing of them when it fails', async () => {
  const user = await openBesideGroup();
  await cardOf('Wall light: mounting guide.pdf');
  await user.click(press('Search'));
  const field = screen.getByPlaceholderText('Search knowledge base...');
  server.use(
    http.get('*/api/team-documents/12/documents/search', async ({ request }) => {
      // The answer for "zebra" never comes. Returning undefined for other words passes the request
      // on to the normal handler.
      if (request.url.endsWith('q=zebra')) await new Promise(() => {});
      return undefined;
    }),
  );
  await user.type(field, 'zebra{Enter}');
  await user.clear(field);
  // Sent while "zebra" is still pending, which shows that a hanging search doesn't block the next
  // one.
  await user.type(field, 'dimmer{Enter}');
  await screen.findByText('1 results');
  screen.getByText('Wall light: mounting guide.pdf · Page 5 · Dimmer');
  // The inner mark is the query and the outer one the evidence around it.
  screen.getByText('dimmer', { selector: 'mark mark' });
  server.use(fails('/team-documents/12/documents/search', 503, { code: 'observer_request_failed' }));
  // The word is unchanged, so this takes the refetch path. The earlier hits must disappear once it
  // fails.
  await user.keyboard('{Enter}');
  await screen.findByText('Search failed (observer_request_failed); please try again later');
  expect(screen.queryByText('1 results')).toBeNull();
});

test('a file that is refused says why, and another one can follow', async () => {
  const user = await openSettings();
  // One byte over the limit of 26214400.
  const huge = new File([new Uint8Array(25 * 1024 * 1024 + 1)], 'film.pdf');
  await upload(user, huge);
  await screen.findByText('File exceeds 25 MB');
  server.use(fails('/team-documents/11/document/upload', 502));
  // The picker is now labelled with the name of the chosen file, so it is found by that.
  choose(/film.pdf/, new File(['%PDF'], 'unsafe.pdf'));
  await user.click(press('Upload', form()));
  await screen.findByText(/^Could not reach the knowledge-base service/);

  server.resetHandlers();
  // Nothing is chosen again here: the file survived the failed attempt.
  await user.click(press('Upload', form()));
  await pass(8);
  await screen.findByText('Magic vs extension mismatch');
  await within(await cardOf('unsafe.pdf')).findByText('Security rejected');
});

test('a text is added where no files are taken; refused, it stays as it was written', async () => {
  const user = await openBesideGroup();
  await user.click(await screen.findByRole('button', { name: 'Upload' }));
  await screen.findByPlaceholderText('Document title');
  // The 6000 characters are cut to 5000, and the title is the file name without its last ending,
  // "meeting.notes".
  choose('Select file', new File(['灯'.repeat(6000)], 'meeting.notes.md'));
  await screen.findByText('5000/5000');
  server.use(fails('/team-documents/12/documents', 409, { message: 'The archive is closed.' }));
  await user.click(press('Upload', form()));
  await screen.findByText('The archive is closed.');
  await user.click(press('Close', form()));
  // With the form closed only the opening button is left, so no scope is needed. The draft must
  // come back with it.
  await user.click(press('Upload'));
  expect(screen.getByPlaceholderText('Document title')).toHaveProperty('value', 'meeting.notes');

  server.resetHandlers();
  await user.click(press('Upload', form()));
  within(await cardOf('meeting.notes')).getByText('pending');
  // The group is full with its third document, so the button for uploading goes away.
  screen.getByText('3/3');
  expect(screen.queryByRole('button', { name: 'Upload' })).toBeNull();
});

test('what was saved stands there, also while the list cannot be read', async () => {
  const user = await openBesideGroup();
  const card = await cardOf('Wall light: mounting guide.pdf');
  // Only reading the list fails from here on; saving still works. What appears afterwards must
  // therefore come from the saved change itself, not from a reload.
  server.use(http.get('*/api/team-documents/12/documents', () => HttpResponse.error()));
  await user.click(press('Upload'));
  await user.type(await screen.findByPlaceholderText('Document title'), 'Opening hours');
  await user.type(screen.getByPlaceholderText(/^Paste/), 'Ten to six');
  await user.click(press('Upload', form()));
  within(await cardOf('Opening hours')).getByText('pending');
  await screen.findByText('Loading failed. Please retry.');
  await user.click(within(card).getByText(/^How to mount/));
  await user.type(within(card).getByRole('textbox'), '!');
  await user.click(press('Save', card));
  await waitFor(() => press(/^How to mount.*!$/, card));
});

test('summaries are corrected and written anew, and documents deleted; a failure changes nothing', async () => {
  const user = await openBesideGroup();
  const card = await cardOf('Wall light: mounting guide.pdf');
  await user.click(within(card).getByText(/^How to mount/));
  const text = within(card).getByRole('textbox');
  await user.clear(text);
  await user.type(text, 'For electricians');
  // Covers both the save and the deletion below, until the handlers are reset.
  server.use(fails('/team-documents/12/documents/:id', 500));
  await user.click(press('Save', card));
  await within(card).findByText('Could not save this. Please retry.');
  expect(text).toHaveProperty('value', 'For electricians');

  const remove = async () => {
    await user.click(press('Delete document', card));
    await user.click(await screen.findByRole('button', { name: 'OK' }));
  };
  await remove();
  await screen.findByText('Could not delete this. Please retry.');
  server.resetHandlers();
  // The editor is still open with its text, so a second press is enough. Focus then has to land on
  // the summary that took its place.
  await user.click(press('Save', card));
  await waitFor(() => expect(document.activeElement).toBe(press('For electricians', card)));

  const generate = async () => {
    await user.click(press('Regenerate summary', card));
    await user.click(await screen.findByRole('button', { name: 'OK' }));
  };
  await generate();
  // The first attempt is answered with a failure and the second one goes through, so generate is
  // called twice.
  await within(card).findByText('Failed; retry available');
  await generate();
  await within(card).findByText('Generating summary...');
  await pass(12);
  await within(card).findByText('Switch off the fuse and check that the wires carry no current.');

  await remove();
  await waitFor(() => expect(card.isConnected).toBe(false));
});

// A refused reading looks like an empty list, while a server error is told as a failure.
test.each([
  [500, 'Loading failed. Please retry.'],
  [403, 'No documents uploaded yet'],
])('an answer %i reads "%s"', async (status, text) => {
  server.use(fails('/team-documents/11/documents', status));
  await openSettings();
  await screen.findByText(text);
});
