/*
 * Checks that MarketLink puts the platform's origin before the path on the chat's origin.
 */
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { MarketLink } from './panelParts';

// Vitest hoists this above the imports, so MarketLink already gets these values.
vi.mock('../../config', async (load) => ({
  ...(await load<object>()),
  platformOrigin: 'https://app.kovalo.test',
  isOnChatOrigin: true,
}));

test('from the origin of the chat a task opens on the platform', () => {
  render(
    <MarketLink page="/tasks" id={31} className="">
      Open
    </MarketLink>,
  );
  expect(screen.getByRole('link').getAttribute('href')).toBe('https://app.kovalo.test/tasks/31');
});
