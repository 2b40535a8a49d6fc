/*
 * Shows one helper task as a list item, with its facts, texts, stop button and a folded brief. The
 * card keeps no state about the task: what it shows follows from `task`, `busy` and the clock, and
 * a stop is passed up through `onStop`. The caller therefore has to send the task back with
 * `pending` or `failed` set for the card to show how the request went.
 */
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Fold } from '../../core/ui/controls/Fold';
import { useNow } from '../../core/ui/texts/useNow';
import {
  elapsedText,
  estimatedFinish,
  type HelperTask,
  helperLine,
  helperTaskTokens,
  helperTime,
  isUnderWay,
  notReported,
  reviewText,
  tokenCounts,
} from './helperTasks';

export interface HelperTaskCardProps {
  task: HelperTask;
  language: Language;
  /** A request to stop a task is on its way. */
  busy: boolean;
  /**
   * Gets the whole task and returns nothing, so the card does not wait for the outcome.
   */
  onStop: (task: HelperTask) => void;
}

/** One task: its progress and outcome, its brief when asked for, and a way to stop it. */
export function HelperTaskCard({ task, language, busy, onStop }: HelperTaskCardProps) {
  const t = textIn(language);
  // Feeds only the elapsed time. The second argument ties the clock to whether the task is under
  // way.
  const now = useNow(10_000, isUnderWay(task));
  const finish = estimatedFinish(task);
  // Without an estimate the second entry is falsy and is skipped when the list is drawn. The
  // finished text serves as the key, which works because each entry begins with a different label.
  // Token counts are grouped by the browser's locale, not by `language`.
  const facts = [
    t('Started: ', '开始：') + helperTime(task.startedAt, language),
    finish && t('Estimated finish: ', '预计完成：') + helperTime(finish, language),
    t('Elapsed: ', '用时：') + elapsedText(task, t, now),
    t('Tokens (reference): ', 'Token（参考）：') + helperTaskTokens(task).toLocaleString(),
  ];
  // The root is an `li`, so the caller supplies the list. Stop is there only while the task is
  // under way, and is locked while any request is being sent or this task's stop is pending.
  // `pending` wins over `failed`, so a retry hides the earlier failure; once `pending` is gone, a
  // failed stop shows its alert and the button works again.
  return (
    <Card as="li" className="flex flex-col items-start gap-3 sm:p-5">
      <div className="flex w-full items-start justify-between gap-4">
        <div className="min-w-0">
          <h5 className="text-[15px] font-medium break-words">{task.name}</h5>
          <p className="mt-0.5 break-words text-kv-muted">{helperLine(task, t)}</p>
        </div>
        {isUnderWay(task) && (
          <Button
            variant="outline"
            size="sm"
            disabled={busy || task.pending}
            onClick={() => onStop(task)}
            className="shrink-0"
          >
            {t('Stop', '停止')}
          </Button>
        )}
      </div>
      {task.progress && <p className="break-words whitespace-pre-line">{task.progress}</p>}
      <ul className="flex flex-wrap gap-x-5 gap-y-1 text-[13px] text-kv-muted">
        {facts.map((fact) => fact && <li key={fact}>{fact}</li>)}
      </ul>
      {task.resultSummary && <p className="break-words whitespace-pre-line">{task.resultSummary}</p>}
      {task.review && <p className="break-words">{reviewText(task.review, t)}</p>}
      {task.errorCode && (
        <p className="break-words text-kv-err">
          {t('Reason: ', '原因：')}
          {task.errorCode}
        </p>
      )}
      {task.pending ? (
        <p role="status" className="text-kv-warn">
          {t('Stop requested; waiting for your AI computer.', '已申请停止，等待 AI 电脑执行。')}
        </p>
      ) : (
        task.failed && (
          <p role="alert" className="text-kv-err">
            {t('The stop request failed. You can retry.', '停止请求未成功，可以重试。')}
          </p>
        )
      )}
      <Fold title={t('Full task brief', '完整任务单')}>
        <Brief task={task} language={language} />
      </Fold>
    </Card>
  );
}

/**
 * Unlike the card, which leaves out absent texts, this keeps its rows in place and says so when
 * something was not reported. A missing redo count reads as 0.
 */
function Brief({ task, language }: { task: HelperTask; language: Language }) {
  const t = textIn(language);
  // `||` rather than `??`, so an empty text also counts as not reported.
  const said = (text: string | undefined) => (
    <span className="whitespace-pre-line">{text || notReported(t)}</span>
  );
  // The order has to match the row's label: input, output, cache read. Counts of 1200, 300 and 50
  // read "1,200 / 300 / 50" in a US English browser.
  const counts = tokenCounts(task).map((count) => count.toLocaleString());
  return (
    <DetailRows
      rows={[
        [t('Goal', '目标'), said(task.brief?.goal)],
        [t('Completion criteria', '完成标准'), said(task.brief?.criteria)],
        [t('Constraints', '约束'), said(task.brief?.constraints)],
        [t('Created', '创建时间'), helperTime(task.createdAt, language)],
        [t('Ended', '结束时间'), helperTime(task.endedAt, language)],
        [t('Redos', '重做次数'), task.redoCount ?? 0],
        [t('Input / output / cache read tokens', '输入 / 输出 / 缓存读取 Token'), counts.join(' / ')],
      ]}
    />
  );
}
