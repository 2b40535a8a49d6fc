/*
 * Searches the documents of the open channel and lists the passages found. The text being typed
 * and the question last asked are separate states: typing sends nothing, and submitting copies the
 * trimmed text into the question, which is part of the query key and so starts the request.
 */
import { useQuery } from '@tanstack/react-query';
import { Search } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { channelKey } from '../../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { codeOf } from '../../core/api/errors';
import { Button } from '../../core/ui/controls/Button';
import { IconInput } from '../../core/ui/controls/IconInput';
import { Notice } from '../../core/ui/controls/Notice';
import { DocumentSearchHitCard } from './DocumentSearchHitCard';
import { searchTeamDocuments } from './documents';

/** Finds the passages of the documents that answer a question. */
export function DocumentSearch() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const [query, setQuery] = useState('');
  // Empty until the first submit, which keeps the query disabled until then.
  const [asked, ask] = useState('');
  const {
    data: hits,
    error,
    isFetching,
    refetch,
  } = useQuery({
    queryKey: [...channelKey(teamId), 'document-search', asked],
    // The signal lets the query library abort a request whose question has been replaced.
    queryFn: ({ signal }) => searchTeamDocuments(teamId, asked, signal),
    enabled: asked !== '',
  });
  const label = t('Search knowledge base...', '搜索知识库...');
  const wanted = query.trim();
  // Busy only while the words in the field are the ones being fetched. If "zebra" is still running
  // and "dimmer" is typed, the button works again and the new question can go out.
  const isBusy = isFetching && wanted === asked;

  function submit(event: FormEvent) {
    event.preventDefault();
    // Asking the same words again would leave the key unchanged and fetch nothing, so that case
    // refetches explicitly, unless a fetch is already running.
    if (wanted !== asked) ask(wanted);
    else if (!isFetching) void refetch();
  }
  return (
    <div className="flex flex-col gap-3">
      <form onSubmit={submit} className="flex items-center gap-2">
        <div className="min-w-0 flex-1">
          <IconInput
            autoFocus
            icon={Search}
            aria-label={label}
            placeholder={label}
            value={query}
            onChange={({ target }) => setQuery(target.value)}
          />
        </div>
        <Button type="submit" disabled={isBusy || !wanted}>
          {isBusy ? '...' : t('Search', '搜索')}
        </Button>
      </form>
      {error && !isFetching && (
        <Notice>
          {t(
            `Search failed (${codeOf(error) ?? 'search_failed'}); please try again later`,
            `搜索失败（${codeOf(error) ?? 'search_failed'}），请稍后重试`,
          )}
        </Notice>
      )}
      {hits && !error && (
        <p role="status" className="text-[13px] text-kv-muted">
          {hits.length
            ? t(`${hits.length} results`, `${hits.length} 条结果`)
            : t('No relevant content found', '未找到相关内容')}
        </p>
      )}
      {!error && (
        <ul className="flex flex-col gap-3 empty:hidden">
          {hits?.map((hit, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a passage has no name of its own
            <DocumentSearchHitCard key={index} hit={hit} query={asked} />
          ))}
        </ul>
      )}
    </div>
  );
}
