/*
 * Fetches the newcomer context of the open space and shows its weekly summary as a report card.
 * The request goes through a hook built by `channelRecord`, and the component turns its states
 * into loading, failure, no context, no summary or the report, in that order. The optional lists
 * go unchecked to `ReportTexts`, which sorts out what can be shown.
 */
import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { channelRecord } from '../channel/channelRecord';
import { useChatText, useOpenChat } from '../view/openChat';
import { ReportCard, ReportTexts } from './ReportCard';

interface WeeklySummary {
  weekStart: string;
  weekEnd: string;
  content: string;
  /**
   * Left as `unknown` because nothing here checks its shape; `ReportTexts` accepts whatever
   * arrives and draws nothing when there is no text in it.
   */
  highlights?: unknown;
  keyDecisions?: unknown;
}

interface NewcomerContext {
  weeklySummary?: WeeklySummary | null;
}

async function loadContext(teamId: string, signal: AbortSignal) {
  const address = path`/team-memories/${teamId}/context-for-newcomer`;
  // A missing `data` becomes null, so an answer without content is one definite value. The signal
  // lets the request be cancelled.
  return (await shellClient.get<NewcomerContext | null>(address, { signal })).data ?? null;
}

/**
 * Called once for the module, not in the component, so each render uses the same hook.
 */
const [useNewcomerContext] = channelRecord('newcomer', loadContext);

/** What the open space has been doing in the last week. */
export function NewcomerOverview() {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const { data: context, isPending, isLoadingError, refetch } = useNewcomerContext(teamId);
  if (isPending) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  const noData = t('No data', '暂无数据');
  if (isLoadingError) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {noData}
      </LoadFailure>
    );
  }
  // The request succeeded but brought no context. It reads like the failure above, only without a
  // way to retry, as trying again is meant for errors.
  if (!context) return <p className="text-kv-muted">{noData}</p>;
  // Null and a missing field are treated alike: the space has a context, but no report yet.
  if (!context.weeklySummary) {
    return (
      <EmptyState
        sign="📋"
        title={t('No weekly report', '暂无周报')}
        description={t('Auto-generated every Monday', '每周一自动生成')}
      />
    );
  }
  // The dates are put into the note as they come, without parsing: 2026-03-02 and 2026-03-08 give
  // '2026-03-02 ~ 2026-03-08'.
  const { weekStart, weekEnd, content, highlights, keyDecisions } = context.weeklySummary;
  return (
    <ReportCard
      title={`📋 ${t('Weekly Summary', '每周总结')}`}
      note={`${weekStart} ~ ${weekEnd}`}
      content={content}
    >
      <ReportTexts title={t('Highlights', '亮点')} texts={highlights} look="chips" />
      <ReportTexts title={t('Key Decisions', '关键决定')} texts={keyDecisions} look="points" />
    </ReportCard>
  );
}
