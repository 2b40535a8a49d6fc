/*
 * Renders two bubbles side by side, one under way and one failed, to compare what each offers.
 * Their previews, states and buttons are looked up by what the user sees, and the callbacks are
 * spies.
 */
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { showInChat } from '../../testing/showInChat';
import { LocalVoiceBubble } from './LocalVoiceBubble';
import type { LocalVoiceMessage } from './localVoiceMessage';

const bubble: LocalVoiceMessage = {
  ...{ localId: 'local-1', _voiceStatus: 'transcribing', _voicePhase: 'uploaded', _voiceLang: 'en' },
  ...{ _voiceFile: new Blob(['sound']), _voicePreviewUrl: 'blob:preview', _voiceDuration: 75 },
  senderName: 'Mira',
};

it('shows a voice message on its way, and offers another try after a failure', async () => {
  const onRetry = vi.fn();
  const onDelete = vi.fn();
  const failed: LocalVoiceMessage = { ...bubble, localId: 'local-2', _voiceStatus: 'failed' };
  const { user } = showInChat(
    [bubble, failed].map((one) => (
      <LocalVoiceBubble key={one.localId} {...{ bubble: one, onRetry, onDelete }} />
    )),
  );
  const [preview] = await screen.findAllByRole('button', { name: /Play voice preview/ });
  // 75 seconds read as 1:15: before playing, the preview shows the whole length.
  expect(preview?.textContent).toContain('1:15');
  expect([screen.getByText('Sending'), screen.getByText('Send failed')]).toHaveLength(2);
  // `getByRole` throws on a second match, so this also proves that the bubble under way has no
  // Retry. The same goes for Delete.
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await user.click(screen.getByRole('button', { name: 'Delete' }));
  expect([onRetry.mock.calls, onDelete.mock.calls]).toEqual([[['local-2']], [['local-2']]]);
});
