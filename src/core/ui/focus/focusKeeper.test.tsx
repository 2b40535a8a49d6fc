/*
 * Presses keys and the mouse on small pages whose controls vanish, close or are disabled, and
 * checks where the focus is afterwards. The keeper acts from timers, so most steps wait in real
 * time: at 50 ms a look, it moves after about 100 ms, or 750 while the control is disabled. How
 * the last press was made decides much of the outcome, which is why mouse, keys and scripted
 * clicks alternate.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ReactNode, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { Modal } from '../dialogs/Dialog';
import { isLost } from './focusKeeper';

/**
 * The label comes before the text, so that a row or a table can be told by its name and not by all
 * that it contains.
 */
const focused = () =>
  document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent;
const reaches = (place: string) => waitFor(() => expect(focused()).toBe(place));
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

/**
 * Each button removes itself. The keys let the others keep their elements, and with them the
 * focus.
 */
function Notes() {
  const [notes, setNotes] = useState(['A', 'B', 'C', 'D', 'E']);
  return notes.map((note) => (
    <button key={note} type="button" onClick={() => setNotes(notes.filter((one) => one !== note))}>
      {note}
    </button>
  ));
}

test('only the keyboard leads on to a neighbour, which takes no press at once; a mouse leaves Tab its place', async () => {
  render(<Notes />);
  const user = userEvent.setup();
  await user.click(button('B'));
  // Long enough for the keeper's two looks: if it were to lead a mouse user on, it would have done
  // so, and the blank would press C.
  await wait(300);
  await user.keyboard(' ');
  expect(isLost()).toBe(true);
  await user.tab();
  expect(focused()).toBe('C');
  await user.keyboard('{Enter}');
  await reaches('D');
  // Each press that comes too early begins the wait anew.
  for (const pause of [0, 350, 350]) {
    // 350 and 350 make 700, more than the 600 of `READING_MS`: D would be gone by the third round
    // if the early presses didn't restart the wait.
    await wait(pause);
    await user.keyboard('{Enter} ');
  }
  expect(focused()).toBe('D');
  await wait(650);
  await user.keyboard(' ');
  await reaches('E');
  await user.click(button('E'));
  // Only A is left, and Shift+Tab searches backwards from where E stood.
  await user.tab({ shift: true });
  expect(focused()).toBe('A');
});

// What goes, why the keyboard ends up there, the selector of what is removed, and the label or
// text that has the focus then.
test.each([
  ['a button goes', 'its row has another', '#first', 'More'],
  ['the only buttons go', 'the next row is another matter', '#first, #second', 'Table'],
  ['the whole row goes', 'the next one is pressed by nobody who goes on', 'tr:first-child', 'Next row'],
  ['the whole table goes', 'what came for it is nearer than what stands behind it', 'section', 'Retry'],
])('when %s, the keyboard goes on nearby: %s', async (_, _why, gone, place) => {
  document.body.innerHTML = `
    <main>
      <a href="/">Home</a>
      <section tabindex="0" aria-label="Table">
        <table>
          <tr>
            <td><button id="first">Withdraw</button><button id="second">More</button></td>
          </tr>
          <tr aria-label="Next row">
            <td><button>Approve</button><button>Withdraw</button></td>
          </tr>
        </table>
      </section>
      <a href="/help">Help</a>
    </main>`;
  document.querySelector<HTMLElement>('#first')?.focus();
  await userEvent.keyboard('{Enter}');
  // Comes in before the section goes, so that it stands right behind the lost place, and before
  // "Help".
  if (gone === 'section')
    document.querySelector(gone)?.insertAdjacentHTML('afterend', '<button>Retry</button>');
  for (const one of document.querySelectorAll(gone)) one.remove();
  await reaches(place);
});

test('on a touch screen, Return puts the keyboard away, unless it takes a word from an input method', () => {
  // `releaseKey` asks for a coarse pointer before it puts the keyboard away.
  const media = vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  render(<input aria-label="Name" />);
  const field = screen.getByRole('textbox');
  field.focus();
  // The focus is checked at the start of a round, so the second one proves that the first Enter,
  // with 229, left the field alone.
  for (const keyCode of [229, 13]) {
    expect(focused()).toBe('Name');
    fireEvent.keyDown(field, { key: 'Enter', keyCode });
    fireEvent.keyUp(field, { key: 'Enter' });
  }
  expect(isLost()).toBe(true);
  media.mockRestore();
});

