import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { show } from '../../../testing/show';
import { notify } from './notify';
import { toasts } from './toasts';

test.each([
  ['Saved', 'success'],
  ['Upload failed. Message not sent.', 'error'],
  ['无法保存，已复制', 'error'],
  ['Your order is on its way', 'info'],
])('"%s" is a toast of the tone %s', (text, type) => {
  vi.useFakeTimers();
  show(null);
  act(() => notify(text));
  expect(toasts.getState().items).toMatchObject([{ message: text, type }]);
  act(() => vi.advanceTimersByTime(2999));
  expect(toasts.getState().items).toHaveLength(1);
  act(() => vi.advanceTimersByTime(1));
  expect(toasts.getState().items).toHaveLength(0);
  vi.useRealTimers();
});
