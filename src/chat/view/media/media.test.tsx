import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import { reply } from '../../../testing/chatSamples';
import { fails, server } from '../../../testing/platform';
import { showInChat } from '../../../testing/showInChat';
import type { MediaAttachment, TeamMessage } from '../../model/records';
import { ImageGalleryProvider } from './ImageGalleryProvider';
import { MessageMediaAttachments } from './MessageMediaAttachments';
import { VoiceReplyBubble } from './VoiceReplyBubble';

it('steps through the pictures of the space and keeps the last four', async () => {
  const loads: string[] = [];
  server.use(
    http.get('*/api/media/:id/content', ({ params }) => {
      loads.push(String(params.id));
      return new HttpResponse('picture');
    }),
  );
  const mediaAttachments = [1, 2, 3, 4, 5, 6, 7].map((number) => ({
    attachmentId: `p${number}`,
    kind: 'image',
    fileName: `Picture ${number}`,
  }));
  const { user, conversation } = showInChat(
    <ImageGalleryProvider>
      <MessageMediaAttachments attachments={mediaAttachments.slice(0, 1)} galleryMessageId="9" />
    </ImageGalleryProvider>,
    [{ id: 9, mediaAttachments }],
  );
  await waitFor(() => expect(conversation.store.getState().phase).toBe('ready'));
  const zoom = await screen.findByRole('button', { name: 'Zoom in' });
  await user.click(zoom);
  expect(screen.getByText(/· 1 \/ 7/)).toBeTruthy();
  for (const number of [2, 3, 4, 5, 6, 2, 3]) {
    await user.click(screen.getByRole('button', { name: `Image ${number}` }));
    await screen.findByRole('img', { name: `Picture ${number}` });
  }
  expect(loads).toEqual(['p1', 'p2', 'p3', 'p4', 'p5', 'p6', 'p2', 'p3']);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(zoom);
});

/** A press takes the files out of sight, another one brings them back. */
function Scrolling({ attachments }: { attachments: MediaAttachment[] }) {
  const [isNear, setNear] = useState(true);
  return (
    <>
      <button type="button" onClick={() => setNear(!isNear)}>
        Scroll
      </button>
      {isNear && <MessageMediaAttachments attachments={attachments} />}
    </>
  );
}

it('asks once what the service knows of a file, however often the file is drawn', async () => {
  const answer = vi.fn(() => HttpResponse.json({ safe_name: 'plan.pdf' }));
  server.use(http.get('*/api/media/plan', answer));
  const { user } = showInChat(<Scrolling attachments={[{ attachmentId: 'plan', kind: 'document' }]} />);
  await screen.findByText('plan.pdf');
  await user.dblClick(screen.getByRole('button', { name: 'Scroll' }));
  await screen.findByText('plan.pdf');
  expect(answer).toHaveBeenCalledTimes(1);
});

it('says when a file has expired', async () => {
  server.use(fails('/media/old/content', 410));
  const old = [{ attachmentId: 'old', kind: 'document' }];
  const { user } = showInChat(<MessageMediaAttachments attachments={old} />);
  await user.click(await screen.findByRole('button', { name: /Attachment/ }));
  expect(await screen.findByText('文件已过期 / File expired')).toBeTruthy();
});

it('plays a new reply by itself once, and never two sounds together', async () => {
  const media = HTMLMediaElement.prototype;
  const becomes = (audio: HTMLMediaElement, paused: boolean, ...events: string[]) => {
    Object.defineProperty(audio, 'paused', { value: paused, configurable: true });
    setTimeout(() => events.forEach((event) => void fireEvent(audio, new Event(event))));
  };
  const play = vi.spyOn(media, 'play').mockImplementation(async function (this: HTMLMediaElement) {
    becomes(this, false, 'play', 'playing');
  });
  vi.spyOn(media, 'pause').mockImplementation(function (this: HTMLMediaElement) {
    becomes(this, true, 'pause');
  });
  const speaks = (id: string): TeamMessage => ({
    ...reply(id),
    voiceReply: { mode: true, state: 'ready', audioAttachmentId: `speech-2-${id}` },
  });
  const showReplies = () => {
    const view = showInChat(
      <>
        <VoiceReplyBubble message={speaks('1')} />
        <VoiceReplyBubble message={speaks('2')} />
      </>,
    );
    act(() => view.conversation.dispatch({ type: 'audio-arrived', attachmentId: 'speech-2-1' }));
    return view;
  };
  const { user, unmount } = showReplies();
  const playing = () => screen.queryAllByRole('button', { name: 'Pause voice' });
  const unplayed = () => screen.queryAllByRole('button', { name: 'Play voice' }).filter((one) => one.title);
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 1]));
  await user.click(screen.getByRole('button', { name: 'Play voice' }));
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 0]));
  unmount();
  showReplies();
  expect(await screen.findAllByRole('button', { name: 'Play voice' })).toHaveLength(2);
  expect(play).toHaveBeenCalledTimes(2);
});
