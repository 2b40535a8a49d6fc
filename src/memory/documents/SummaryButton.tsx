/*
 * Lets a member ask for a document's summary and shows how that stands. A click goes through
 * useAction, with a question about the token cost, to generateSummary, and the list of documents
 * is named for reloading. What is shown afterwards comes from the document's own summary_status,
 * because the summary may be written after the request is answered.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { codeOf } from '../../core/api/errors';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { generateSummary } from './documentChanges';
import { documentsKey, type TeamDocument } from './documents';
import { knowledgeLabel } from './documentWords';

/**
 * Keyed by summary_status; a status without an entry, such as 'generating', gives no note.
 */
const notes: Record<string, TextPair> = {
  quota_paused: ['Quota paused; top up and retry', '额度不足，充值后再次点击'],
  failed: ['Failed; retry available', '生成失败，可重试'],
};

/** Has the summary of a document written, which costs tokens. */
export function SummaryButton({ document }: { document: TeamDocument }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { run, busy, error } = useAction(() => generateSummary(teamId, document), {
    ask: () =>
      t(
        'Generating a summary consumes tokens based on the document size. The summary does not affect knowledge-base operation; it only helps identify the document information. Are you sure you want to generate it?',
        '生成摘要会根据文档大小消耗对应的 Tokens。摘要不影响知识库运行，只用于帮助辨别知识库信息。你确定要生成摘要吗？',
      ),
    // A failure without a code reads as summary_generation_failed, and a code without a label is
    // shown as it is.
    failure: (cause) => t(...knowledgeLabel(codeOf(cause) ?? 'summary_generation_failed')),
    reloads: [documentsKey(teamId)],
  });
  useLeaveGuard(busy);
  // busy covers the request itself, and the status 'generating' covers the writing that goes on
  // after it. Since aria-disabled doesn't stop clicks, the handler tests this value again before
  // it calls run.
  const isWriting = busy || document.summary_status === 'generating';
  // A note takes precedence over the error of the last request, and neither shows while a summary
  // is being written.
  const note = notes[document.summary_status ?? ''];
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5 text-[13px]">
      {/* Truly disabled, it would lose the keyboard's place for as long as the summary takes. */}
      <Button
        variant="outline"
        size="sm"
        loading={isWriting}
        aria-disabled={isWriting}
        onClick={() => isWriting || run()}
      >
        {isWriting
          ? t('Generating summary...', '正在生成摘要...')
          : document.summary
            ? t('Regenerate summary', '重新生成摘要')
            : t('Generate summary', '生成摘要')}
      </Button>
      {!isWriting && (error || note) && (
        <span role="status" className="text-kv-warn">
          {note ? t(...note) : error}
        </span>
      )}
    </div>
  );
}
