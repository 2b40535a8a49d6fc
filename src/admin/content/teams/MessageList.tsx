/*
 * Draws one page of a space's chat under a search bar, with a pager when there is more than one
 * page. The list state comes from the caller as the result of `useAdminList`, and the filter bar,
 * the loading wrapper and the pager all work on that same object, so nothing is fetched or stored
 * here. Each row goes to `Message`, which copes with absent names, files and mentions.
 */
import { listOf } from '../../../core/records';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Badge } from '../../../core/ui/controls/Card';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../../core/ui/controls/ScrollArea';
import { ConsolePager } from '../../kit/ConsolePager';
import { FilterBar } from '../../kit/FilterBar';
import { shanghaiTime } from '../../kit/formats';
import { Loaded } from '../../kit/Loaded';
import type { useAdminList } from '../../kit/useAdminList';
import type { AdminTeamMessage } from './records';

interface MessageListProps {
  /**
   * The row type and the `search` filter are pinned down, while the other type arguments stay
   * `unknown` because nothing here reads them.
   */
  list: ReturnType<typeof useAdminList<unknown, AdminTeamMessage, unknown, { search: string }>>;
}

/** What was written in the space, with a search. */
export const MessageList = ({ list }: MessageListProps) => (
  <>
    <FilterBar list={list} fields={[{ name: 'search', label: '搜索消息内容' }]} button="搜索" />
    <section className="rounded-2xl border border-kv-line bg-white">
      <Loaded of={list}>
        {(rows) => (
          // Another page begins at its top.
          <ScrollArea
            key={rows[0]?.id}
            label="聊天记录"
            className="flex max-h-[60vh] flex-col gap-2 overflow-y-auto rounded-2xl p-3"
          >
            {drawEach(rows, (message) => (
              <Message key={message.id} message={message} />
            ))}
            {rows.length === 0 && <p className="p-6 text-center text-[13px] text-kv-muted">暂无消息</p>}
          </ScrollArea>
        )}
      </Loaded>
      {list.pages > 1 && <ConsolePager list={list} position={`第 ${list.page} 页，共 ${list.pages} 页`} />}
    </section>
  </>
);

/**
 * A sender type without an entry counts as the system. The lookup decides two things in `Message`:
 * `human` gets its label on a plain card, while `system` finds nothing and gets the fallback label
 * and the grey background.
 */
const senders: Record<string, string> = { human: '👤 用户', agent: '🤖 Agent' };
const system = '\u2699\uFE0F 系统';

function Message({ message }: { message: AdminTeamMessage }) {
  const { senderType, senderName, sender, createdAt, content, replyToId } = message;
  // The address decides whether there is a file at all: a name without an address shows nothing,
  // and an address without a name is shown itself.
  const attachment = message.attachmentUrl && (message.attachmentName || message.attachmentUrl);
  // The field is typed `unknown`, so it passes through `listOf` before its length is read and its
  // entries are joined.
  const mentions = listOf(message.mentions);
  return (
    <article
      className={mergeClasses(
        'flex flex-col gap-1.5 rounded-xl border border-kv-line p-3 text-sm break-words',
        !senders[senderType] && 'bg-kv-soft',
      )}
    >
      <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <Badge>{senders[senderType] ?? system}</Badge>
        <span className="font-medium">{senderName || '未知'}</span>
        {sender && (
          <span className="text-[13px] text-kv-muted">({sender.email || sender.username || 'N/A'})</span>
        )}
        <time className="ml-auto text-xs text-kv-muted">{shanghaiTime(createdAt) || '-'}</time>
      </p>
      <p className="whitespace-pre-wrap">{content}</p>
      <div className="text-[13px] text-kv-muted empty:hidden">
        {attachment && <p>📎 附件: {attachment}</p>}
        {mentions.length > 0 && <p>👉 @提及: {mentions.join(', ')}</p>}
        {!!replyToId && <p>{`\u21A9\uFE0F 回复消息 ID: ${replyToId}`}</p>}
      </div>
    </article>
  );
}
