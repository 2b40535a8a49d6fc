/*
 * Runs the forms for new and for existing posts against a simulated platform, and checks what the
 * user is told, where the page leads and what is stored. Unmounting a form and mounting it again
 * plays the part of leaving and coming back, which shows what typed text survives. Each test
 * begins signed in as the same person, with the dialogs replaced and their calls forgotten.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { CreatePost } from './CreatePost';
import { EditPost } from './EditPost';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');

beforeEach(() => {
  // The reset also drops recorded calls; otherwise an alert of an earlier test could satisfy the
  // next one.
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
  signInAs('Mira');
});

const create = () => show(<CreatePost />, { at: '/community/create' });
/**
 * The route pattern is needed besides the address, because the form takes its id from the route's
 * parameters.
 */
const edit = (id: number) =>
  show(<EditPost />, { at: `/community/post/${id}/edit`, route: '/community/post/:id/edit' });
const field = (name: RegExp) => screen.findByLabelText<HTMLInputElement>(name);
const button = (name: string | RegExp) => screen.findByRole('button', { name });
/**
 * Waits because many alerts follow an answer. Only the latest call counts, so earlier ones may
 * stay.
 */
const told = (text: string) => waitFor(() => expect(alert.mock.lastCall).toEqual([text]));

test('a post is published under a part of its category, and after a lost answer not without a look at the own posts', async () => {
  const { user, address } = create();
  await user.click(await button(/Ideas/));
  await user.click(await button(/Wishes/));
  await user.click(await button('#weni'));
  await user.click(await button('✓ #weni'));
  await user.type(await field(/^EnterTag/), ' weni {Enter}');
  // Enter leaves the field as it was typed, blanks included, while the tag sent further down is
  // "weni" without them.
  expect((await field(/^EnterTag/)).value).toBe(' weni ');
  expect(screen.getByText('Tag (selected 1 )')).toBeTruthy();

  await user.click(await button('Submit'));
  // Only one thing is told at a time: the content is missing too, but the title comes first.
  await told('Enter title');
  await user.type(await field(/^Title/), ' A lamp');
  await user.click(await button('Submit'));
  await told('Enter content');
  await user.type(await field(/^Content/), 'It hums.');
  // Another category empties the choice, and keeps the tags.
  await user.click(await button(/How to/));
  await user.click(await button('Submit'));
  await told('Please select complete category');

  await user.click(await button(/At work/));
  // Sets up two answers in turn, a refusal and then none at all. What was sent is collected, so
  // sent[1] is the request whose answer got lost.
  const sent = follow('/community/posts', { success: false, message: 'Too many posts.' }, 'lost');
  await user.click(await button('Submit'));
  await told('Too many posts.');
  await user.click(await button('Submit'));
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toMatch(/^No answer came/));
  expect(sent[1]).toEqual({ title: ' A lamp', content: 'It hums.', categoryId: 22, tags: ['weni'] });
  await user.click(await button('Submit'));
  // After a lost answer, Submit first shows an own post of the same title, and only "Send again"
  // sends once more.
  await screen.findByText(/•\s+A lamp/);
  await user.click(await button('Send again'));
  await told('Post submitted successfully!');
  const posts = platform.community.posts.filter(({ title }) => title === ' A lamp');
  // Two, because the post with the lost answer had been stored as well.
  expect(posts).toHaveLength(2);
  await waitFor(() => expect(address()).toMatch(/^\/community\/post\/\d+$/));
  cleanup();
  create();
  // A published post no longer waits in the form.
  expect((await field(/^Title/)).value).toBe('');
});

test('whoever has no verified address is led there and finds the post again, also after "Cancel"; an agent cannot post', async () => {
  signInAs('Theo');
  const { user, address } = create();
  await user.type(await field(/^Title/), 'Hello');
  await user.click(await button('Submit'));
  expect(confirm.mock.lastCall).toEqual(['You Need Verify Email can Post, Verify Now?']);
  expect(address()).toBe('/verify-email');
  cleanup();
  const second = create();
  expect((await field(/^Title/)).value).toBe('Hello');
  await second.user.click(screen.getAllByRole('button', { name: 'Cancel' })[0] as HTMLElement);
  expect(second.address()).toBe('/community');
  cleanup();
  create();
  // Cancel keeps the text of a new post, unlike the form for an existing one, which forgets it.
  expect((await field(/^Title/)).value).toBe('Hello');
  cleanup();

  // With every address verified, the refusal below cannot come from a missing verification.
  for (const person of platform.store.people) person.emailVerified = true;
  signInAs('Atlas');
  const agent = create();
  await agent.user.click(await button('Submit'));
  expect(alert.mock.lastCall?.[0]).toMatch(/^Your account has not been bound .* etc\. $/);
});

