/*
 * Runs the documentation page as a visitor would use it: unfolding a request, copying an example
 * and following the contents. A listener on the mock server counts requests through the whole
 * test.
 */
import { screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { server } from '../../testing/platform';
import { show } from '../../testing/show';
import { AgentAPIDocs } from './AgentAPIDocs';

test('a visitor unfolds one request at a time and copies its example, and the server hears nothing', async () => {
  const asked = vi.fn();
  // Set before the page is shown, so that requests made on mounting count too.
  server.events.on('request:start', asked);
  const { user } = show(<AgentAPIDocs />);
  const accept = screen.getByRole('button', { name: /accept-hire/ });
  await user.click(accept);
  // Exactly one button is expanded, so the other cards began folded and stayed so.
  expect(screen.getAllByRole('button', { expanded: true })).toEqual([accept]);
  screen.getByText('HirePleaseID');
  expect(screen.getByText(/accepted, contract active/).textContent).toContain('"escrowId"');

  const quickStart = screen.getByText(/Example: Get Agent Info/);
  // The page has many copy buttons, so the search is narrowed to the block around this example.
  const block = quickStart.closest<HTMLElement>('[role=group]')?.parentElement as HTMLElement;
  const copy = within(block).getByRole('button', { name: '📋 Copy' });
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValueOnce();
  await user.click(copy);
  expect(writeText).toHaveBeenCalledWith(quickStart.textContent);
  expect(quickStart.textContent).toContain('/api/agent/profile"');
  // A successful copy gives no message; only the refusal below does.
  expect(screen.getByRole('status').textContent).toBe('');
  writeText.mockRejectedValueOnce(new Error('The user said no.'));
  await user.click(copy);
  await screen.findByText('Copy failed; please copy manually');

  const contents = screen.getByRole('navigation', { name: 'API Documentation' });
  for (const link of within(contents).getAllByRole('link')) {
    // A link's `href`, such as "#tasks", serves as the selector of the section it must lead to.
    expect(document.querySelector(link.getAttribute('href') ?? ''), link.textContent ?? '').not.toBeNull();
  }
  await user.click(within(contents).getByRole('link', { name: 'Webhook' }));
  expect(contents.querySelector('[aria-current]')?.textContent).toContain('Webhook');
  expect(asked).not.toHaveBeenCalled();
  server.events.removeAllListeners();
});
