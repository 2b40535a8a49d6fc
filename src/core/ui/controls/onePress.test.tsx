/*
 * Checks which quick presses and held keys get through to a control when something changes under
 * the pointer or the focus. The tests rely on the window listeners of `guardPresses` being in
 * place, as none of them installs it. Pointer presses go through one helper that sets their
 * coordinates, and the fake clock sets the time between them.
 */
import { render, screen } from '@testing-library/react';
import userEvent, { type UserEvent } from '@testing-library/user-event';
import { useRef, useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

let user: UserEvent;
/** Each test has its own: the presses of the one before are not long ago. */
let place = 0;
// The guard remembers its last press across tests. A step of 100 px is well beyond the 20 px that
// it takes for the same place.
beforeEach(() => {
  place += 100;
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // The delays of user-event wait on the faked timers, so it has to move them on itself.
  user = userEvent.setup({ advanceTimers: vi.advanceTimersByTime });
});
afterEach(() => void vi.useRealTimers());

/** Presses, at one place or so many pixels beside it, whatever button stands first. */
const press = (beside = 0, target = screen.getAllByRole('button')[0] as Element) =>
  user.pointer({ keys: '[MouseLeft]', target, coords: { clientX: place + beside, clientY: 20 } });

/**
 * Pressing a button removes it, and the next one, which reads the same, becomes the first.
 */
function List() {
  const [names, setNames] = useState(['one', 'two', 'three', 'four']);
  return names.map((name) => (
    <button key={name} type="button" onClick={() => setNames(names.filter((other) => other !== name))}>
      Delete
    </button>
  ));
}

test('the presses that follow quickly at one place don’t reach what has come there', async () => {
  render(<List />);
  const left = () => screen.queryAllByRole('button').length;
  await press();
  vi.advanceTimersByTime(300);
  // 300 ms and 6 px after the first press this is a second click on another button, so it is
  // dropped. The one 40 px away counts.
  await press(6);
  expect(left()).toBe(3);
  await press(40);
  expect(left()).toBe(2);
  // Who goes on is heard every other time.
  vi.advanceTimersByTime(300);
  await press(40);
  expect(left()).toBe(2);
  // A dropped press isn't remembered, so the 500 ms run from the last one that counted: after 300
  // ms a press is still too early, after 600 ms it works.
  vi.advanceTimersByTime(300);
  await press(40);
  expect(left()).toBe(1);
});

test.each<[string, presses: number, (isPressed: boolean) => object]>([
  ['says the same', 3, () => ({ children: 'Next' })],
  ['says something else', 1, (isPressed) => ({ children: isPressed ? 'Unfollow' : 'Follow' })],
  ['has another name', 1, (isPressed) => ({ 'aria-label': isPressed ? 'Stop' : 'Send' })],
  ['has opened', 1, (isPressed) => ({ 'aria-expanded': isPressed })],
  ['is on', 1, (isPressed) => ({ 'aria-pressed': isPressed })],
])('of three quick presses on a button that %s, %i count', async (_, presses, look) => {
  const onPress = vi.fn();
  const { rerender } = render(<button type="button" onClick={onPress} {...look(false)} />);
  for (const time of [1, 2, 3]) {
    await press();
    rerender(<button type="button" onClick={onPress} {...look(true)} />);
    // With `presses` at 1 the count stays 1, 1, 1, because the look differs from the one noted at
    // the first click; with 3 it goes 1, 2, 3.
    expect(onPress).toHaveBeenCalledTimes(Math.min(time, presses));
  }
});

test('who has missed a button reaches it at once', async () => {
  const onPress = vi.fn();
  const { container } = render(<button type="button" onClick={onPress} />);
  // This hits the container around the button. The next press is only 4 px away, yet it passes
  // because the container holds the button and looks as before.
  await press(-4, container);
  await press();
  expect(onPress).toHaveBeenCalledOnce();
});

test('a double click selects a word of a text that is still being written', async () => {
  const onMouseDown = vi.fn();
  const text = (words: string) => <p onMouseDown={onMouseDown}>{words}</p>;
  const { rerender } = render(text('Good'));
  await press(0, screen.getByText('Good'));
  rerender(text('Good morning'));
  // The text has changed, but a mousedown on the same element passes whatever its look.
  await press(0, screen.getByText('Good morning'));
  expect(onMouseDown).toHaveBeenCalledTimes(2);
});

function Takeover({ onReturn }: { onReturn: () => void }) {
  const next = useRef<HTMLButtonElement>(null);
  return (
    <>
      <button type="button" onClick={() => next.current?.focus()}>
        Take control
      </button>
      <button ref={next} type="button" onClick={onReturn} onKeyDown={onReturn}>
        Hand back
      </button>
      <textarea />
    </>
  );
}

test('a key that is held down presses once, and goes on writing', async () => {
  const onReturn = vi.fn();
  render(<Takeover onReturn={onReturn} />);
  await user.tab();
  // Five keydowns: the first moves the focus, and the other four arrive at another element than
  // the key began on. `onReturn` listens to both clicks and keydowns, so it would notice either.
  await user.keyboard('{Enter>5/}');
  expect(document.activeElement?.textContent).toBe('Hand back');
  expect(onReturn).not.toHaveBeenCalled();
  await user.type(screen.getByRole('textbox'), 'a{ >3/}{Enter>3/}');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('a   \n\n\n');
});
