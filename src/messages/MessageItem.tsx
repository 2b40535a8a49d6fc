/*
 * Draws one message with its avatar, the quote it answers, its content and a line with the time
 * and what can be done. Own messages stand on the opposite side and can be deleted; text messages
 * of others can be answered, which hands the message to `onReply`. `Content` picks the form by the
 * message's type, and `AttachedFile` decides whether a file becomes a link.
 */
import { reason } from '../core/api/errors';
import { destination } from '../core/links';
import { toNativeApiUrl } from '../core/native/clientPlatform';
import { useSession } from '../core/session/session';
import { Avatar } from '../core/ui/controls/Avatar';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';
import { formatTimeOfDay } from '../core/ui/texts/dates';
import { deleteMessage } from './conversation';
import { excerpt } from './messageRules';
import { allThreadsKey, type DirectMessage } from './threads';

interface MessageItemProps {
  threadId: string;
  message: DirectMessage;
  /**
   * May be missing. The avatar then goes by 'U', and the line for the name stays empty.
   */
  author: DirectMessage['sender'];
  ownId: string;
  /** The server hasn't answered yet. */
  isUnderWay: boolean;
  onReply: (message: DirectMessage) => void;
}

/** A message with who wrote it, what it answers, and what can be done about it. */
export function MessageItem({ threadId, message, author, ownId, isUnderWay, onReply }: MessageItemProps) {
  // Compared as text, since `ownId` is a string: a sender id of 3 would never strictly equal '3',
  // and no message would count as own.
  const isOwn = String(message.senderId) === ownId;
  // An own message takes its name and picture from the session, not from `author`.
  const me = useSession(({ user }) => user);
  // The quote travels with the message, so the answered one needn't be in the list. Its heading is
  // 'Reply to' for a message of somebody else and just 'Reply' for one's own.
  const quoted = message.replyToSnapshot;
  // Offered only once the server has answered: until then 'Sending...' stands in the place of the
  // button.
  const remove = useAction(() => deleteMessage(threadId, message.id), {
    // Nothing is deleted unless this question is answered with OK.
    ask: () => 'OK to delete this message?',
    failure: (error) => reason(error, 'DeleteFailed'),
    report: notify,
    reloads: [allThreadsKey],
  });
  // In the last line a message without a type counts as text, so it can be answered too. Pictures
  // and files of others get no Reply button.
  return (
    <article className={mergeClasses('flex items-start gap-2.5', isOwn && 'flex-row-reverse')}>
      {isOwn ? (
        <Avatar name={me?.username ?? ''} picture={me?.avatar} size={36} />
      ) : (
        <Avatar name={author?.username || 'U'} picture={author?.avatar} size={36} />
      )}
      <div
        className={mergeClasses(
          'flex max-w-[min(75%,36rem)] min-w-0 flex-col gap-1',
          isOwn ? 'items-end' : 'items-start',
        )}
      >
        {!isOwn && <p className="max-w-full truncate text-[13px] text-kv-muted">{author?.username}</p>}
        {quoted && (
          <blockquote className="max-w-full border-l-2 border-kv-line pl-2.5 text-[13px] text-kv-muted">
            <p>Reply {String(quoted.senderId) !== ownId && 'to'}</p>
            <p className="wrap-anywhere">{excerpt(quoted.content, 50)}</p>
          </blockquote>
        )}
        <div
          className={mergeClasses(
            'max-w-full rounded-2xl px-3.5 py-2.5 wrap-anywhere',
            isOwn ? 'rounded-tr-md bg-kv-accent text-white' : 'rounded-tl-md bg-kv-chip',
          )}
        >
          <Content message={message} />
        </div>
        <p className="flex gap-3 text-xs text-kv-muted">
          <time dateTime={message.createdAt}>{formatTimeOfDay(message.createdAt, 'zh')}</time>
          {!isOwn && (message.type ?? 'text') === 'text' && (
            <button type="button" onClick={() => onReply(message)} className="hover:text-kv-ink">
              Reply
            </button>
          )}
          {isUnderWay && 'Sending...'}
          {isOwn && !isUnderWay && (
            <button
              type="button"
              disabled={remove.busy}
              onClick={remove.run}
              className="hover:text-kv-ink disabled:opacity-50"
            >
              {remove.busy ? 'Delete...' : 'Delete'}
            </button>
          )}
        </p>
      </div>
    </article>
  );
}

/**
 * Missing lists count as empty. A type other than 'image' and 'file', or none at all, is drawn as
 * text.
 */
function Content({ message: { type, content, images = [], files = [] } }: { message: DirectMessage }) {
  if (type === 'image') {
    return (
      <span className="flex flex-wrap gap-2">
        {images.map((image, index) => (
          <img
            // biome-ignore lint/suspicious/noArrayIndexKey: a list may name a picture twice
            key={index}
            src={toNativeApiUrl(image)}
            // biome-ignore lint/a11y/noRedundantAlt: nobody has described it
            alt="image"
            className="max-h-72 min-h-11 max-w-full rounded-xl object-contain"
          />
        ))}
      </span>
    );
  }
  // Each file is its own element, known by its address, or by its name if it has none.
  if (type === 'file') return files.map((file) => <AttachedFile key={file.url ?? file.name} {...file} />);
  // Line breaks written with Shift+Enter are kept, and the writing direction follows the text
  // itself.
  return <p className="whitespace-pre-wrap [unicode-bidi:plaintext]">{content}</p>;
}

function AttachedFile({ url, name }: { url?: string; name?: string }) {
  // `destination` decides whether the address may become a link. 'javascript:alert(1)' yields no
  // place, while '/uploads/a.pdf' does.
  const place = destination(toNativeApiUrl(url));
  // An empty name falls back to 'File' just like a missing one.
  const label = `📎 ${name || 'File'}`;
  // Without a place the label is still shown, so the reader learns that there was a file.
  if (!place) return <p>{label}</p>;
  // Opens in a new tab, which gets neither a handle on this window nor the address it came from.
  return (
    <a
      href={place.address}
      target="_blank"
      rel="noopener noreferrer"
      className="block underline underline-offset-4"
    >
      {label}
    </a>
  );
}
