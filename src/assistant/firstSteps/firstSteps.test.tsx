/*
 * Runs the first steps inside the whole chat page, against a simulated platform whose answers
 * single tests replace. A test sets up the conversation and the server's answers first, then opens
 * the page as its user and acts through what is visible. Covered are the card in an empty chat, a
 * declined suggestion that has to survive a lost request and a change of browser, and the chips
 * for accounts. Several tests also check where the focus goes.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { queryClient } from '../../core/api/queries';
import { emitApp } from '../../core/realtime/events';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

/**
 * Only finds the button and doesn't click it. It throws unless exactly one matches, so a bare call
 * is a check too.
 */
const press = (name: string | RegExp) => screen.getByRole('button', { name });

function open(teamId: number) {
  signInAs('Mira');
  return show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
}

/** Lets the conversation consist of questions, each with its reply. */
const talked = (...questions: string[]) =>
  server.use(
    http.get('*/api/team-chat/11/messages', () =>
      HttpResponse.json({
        success: true,
        data: questions.flatMap((content, index) => [
          { id: 2 * index + 1, senderType: 'human', content, created_at: new Date() },
          { id: 2 * index + 2, senderType: 'agent', content: `Reply ${index}`, created_at: new Date() },
        ]),
      }),
    ),
  );

test('a new AI computer greets its owner, whose own words stay behind a prompt', async () => {
  // The space is found by name, as its id belongs to the platform's data. The 0 merely satisfies
  // the type if there is none.
  const { user } = open(platform.store.spaces.find(({ name }) => name === 'Alma')?.id ?? 0);
  await screen.findByRole('heading', { name: 'Hi, I’m Alma' });
  expect(screen.queryByLabelText('Completed')).toBeNull();
  const box = screen.getByRole('textbox');
  await user.type(box, 'And quickly!');
  await user.click(press(/^Explore capabilities/));
  await user.click(press(/^Set a daily reminder/));
  // The second prompt has replaced the first, and the typed words are still below it.
  expect(box).toHaveProperty(
    'value',
    'Set a daily 9:00 AM reminder to review my top priorities\nAnd quickly!',
  );
  expect(document.activeElement).toBe(box);

  // Choosing a persona in the settings is enough to mark the step, without loading the page again.
  await user.click(press(/^Language & persona/));
  await user.click(await screen.findByRole('button', { name: /^Cool/ }));
  await screen.findByLabelText('Completed');
});

test('no step is called done while nobody knows whether it is', async () => {
  const alma = platform.store.spaces.find(({ name }) => name === 'Alma')?.id ?? 0;
  // These are the requests behind the occupation and the accounts. Neither failure may be read as
  // an answer.
  const addresses = [`/private-agent-channels/${alma}/pac-occupation`, `/personal-ai/${alma}/capabilities`];
  server.use(...addresses.map((address) => fails(address, 500)));
  open(alma);
  await screen.findByRole('heading', { name: 'Hi, I’m Alma' });
  // The check for a missing mark would pass trivially during loading, so it waits until no request
  // is running.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByLabelText('Completed')).toBeNull();
});

test('a persona that was declined is not suggested again, in no other browser either', async () => {
  // Four questions bring four replies, which is why the decision is later saved with turn 4.
  talked('One', 'Two', 'Three', 'Four');
  const computer = platform.store.spaces.find(({ id }) => id === 11);
  // Clears what the platform has stored as declined, so that the suggestion can appear.
  if (computer) platform.vmSettings.of(computer).uiDismissals = {};
  let isLost = true;
  const kept = vi.fn();
  server.use(
    http.put('*/api/personal-ai/11/ui-dismissals', async ({ request }) => {
      // Acts as a broken connection, not as an answer with an error status.
      if (isLost) return HttpResponse.error();
      // A body can be read only once, so a clone is read here and the request itself goes on to
      // the platform.
      kept(await request.clone().json());
      return platform.fetch(request);
    }),
  );
  const { user } = open(11);
  await user.click(await screen.findByRole('button', { name: 'Not now' }));
  // The card goes although the request was lost, because the decision is kept in the browser
  // before the server is told.
  expect(screen.queryByText('Tune how your Weni talks')).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('textbox'));

  // The server hears of it when it can be reached again.
  isLost = false;
  // Makes the chat compare its decisions with the server's again, and the one that got lost is
  // sent once more.
  emitApp('kovalo:resync', { reason: 'network_online' });
  await waitFor(() =>
    expect(kept).toHaveBeenCalledWith({ personaDismissed: true, personaResolvedAtTurn: 4 }),
  );

  // Unmounting the page and emptying the storage stands for another browser, which can know of the
  // decision only from the server.
  cleanup();
  localStorage.clear();
  open(11);
  await screen.findByText('Reply 3');
  const remembered = () => localStorage.getItem('kovalo:chat-nudges:v1:11');
  // Waits until the server's decision has arrived here. Before that, a missing card would prove
  // nothing.
  await waitFor(() => expect(remembered()).toContain('"personaDismissed":true'));
  expect(screen.queryByText('Tune how your Weni talks')).toBeNull();
});

test('an account that was asked for is offered below the reply until it is connected', async () => {
  talked('Connect Google Calendar. Then connect Slack!');
  const { user } = open(11);
  const chip = await screen.findByRole('button', { name: 'Connect Slack' });
  const data = { oauthAccounts: { slack: { status: 'ok' } } };
  // Set after the chip has appeared and before it is pressed, so the account turns out connected
  // while the settings are open.
  server.use(http.get('*/api/personal-ai/11/capabilities', () => HttpResponse.json({ success: true, data })));
  await user.click(chip);
  const account = await screen.findByRole('group', { name: 'Slack' });
  await waitFor(() => expect(document.activeElement).toBe(account));
  // This isConnected belongs to the DOM and tells whether the element is still in the document,
  // not whether the account is linked.
  await waitFor(() => expect(chip.isConnected).toBe(false));
  await user.click(press('Close settings'));
  // Throws if the chip is gone: connecting one account must not remove the offer of the other.
  screen.getByRole('button', { name: 'Connect Google Calendar' });
  // The chip that opened the settings no longer exists, so the focus ends in the text box.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('textbox')));
});
