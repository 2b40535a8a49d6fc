/*
 * Draws a row of cards for the files of the composer, with notices about quota, count and faults
 * below it. The files come from three lists of the composer's store, joined in a fixed order:
 * those being sent, those returned and those newly attached. `useNewsInView` scrolls that row by
 * the index of an item, so cards and items must keep the same order. Retry and removal go back to
 * the conversation's attachments by `localId`, and the changed store draws the row anew.
 * `errorText` turns the stored error codes into words for the cards and for the check of what is
 * already on them.
 */
import {
  CircleAlert,
  CircleCheck,
  Clock,
  FileText,
  LoaderCircle,
  Mic,
  RotateCw,
  Upload,
  X,
} from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Text } from '../../../core/session/texts';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button, IconButton } from '../../../core/ui/controls/Button';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { useIsTouch } from '../../../core/ui/controls/useIsTouch';
import { useObjectUrl } from '../../../core/ui/controls/useObjectUrl';
import { type ComposerAttachment, mediaErrorText, validateComposerItems } from '../../model/media';
import { useChatText, useOpenChat } from '../openChat';
import { quotaText } from './quotaText';

interface AttachmentQueueProps {
  /**
   * Keeps the queue visible for its notice even when there are no files.
   */
  quotaBlocked: boolean;
  /** Opens the purchase of tokens, where there is one. */
  onTopup: (() => void) | undefined;
}

/** The files of the next messages, behind those on their way, and what keeps them from being sent. */
export function AttachmentQueue({ quotaBlocked, onTopup }: AttachmentQueueProps) {
  const { conversation } = useOpenChat();
  const t = useChatText();
  // Three narrow selectors instead of one that builds an object: a new object at each call would
  // count as a change every time.
  const attachments = useStore(conversation.composer.store, (state) => state.attachments);
  const sending = useStore(conversation.composer.store, (state) => state.sending);
  const returned = useStore(conversation.composer.store, (state) => state.returned);
  // Kept apart from `items` because the cards ask `sentFiles.includes(item)`. That compares by
  // identity, so `items` must hold these very objects and no copies.
  const sentFiles = sending.flatMap(({ files }) => files);
  // With one file being sent, one returned and two attached, the indexes are 0, 1 and 2 to 3. New
  // attachments therefore come last, which `useNewsInView` counts on.
  const items = [...sentFiles, ...returned.flatMap(({ files }) => files), ...attachments];
  const tooMany = useStore(conversation.attachments.notice, (state) => state.tooMany);
  // Must stay above the early return, since React needs the same hooks in the same order at each
  // drawing.
  const list = useNewsInView(items);
  const isTouch = useIsTouch();
  // Checks the attached files alone; those being sent or returned take no part in this verdict.
  const fault = validateComposerItems(attachments);
  const faultText = fault && mediaErrorText(fault, t);
  // One look at the card says it; who can't see it hears it all the same.
  const isOnCard = items.some((item) => errorText(item, t) === faultText);
  // Without files, a blocked quota or the notice of too many files is still reason enough to draw.
  if (!items.length && !quotaBlocked && !tooMany) return null;
  return (
    <div className="col-span-full row-start-1 mb-2 min-w-0 space-y-2 text-xs">
      {items.length > 0 && (
        <ul ref={list} className="flex gap-2 overflow-x-auto pb-1">
          {drawEach(items, (item) => (
            <AttachmentCard
              key={item.localId}
              item={item}
              isSending={sentFiles.includes(item)}
              onRetry={conversation.attachments.retry}
              onRemove={(localId) => {
                conversation.attachments.remove(localId);
                // On touch devices the focus would open the keyboard after each removal.
                if (!isTouch) conversation.composer.focus();
              }}
            />
          ))}
        </ul>
      )}
      {quotaBlocked && (
        <p role="status" className="flex flex-wrap items-center gap-2 px-2 pt-1 text-kv-warn">
          {quotaText(t)}
          {onTopup && (
            <Button variant="outline" size="sm" onClick={onTopup}>
              {t('Top up Tokens', '充值 Tokens')}
            </Button>
          )}
        </p>
      )}
      {tooMany && (
        <p role="status" className="px-2 text-kv-warn">
          {t(
            'You can add up to 5 attachments per message. Extra files were not uploaded.',
            '每条消息最多添加 5 个附件，超出的文件未上传。',
          )}
        </p>
      )}
      {faultText && (
        <p role="alert" className={isOnCard ? 'sr-only' : 'px-2 text-kv-err'}>
          {faultText}
        </p>
      )}
    </div>
  );
}

/** It was given to the media service, but can't go with the message. */
const isRefused = (item: ComposerAttachment) =>
  item.status === 'done' && validateComposerItems([item]) !== undefined;

/**
 * `nearest` leaves the page where it is if the card is already in view vertically, and `start`
 * moves it to the beginning of the row. A missing card is passed over.
 */
const bringIntoView = (card: Element | undefined) =>
  card?.scrollIntoView({ block: 'nearest', inline: 'start' });

