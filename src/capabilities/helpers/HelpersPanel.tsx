/*
 * Shows the helper report of a team with its time, a refresh button and the task list, and lets
 * the owner stop a task. useHelpers supplies the report and useHelperStop the action, whose busy
 * flag locks the refresh button and the cards and also pauses polling. A failed load shows its
 * notice above the list if older data is still there; the loading line appears only with neither
 * data nor error.
 */
import { RefreshCw } from 'lucide-react';
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { usePageVisible } from '../../core/ui/loading/usePageVisible';
import type { TeamId } from '../useCapabilities';
import { HelperTaskList } from './HelperTaskList';
import { helperTime, isMoving } from './helperTasks';
import { useHelperStop, useHelpers } from './useHelpers';

interface HelpersPanelProps {
  /** Another space gets another panel. */
  teamId: TeamId;
  language: Language;
}

/** The pieces of work that the assistant handed to helpers, which its owner can stop. */
export function HelpersPanel({ teamId, language }: HelpersPanelProps) {
  const t = textIn(language);
  const { stop, busy, problem } = useHelperStop(teamId, language);
  const isVisible = usePageVisible();
  const { data, isError, isFetching, dataUpdatedAt, refetch } = useHelpers(teamId, {
    // Yields 10_000 only while the page is visible, no stop is being sent and a task is running,
    // queued or pending; otherwise false, which means no polling. Once all tasks are over, it
    // takes the refresh button or a stop to load again.
    every: (report) => isVisible && !busy && !!report && isMoving(report) && 10_000,
  });
  // The time of the data decides whether the message still holds: a report newer than the problem
  // takes it away.
  const text = problem.unlessReadSince(dataUpdatedAt);
  return (
    <section className="flex flex-col gap-5 text-sm">
      <p className="text-kv-body">
        {t(
          'Your main AI delegates work to helpers and reviews their results. Stopping waits for your AI computer to receive the request.',
          '主 AI 把工作交给小弟，并检查结果。停止请求会在 AI 电脑收到后执行。',
        )}
      </p>
      <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2">
        <p className="text-[13px] text-kv-muted">
          {data && t('Last reported: ', '最近同步：') + helperTime(data.reportedAt, language)}
        </p>
        <Button variant="outline" size="sm" disabled={busy} onClick={() => refetch()}>
          <RefreshCw aria-hidden="true" className={mergeClasses('size-4', isFetching && 'animate-spin')} />
          {t('Refresh', '刷新')}
        </Button>
      </div>
      <InSight>
        {text && <Notice>{text}</Notice>}
        {isError && (
          <Notice>{t('Could not load helpers. Please retry.', '没能读取小弟任务，请重试。')}</Notice>
        )}
      </InSight>
      {data ? (
        <HelperTaskList tasks={data.tasks} language={language} busy={busy} onStop={stop} />
      ) : (
        !isError && <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>
      )}
    </section>
  );
}
