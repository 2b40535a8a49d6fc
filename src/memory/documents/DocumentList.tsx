/*
 * Shows each document of a team as a card and lets those who manage them delete one after a
 * confirmation. The list owns the delete action and hands its button to the card as children, so
 * the card only draws. After a deletion the shown list is changed first through showSaved, and the
 * action also names the documents key for reloading.
 */
import { FileText, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { formatFileSize } from '../../chat/model/attachmentView';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { formatParts } from '../../core/ui/texts/dates';
import { DocumentSummary } from './DocumentSummary';
import { deleteDocument } from './documentChanges';
import { nameOf } from './documentRules';
import { documentsKey, showSaved, type TeamDocument } from './documents';
import { knowledgeLabel } from './documentWords';
import { SummaryButton } from './SummaryButton';

interface DocumentListProps {
  documents: readonly TeamDocument[];
  canManage: boolean;
}

/** The documents of a space. Who manages them deletes them here. */
export function DocumentList({ documents, canManage }: DocumentListProps) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // One action serves the whole list, so while a deletion runs the delete buttons of all cards are
  // disabled.
  const { run, busy, error } = useAction(
    async (document: TeamDocument) => {
      // The order matters: when deleteDocument fails, the filter below is not reached and the card
      // stays where it was.
      await deleteDocument(teamId, document);
      await showSaved(teamId, (documents) => documents.filter(({ id }) => id !== document.id));
    },
    {
      ask: (document) => t(`Delete "${nameOf(document)}"?`, `确定删除“${nameOf(document)}”吗？`),
      failure: t('Could not delete this. Please retry.', '没能删除，请重试。'),
      reloads: [documentsKey(teamId)],
    },
  );
  useLeaveGuard(busy);
  if (documents.length === 0) {
    return (
      <EmptyState
        title={t('No documents uploaded yet', '还没有上传文档')}
        description={canManage && t('Click + above to upload a document', '点击上方 + 上传文档')}
      />
    );
  }
  return (
    <>
      {error && <Notice>{error}</Notice>}
      <ul className="flex flex-col gap-3">
        {drawEach(documents, (document) => (
          <DocumentCard key={document.id} document={document} canManage={canManage}>
            {canManage && (
              <IconButton
                label={t('Delete document', '删除文档')}
                size={32}
                disabled={busy}
                onClick={() => run(document)}
              >
                <Trash2 aria-hidden="true" className="size-4" />
              </IconButton>
            )}
          </DocumentCard>
        ))}
      </ul>
    </>
  );
}

interface DocumentCardProps {
  document: TeamDocument;
  canManage: boolean;
  /** Stands beside the name. */
  children: ReactNode;
}

/**
 * The status is spelled out only when it is something other than "ready", and the button for a new
 * summary appears only once it is "ready". The summary decides for itself whether it has anything
 * to show.
 */
function DocumentCard({ document, canManage, children }: DocumentCardProps) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // The defaults cover missing figures. A count or size of 0 is left out below instead of being
  // shown as a zero.
  const { status, created_at, chunk_count = 0, file_size = 0 } = document;
  // Parts that don't apply are false and are filtered out before joining. With 3 chunks and a size
  // of 0, the line is the date followed by "3 chunks", with a single dot between them.
  const figures = [
    formatParts(created_at, language, { month: 'short', day: 'numeric' }),
    chunk_count > 0 && t(`${chunk_count} chunks`, `${chunk_count} 个片段`),
    file_size > 0 && formatFileSize(file_size),
  ];
  return (
    <Card as="li" className="flex flex-col items-start gap-3 p-4 sm:p-5">
      <div className="flex w-full items-start gap-2.5">
        <FileText aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-kv-muted" />
        <div className="min-w-0 flex-1">
          <p className="font-medium wrap-anywhere">{nameOf(document)}</p>
          {status && status !== 'ready' && (
            <p className="text-[13px] text-kv-muted first-letter:uppercase">{t(...knowledgeLabel(status))}</p>
          )}
        </div>
        {children}
      </div>
      <DocumentSummary document={document} canManage={canManage} />
      {canManage && status === 'ready' && <SummaryButton document={document} />}
      <p className="text-[13px] text-kv-muted tabular-nums">{figures.filter(Boolean).join(' · ')}</p>
    </Card>
  );
}
