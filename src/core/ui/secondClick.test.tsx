/*
 * Clicks at set coordinates on buttons that change or move, to see which clicks
 * `absorbSecondClick` lets through. What counts is the button's name, the distance to the first
 * click and the time since then.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { absorbSecondClick } from './secondClick';

// The clock also runs on by itself, so that waiting inside a click doesn't hang, while a test can
// still skip ahead.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

function List() {
  const [names, setNames] = useState(['one', 'two', 'three']);
  function remove(name: string) {
    setNames((all) => all.filter((other) => other !== name));
  }
  return names.map((name) => (
    <button
      key={name}
      type="button"
      onClick={(click) => {
        absorbSecondClick(click);
        remove(name);
      }}
    >
      {name}
    </button>
  ));
}

test('a button that has become another one is not pressed by the second click', async () => {
  const user = userEvent.setup({ advanceTimers: vi.advanceTimersByTime });
  const press = vi.fn(absorbSecondClick);
  const button = (name: string) => (
    <button type="button" onClick={press}>
      {name}
    </button>
  );
  const { rerender } = render(button('Unblock'));
  const click = () =>
    user.pointer({
      keys: '[MouseLeft]',
      target: screen.getByRole('button'),
      coords: { clientX: 9, clientY: 9 },
    });
  await click();
  // The button has kept its name, so a quick second press is meant and counts.
  await click();
  expect(press).toHaveBeenCalledTimes(2);
  // React keeps the same element and changes only its text, so the name alone tells that it is
  // another button.
  rerender(button('Block'));
  await click();
  expect(press).toHaveBeenCalledTimes(2);
});

test('a double click presses only what was there at first', async () => {
  const user = userEvent.setup({ advanceTimers: vi.advanceTimersByTime });
  render(<List />);
  // The coordinates must not both be 0, which would pass for the keyboard.
  const pressFirst = (x: number) =>
    user.pointer({
      keys: '[MouseLeft]',
      target: screen.getAllByRole('button')[0] as HTMLElement,
      coords: { clientX: x, clientY: 20 },
    });
  await pressFirst(20);
  // "two" has moved up and the click is 1 pixel away, within the 8 allowed, so it is absorbed.
  await pressFirst(21);
  expect(screen.getAllByRole('button')).toHaveLength(2);
  // 40 pixels from the first click is another place, so this one removes "two".
  await pressFirst(60);
  expect(screen.getAllByRole('button')).toHaveLength(1);
  // 600 ms outlast the 500 of the listener, so even the same place works again.
  vi.advanceTimersByTime(600);
  await pressFirst(60);
  expect(screen.queryByRole('button')).toBeNull();
});
