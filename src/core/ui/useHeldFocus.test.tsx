/*
 * Takes buttons out of a small table and checks, by the `aria-label` of the focused element, where
 * `holdFocus` sends the keyboard.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { holdFocus } from './useHeldFocus';

test.each([
  ['a button goes', 'its row has another', '#first', 'More'],
  ['the only buttons go', 'the next row is another matter', '#first, #second', 'Table'],
  ['the whole row goes', 'its neighbour takes its place', 'tr:first-child', 'Next'],
])('when %s, the keyboard goes on nearby: %s', (_, _why, gone, place) => {
  const { container } = render(
    // biome-ignore lint/a11y/noNoninteractiveTabindex: as around a table that scrolls
    <section tabIndex={0} aria-label="Table">
      <table>
        <tbody>
          <tr>
            <td>
              <button type="button" id="first">
                Withdraw
              </button>
              <button type="button" id="second" aria-label="More" />
            </td>
          </tr>
          <tr>
            <td>
              <button type="button" aria-label="Next" />
            </td>
          </tr>
        </tbody>
      </table>
    </section>,
  );
  screen.getByText('Withdraw').focus();
  // Has to come before the removal: `holdFocus` walks up from the focused button and notes a
  // neighbour at each level.
  const giveBack = holdFocus();
  // In the second case the row stays but has no control left, so the focus goes to the closest
  // ancestor with a `tabindex`, the section, and not to "Next".
  for (const element of container.querySelectorAll(gone)) element.remove();
  giveBack();
  expect(document.activeElement?.getAttribute('aria-label')).toBe(place);
});