/** Brings what was added last into view, and before all else the file that keeps the message from going. */
function useNewsInView(items: readonly ComposerAttachment[]) {
  const list = useRef<HTMLUListElement>(null);
  // The number of items at the last run of the first effect. It starts at 0, so files that are
  // there from the beginning bring the first card into view.
  const before = useRef(0);
  const count = items.length;
  // Gives -1 when nothing is wrong; `items[-1]` is then undefined, and the second effect does
  // nothing.
  const faulty = items.findIndex((item) => item.status === 'failed' || isRefused(item));
  const faultyId = items[faulty]?.localId;
  // The old count is also the index of the first new card: growing from 2 to 4 items shows the
  // card at index 2. It must be read before it is overwritten. When items are removed, the count
  // is stored without any scrolling.
  useEffect(() => {
    if (count > before.current) bringIntoView(list.current?.children[before.current]);
    before.current = count;
  }, [count]);
  // Stands after the other effect because effects run in order, so with both due at once the
  // faulty card has the last word. It depends on id and index, so it runs again when another file
  // is at fault or the faulty one changes its place.
  useEffect(() => {
    if (faultyId) bringIntoView(list.current?.children[faulty]);
  }, [faultyId, faulty]);
  return list;
}

/** English in both languages, as the media service itself speaks. */
const statuses = {
  queued: { label: 'Queued', icon: Clock, look: '' },
  uploading: { label: 'Uploading...', icon: Upload, look: 'animate-pulse' },
  processing: { label: 'Processing...', icon: LoaderCircle, look: 'animate-spin' },
  done: { label: 'Ready', icon: CircleCheck, look: 'text-kv-ok' },
  failed: { label: 'Failed', icon: CircleAlert, look: 'text-kv-err' },
};

interface AttachmentCardProps {
  item: ComposerAttachment;
  isSending: boolean;
  onRetry: (localId: string) => void;
  onRemove: (localId: string) => void;
}

function AttachmentCard({ item, isSending, onRetry, onRemove }: AttachmentCardProps) {
  const t = useChatText();
  const { localId, file, status, progress, error } = item;
  // A finished file can still be refused. It then takes the icon of 'failed' and the words 'Cannot
  // send', but no retry button, since that one asks for the real status.
  const cannotGo = isRefused(item);
  const { label, icon: Icon, look } = statuses[cannotGo ? 'failed' : status];
  // The titles tell why a button is disabled while the file is being sent; the labels for screen
  // readers name the file instead.
  const retryTitle = isSending
    ? t('Sending — attachments cannot be retried yet', '发送中，暂不可重试附件')
    : t('Retry', '重试');
  const removeTitle = isSending
    ? t('Sending — attachments cannot be removed yet', '发送中，暂不可删除附件')
    : t('Remove', '删除');
  // The percentage shows strictly between 0 and 100, so a file that waits or is through has no
  // number beside its status.
  return (
    <li
      className={mergeClasses(
        'flex w-60 shrink-0 items-center gap-2.5 rounded-xl border border-kv-line bg-white p-2',
        error && 'w-72',
      )}
    >
      <Thumbnail item={item} />
      <div className="min-w-0 flex-1">
        <p title={file.name} className="truncate text-[13px] text-kv-ink">
          {file.name}
        </p>
        <p className="flex items-center gap-1 text-kv-muted">
          <Icon size={12} aria-hidden="true" className={mergeClasses('shrink-0', look)} />
          {cannotGo ? t('Cannot send', '无法发送') : label}
          {progress > 0 && progress < 100 && <span className="tabular-nums">{progress}%</span>}
        </p>
        {error && <p className="wrap-anywhere text-kv-err">{errorText(item, t)}</p>}
      </div>
      <div className="-my-1 -mr-1 flex flex-col self-start">
        <IconButton
          label={`${t('Remove', '删除')} ${file.name}`}
          title={removeTitle}
          size={32}
          disabled={isSending}
          onClick={() => onRemove(localId)}
        >
          <X size={14} />
        </IconButton>
        {status === 'failed' && (
          <IconButton
            label={`${t('Retry', '重试')} ${file.name}`}
            title={retryTitle}
            size={32}
            disabled={isSending}
            onClick={() => onRetry(localId)}
          >
            <RotateCw size={14} />
          </IconButton>
        )}
      </div>
    </li>
  );
}

/**
 * Falls back to an icon when there is no picture to show: for another kind, an empty file, a
 * failed load or an image the browser can't draw.
 */
function Thumbnail({ item: { localId, kind, file } }: { item: ComposerAttachment }) {
  // Set by the image's own error event, as a file can be read well and still not be decodable.
  const [isBroken, setBroken] = useState(false);
  // Of a file that was added before the page was reloaded, only the name is left.
  const isPicture = kind === 'image' && file.size > 0;
  // Hooks can't be called conditionally, so a file that is no picture passes an undefined key
  // instead.
  const { url, state } = useObjectUrl(async () => file, isPicture ? localId : undefined);
  if (isPicture && state !== 'failed' && !isBroken) {
    return (
      <img
        src={url}
        alt=""
        onError={() => setBroken(true)}
        className="size-11 shrink-0 rounded-lg object-cover"
      />
    );
  }
  const Icon = kind === 'audio' ? Mic : FileText;
  return (
    <span className="flex size-11 shrink-0 items-center justify-center rounded-lg bg-kv-chip text-kv-body">
      <Icon size={18} aria-hidden="true" />
    </span>
  );
}

/**
 * Goes from the particular to the general: quota codes, the failed upload, what `mediaErrorText`
 * knows, and then the rest. A missing error counts as an empty string.
 */
function errorText({ error = '', kind }: ComposerAttachment, t: Text) {
  if (error === 'quota_paused' || error === 'quota_exhausted') return quotaText(t);
  if (error === 'upload_failed') return t('Upload failed', '上传失败');
  // Tells a machine's code from a sentence. An unknown `some_code` becomes 'Processing failed',
  // while 'File is damaged' has a capital and spaces and is shown as it came.
  const isCode = /^[a-z_]+$/.test(error);
  return mediaErrorText(error, t, kind) ?? (isCode ? t('Processing failed', '处理失败') : error);
}
