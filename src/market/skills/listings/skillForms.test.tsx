/*
 * Runs the pages that create and edit a listing against a simulated platform, from typing to what
 * is stored there. `create` and `edit` open a page at its address, `field` and `button` wait for
 * its controls, and the spied `alert` holds what the user is told. The signed-in user, the
 * platform's listings, the query cache and the kept forms outlive a `cleanup`, and several tests
 * use this to leave a page and come back.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { delay, http } from 'msw';
import { StrictMode } from 'react';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { queryClient, reload } from '../../../core/api/queries';
import { follow } from '../../../testing/follow';
import { fails, platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { CreateSkill } from './CreateSkill';
import { EditSkill } from './EditSkill';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');

// `mockReset` also drops the return values, so they are set again: each question is answered with
// yes unless a test says otherwise.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
  signInAs('Mira');
});

/**
 * In development StrictMode runs initialisers and effects twice. Tags that are removed from
 * `localStorage` once they are read have to survive that second run.
 */
const create = (query = '') =>
  show(
    <StrictMode>
      <CreateSkill />
    </StrictMode>,
    { at: `/skills/create${query}`, route: '/skills/create' },
  );
const edit = (id: number) => show(<EditSkill />, { at: `/skills/${id}/edit`, route: '/skills/:id/edit' });
const field = (name: RegExp) => screen.findByLabelText<HTMLInputElement>(name);
const button = (name: string | RegExp) => screen.findByRole('button', { name });
const tags = () =>
  within(screen.getByRole('group', { name: 'Tags' }))
    .queryAllByRole('listitem')
    .map(({ textContent }) => textContent);

test('a service is published with tags that were handed over', async () => {
  // The tags are handed over as JSON under exactly this key, and may be taken once: further down
  // the key has to be gone.
  localStorage.setItem('pendingTemplateTagss', '["Wax"]');
  const { user, address } = create();
  // Two spaces count as an empty title, because the check trims. They are still in the field when
  // 'Candles' is typed, and are sent along, as the title is not trimmed on its way out.
  await user.type(await field(/^Skill Title/), '  ');
  for (const name of [/^Deliverables/, /^Acceptance/, /^Failure/, /^Refund/])
    await user.type(await field(name), 'x');
  // The categories arrive by a request of their own; selecting one before its option exists would
  // fail.
  await screen.findByRole('option', { name: /Lifestyle/ });
  await user.selectOptions(await field(/^Category/), 'lifestyle');
  expect(tags()).toEqual(['Wax']);
  expect(localStorage.getItem('pendingTemplateTagss')).toBeNull();
  await user.click(await button('Publish Skill'));
  expect(alert.mock.lastCall).toEqual(['Please fill in required fields: Skill Title']);

  await user.type(await field(/^Skill Title/), 'Candles');
  // With the only tag removed and all texts filled in, the check reaches its last rule, the one
  // about tags.
  await user.click(await button('× Wax'));
  await user.click(await button('Publish Skill'));
  expect(alert.mock.lastCall).toEqual(['Please add at least one tag']);

  await user.click(await button('Handmade'));
  // The first request gets this refusal and the second goes through, so `sent[1]` is the one that
  // succeeded. The refusal brings no words of its own, hence the general text in the alert.
  const sent = follow('/skills', { success: false, code: 'BUSY' });
  await user.click(await button('Publish Skill'));
  await waitFor(() => expect(alert.mock.lastCall).toEqual(['Failed to publish, please retry']));
  await user.click(await button('Publish Skill'));
  await waitFor(() => expect(address()).toBe('/skills'));
  expect(alert.mock.lastCall).toEqual(['SkillsPostCompleted!']);
  expect(sent[1]).toMatchObject({
    title: '  Candles',
    tags: ['handmade'],
    price: 0,
    slaDays: 7,
    isPublic: true,
  });
  // The refused attempt must not have left a listing behind.
  expect(platform.listings.filter(({ title }) => title === '  Candles')).toHaveLength(1);
});

