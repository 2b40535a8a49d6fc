/*
 * Draws one page of a team's chat log for a search and a date, with a pager under it. The open
 * channel supplies the team, the language and the kind of space, which sets the page size.
 * usePages combines these with the filters and hands back the rows, the total and the controls for
 * turning. Failure, loading, emptiness and rows are each drawn on their own condition, not as one
 * choice among four.
 */
import { channelKey } from '../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { drawEach } from '../core/ui/controls/Boundary';
import { Badge } from '../core/ui/controls/Card';
import { Pager } from '../core/ui/lists/Pager';
import { usePages } from '../core/ui/lists/usePages';
import { LoadingLine } from '../core/ui/loading/LoadingLine';
import { type ChatLogEntry, loadChatLog } from './chatLog';
import { MemoryLoadFailure } from './MemoryLoadFailure';

interface ChatLogPagesProps {
  search: string;
  date: string;
  isOpen: boolean;
}

/** What a search found, page by page. Another search has pages of its own. */
export function ChatLogPages({ search, date, isOpen }: ChatLogPagesProps) {
  const t = useChatText();
  const { teamId, isPrivate, language } = useOpenChat().channel;
  // Beside a group there is less room than in a channel's settings.
  const size = isPrivate ? 20 : 6;
  // Until a total is known it counts as 0, which keeps the pager out. The key names size, date and
  // search, since each of them changes what a given page number holds.
  const {
    page,
    total = 0,
    rows,
    error,
    refetch,
    turns,
  } = usePages({
    queryKey: [...channelKey(teamId), 'chat-log', size, date, search],
    size,
    load: (page, { signal }) => loadChatLog(teamId, { page, page_size: size, search, date }, signal),
    enabled: isOpen,
  });
  // Page 3 with 6 rows a page starts at (3 - 1) * 6 + 1 = 13. With 15 rows in all it ends at
  // min(18, 15) = 15, so the pager reads "Showing 13-15 of 15".
  const first = (page - 1) * size + 1;
  const last = Math.min(page * size, total);
  return (
    <>
      {error && <MemoryLoadFailure onRetry={refetch} />}
      {turns.busy && <LoadingLogPage page={page} />}
      {rows?.length === 0 && (
        <p role="status" className="py-10 text-center text-kv-muted">
          {search || date
            ? t('No matching chat found', '没有匹配的聊天记录')
            : t('No chat history', '暂无聊天记录')}
        </p>
      )}
      <ul className="divide-y divide-kv-hair">
        {drawEach(rows, (entry) => (
          <Entry key={entry.id} entry={entry} />
        ))}
      </ul>
      {total > size && (
        <Pager
          {...turns}
          position={t(`Showing ${first}-${last} of ${total}`, `第 ${first}-${last} 条，共 ${total} 条`)}
          language={language}
          className="mt-4"
        />
      )}
    </>
  );
}

export function LoadingLogPage({ page }: { page: number }) {
  const t = useChatText();
  return <LoadingLine>{t(`Loading page ${page}...`, `正在加载第 ${page} 页…`)}</LoadingLine>;
}

/**
 * A sender type that is not listed gets 💬 in Entry.
 */
const signs: Record<string, string> = { user: '👤', assistant: '🤖', agent: '🤖' };

function Entry({ entry: { content, sender_name, sender_type, created_at } }: { entry: ChatLogEntry }) {
  // An empty name counts as missing, too. Types other than "user" then stand under their raw type.
  const name = sender_name || (sender_type === 'user' ? 'User' : sender_type);
  return (
    <li className="py-3">
      <p className="flex flex-wrap items-center gap-x-2.5 gap-y-1 text-[13px] text-kv-muted">
        <Badge>
          {signs[sender_type] ?? '💬'} {name}
        </Badge>
        <span className="tabular-nums">{created_at}</span>
      </p>
      <p className="mt-1.5 whitespace-pre-line wrap-anywhere text-kv-body">{content}</p>
    </li>
  );
}
