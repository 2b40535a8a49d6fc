/*
 * Offers files for download, as a card for an attachment and as a plain line for the file of an
 * older message. Both hand `useDownload` a function that fetches the content, a name to save under
 * and a handler for errors, and get back the press handler and a busy state. The button is
 * disabled while busy, so a second press can't start the same download again. The card also has an
 * expired state, in which it is no longer a button.
 */
import { ArrowDown } from 'lucide-react';
import { reason } from '../../../core/api/errors';
import { MEDIA_KIND_ICONS } from '../../model/media';
import { useChatText, useOpenChat } from '../openChat';
import { useDownload } from './useDownload';

/**
 * `kind` is any string, so it is compared with the table's own keys. A plain lookup would also
 * find inherited names such as 'constructor'. An unknown kind gets the document icon.
 */
const iconOf = (kind: string) =>
  Object.entries(MEDIA_KIND_ICONS).find(([one]) => one === kind)?.[1] ?? MEDIA_KIND_ICONS.document;

interface FileAttachmentCardProps {
  attachmentId: string;
  kind: string;
  name: string | undefined;
  /**
   * Already written out for reading; it is shown unchanged, and left out when missing or empty.
   */
  size: string | undefined;
}

/** A file that is saved by a press. */
export function FileAttachmentCard({ attachmentId, kind, name, size }: FileAttachmentCardProps) {
  const { media } = useOpenChat().conversation;
  const t = useChatText();
  const { download, busy, expired } = useDownload(
    () => media.fetchMediaContent(attachmentId),
    name ?? 'attachment',
    (error) => console.error('[MessageMediaAttachments] download failed:', reason(error, String(error))),
  );
  // Stands before the button, so an expired file offers nothing to press.
  if (expired) {
    return (
      <div title="File expired" className={`${cardClasses} opacity-60`}>
        <span aria-hidden="true">{iconOf(kind)}</span>
        <span className="min-w-0">
          {name && <span className="block truncate">{name}</span>}
          <span className="block text-xs text-kv-muted">文件已过期 / File expired</span>
        </span>
      </div>
    );
  }
  return (
    <button
      type="button"
      onClick={download}
      disabled={busy}
      title={name ?? 'Download attachment'}
      className={`${cardClasses} hover:bg-kv-soft`}
    >
      <span aria-hidden="true" className="text-xl">
        {iconOf(kind)}
      </span>
      <span className="min-w-0 flex-1">
        <span className="block truncate">{name ?? 'Attachment'}</span>
        {size && <span className="block text-xs text-kv-muted">{size}</span>}
      </span>
      <span className="shrink-0 text-xs text-kv-muted">{busy ? '…' : t('Download ↓', '下载 ↓')}</span>
    </button>
  );
}

/** A card asks for its width and takes that of the bubble. */
export const cardClasses =
  'flex min-h-14 w-72 max-w-full min-w-full items-center gap-3 rounded-2xl border border-kv-line bg-white px-3.5 py-2 text-left text-sm text-kv-ink';

interface LegacyFileProps {
  /** Where the file is stored, as the message says. */
  address: string;
  messageId: string;
  /**
   * An empty name counts as missing here, because `||` is used; the card's `??` replaces only an
   * undefined one.
   */
  name: string | undefined;
}

/** The file of an older message, which could carry only one. */
export function LegacyFile({ address, messageId, name }: LegacyFileProps) {
  // The message's id goes along with the address to `loadLegacyAttachment`, as such a file has no
  // attachment id here.
  const { media } = useOpenChat().conversation;
  const { download, busy } = useDownload(
    () => media.loadLegacyAttachment(address, messageId),
    name || 'attachment',
    (error) => console.error('Download failed:', error),
  );
  return (
    <button
      type="button"
      onClick={download}
      disabled={busy}
      className="flex min-h-9 max-w-full items-center gap-1.5 rounded-lg py-1 hover:underline disabled:opacity-60"
    >
      <span aria-hidden="true">📄</span>
      <span className="max-w-[180px] truncate">{name || 'Attachment'}</span>
      <ArrowDown size={14} className="shrink-0 text-kv-muted" />
    </button>
  );
}
