/*
 * Renders the composer inside an open chat and works it as a user would, by typing, clicking and
 * pressing keys, while a mock server gives the HTTP answers. The tests share one composer element
 * and set up their own messages, failing endpoints or clock. They look at the result through roles
 * and visible text, and reach into the conversation directly just to put attachments in place.
 */
import { act, screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { asked } from '../../../testing/chatSamples';
import { fails, server } from '../../../testing/platform';
import { showInChat } from '../../../testing/showInChat';
import type { ComposerAttachment } from '../../model/media';
import { Composer } from './Composer';

/**
 * An element is only a description, so the tests can share it: each one mounts its own instance.
 * The approval's event id 'e' is the same as that of the runs made with `asked(5, 'e', …)` below,
 * which ties the two together.
 */
const composer = (
  <Composer
    {...{ members: [], sources: [], isArchived: false, isCapped: false, onTopup: undefined }}
    approvals={[{ eventId: 'e' }]}
    skills={[{ id: 's', commandName: 'invoices', name: 'Invoices', description: '' }]}
    approvalMenu={<button type="button">Ask first</button>}
  />
);

// Runs after a failed test too, so a fake clock can't leak into the tests that follow.
afterEach(() => void vi.useRealTimers());

test('says that a message could not be sent, until somebody types', async () => {
  server.use(fails('/team-chat/11/messages', 500));
  const { user } = showInChat(composer);
  const box = await screen.findByRole('textbox');
  // The Enter at the end sends the message; no button is pressed here.
  await user.type(box, 'Hello{Enter}');
  expect((await screen.findByRole('alert')).textContent).toContain('could not be sent');
  expect(box).toHaveProperty('value', 'Hello\n');
  await user.type(box, '!');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('offers the skills that the page hands in', async () => {
  const { user } = showInChat(composer);
  await user.click(await screen.findByRole('button', { name: 'More / Attach' }));
  await user.click(screen.getByRole('menuitem', { name: 'Skills' }));
  await user.click(screen.getByRole('menuitem', { name: 'Invoices' }));
  expect(screen.getByRole('textbox')).toHaveProperty('value', '/skill invoices ');
});

test('shows approvals and their menu also where no files can be sent', async () => {
  server.use(http.get('*/api/media/capability', () => HttpResponse.json({ enabled: false })));
  const running = asked(5, 'e', { agentRunStatus: 'agent_running' });
  // The composer looks for a run by the user's id, so the question gets '1' as its sender.
  showInChat(composer, [{ ...running, senderId: '1' }]);
  await screen.findByText('Waiting for your approval');
  expect(screen.getByRole('button', { name: 'Ask first' })).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'More / Attach' })).toBeNull();
});

test('asks again what can be sent while no answer came, and only then', async () => {
  // With `shouldAdvanceTime` the fake clock also moves along with real time, so waiting for
  // answers doesn't stall between the manual jumps.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // Two requests fail and the third is answered. That the answer is `enabled: false` matters: a
  // plain "no" also ends the asking.
  const answers = [HttpResponse.error(), HttpResponse.error(), HttpResponse.json({ enabled: false })];
  let asked = 0;
  server.use(http.get('*/api/media/capability', () => answers[asked++]));
  showInChat(composer);
  // Each round checks the count and then lets 31 seconds pass. The counts 1, 2 and 3 show the
  // retries after the failures; the second 3 is checked after another 31 seconds and would fail if
  // a fourth request had gone out.
  for (const times of [1, 2, 3, 3]) {
    await vi.waitFor(() => expect(asked).toBe(times));
    await vi.advanceTimersByTimeAsync(31_000);
  }
});

test('brings the file that failed into view', async () => {
  const show = vi.spyOn(Element.prototype, 'scrollIntoView');
  const { conversation } = showInChat(composer);
  // The attach button appears after the capability answer, so the attachments are added to a
  // composer that has settled.
  await screen.findByRole('button', { name: 'More / Attach' });
  const items = ['a', 'b', 'c'].map(
    (name): ComposerAttachment => ({
      ...{ localId: name, file: new File([name], name), kind: 'document' },
      ...{ status: 'processing', progress: 100 },
    }),
  );
  // `act` has React draw the store's change before the next step, so the files are first seen as
  // processing and 'b' fails in a separate update.
  const change = (after: typeof items) => act(() => conversation.composer.changeAttachments(() => after));
  change(items);
  change(
    items.map((item) =>
      item.localId === 'b' ? { ...item, status: 'failed', error: 'processing_failed' } : item,
    ),
  );
  // The spy's last `this` is the element scrolled to. Its text begins with 'b', the middle file,
  // so neither the first nor the last one was taken by mistake.
  expect(show.mock.contexts.at(-1)).toHaveProperty('textContent', 'bFailedProcessing failed');
});

test('leaves the focus in the text box when a button that was pressed goes away', async () => {
  const running = asked(5, 'e', { agentRunStatus: 'agent_running' });
  const { user } = showInChat(composer, [{ ...running, senderId: '1' }]);
  // Focus and Enter stand for a keyboard user; with a mouse press the button wouldn't take the
  // focus in the first place.
  (await screen.findByRole('button', { name: 'Stop' })).focus();
  await user.keyboard('{Enter}');
  await screen.findByRole('button', { name: 'Stopping…' });
  const box = screen.getByRole('textbox');
  expect(document.activeElement).toBe(box);
  // The run is still being stopped, so Enter puts this message in the queue, and its entry brings
  // the Delete button used next.
  await user.keyboard('One more thing{Enter}');
  screen.getByRole('button', { name: 'Delete' }).focus();
  await user.keyboard('{Enter}');
  expect(document.activeElement).toBe(box);
});