test('a control that was disabled for a moment gets the keyboard back, unless a mouse has pressed it, or beside', async () => {
  render(
    <>
      <p>Text</p>
      <input aria-label="Name" />
      <button type="button">Save</button>
      <button type="button">Cancel</button>
    </>,
  );
  const user = userEvent.setup();
  const save = button('Save');
  const field = screen.getByRole<HTMLInputElement>('textbox');
  // Takes the focus from a control as a request does that disables it meanwhile, then gives the
  // keeper time to act.
  const rest = async (control: typeof save | typeof field, meanwhile?: () => Promise<void>) => {
    // As a browser does it.
    control.blur();
    control.disabled = true;
    await meanwhile?.();
    control.disabled = false;
    await wait(300);
  };
  save.focus();
  // A scripted click has a `detail` of 0 and counts as one of the keys. The 550 ms below stay
  // under the 750 after which the keeper would go on to "Cancel".
  save.click();
  // Nothing is on its way between a lost answer and the second try.
  await rest(save, () => wait(550));
  expect(focused()).toBe('Save');
  // Releasing the mouse while nothing has the focus empties the trail, so there is no place to
  // return to.
  await rest(save, () => user.click(screen.getByText('Text')));
  expect(isLost()).toBe(true);

  // The next blank of who uses a mouse is meant to scroll.
  await user.click(save);
  await rest(save);
  expect(isLost()).toBe(true);
  // The place begins in front of the button, so Tab finds the button itself first.
  await user.tab();
  expect(focused()).toBe('Save');

  await user.click(field);
  // Escape makes the keys the last press. After 800 ms the keeper would lead on from a button, but
  // for a field it waits.
  await user.keyboard('{Escape}');
  await rest(field, () => wait(800));
  expect(focused()).toBe('Name');

  // As a screen reader presses, also after a mouse.
  save.focus();
  save.click();
  // Stays disabled this time, so the wait runs out and the next control gets the focus.
  save.disabled = true;
  await reaches('Cancel');
});

function Row({ children }: { children: (close: () => void) => ReactNode }) {
  // Odd steps show the children. From step 3 on "Edit" is gone, so what opened the second time
  // closes without its opener.
  const [step, setStep] = useState(0);
  const next = () => setStep(step + 1);
  return (
    <>
      <button type="button">First</button>
      {step < 3 && (
        <button type="button" onClick={next}>
          Edit
        </button>
      )}
      <button type="button">Delete</button>
      {step % 2 === 1 && children(next)}
    </>
  );
}

/**
 * The field takes the focus by script, which tells the keeper that something has opened.
 */
const controls = (close: () => void) => (
  <>
    <input ref={(field) => field?.focus()} aria-label="Name" />
    <button type="button" onClick={close}>
      Close
    </button>
  </>
);

test.each([
  ['form', (close: () => void) => <form>{controls(close)}</form>],
  [
    'dialog',
    (close: () => void) => (
      <Modal title="Name" onClose={close}>
        {controls(close)}
      </Modal>
    ),
  ],
])(
  'a %s that closes gives the keyboard back to what opened it, or to what stands there now',
  async (_, part) => {
    render(<Row>{part}</Row>);
    const user = userEvent.setup();
    await user.click(button('Edit'));
    // Closing leads to step 2, where "Edit" is still there. Enter on it opens step 3, and closing
    // that leaves "Delete" in its place. The keyboard is given back here, not led on, so the Enter
    // on "Edit" works at once.
    for (const heir of ['Edit', 'Delete']) {
      await user.tab();
      await user.keyboard('{Enter}');
      await reaches(heir);
      await user.keyboard('{Enter}');
    }
  },
);

function Note() {
  const [isRead, setRead] = useState(false);
  return (
    !isRead && (
      <button type="button" onClick={() => setRead(true)}>
        Got it
      </button>
    )
  );
}

// "Got it" removes itself when pressed. The keyboard must then go to its neighbour in the dialog,
// and not back to "Edit", although that is what opened it.
test('the keyboard stays in a dialog that loses the control it began with', async () => {
  render(
    <Row>
      {(close) => (
        <Modal title="Name" onClose={close}>
          <Note />
          <button type="button">Save</button>
        </Modal>
      )}
    </Row>,
  );
  const user = userEvent.setup();
  await user.click(button('Edit'));
  await user.keyboard('{Enter}');
  await reaches('Save');
});
