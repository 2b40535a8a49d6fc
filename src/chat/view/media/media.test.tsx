import { fireEvent, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, it, vi } from 'vitest';
import { fails, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { galleryItemId } from '../../model/gallery';
import type { TeamMessage } from '../../model/records';
import { ImageGalleryProvider } from './ImageGalleryProvider';
import { MessageMediaAttachments } from './MessageMediaAttachments';
import { VoiceReplyBubble } from './VoiceReplyBubble';

beforeEach(() => {
  signInAs('Mira');
});

const files = { teamId: '11', language: 'en' } as const;

it('steps through the pictures of the space and keeps the last four', async () => {
  const loads: string[] = [];
  server.use(
    http.get('*/api/media/:id/content', ({ params }) => {
      loads.push(String(params.id));
      return new HttpResponse('picture');
    }),
  );
  const images = [1, 2, 3, 4, 5, 6, 7].map((number) => ({
    id: galleryItemId('9', 'media', `p${number}`),
    messageId: '9',
    teamId: '11',
    source: 'media' as const,
    attachmentId: `p${number}`,
    name: `Picture ${number}`,
  }));
  const { user } = show(
    <ImageGalleryProvider gallery={{ teamId: '11', images, language: 'en' }}>
      <MessageMediaAttachments
        {...files}
        attachments={[{ attachmentId: 'p1', kind: 'image' }]}
        galleryMessageId="9"
      />
    </ImageGalleryProvider>,
  );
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

it('says when a file has expired', async () => {
  server.use(fails('/media/old/content', 410));
  const { user } = show(
    <MessageMediaAttachments {...files} attachments={[{ attachmentId: 'old', kind: 'document' }]} />,
  );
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
  const reply = (id: string): TeamMessage => ({
    id,
    teamId: '11',
    content: 'Six lamps.',
    senderType: 'agent',
    createdAt: '',
    voiceReply: { mode: true, state: 'ready', audioAttachmentId: `speech-2-${id}` },
  });
  const replies = (key: string) => (
    <div key={key}>
      <VoiceReplyBubble {...files} message={reply('1')} userId="1" autoPlay />
      <VoiceReplyBubble {...files} message={reply('2')} userId="1" autoPlay={false} />
    </div>
  );
  const { user, unmount } = show(replies('first'));
  const playing = () => screen.queryAllByRole('button', { name: 'Pause voice' });
  const unplayed = () => screen.queryAllByRole('button', { name: 'Play voice' }).filter((one) => one.title);
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 1]));
  await user.click(screen.getByRole('button', { name: 'Play voice' }));
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 0]));
  unmount();
  show(replies('again'));
  expect(await screen.findAllByRole('button', { name: 'Play voice' })).toHaveLength(2);
  expect(play).toHaveBeenCalledTimes(2);
});
