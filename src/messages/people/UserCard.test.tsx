/*
 * Drives the user card through the screen: a test hovers, clicks, taps or types, then reads what
 * is shown, which requests have started or which address results. `show` renders a tree and gives
 * back the `user` that acts on it. The expectations wait wherever an answer must come first, since
 * the counts and the follow state load only once the card is open.
 */
import { useQuery } from '@tanstack/react-query';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { breaks, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { UserCard } from './UserCard';

const jun = { id: 2, username: 'Jun', gender: 'male', skills: ['a', 'b', 'c', 'd', 'e'] };

function asked() {
  const requests: string[] = [];
  // The returned array goes on filling after the return, so this has to be called before `show`,
  // and expectations on it have to wait.
  server.events.on('request:start', ({ request }) => requests.push(new URL(request.url).pathname));
  return requests;
}

test('the card loads when it opens, and follows by what the server says', async () => {
  const me = signInAs('Mira');
  const requests = asked();
  const { user } = show(
    <UserCard user={jun}>
      <b>Jun</b>
    </UserCard>,
  );
  // Waiting for a request that goes out without the card gives the next line its meaning: before
  // any request had started, the absence of the stats request would prove nothing.
  await waitFor(() => expect(requests).toContain('/api/kovalo/preferences'));
  expect(requests).not.toContain('/api/stats/user/2');

  await user.hover(screen.getByText('Jun'));
  // Jun has five skills and the card draws three, which leaves `+2`.
  await screen.findByText('+2');
  // The label comes before its figure in the DOM, so `nextSibling` is the count. It reads `-`
  // until the stats arrive.
  await waitFor(() => expect(screen.getByText('Completed').nextSibling?.textContent).toBe('2'));
  const follow = await screen.findByRole('button', { name: 'Following' });
  await waitFor(() => expect(follow).toHaveProperty('disabled', false));

  // Meanwhile the user has unfollowed in another window.
  await platform.fetch(
    new Request('http://localhost/api/follow/unfollow/2', {
      method: 'DELETE',
      headers: { Authorization: `Bearer ${platform.tokens.issue('access', me.id)}` },
    }),
  );
  // The button still reads Following, but a press asks the server anew. It now says no, so the
  // press follows again, hence FollowSuccess and not CancelFollowSuccess.
  await user.click(follow);
  await screen.findByText('FollowSuccess');
  await screen.findByRole('button', { name: 'Following' });
});

function Task({ load }: { load: () => Promise<string> }) {
  // A query around the card whose calls can be counted: the test's last line shows that neither
  // failure made it run again.
  useQuery({ queryKey: ['task'], queryFn: load });
  return (
    <UserCard user={jun}>
      <b>Jun</b>
    </UserCard>
  );
}

test('an answer that gets lost takes neither the card nor the message away', async () => {
  signInAs('Mira');
  server.use(breaks('/follow/unfollow/2'), breaks('/messages/send'));
  const load = vi.fn(async () => 'task');
  const { user } = show(<Task load={load} />);
  await user.hover(screen.getByText('Jun'));
  const follow = await screen.findByRole('button', { name: 'Following' });
  await waitFor(() => expect(follow).toHaveProperty('disabled', false));
  await user.click(follow);
  await screen.findByText(/^ActionFailed/);
  // This closes the card and opens the dialog, whose text box is then the only one on the page.
  await user.click(screen.getByRole('button', { name: 'Send Message' }));
  await user.type(screen.getByRole('textbox'), 'Hello{Enter}');
  await screen.findByText(/^No answer came/);
  expect(load).toHaveBeenCalledTimes(1);
});

function Pages() {
  const [id, setId] = useState(2);
  return (
    <>
      <UserCard user={{ id, username: 'x' }}>
        <b>somebody</b>
      </UserCard>
      <input aria-label="next" onFocus={() => setId(3)} />
    </>
  );
}

test('a card that is given another user shows that user’s counts', async () => {
  const { user } = show(<Pages />);
  const counts = () => screen.getByText('Completed').nextSibling?.textContent;
  await user.hover(screen.getByText('somebody'));
  await waitFor(() => expect(counts()).toBe('2'));
  // Focus changes the id from 2 to 3. The new key replaces the trigger along with its open card,
  // which is why the name must be hovered again.
  await user.click(screen.getByLabelText('next'));
  await user.hover(screen.getByText('somebody'));
  await waitFor(() => expect(counts()).toBe('0'));
  expect(screen.queryByRole('button')).toBeNull();
});

test('on a narrow screen a tap opens the card and nothing else', async () => {
  signInAs('Jun');
  // 390 lies below the limit of 768. No resize event follows, so the width must be set before the
  // card is first rendered.
  vi.stubGlobal('innerWidth', 390);
  const onTap = vi.fn();
  const { user, address } = show(
    <UserCard user={jun}>
      <button type="button" onClick={onTap}>
        Jun
      </button>
    </UserCard>,
  );
  await user.click(screen.getByRole('button', { name: 'Jun' }));
  // Jun looks at his own card, which offers no message to himself.
  expect(screen.queryByRole('button', { name: 'Send Message' })).toBeNull();
  fireEvent.pointerDown(document.body);
  expect(screen.queryByText('Human')).toBeNull();
  const tap = (name: string, clientX: number) => ({
    keys: '[MouseLeft]',
    target: screen.getByRole('button', { name }),
    coords: { clientX, clientY: 9 },
  });
  await user.pointer([tap('Jun', 9), tap('Jun', 9)]);
  await user.pointer(tap('View Profile', 99));
  expect(address()).toBe('/user/2');
  // The trigger catches clicks in the capture phase, before they get down to the button it wraps.
  expect(onTap).not.toHaveBeenCalled();
  vi.unstubAllGlobals();
});
