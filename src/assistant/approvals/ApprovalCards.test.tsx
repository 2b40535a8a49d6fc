/*
 * Plays approvals through the whole chat page against the test platform: a request is asked for on
 * the platform, the page is opened, buttons are pressed, and then both the screen and the
 * platform's own record are checked. Failures are laid over the platform with `server.use`, where
 * the newest handler answers first. A handler marked `once` gives way after one request, so a
 * retry reaches the platform again.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { emitApp } from '../../core/realtime/events';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

/**
 * `getByText` with a string compares an element's whole text, so finding “To: Inês” also proves
 * that the first line of the summary was cut off.
 */
const mail = { tool: 'kovalo_email_send', action: 'send', summary: 'kovalo_email_send: send\nTo: Inês' };
const schedule = { tool: 'automations', action: 'add', summary: 'Every day' };
const click = { tool: 'browser', action: 'page_change', summary: 'Press “Pay”' };

/**
 * The approval has to be asked for before this call where a test expects it in the first answer.
 */
function openChat() {
  signInAs('Mira');
  return show(<TeamChat />, { at: '/team-chat?teamId=11', route: '/team-chat' });
}
/**
 * Throws when the button isn't there yet, so the card must have been awaited before.
 */
const press = (name: string | RegExp) => screen.getByRole('button', { name });
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
/**
 * Tells the app that the page is visible again, which is the moment when it may ask the server
 * anew.
 */
const comeBack = () => emitApp('kovalo:resync', { reason: 'visibility_visible' });

test('a request that is approved goes, and stands among the messages from then on', async () => {
  const approval = platform.approvals.ask(11, mail);
  const { user } = openChat();
  const approve = await screen.findByRole('button', { name: 'Approve' });
  // As in Safari, where a button gets no focus from the mouse.
  approve.addEventListener('mousedown', (event) => event.preventDefault());
  // Takes the focus away first; otherwise the check below, that it ends in the text box, would
  // hold without anything having moved it there.
  screen.getByRole('textbox').blur();
  await user.click(approve);
  const line = await screen.findByRole('button', { name: /Approved, waiting to run：Send an email/ });
  expect(approval.status).toBe('approved');
  expect(screen.queryByRole('region', { name: 'Approval requests' })).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
  // The details stay folded away until the line is pressed.
  expect(screen.queryByText('To: Inês')).toBeNull();
  await user.click(line);
  screen.getByText('To: Inês');
});

// Each row gives the status and the grant that the platform must end up with, the request, and the
// controls in the order of pressing. The first row ticks the box before it approves, the second
// leaves it alone and so sends no grant.
test.each([
  ['approved', 'schedule_read', schedule, [/^When it runs on schedule/, 'Approve']],
  ['approved', undefined, schedule, ['Approve']],
  ['approved', 'task', click, [/^Approve, and allow this kind/]],
  ['denied', undefined, click, ['Deny']],
] as const)('what is pressed reaches the server: %s, with %s', async (status, grant, wish, controls) => {
  const approval = platform.approvals.ask(11, wish);
  const { user } = openChat();
  await screen.findByText('Your AI asks for approval');
  // A name is looked up as a checkbox first and as a button otherwise. The string “Approve” must
  // match in full, so it never hits the longer button that also allows the kind of action.
  for (const name of controls) await user.click(screen.queryByRole('checkbox', { name }) ?? press(name));
  await waitFor(() => expect(approval).toMatchObject({ status }));
  expect(approval.grant).toBe(grant);
});

test('a request that lapsed goes, and says so until somebody has read it', async () => {
  platform.approvals.ask(11, mail);
  const { user } = openChat();
  await screen.findByText('Your AI asks for approval');
  // The platform still holds the request as open; only the answer to the decision says that it
  // lapsed.
  server.use(fails('/personal-ai/11/approvals/:id/decision', 409, { code: 'APPROVAL_EXPIRED' }));
  await user.click(press('Approve'));
  await screen.findByText('This request expired. Ask your AI to try again.');
  expect(screen.queryByText('Your AI asks for approval')).toBeNull();
  await user.click(within(screen.getByRole('alert')).getByRole('button', { name: 'Dismiss' }));
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a decision that failed can be sent again, unless only its answer was lost', async () => {
  const approval = platform.approvals.ask(11, mail);
  const { user } = openChat();
  await screen.findByText('Your AI asks for approval');
  const address = '*/api/personal-ai/11/approvals/:id/decision';
  server.use(http.post(address, () => HttpResponse.error(), { once: true }));
  await user.click(press('Deny'));
  await screen.findByText('Could not save your decision. Please retry.');
  // The platform takes the decision, and only then the connection fails. The page sees the same
  // error as before, but the request is already denied, so it must end as a denied line and
  // without an alert.
  const takeAndFail = async ({ request }: { request: Request }) => {
    await platform.fetch(request);
    return HttpResponse.error();
  };
  server.use(http.post(address, takeAndFail, { once: true }));
  await user.click(press('Deny'));
  await screen.findByRole('button', { name: /Denied, not run：Send an email/ });
  expect(approval.status).toBe('denied');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('where the server shows no approvals, nobody asks again until the space is opened anew', async () => {
  platform.approvals.ask(11, mail);
  const { unmount } = openChat();
  await screen.findByText('Your AI asks for approval');
  // Counts the requests that were refused; those answered before the refusal was installed don't
  // matter.
  let asked = 0;
  const refuse = () => {
    asked += 1;
    return HttpResponse.json({ success: false }, { status: 403 });
  };
  server.use(http.get('*/api/personal-ai/11/approvals', refuse));
  comeBack();
  await waitFor(() => expect(screen.queryByText('Your AI asks for approval')).toBeNull());
  comeBack();
  // That nothing is sent can't be awaited, so a second request gets 200 ms in which it would show
  // up in the count.
  await pause(200);
  expect(asked).toBe(1);
  unmount();
  // Lets work that the unmounting put off to a timer run before the space is opened again.
  await pause(0);
  server.resetHandlers();
  openChat();
  await screen.findByText('Your AI asks for approval');
});
