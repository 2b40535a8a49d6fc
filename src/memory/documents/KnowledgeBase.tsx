/*
 * Shows the documents of the open space, or a notice about plans when its tier is missing or
 * 'free'. KnowledgeBase turns the tier into a document limit and the role into the right to
 * manage, and hands both to Documents. That component loads the list and draws the header counts,
 * the add form, the search and the list from it. Two switches decide what is visible, and the
 * draft of a text is held here and passed down to the form.
 */
import { Plus, Search } from 'lucide-react';
import { useState } from 'react';
import { useSpaceRecord } from '../../chat/channel/chatPageContext';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { IconButton } from '../../core/ui/controls/Button';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { MemoryLoadFailure } from '../MemoryLoadFailure';
import { AddDocument } from './AddDocument';
import { DocumentList } from './DocumentList';
import { DocumentSearch } from './DocumentSearch';
import type { TextDraft } from './documentChanges';
import { documentLimit } from './documentRules';
import { isInProgress, useDocuments } from './documents';

/** The documents in which the assistant of the open space looks things up. */
export function KnowledgeBase({ isOpen }: { isOpen: boolean }) {
  const t = useChatText();
  // Without a space record the tier is undefined, which takes the same branch as 'free'. The empty
  // role then gives no right to manage.
  const { tier, role = '' } = useSpaceRecord() ?? {};
  if (!tier || tier === 'free') {
    return (
      <EmptyState
        title={t('Available in Pro/Max plans', 'Pro/Max 套餐可用')}
        description={t('Upload documents with AI parsing and search', '上传文档，AI 自动解析和搜索')}
      />
    );
  }
  return (
    <Documents isOpen={isOpen} limit={documentLimit(tier)} canManage={role === 'owner' || role === 'admin'} />
  );
}

const emptyText: TextDraft = { title: '', content: '', description: '' };

interface DocumentsProps {
  isOpen: boolean;
  /**
   * It is 1 for 'pro', 3 for 'max' and 0 for a tier that documentLimit doesn't know; at 0 the
   * Upload button can't appear.
   */
  limit: number;
  canManage: boolean;
}

function Documents({ isOpen, limit, canManage }: DocumentsProps) {
  const t = useChatText();
  const { teamId, isPrivate } = useOpenChat().channel;
  const { data: documents, isError, refetch } = useDocuments(teamId, isOpen);
  const [isSearching, setSearching] = useState(false);
  // The key contains teamId, so drafts of different spaces are kept under different keys.
  const text = useWaitingForm<TextDraft>(`document for space ${teamId}`, emptyText);
  /** Known once the form was opened for the first time. */
  const [isAdding, setAdding] = useState<boolean | undefined>(text.isChanged || undefined);

  const count = documents?.length ?? 0;
  // This is undefined before the list is loaded and 0 when nothing is in progress. The header
  // tests it with !!, since React would otherwise print a bare 0.
  const moving = documents?.filter(isInProgress).length;

  // Closing the form sets isAdding to false, not back to undefined, so AddDocument stays mounted
  // and keeps its state. The list is likewise hidden during a search, not removed. A loaded but
  // empty list is drawn just when the form is closed and there is no error.
  return (
    <div className="flex flex-col gap-4">
      <header className="flex items-center gap-3">
        <div className="flex min-w-0 flex-1 flex-wrap items-baseline gap-x-3 text-[13px] whitespace-nowrap text-kv-muted tabular-nums">
          {/* In the settings of a channel the category has that heading. */}
          {!isPrivate && (
            <h4 className="text-[15px] font-semibold text-kv-ink">{t('Knowledge Base', '知识库')}</h4>
          )}
          {documents && (
            <span>
              {count}/{limit}
            </span>
          )}
          {!!moving && <span>{t(`⚙ ${moving} processing`, `⚙ ${moving} 个处理中`)}</span>}
        </div>
        {canManage && documents && count < limit && (
          <IconButton
            label={t('Upload', '上传')}
            size={36}
            aria-expanded={isAdding === true}
            onClick={() => setAdding(true)}
          >
            <Plus aria-hidden="true" className="size-5" />
          </IconButton>
        )}
        <IconButton
          label={t('Search', '搜索')}
          size={36}
          aria-expanded={isSearching}
          onClick={() => setSearching(!isSearching)}
        >
          <Search aria-hidden="true" className="size-[18px]" />
        </IconButton>
      </header>
      {isAdding !== undefined && (
        <AddDocument text={text} isOpen={isAdding} onClose={() => setAdding(false)} />
      )}
      {isSearching && <DocumentSearch />}
      {/* A summary that is being written outlives a search. */}
      <div hidden={isSearching} className="flex flex-col gap-3">
        {isError && <MemoryLoadFailure onRetry={refetch} />}
        {documents && (count > 0 || !(isAdding || isError)) && (
          <DocumentList documents={documents} canManage={canManage} />
        )}
        {!documents && !isError && <LoadingLine>{t('Loading...', '加载中...')}</LoadingLine>}
      </div>
    </div>
  );
}
