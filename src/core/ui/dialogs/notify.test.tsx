/*
 * Checks with a faked clock that a short message stays in the toast store for the minimum of three
 * seconds.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { notify } from './notify';
import { toasts } from './toasts';

test('a toast stays for as long as it takes to read', () => {
  vi.useFakeTimers();
  show(null);
  act(() => notify('Message not sent.', 'error'));
  expect(toasts.getState().items).toMatchObject([{ message: 'Message not sent.', type: 'error' }]);
  // 17 characters at 60 ms make 1020, which `notify` raises to 3000.
  act(() => vi.advanceTimersByTime(2999));
  expect(toasts.getState().items).toHaveLength(1);
  act(() => vi.advanceTimersByTime(1));
  expect(toasts.getState().items).toHaveLength(0);
  vi.useRealTimers();
});
