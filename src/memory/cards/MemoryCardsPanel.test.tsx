/*
 * Shows the cards panel inside a chat, against a mocked platform, and checks what its user reads
 * after each step. The numbers on "Current" and "History" tell what a change did to the cards. The
 * tests count from 8 current and 4 older ones, so the mock has to begin anew for each test. Single
 * tests lay failing, delayed or odd answers over it. The text "Plain memories" stands for whatever
 * takes the panel's place where there are no cards.
 */
import { cleanup, screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { breaks, fails, losesAnswer, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { MemoryCardsPanel } from './MemoryCardsPanel';

const address = '/private-agent-channels/11/memory-cards';
const open = () => showInChat(<MemoryCardsPanel isOpen otherwise="Plain memories" />);
/**
 * The selector admits only paragraphs inside a list item, so the same text in an editor's textarea
 * is not taken for a card.
 */
const cardOf = async (text: string | RegExp) =>
  (await screen.findByText(text, { selector: 'li p' })).closest('li') as HTMLElement;
/**
 * Only finds the button; the click is the caller's. As getByRole throws when there is none, a bare
 * call serves as a check.
 */
const press = (name: string | RegExp, where?: HTMLElement) =>
  (where ? within(where) : screen).getByRole('button', { name });

test('somebody corrects a memory, finds the old text under "History" and restores it', async () => {
  const { user } = open();
  await user.click(press('Correct', await cardOf(/^Mira wants invoices/)));
  const text = screen.getByRole('textbox', { name: 'Memory' });
  await user.clear(text);
  // The outer spaces are typed on purpose: the counter below reads 19, not 22, and the card is
  // saved without them.
  await user.type(text, '  Invoices are short. ');
  // History has no editor, so going there and back checks that the correction survives the switch.
  await user.click(press('History (4)'));
  await user.click(press('Current (8)'));
  await screen.findByText('19/500');

  // Somebody else was faster: the card is no longer there.
  const cards = { success: true, cards: [], counts: { active: 0, superseded: 0 } };
  // Saving meets a conflict, and the list read afterwards is empty. The editor has to stay
  // nevertheless, with the text exactly as typed.
  server.use(
    fails(`${address}/:card`, 409),
    http.get(`*/api${address}`, () => HttpResponse.json(cards)),
  );
  await user.click(press('Save'));
  await screen.findByText(/another current memory covers the same topic/);
  expect(screen.getByRole('textbox', { name: 'Memory' })).toHaveProperty('value', '  Invoices are short. ');

  server.resetHandlers();
  await user.click(press('Save'));
  await screen.findByText('Corrected. The old text is kept under History.');
  within(await cardOf('Invoices are short.')).getByText('Added or corrected by you');

  // One more than the 4 at the start: the text from before the correction has moved here.
  await user.click(press('History (5)'));
  await user.click(press('Restore', await cardOf(/^Mira wants invoices/)));
  await screen.findByText('Restored as a current memory.');
  // The panel is still on History, so finding the correction here means that the restored text has
  // replaced it in turn.
  await cardOf('Invoices are short.');
});

test('a correction is open again for whoever comes back, and "Cancel" ends it', async () => {
  const { user } = open();
  await user.click(press('Correct', await cardOf(/^Mira wants invoices/)));
  await user.type(screen.getByRole('textbox', { name: 'Memory' }), ' Please.');
  // Takes the whole tree down, so the text can return only from something that outlives the
  // component.
  cleanup();
  const again = open();
  // Nobody presses "Correct" after coming back: the editor has to open by itself.
  const text = await screen.findByRole('textbox', { name: 'Memory' });
  expect(text).toHaveProperty('value', expect.stringMatching(/^Mira wants invoices.* Please\.$/));
  await again.user.click(press('Cancel'));
  await again.user.click(press('Correct', await cardOf(/^Mira wants invoices/)));
  expect(screen.getByRole('textbox', { name: 'Memory' })).toHaveProperty(
    'value',
    expect.not.stringContaining('Please'),
  );
});

test('cards never stand under the other tab, whose buttons would hit them', async () => {
  const { user } = open();
  await cardOf(/^Mira wants invoices/);
  let answer = (_: Response) => {};
  // Keeps the request open and hands its resolve to the test, which thus decides when the list
  // arrives.
  server.use(http.get(`*/api${address}`, () => new Promise<Response>((resolve) => (answer = resolve))));
  await user.click(press('History (4)'));
  await screen.findByText('Loading…');
  // "Delete" would hit a current card that is still drawn under History, so no card may show while
  // the other list is on its way.
  expect(screen.queryByRole('button', { name: /Restore|Delete/ })).toBeNull();
  answer(HttpResponse.json({ success: false }, { status: 500 }));
  await screen.findByText('Could not load memories. Please retry.');
  expect(screen.queryByRole('button', { name: /Restore|Delete/ })).toBeNull();

  server.resetHandlers();
  // The failure belonged to the older cards; the current ones come back without its text.
  await user.click(press('Current (8)'));
  await cardOf(/^Mira wants invoices/);
  expect(screen.queryByText(/Could not load/)).toBeNull();
});

test('a memory whose answer got lost is added again only by somebody who misses it', async () => {
  const { user } = open();
  await user.click(await screen.findByRole('button', { name: '+ Add a memory' }));
  await user.type(screen.getByRole('textbox', { name: 'Memory' }), 'I prefer oat milk.');
  // The memory is stored and only the answer goes missing, which is why the count ends at 8 + 1 =
  // 9 although it is never sent again.
  server.use(losesAnswer(address));
  await user.click(press('Save'));
  await screen.findByText(/^No answer came/);
  await user.click(press('Save'));
  await screen.findByText(/now: • I prefer oat milk\. · /);
  // The second "Save" asks first and lists what is there now, with the new memory in it. The
  // editor has a "Cancel" too, so the button is looked for inside the dialog.
  await user.click(press('Cancel', screen.getByRole('alertdialog')));
  press('Current (9)');
});

test('a card tells where it comes from, and goes with its history', async () => {
  const { user } = open();
  const card = await cardOf(/^The arc lamp costs \$148/);
  server.use(breaks(`${address}/:card/evidence`));
  await user.click(press('Source chat (3)', card));
  await within(card).findByText('Could not load the source chat.');
  server.resetHandlers();
  // The source has no retry button of its own; closing and opening it reads it again.
  await user.click(press('Hide source', card));
  await user.click(press('Source chat (3)', card));
  expect(await within(card).findAllByText(/^(You|AI) · /)).toHaveLength(3);

  await user.click(press('Delete', card));
  await user.click(await screen.findByRole('button', { name: 'OK' }));
  await screen.findByText('Deleted.');
  // One current card is gone, 8 to 7, and with it two of the 4 older versions, which belonged to
  // it.
  press('Current (7)');
  press('History (2)');
});

// 404 and 403 both mean that there are no cards to show here, so the panel steps aside. A 500 says
// nothing of the kind and stays a failure that can be retried.
test.each([
  [404, 'Plain memories'],
  [403, 'Plain memories'],
  [500, 'Could not load memories. Please retry.'],
])('an answer %i reads "%s"', async (status, text) => {
  server.use(fails(address, status));
  open();
  await screen.findByText(text);
});

test('an answer that holds something else shows no cards and keeps the panel', async () => {
  // The null entry is passed over, the unknown type "habit" is still drawn, and missing counts
  // read as 0. One card under "Current (0)" is therefore expected.
  server.use(
    http.get(`*/api${address}`, () =>
      HttpResponse.json({
        success: true,
        cards: [null, { id: 1, type: 'habit', content: 'Tea' }],
        counts: null,
      }),
    ),
  );
  const { user } = open();
  await cardOf('Tea');
  press('Current (0)');
  await user.selectOptions(screen.getByRole('combobox', { name: 'Filter by type' }), 'Fact');
  await screen.findByText('No memories of this type.');
});
