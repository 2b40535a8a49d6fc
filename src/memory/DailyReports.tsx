/*
 * Lists the daily reports of the open channel's team as cards, under a line that counts them.
 * channelRecord turns the loader into a hook, which the component calls with the team and with
 * whether it is open. The component returns early while there is no list, so everything after that
 * can rely on an array, even an empty one.
 */
import { channelRecord } from '../chat/channel/channelRecord';
import { ReportCard, ReportTexts } from '../chat/people/ReportCard';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { shellClient } from '../core/api/clients';
import { path } from '../core/api/path';
import { readList } from '../core/records';
import { drawEach } from '../core/ui/controls/Boundary';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { LoadingLine } from '../core/ui/loading/LoadingLine';
import { MemoryLoadFailure } from './MemoryLoadFailure';

interface DailyReport {
  id: number | string;
  summary_date: string;
  /**
   * Null or absent leaves the card's note empty; 0 is a number and still reads "0 messages".
   */
  message_count?: number | null;
  content: string;
  /**
   * Nothing here looks into it: it goes to ReportTexts as it came.
   */
  highlights?: unknown;
}

/**
 * The signal goes along with the request, so that an abort ends the request itself.
 */
async function loadDailyReports(teamId: string, signal: AbortSignal) {
  const { data } = await shellClient.get(path`/team-memories/${teamId}/summaries`, { signal });
  return readList<DailyReport>(data);
}

const [useDailyReports] = channelRecord('daily-reports', loadDailyReports);

/** What happened in the open space, day by day. */
export function DailyReports({ isOpen }: { isOpen: boolean }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { data: reports, isLoadingError, refetch } = useDailyReports(teamId, isOpen);
  // Asked before the missing list: a load that failed has no reports either, and in the other
  // order it would read as "Loading..." with no way to retry.
  if (isLoadingError) return <MemoryLoadFailure onRetry={refetch} />;
  if (!reports) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  return (
    <div className="flex flex-col gap-3">
      <p className="flex flex-wrap items-baseline justify-between gap-x-4 text-[13px] text-kv-muted tabular-nums">
        <span className="text-base font-semibold text-kv-ink">{t('Team Daily Report', '每日报告')}</span>
        {reports.length} {t('issues', '期')}
      </p>
      {reports.length === 0 && (
        <EmptyState
          sign="📋"
          title={t('No daily report data', '暂无日报数据')}
          description={t('Daily summary generated next day', '日报在次日生成')}
        />
      )}
      {drawEach(reports, ({ id, summary_date, message_count, content, highlights }) => (
        <ReportCard
          key={id}
          title={summary_date}
          note={typeof message_count === 'number' ? `${message_count} ${t('messages', '条消息')}` : ''}
          content={content}
        >
          <ReportTexts texts={highlights} look="chips" />
        </ReportCard>
      ))}
    </div>
  );
}