// Publishing takes Theo to the page that verifies an address instead. The second `create` has no
// `templateId`, so both the typed text and the template's title can only come from the form that
// was kept.
test('whoever leaves to verify an address finds the form again', async () => {
  signInAs('Theo');
  const { user, address } = create('?templateId=505');
  expect((await field(/^Skill Title/)).value).toBe('Monthly reports from your figures');
  for (const name of [/^Deliverables/, /^Failure/, /^Refund/]) await user.type(await field(name), 'x');
  await user.click(await button('Publish Skill'));
  expect(address()).toBe('/verify-email');
  cleanup();
  create();
  expect((await field(/^Deliverables/)).value).toBe('x');
  expect((await field(/^Skill Title/)).value).toBe('Monthly reports from your figures');
});

// Leaving the template's address and coming back counts as choosing it again, which overwrites the
// edited title. A mere reload of the same template is no choice and leaves the edit alone.
test('a template that is chosen once more brings what it says now, and one that loads again changes nothing', async () => {
  const { user } = show(
    <>
      <Link to="/skills/create">Without</Link>
      <Link to="/skills/create?templateId=505">With</Link>
      <button type="button" onClick={() => reload(['template'])}>
        Again
      </button>
      <CreateSkill />
    </>,
    { at: '/skills/create?templateId=505' },
  );
  await user.type(await field(/^Skill Title/), '!');
  await user.type(await field(/^Refund/), 'Mine');
  await user.click(screen.getByText('Without'));
  await user.click(screen.getByText('With'));
  await waitFor(async () =>
    expect((await field(/^Skill Title/)).value).toBe('Monthly reports from your figures'),
  );
  // The template has nothing for this field, so what was typed stays.
  expect((await field(/^Refund/)).value).toBe('Mine');

  await user.type(await field(/^Skill Title/), '!');
  // The handler returns nothing, so after 50 ms the request falls through to the usual one. This
  // only slows the answer, and the check below can meet the form while the template is loading
  // again.
  server.use(http.get('*/api/templates/505', () => delay(50)));
  await user.click(screen.getByText('Again'));
  expect((await field(/^Skill Title/)).value).toBe('Monthly reports from your figures!');
});

test('a listing that cannot be loaded is never an empty form', async () => {
  server.use(fails('/skills/4', 200));
  const { address } = edit(4);
  await waitFor(() => expect(address()).toBe('/my-skills'));
  // The whole list of calls is compared, so the failure has to be told exactly once.
  expect(alert.mock.calls).toEqual([['LoadSkillsFailed']]);
});

test('typed changes wait for a new sign-in, and undo nothing that has changed since', async () => {
  const { user } = edit(4);
  await user.type(await field(/^Skill Title/), '!');
  cleanup();
  // Without this the second visit could show the listing from the cache, with its old price.
  queryClient.clear();
  // Stands for a change made elsewhere while the form was waiting. The typed title must come back,
  // but the price, which nobody typed, has to be the new 77.
  Object.assign(platform.listings.find(({ id }) => id === 4) ?? {}, { price: 77 });
  edit(4);
  expect((await field(/^Skill Title/)).value).toBe('I repair paper lamps!');
  expect((await field(/^Service Price/)).value).toBe('77');
  // Else they would go out with the next save, unseen.
  await user.click(await button('Discard them'));
  expect((await field(/^Skill Title/)).value).toBe('I repair paper lamps');
});

test('a listing is changed by its seller alone', async () => {
  const { user, address } = edit(4);
  await user.type(await field(/^Skill Title/), '!');
  await user.click(await button('Save Changes'));
  await waitFor(() => expect(address()).toBe('/my-skills'));
  expect(alert.mock.lastCall).toEqual(['Skill updated successfully!']);
  expect(platform.listings.find(({ id }) => id === 4)?.title).toBe('I repair paper lamps!');
  cleanup();

  // This listing is not Mira's. Its form opens all the same; the refusal comes with saving, and
  // the page stays where it is.
  const other = edit(1);
  await other.user.click(await button('Save Changes'));
  await waitFor(() => expect(alert.mock.lastCall).toEqual(['No permission to edit this skill']));
  expect(other.address()).toBe('/skills/1/edit');
});
