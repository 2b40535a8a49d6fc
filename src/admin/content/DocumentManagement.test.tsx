/*
 * Drives the document screen against a simulated server, and compares what the operator sees with
 * what that server holds and shows to readers. The tests open a document through one helper and
 * then save, roll back, preview or switch to another. Failing, late and lost answers come from
 * handlers laid over the usual ones, and resetting them brings the usual answers back, so the
 * order of override, action and reset matters.
 */
import { screen, waitFor } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { DocumentManagement } from './DocumentManagement';

/**
 * Waits for the select before choosing a document. `choose` and `press` are handed back for later
 * steps, and both wait for their element in the same way.
 */
async function open(key = 'help') {
  const view = showInConsole(<DocumentManagement />, '/admin/documents');
  const choose = async (key: string) =>
    view.user.selectOptions(await screen.findByLabelText('Document'), key);
  const press = async (name: string) => view.user.click(await screen.findByRole('button', { name }));
  await choose(key);
  return { ...view, choose, press };
}

/**
 * Looked up anew at each call, because the form is mounted afresh for another document and an
 * element held from before would be stale. The pattern matches only the beginning, as the label
 * also contains the version badge.
 */
const content = () => screen.getByLabelText<HTMLTextAreaElement>(/^Content/);
const titleField = () => screen.getByLabelText<HTMLInputElement>('Title');
/**
 * The button reads "Saving..." while the form is busy, so finding it by this name also waits until
 * loads and writes are over.
 */
const saveButton = () => screen.findByRole<HTMLButtonElement>('button', { name: 'Save Document' });

test('a new version reaches the readers, and so does the rollback to an older one', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  const { user, press } = await open('terms');
  // The fields are read-only until the document has arrived, so typing earlier would be lost.
  await waitFor(() => expect(content().value).toContain('keep your password'));
  screen.getByText('v2');
  await user.clear(content());
  await user.type(content(), 'Be kind.');
  await user.click(await saveButton());
  await screen.findByText('Document saved successfully!');
  await screen.findByText('v3');
  expect(platform.siteDocuments.shown('terms')?.content).toBe('Be kind.');

  await press('Version History');
  // Version 3 is now the newest, and two of the three versions offer a rollback. The second button
  // belongs to version 1.
  expect(screen.getAllByRole('button', { name: 'Rollback' })).toHaveLength(2);
  await user.click(screen.getAllByRole('button', { name: 'Rollback' })[1] as HTMLElement);
  await screen.findByText('Rolled back to version 1! New version: 4');
  await waitFor(() => expect(content().value).toContain('pay what you ordered.'));
  expect(screen.queryByText('Version 1')).toBeNull();
  // A rollback adds a version and removes none: after 1, 2 and 3 it makes 4, with the text of 1.
  expect(platform.siteDocuments.shown('terms')?.version).toBe(4);
});

test('nothing can be saved over a document that was not loaded; one without versions begins empty', async () => {
  server.use(fails('/admin/documents/terms', 500));
  const { user, choose, press } = await open('terms');
  await screen.findByText('Failed to load');
  expect((await saveButton()).disabled).toBe(true);
  // Neither the letters nor the Enter get through while the form is locked.
  await user.type(titleField(), 'Lost{Enter}');
  expect(titleField().value).toBe('');
  server.resetHandlers();
  await press('Retry');
  await waitFor(() => expect(titleField().value).toBe('Terms of Service'));

  // A 404 counts as a document without versions and not as a failed load: the form opens empty,
  // and the first save makes version 1.
  server.use(fails('/admin/documents/contact', 404));
  await choose('contact');
  await waitFor(async () => expect((await saveButton()).disabled).toBe(false));
  server.resetHandlers();
  await user.type(titleField(), 'Contact{Enter}');
  await screen.findByText('v1');
});

