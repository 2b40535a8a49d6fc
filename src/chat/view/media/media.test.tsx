/*
 * Runs the chat's media parts in a drawn conversation, with the server's replies faked per test
 * and the media element's `play` and `pause` stubbed where a sound or video has to run. The tests
 * look from outside: at what is on the screen, which requests went out and how often `play` was
 * called. Several call `scroll` between two looks, to check that loaded files, positions and
 * played marks outlast the components that show them.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, it, vi } from 'vitest';
import { reply } from '../../../testing/chatSamples';
import { fails, server } from '../../../testing/platform';
import { Scrolling, scroll } from '../../../testing/Scrolling';
import { showInChat } from '../../../testing/showInChat';
import type { TeamMessage } from '../../model/records';
import { MessageBubble } from '../MessageBubble';
import { ImageGalleryProvider } from './ImageGalleryProvider';
import { MessageMediaAttachments } from './MessageMediaAttachments';
import { VoiceReplyBubble } from './VoiceReplyBubble';

// `p1` is shown by its message, and the others are fetched as they are selected. The gallery's own
// cache holds four: after 2, 3, 4 and 5, picture 6 pushes out 2, so the second visits to 2 and 3
// ask `files` again. The expected list proves that even this sends no second request, and that
// `p7`, counted in "1 / 7" but not selected, is not fetched.
it('steps through the pictures of the space and downloads each once', async () => {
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
  expect(loads).toEqual(['p1', 'p2', 'p3', 'p4', 'p5', 'p6']);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
  // Closing with the keyboard must give the focus back to the button that opened the gallery.
  expect(document.activeElement).toBe(zoom);
});

it('asks for a file and what is known of it once, however often it is drawn', async () => {
  const asked: string[] = [];
  server.use(
    http.get('*/api/media/:id', ({ params }) => {
      asked.push(`record of ${params.id}`);
      return HttpResponse.json({ safe_name: `${params.id}.png` });
    }),
    http.get('*/api/media/:id/content', ({ params }) => {
      asked.push(String(params.id));
      // The 410 is part of the test: a failed load has to be remembered just like a successful
      // one, or each new drawing would ask again.
      return params.id === 'old' ? new HttpResponse(null, { status: 410 }) : new HttpResponse('picture');
    }),
  );
  // Without a `fileName`, the name on the screen can only come from the record's `safe_name`.
  const pictures = ['lamp', 'old'].map((attachmentId) => ({ attachmentId, kind: 'image' }));
  showInChat(
    <Scrolling>
      <MessageMediaAttachments attachments={pictures} />
    </Scrolling>,
  );
  for (const _ of [1, 2]) {
    await screen.findByRole('img', { name: 'lamp.png' });
    await screen.findByText('文件已过期 / File expired');
    scroll();
    scroll();
  }
  await screen.findByRole('img', { name: 'lamp.png' });
  // Sorted, because the order in which records and contents are asked for doesn't matter, only
  // that each appears once.
  expect(asked.sort()).toEqual(['lamp', 'old', 'record of lamp', 'record of old']);
});

it.each([
  [410, '文件已过期 / File expired'],
  [500, 'Download failed'],
])('says why a file is not saved: %i', async (status, text) => {
  server.use(fails('/media/old/content', status));
  const old = [{ attachmentId: 'old', kind: 'document', fileName: 'notes.txt' }];
  const { user } = showInChat(<MessageMediaAttachments attachments={old} />);
  await user.click(screen.getByRole('button', { name: /notes.txt/ }));
  expect(await screen.findByText(text)).toBeTruthy();
});

it('plays a new reply wherever the reader is, and never two sounds together', async () => {
  const media = HTMLMediaElement.prototype;
  // `paused` changes at once while the events follow in a later task, as with a real element. The
  // property must stay configurable: the same element is paused after it has played, and
  // redefining a fixed property with another value would throw.
  const becomes = (audio: HTMLMediaElement, paused: boolean, ...events: string[]) => {
    Object.defineProperty(audio, 'paused', { value: paused, configurable: true });
    setTimeout(() => events.forEach((event) => void fireEvent(audio, new Event(event))));
  };
  // A plain `function`, since the stub needs the element as its `this`.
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
  const replies = (
    <Scrolling>
      <VoiceReplyBubble message={speaks('1')} />
      <VoiceReplyBubble message={speaks('2')} />
    </Scrolling>
  );
  const { user, unmount, conversation } = showInChat(replies, [speaks('1'), speaks('2')]);
  await waitFor(() => expect(conversation.store.getState().messages).toHaveLength(2));
  scroll();
  // The sound is asked for between two calls of `scroll`, and the buttons are looked at only after
  // the second, so the start can't hang on a press.
  conversation.sounds.playOnArrival('speech-2-1');
  await waitFor(() => expect(play).toHaveBeenCalledTimes(1));
  scroll();
  const playing = () => screen.queryAllByRole('button', { name: /Pause voice/ });
  // A play button with a `title` counts as a reply not yet heard.
  const unplayed = () => screen.queryAllByRole('button', { name: /Play voice/ }).filter((one) => one.title);
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 1]));
  await user.click(screen.getByRole('button', { name: /Play voice/ }));
  // Still one playing: starting the second reply has paused the first. The count of unheard ones
  // falls to 0.
  await waitFor(() => expect([playing().length, unplayed().length]).toEqual([1, 0]));
  unmount();
  showInChat(replies);
  expect(await screen.findAllByRole('button', { name: /Play voice/ })).toHaveLength(2);
  // Drawn anew, neither reply starts again and neither is marked as unheard: `play` stays at the
  // two calls from before.
  expect([play.mock.calls.length, unplayed().length]).toEqual([2, 0]);
});

it('shows nothing of a spoken reply in an unknown state', () => {
  // `mode` is set but `state` is absent, which is the unknown state meant here.
  const { container } = showInChat(<MessageBubble message={{ ...reply('1'), voiceReply: { mode: true } }} />);
  expect(container.textContent).toBe('');
});

it('finds a sound and a video where they were left', async () => {
  server.use(http.get('*/api/media/:id/content', () => new HttpResponse('sound')));
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const files = ['audio', 'video'].map((kind) => ({ attachmentId: kind, kind }));
  const { user, container } = showInChat(
    <Scrolling>
      <MessageMediaAttachments attachments={files} />
    </Scrolling>,
  );
  // `expect.fail` throws, which makes `waitFor` try again until the video is drawn.
  const video = () => waitFor(() => container.querySelector('video') ?? expect.fail('There is no video.'));
  await user.click(await screen.findByRole('button', { name: /Play voice/ }));
  // The audio element is reached through the `this` of the last `play` call, not through the
  // document.
  const sound = play.mock.contexts.at(-1) as HTMLAudioElement;
  sound.currentTime = 5;
  fireEvent(sound, new Event('pause'));
  await user.click(screen.getByRole('button', { name: 'Play video' }));
  const before = await video();
  before.currentTime = 7;
  fireEvent.timeUpdate(before);
  scroll();
  scroll();
  expect(screen.getByRole('button', { name: /Play voice/ }).textContent).toContain('0:05');
  const after = await video();
  fireEvent.loadedMetadata(after);
  // The video goes back to second 7 once its metadata is there, and waits for a press instead of
  // playing on.
  expect([after.currentTime, after.autoplay]).toEqual([7, false]);
});
