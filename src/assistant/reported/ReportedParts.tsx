import type { ReactNode } from 'react';
import { useChatText } from '../../chat/view/openChat';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { isBlocked, type ListActions, type ListChanges, type ReportedEntry } from './reportedList';
import type { useReportedList } from './useReportedList';

type Report = Pick<ReturnType<typeof useReportedList>, 'list' | 'isLost' | 'refetch' | 'problem'>;

interface ReportFrameProps {
  report: Report;
  /** The text for a list that could not be read. */
  lost: string;
  children: ReactNode;
}

/** Stands around a reported list: says that it is on its way, and what went wrong last. */
export function ReportFrame({
  report: { list, isLost, refetch, problem },
  lost,
  children,
}: ReportFrameProps) {
  const t = useChatText();
  return (
    <div className="flex flex-col gap-4 text-sm">
      {children}
      {!list && !isLost && <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>}
      <InSight>
        {problem && <Notice>{problem}</Notice>}
        {isLost && <LoadFailure onRetry={refetch}>{lost}</LoadFailure>}
      </InSight>
    </div>
  );
}

export function OldReportNote() {
  const t = useChatText();
  return (
    <Notice tone="warning">
      {t(
        'Your AI computer has not reported for a while; this is the last list it sent. Actions run when it is back online.',
        '你的 AI 电脑暂时没有同步，下面是它最后一次发来的列表；操作会在它恢复在线后执行。',
      )}
    </Notice>
  );
}

interface EntryActionsProps<Entry, Action extends string> {
  entry: Entry;
  actions: ListActions<Entry, Action>;
  /** What its owner can do with it now. The last one ends it, and stands back. */
  offers: readonly (readonly [action: Action, label: TextPair])[];
  changes: ListChanges<Entry, Action>;
}

/** What happens to an entry, and the buttons for what can be done with it. */
export function EntryActions<Entry extends ReportedEntry, Action extends string>({
  entry,
  actions,
  offers,
  changes: { sent, change },
}: EntryActionsProps<Entry, Action>) {
  const t = useChatText();
  const own = sent?.id === entry.id ? sent.action : undefined;
  const isWaiting = isBlocked(entry, sent);
  const wordsOf = (action: string | null | undefined) => (action ? actions[action as Action] : undefined);
  const doing = wordsOf(own ?? entry.pending)?.doing;
  const failure = wordsOf(entry.failed?.action)?.failure;
  return (
    <>
      {doing && (
        <p role="status" className="text-kv-warn">
          {t(...doing)}
        </p>
      )}
      {!own && !entry.pending && failure && (
        <p role="alert" className="text-kv-err">
          {t(...failure)}
        </p>
      )}
      {offers.length > 0 && (
        <div className="flex flex-wrap gap-2">
          {offers.map(([action, label], index) => (
            // It keeps the keyboard while it is blocked, and when it turns to the opposite.
            <Button
              // biome-ignore lint/suspicious/noArrayIndexKey: each place has its button
              key={index}
              variant={index === offers.length - 1 ? 'ghost' : 'outline'}
              size="sm"
              loading={own === action}
              aria-disabled={isWaiting}
              onClick={() => !isWaiting && change(entry, action)}
            >
              {t(...label)}
            </Button>
          ))}
        </div>
      )}
    </>
  );
}