test('what the announcements page cannot read is pointed out, and saved; a lost answer leaves what was typed', async () => {
  const { user } = await open('announcements');
  await waitFor(() => expect(content().value).toContain('['));
  expect(screen.queryByText(/can't read this/)).toBeNull();
  await user.clear(content());
  // This is no JSON list, so the warning appears while typing, before anything is saved.
  await user.type(content(), '<h2>Sunday</h2>');
  screen.getByText(/can't read this/);
  // The server stores the text but its answer doesn't arrive, so the editor reports an error for a
  // save that took place.
  server.use(losesAnswer('/admin/documents/announcements'));
  await user.click(await saveButton());
  await screen.findByText('Error: network error');
  const stored = platform.siteDocuments.shown('announcements');
  // The badge shows the stored version although the save was reported as failed, so the form has
  // been loaded again.
  await screen.findByText(`v${stored?.version}`);
  expect([stored?.content, content().value]).toEqual(['<h2>Sunday</h2>', '<h2>Sunday</h2>']);
});

test('a refusal keeps what was typed, and no late answer fills another form', async () => {
  const { user, choose } = await open('privacy');
  await waitFor(() => expect(titleField().value).toBe('Privacy Policy'));
  // The refusal comes with HTTP status 200; only the `success` flag tells it from a saved
  // document.
  server.use(
    http.put('*/api/admin/documents/privacy', () =>
      HttpResponse.json({ success: false, message: 'Too long' }),
    ),
  );
  await user.type(titleField(), '!{Enter}');
  await screen.findByText('Error: Too long');
  expect(titleField().value).toBe('Privacy Policy!');

  // Returning undefined passes the request on to the usual handler, here 100 ms late. By then the
  // cookies document is open, and the wait of 150 ms below outlasts the late answer.
  server.use(http.get('*/api/admin/documents/help', () => delay(100).then(() => undefined)));
  await choose('help');
  expect(titleField().value).toBe('');
  await choose('cookies');
  await waitFor(() => expect(titleField().value).toBe('Cookies Policy'));
  await delay(150);
  expect(titleField().value).toBe('Cookies Policy');
});

test('a half-written text waits while other documents are looked at, and an old version replaces it after a question', async () => {
  // The first question is answered with no, all later ones with yes.
  const asked = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const { user, choose, press } = await open('terms');
  await waitFor(() => expect(content().value).toContain('keep your password'));
  await user.type(content(), 'Half');
  await choose('help');
  await waitFor(() => expect(content().value).toContain('Ask Weni'));
  await choose('terms');
  // The editor was unmounted in between, so the typed text must have been kept outside of it.
  await waitFor(() => expect(content().value).toMatch(/Half$/));
  const preview = async () => {
    await press('Version History');
    await user.click(screen.getAllByRole('button', { name: 'Preview' })[1] as HTMLElement);
  };
  await preview();
  expect(asked).toHaveBeenCalledWith('Replace what you have written with version 1?');
  expect(content().value).toMatch(/Half$/);
  // The "no" left the version list open. This press closes it, and the one within `preview` opens
  // it again.
  await press('Version History');
  await preview();
  expect(content().value).toMatch(/pay what you ordered\.<\/p>$/);

  // A mere look at it has changed nothing.
  await choose('help');
  await choose('terms');
  // The `s` flag lets the dot run across line breaks. The end of the text shows that neither
  // "Half" nor the previewed version is left.
  await waitFor(() => expect(content().value).toMatch(/keep your password.*\.<\/p>$/s));
  expect(screen.queryByText(/Your earlier changes/)).toBeNull();
  asked.mockClear();
  await preview();
  // Nothing was typed since the document was opened, so the preview has nothing to ask about.
  expect(asked).not.toHaveBeenCalled();
  await user.click(await saveButton());
  await screen.findByText('v3');
  // Saving a previewed version makes its text the newest one, without a rollback.
  expect(platform.siteDocuments.shown('terms')?.content).toMatch(/pay what you ordered\.<\/p>$/);
});