test('a picture of up to 5 MB is added at the end of what is written by then', async () => {
  const { user } = create();
  await user.click(await button('📷 Upload image'));
  const chooser = () => document.querySelector<HTMLInputElement>('#image-upload-input') as HTMLInputElement;
  const picture = (size: number, type = 'image/png') => new File([new Uint8Array(size)], 'lamp', { type });
  // Lets the SVG past the input's accept list, which user-event would otherwise apply, so that the
  // form's own check is tested.
  const chosen = user.setup({ applyAccept: false });

  const stored = platform.files.size;
  await chosen.upload(chooser(), picture(9, 'image/svg+xml'));
  expect(await screen.findByText('Unsupported file type, please upload an image')).toBeTruthy();
  await chosen.upload(chooser(), picture(5 * 1024 * 1024 + 1));
  expect(await screen.findByText('File size exceeds limit (max 5MB)')).toBeTruthy();
  // Neither refused file has reached the platform.
  expect(platform.files.size).toBe(stored);

  let arrive = () => {};
  const arrived = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds the upload until arrive is called. As it then returns no response, msw goes on to the
  // next handler that matches, the platform's own.
  server.use(http.post('*/api/community/upload-image', () => arrived));
  await chosen.upload(chooser(), picture(5 * 1024 * 1024));
  const text = await field(/^Content/);
  // Puts the cursor before the colon, at 4. The picture must still go to the end of the text, and
  // the cursor must stay at 4.
  await user.type(text, 'Look:{ArrowLeft}');
  expect((await button('Submit')).matches(':disabled')).toBe(true);
  arrive();
  await waitFor(() => expect(text.value).toMatch(/^Look:\n\n!\[Image\]\(\/uploads\/.+\)\n\n$/));
  expect(text.selectionStart).toBe(4);
  await waitFor(() => expect(chooser()).toBeNull());
});

test('a post is corrected, with all its tags, and a refusal takes nothing away', async () => {
  const post = platform.community.posts.find(({ userId, status }) => userId === 1 && status === 'approved');
  const id = post?.id ?? 0;
  // A post may have null for its tags, which the form has to show as an empty field.
  Object.assign(post ?? {}, { tags: null });
  const { user } = edit(id);
  const tags = await field(/^Tags/);
  expect(tags.value).toBe('');
  await user.type(tags, 'a, b ,,c,d,e, f');
  // The categories load apart from the post, so the option has to be awaited before it can be
  // chosen.
  await screen.findByRole('option', { name: /How to/ });
  await user.selectOptions(await field(/^Category/), '2');
  await user.clear(await field(/^Title/));
  await user.type(await field(/^Title/), '  ');
  await user.click(await button('Save Changes'));
  await told('Please fill in title and content');
  await user.type(await field(/^Title/), 'Better');

  let refuse = () => {};
  server.use(
    http.put(`*/api/community/posts/${id}`, async () => {
      // Keeps the save unanswered, so that the disabled buttons can be seen. The real refuse
      // exists only once the request has arrived.
      await new Promise<void>((resolve) => {
        refuse = resolve;
      });
      return HttpResponse.json({ success: false, message: 'No.' }, { status: 403 });
    }),
  );
  await user.click(await button('Save Changes'));
  // Nobody gives up what may be accepted.
  for (const name of ['Cancel', 'Back']) expect(await button(name)).toHaveProperty('disabled', true);
  refuse();
  await told('No.');
  cleanup();
  // Takes the refusal away, so the second save reaches the platform.
  server.resetHandlers();

  // Who comes back finds what was typed.
  const again = edit(id);
  // "Better" was typed behind the two blanks that had been refused, and the refused save has kept
  // both.
  expect((await field(/^Title/)).value).toBe('  Better');
  await user.click(await button('Save Changes'));
  await told('Post updated successfully');
  await waitFor(() => expect(again.address()).toBe(`/community/post/${id}`));
  expect(post).toMatchObject({ title: '  Better', categoryId: 2, tags: ['a', 'b', 'c', 'd', 'e', 'f'] });
});

test('a post that cannot be loaded is never an empty form', async () => {
  const { address } = edit(99_999);
  await waitFor(() => expect(address()).toBe('/community'));
  // Compares all calls, so a second alert for the same failure would fail here.
  expect(alert.mock.calls).toEqual([['This post does not exist.']]);
});
