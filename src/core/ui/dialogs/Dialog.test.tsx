/*
 * Checks that focus in a `Modal` wraps at both ends and never reaches the link that it covers.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { show } from '../../../testing/show';
import { Modal } from './Dialog';

test('Tab stays in a dialog, wherever in it the keyboard is', async () => {
  const { user } = show(
    <>
      <a href="/team-chat">Covered</a>
      <Modal title="Tasks" closeLabel="Close" onClose={() => {}}>
        <button type="button">Delete</button>
        <p tabIndex={-1}>Nothing left</p>
      </Modal>
    </>,
  );
  const [close, remove] = screen.getAllByRole('button');
  // This last element takes focus only from code, so Tab from here has no later stop and must wrap
  // to the cross.
  screen.getByText('Nothing left').focus();
  await user.tab();
  expect(document.activeElement).toBe(close);
  await user.tab({ shift: true });
  expect(document.activeElement).toBe(remove);
  await user.tab();
  expect(document.activeElement).toBe(close);
});
