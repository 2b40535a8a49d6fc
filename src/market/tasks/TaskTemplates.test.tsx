/*
 * Drives the template list and the detail page as a user would, against a simulated platform whose
 * stored templates can be read back. Before each test the browser's alert and confirm are replaced
 * and Mira is signed in; the test then renders a page at an address and works through it. Results
 * are judged by what was sent, stored, alerted or navigated to. Answers that have to fail are set
 * up before the page is rendered, because it starts loading at once.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { TaskTemplates } from './TaskTemplates';
import { TemplateDetail } from './TemplateDetail';

const alert = vi.spyOn(window, 'alert');

beforeEach(() => {
  // The reset empties the recorded calls, so the exact call lists compared below belong to one
  // test alone. It also drops the stub, which is why the return value is set again.
  alert.mockReset().mockReturnValue();
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  signInAs('Mira');
});

const open = (kind = 'task') =>
  show(<TaskTemplates />, { at: `/templates?type=${kind}`, route: '/templates' });
const button = (name: string | RegExp) => screen.findByRole('button', { name });
/**
 * Goes from the heading up to its article, because several cards carry buttons of the same name
 * and a search of the whole screen would find more than one.
 */
const cardOf = async (name: string) =>
  within((await screen.findByRole('heading', { name })).closest('article') as HTMLElement);
/**
 * Reads the platform's own records, so a test can tell a stored change from one that is merely
 * drawn.
 */
const named = (name: string) => platform.templates.filter((one) => one.name === name);

test('a template is added, and a refusal keeps what was typed', async () => {
  // The first save meets this refusal and the second goes through; both bodies end up in the list
  // that is returned.
  const sent = follow('/templates', { success: false, code: 'BUSY' });
  const { user } = open('skill');
  await user.click(await button('Create Template'));
  const dialog = within(screen.getByRole('dialog'));
  const save = () => user.click(dialog.getByRole('button', { name: 'Create Template' }));
  await user.type(dialog.getByLabelText(/^Template Name/), 'Wicks');
  await user.type(dialog.getByLabelText(/^Enter tags/), 'Wax{Enter}');
  // Enter in the tag field adds the tag and must not submit the form around it.
  expect(sent).toEqual([]);
  await save();
  await waitFor(() => expect(alert.mock.calls).toEqual([['Operation failed, please retry']]));

  await user.selectOptions(dialog.getByLabelText('Category'), 'data');
  await dialog.findByRole('button', { name: /Spreadsheets/ });
  // Tags are for skills alone.
  await user.selectOptions(dialog.getByLabelText('TemplateType'), 'task');
  await user.clear(dialog.getByLabelText(/^Estimated/));
  await save();
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The second row holds three rules: changing the type puts the category back from data to
  // development, an emptied number is sent as null and not as 0, and the tag Wax is left out for a
  // task.
  expect(
    sent.map(({ type, category, estimatedDays, tags }) => [type, category, estimatedDays, tags]),
  ).toEqual([
    ['skill', 'development', 7, ['Wax']],
    ['task', 'development', null, []],
  ]);
  expect(named('Wicks')).toHaveLength(1);
});

test('a template waits outside of its dialog until "Cancel" gives it up', async () => {
  const { user } = open();
  const name = async () => {
    await user.click(await button('Create Template'));
    return screen.getByLabelText<HTMLInputElement>(/^Template Name/);
  };
  // Escape closes the dialog but keeps the draft, so the next opening still shows Wicks; Cancel is
  // what empties it.
  await user.type(await name(), 'Wicks{Escape}');
  expect((await name()).value).toBe('Wicks');
  await user.click(await button('Cancel'));
  expect((await name()).value).toBe('');
});

test('the own list can be changed while the other one is not there', async () => {
  server.use(breaks('/templates/public'), fails('/templates/meta/categories', 500));
  const { user } = open();
  const own = await cardOf('Product photographs');
  // The category names failed to load, so the card falls back to the raw id.
  own.getByText('photography');
  await user.click(own.getByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(screen.queryByText('Product photographs')).toBeNull());
  expect(named('Product photographs')).toEqual([]);

  const marked = await cardOf('Landing page');
  // A favorite in the own list offers no editing, just the removal of its mark.
  expect(marked.queryByRole('button', { name: 'Edit' })).toBeNull();
  await user.click(marked.getByRole('button', { name: 'Remove from Favorites' }));
  await waitFor(() => expect(screen.queryByText('Landing page')).toBeNull());
  // The deletion before it succeeded without an alert, so the single entry comes from the removed
  // mark.
  expect(alert.mock.calls).toEqual([['Remove from Favorites']]);

  await user.click(await button(/^Public Templates/));
  await screen.findByText('The templates could not be loaded.');
  // A failed list must not pass for an empty one.
  expect(screen.queryByText('No templates yet')).toBeNull();
});

test('a template begins a task, or a skill listing with its tags', async () => {
  const tasks = open();
  await tasks.user.click((await cardOf('Product photographs')).getByRole('button', { name: 'Use Now' }));
  expect(tasks.address()).toBe('/create-task?templateId=500');
  expect(localStorage.getItem('pendingTemplateTagss')).toBeNull();
  // The first page has to go before the second is drawn, or the queries would find the elements of
  // both.
  cleanup();

  const skills = open('skill');
  await skills.user.click(await button(/^Public Templates/));
  const card = await cardOf('Reports every month');
  await skills.user.click(card.getByRole('button', { name: 'FavoriteTemplate' }));
  await card.findByRole('button', { name: 'Favorited' });
  await skills.user.click(card.getByRole('button', { name: 'Use Now' }));
  expect(skills.address()).toBe('/skills/create?templateId=505');
  // An empty tag list is stored as well, whereas the task template above left the key unset.
  expect(localStorage.getItem('pendingTemplateTagss')).toBe('[]');
});

test('the address may name a kind that the page does not know', async () => {
  // The record found is the stored one itself, so changing it changes what the platform answers
  // for the kind "other".
  Object.assign(named('Product photographs')[0] ?? {}, { type: 'other' });
  open('other');
  await cardOf('Product photographs');
  screen.getByRole('heading', { name: 'Skill Templates' });
});

test('a template is shown with what it holds, and only to those who may see it', async () => {
  const detail = (id: number) =>
    show(<TemplateDetail />, { at: `/templates/${id}`, route: '/templates/:id' });
  detail(500);
  await screen.findByText('{"min":80,"max":160}');
  // The field behind this heading is empty in template 500, so its row is left out.
  expect(screen.queryByText('Receivestandard')).toBeNull();
  expect(screen.getByRole('link', { name: 'Usethistemplate' }).getAttribute('href')).toBe(
    '/create-task?templateId=500',
  );
  cleanup();
  signInAs('Jun');
  detail(500);
  // Jun may not see Mira's template and gets the plain empty state instead of a failure with a
  // retry.
  await screen.findByText('templateSave');
});
