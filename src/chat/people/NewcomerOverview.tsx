import { http } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { Card } from '../../core/ui/Card';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { LoadingLine } from '../../core/ui/LoadingLine';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { useChannelRecord } from '../channel/channelRecord';
import { listOf } from '../model/readRecords';
import { useChatText, useOpenChat } from '../view/openChat';

interface WeeklySummary {
  weekStart: string;
  weekEnd: string;
  content: string;
  highlights?: unknown;
  keyDecisions?: unknown;
}

interface NewcomerContext {
  weeklySummary?: WeeklySummary | null;
}

async function loadContext(teamId: string, signal: AbortSignal) {
  const address = path`/team-memories/${teamId}/context-for-newcomer`;
  return (await http.get<NewcomerContext | null>(address, { signal })).data ?? null;
}

/** What the open space has been doing in the last week. */
export function NewcomerOverview() {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const {
    data: context,
    isPending,
    isLoadingError,
    refetch,
  } = useChannelRecord(teamId, 'newcomer', loadContext);
  if (isPending) return <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>;
  const noData = t('No data', '暂无数据');
  if (isLoadingError) {
    return (
      <LoadFailure language={language} onRetry={refetch}>
        {noData}
      </LoadFailure>
    );
  }
  if (!context) return <p className="text-kv-muted">{noData}</p>;
  if (!context.weeklySummary) {
    return (
      <div className="py-10 text-center">
        <p aria-hidden="true" className="text-4xl">
          📋
        </p>
        <p className="mt-3 font-semibold">{t('No weekly report', '暂无周报')}</p>
        <p className="mt-1 text-sm text-kv-muted">{t('Auto-generated every Monday', '每周一自动生成')}</p>
      </div>
    );
  }
  return <Summary summary={context.weeklySummary} />;
}

function Summary({
  summary: { weekStart, weekEnd, content, highlights, keyDecisions },
}: {
  summary: WeeklySummary;
}) {
  const t = useChatText();
  return (
    <Card as="article">
      <header className="flex flex-wrap items-baseline justify-between gap-x-4 gap-y-1">
        <h4 className="font-semibold">📋 {t('Weekly Summary', '每周总结')}</h4>
        <p className="text-[13px] text-kv-muted tabular-nums">
          {weekStart} ~ {weekEnd}
        </p>
      </header>
      <p className="mt-4 whitespace-pre-line wrap-anywhere text-kv-body">{content}</p>
      <Texts
        title={t('Highlights', '亮点')}
        texts={highlights}
        className="flex flex-wrap gap-1.5 text-[13px] *:rounded-xl *:bg-kv-chip *:px-2.5 *:py-1"
      />
      <Texts
        title={t('Key Decisions', '关键决定')}
        texts={keyDecisions}
        className="list-disc space-y-1 pl-5"
      />
    </Card>
  );
}

function Texts({ title, texts, className }: { title: string; texts: unknown; className: string }) {
  const known = listOf(texts).filter((text) => typeof text === 'string');
  if (known.length === 0) return null;
  return (
    <>
      <h5 className="mt-5 mb-2 text-sm font-semibold">{title}</h5>
      <ul className={mergeClasses('wrap-anywhere text-kv-body', className)}>
        {known.map((text) => (
          <li key={text}>{text}</li>
        ))}
      </ul>
    </>
  );
}
