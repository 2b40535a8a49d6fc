/*
 * Shows a video first as a card and loads it on request, then swaps the card for a player once
 * there is an address. A counter of attempts drives the loading: zero means not asked for, and
 * each press on play raises it, which also serves as the retry after a failure. The conversation's
 * map of watched positions links the two components: the player writes to it as the video runs,
 * and both read it when they mount, one to load at once, the other to resume.
 */
import { ArrowDownToLine, Maximize, Play } from 'lucide-react';
import { useRef, useState } from 'react';
import { IconButton } from '../../../core/ui/controls/Button';
import { saveAs } from '../../../core/ui/controls/saveAs';
import { useObjectUrl } from '../../../core/ui/controls/useObjectUrl';
import { KovaloSpinner } from '../../../core/ui/loading/Spinner';
import { useChatText, useOpenChat } from '../openChat';
import { cardClasses } from './FileAttachmentCard';
import { useDownload } from './useDownload';

interface VideoAttachmentProps {
  attachmentId: string;
  name: string | undefined;
  size: string | undefined;
}

/** A video. It is large, so it loads when somebody wants to see it. */
export function VideoAttachment({ attachmentId, name, size }: VideoAttachmentProps) {
  const { files, media, watched } = useOpenChat().conversation;
  const t = useChatText();
  // A video with a stored position loads without a press, so scrolling back to it brings the
  // player and not the card.
  const [attempts, setAttempts] = useState(watched.has(attachmentId) ? 1 : 0);
  // Without a key nothing is asked for yet. Each attempt makes a new key, "a1 1" and then "a1 2",
  // so a retry isn't taken for the request that failed.
  const { url, state } = useObjectUrl(
    () => files.attachment(attachmentId),
    attempts ? `${attachmentId} ${attempts}` : undefined,
  );
  /** The address of a video that the browser can't play. */
  const [unplayable, setUnplayable] = useState<string>();
  // The failure is tied to one address, so a retry that brings another address clears it without a
  // reset. The first check matters: before anything has loaded both values are undefined and would
  // count as equal.
  const isUnplayable = url !== undefined && url === unplayable;
  const hasFailed = state === 'failed' || isUnplayable;
  const fileName = name ?? 'video.mp4';
  const { download, busy, expired } = useDownload(() => media.fetchMediaContent(attachmentId), fileName);
  // A loaded video is saved from the address at hand, even one the browser can't play; otherwise
  // the content is fetched first.
  const save = () => (url ? saveAs(url, fileName) : download());
  const title = name ?? t('Video', '视频');

  // Expiry may come from loading or from downloading. It is checked before the address and leaves
  // no buttons, as there is nothing to retry.
  if (expired || state === 'expired') {
    return (
      <div className={`${cardClasses} opacity-60`}>
        <span className="min-w-0">
          <span className="block truncate">{title}</span>
          <span className="block text-xs text-kv-muted">{t('File expired', '文件已过期')}</span>
        </span>
      </div>
    );
  }
  // An address that failed to play falls through to the card, which then offers the retry and the
  // download.
  if (url && !isUnplayable) {
    const player = { attachmentId, url, title, size, onSave: save, onFailure: () => setUnplayable(url) };
    return <VideoPlayer {...player} />;
  }

  const isLoading = state === 'loading';
  // The size is left out when unknown: with "3 MB" the last line reads "3 MB · Click to play",
  // without it just "Click to play".
  const line = {
    loading: t('Loading video…', '正在加载视频…'),
    failed: t('Failed to load video, tap to retry', '视频加载失败，点击重试'),
    other: [size, t('Click to play', '点击播放')].filter(Boolean).join(' · '),
  };
  return (
    <div className={cardClasses}>
      <IconButton
        label={t('Play video', '播放视频')}
        variant="primary"
        size={40}
        disabled={isLoading}
        onClick={() => setAttempts(attempts + 1)}
      >
        {isLoading ? <KovaloSpinner size={18} /> : <Play size={16} fill="currentColor" />}
      </IconButton>
      <span className="min-w-0 flex-1">
        <span className="block truncate">{title}</span>
        <span className={`block text-xs ${hasFailed ? 'text-kv-err' : 'text-kv-muted'}`}>
          {isLoading ? line.loading : hasFailed ? line.failed : line.other}
        </span>
      </span>
      <IconButton label={t('Download video', '下载视频')} size={36} disabled={busy} onClick={save}>
        <ArrowDownToLine size={16} />
      </IconButton>
    </div>
  );
}

interface VideoPlayerProps {
  attachmentId: string;
  url: string;
  title: string;
  size: string | undefined;
  onSave: () => void;
  onFailure: () => void;
}

function VideoPlayer({ attachmentId, url, title, size, onSave, onFailure }: VideoPlayerProps) {
  // Positions in seconds by attachment id. The map outlives this player, which is why it can
  // resume after being unmounted.
  const { watched } = useOpenChat().conversation;
  const t = useChatText();
  // Whoever scrolled away and comes back finds it where it was, and at rest.
  const [start] = useState(() => watched.get(attachmentId));
  // The type is widened because the standard video element doesn't declare the WebKit call.
  const video = useRef<HTMLVideoElement & { webkitEnterFullscreen?: () => void }>(null);
  // The browser may refuse fullscreen; the rejection is swallowed and the video stays in its
  // place.
  const showFull = () => {
    const player = video.current;
    // The browser of some phones only knows its own call.
    if (player?.requestFullscreen) player.requestFullscreen().catch(() => {});
    else player?.webkitEnterFullscreen?.();
  };
  return (
    <div className="w-80 max-w-full">
      <div className="relative">
        {/* biome-ignore lint/a11y/useMediaCaption: people's own videos have no captions */}
        <video
          ref={video}
          src={url}
          controls
          autoPlay={start === undefined}
          playsInline
          onLoadedMetadata={({ currentTarget }) => {
            // Seeking waits for the metadata, when the length is known. A stored 0 needs no seek,
            // but it still counts as watched above and so keeps the video from starting by itself.
            if (start) currentTarget.currentTime = start;
          }}
          onTimeUpdate={({ currentTarget }) => watched.set(attachmentId, currentTarget.currentTime)}
          onError={onFailure}
          className="max-h-72 w-full rounded-xl bg-kv-ink"
        />
        <IconButton
          label={t('Fullscreen', '全屏播放')}
          size={32}
          onClick={showFull}
          className="absolute top-1.5 right-1.5 bg-kv-ink/70 text-white hover:bg-kv-ink hover:text-white"
        >
          <Maximize size={14} />
        </IconButton>
      </div>
      <div className="mt-1 flex items-center justify-between gap-2 text-xs text-kv-muted">
        <span className="truncate">{[title, size].filter(Boolean).join(' · ')}</span>
        <button
          type="button"
          title={t('Download video', '下载视频')}
          onClick={onSave}
          className="min-h-8 shrink-0 hover:text-kv-ink"
        >
          {t('Download', '下载')}
        </button>
      </div>
    </div>
  );
}
