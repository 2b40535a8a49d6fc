/*
 * Lists the messages waiting in the composer's store and lets the user send, edit or delete each
 * of them. The bar holds no state: the buttons hand the entry to the conversation, and the list is
 * drawn again when the queue in the store changes.
 */
import { Paperclip, Pencil, SendHorizontal, Trash2 } from 'lucide-react';
import { useStore } from 'zustand';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { IconButton } from '../../../core/ui/controls/Button';
import type { Outgoing } from '../../model/outgoing';
import { useChatText, useOpenChat } from '../openChat';
import { useFocusHeir } from './useFocusHeir';

/** The messages that go out one by one when the assistant has finished. */
export function QueueBar() {
  const { conversation } = useOpenChat();
  const t = useChatText();
  const queue = useStore(conversation.composer.store, (state) => state.queue);
  const count = queue.length;
  // The status paragraph stays mounted with an empty queue, since screen readers tend to announce
  // changes in a live region that already exists, not one that arrives with its text.
  return (
    <>
      <p role="status" className="sr-only">
        {count > 0 && t(`In the queue: ${count}`, `待发：${count}`)}
      </p>
      {count > 0 && (
        <ul className="mb-2 max-h-[min(10rem,0.25*var(--chat-height))] animate-kv-rise overflow-y-auto rounded-2xl border border-kv-line bg-kv-soft p-1">
          {drawEach(queue, (entry) => (
            <QueueEntry key={entry.id} entry={entry} />
          ))}
        </ul>
      )}
    </>
  );
}

function QueueEntry({ entry }: { entry: Outgoing }) {
  const { conversation } = useOpenChat();
  const t = useChatText();
  const files = entry.files.map(({ file }) => file.name).join(', ');
  // A message without text is named by its files, for example "a.pdf, b.png". The same string
  // describes the three buttons, whose labels are alike in each entry and wouldn't tell which
  // message they act on.
  const what = entry.text || files;
  // `useFocusHeir` is a hook called within the JSX, so it has to run on every render. Its props
  // belong on the `li`, the element that goes away when the entry leaves the queue.
  return (
    <li {...useFocusHeir()} className="flex items-center gap-0.5 pl-3 text-sm">
      <span title={what} className="min-w-0 flex-1 truncate">
        {what}
      </span>
      {files && (
        <span title={files} className="mx-2 shrink-0 text-kv-muted">
          <Paperclip aria-hidden="true" className="mr-1 inline size-3.5" />
          {entry.files.length}
        </span>
      )}
      <IconButton
        label={t('Send now', '立即发送')}
        title={t('Send now (stop current task)', '立即发送（停止当前任务）')}
        aria-description={what}
        size={36}
        onClick={() => conversation.sendNow(entry)}
      >
        <SendHorizontal aria-hidden="true" className="size-4" />
      </IconButton>
      <IconButton
        label={t('Edit', '编辑')}
        aria-description={what}
        size={36}
        onClick={() => conversation.editQueued(entry)}
      >
        <Pencil aria-hidden="true" className="size-4" />
      </IconButton>
      <IconButton
        label={t('Delete', '删除')}
        aria-description={what}
        size={36}
        onClick={() => conversation.removeQueued(entry)}
      >
        <Trash2 aria-hidden="true" className="size-4" />
      </IconButton>
    </li>
  );
}
