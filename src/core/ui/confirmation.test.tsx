/*
 * Answers three waiting questions by keyboard alone, to check their order, their separate answers
 * and where the focus goes.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { show } from '../../testing/show';
import { confirmAction } from './confirmation';

test('questions are asked one after the other, and each gets its own answer', async () => {
  const { user } = show(<button type="button">Behind</button>);
  screen.getByRole('button', { name: 'Behind' }).focus();
  // None is awaited here, since each promise stays open until its own question is answered.
  const answers = [confirmAction('Delete this post?'), confirmAction('Go on?'), confirmAction('And again?')];
  await screen.findByText('Delete this post?');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'OK' }));
  await user.keyboard('{Enter}');
  await screen.findByText('Go on?');
  await user.keyboard('{Escape}');
  await screen.findByText('And again?');
  // Tab leaves OK, so this Enter refuses.
  await user.tab();
  await user.keyboard('{Enter}');
  expect(await Promise.all(answers)).toEqual([true, false, false]);
  // The focus returns to where it was before the first question.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Behind' })));
});
