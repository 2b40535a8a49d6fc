/*
 * Draws the card under a message that reports on its run: open questions, a badge with a sentence,
 * the age of the last status and the foldable progress. The questions are read once here and
 * passed down, because they also decide whether the card shows at all and whether it counts as
 * waiting for the user. Where the channel shows progress in the list itself, the questions are all
 * that remains.
 */
import { ChevronDown } from 'lucide-react';
import { Badge } from '../../../core/ui/controls/Card';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { useUnfolded } from '../../../core/ui/controls/useUnfolded';
import { useNow } from '../../../core/ui/texts/useNow';
import { isAwaitingAnswer } from '../../model/questions';
import type { PrivateEvent, ProgressMessage } from '../../model/records';
import { isRunCardHidden, isRunClosed, isRunSettled, isRunWorking, isTerminal } from '../../model/runs';
import {
  heartbeatLabel,
  runBadge,
  runCardText,
  runCompletedLabel,
  runWorkingLabel,
} from '../../model/runTexts';
import { formatDuration } from '../../model/times';
import { Dots } from '../Dots';
import { TimeAgo } from '../MessageFooter';
import { ChatMarkdown } from '../markdown/ChatMarkdown';
import { useChatText, useOpenChat } from '../openChat';
import { PrivateEventQuestions } from '../questions/PrivateEventQuestions';
import { usePrivateEventQuestions } from '../questions/usePrivateEventQuestions';

/** What became of a message that the assistant works on. Where progress stands in the list, only its questions. */
export function RunStatusCard({ run }: { run: PrivateEvent }) {
  const { channel } = useOpenChat();
  const t = useChatText();
  // Has to stand before the early returns below, since hooks must run in the same order on every
  // render.
  const questions = usePrivateEventQuestions(run);
  const card = <PrivateEventQuestions run={run} questions={questions} />;
  if (channel.showsProgress) return card;

  const items = run.progressMessages ?? [];
  // Progress messages and question sets count together as content: two messages and one set are
  // passed as 3.
  if (isRunCardHidden(run, items.length + questions.sets.length)) return null;
  // An unanswered set counts only while the run works; once it has ended, nobody waits for the
  // answer.
  const isAsking = isRunWorking(run) && questions.sets.some(isAwaitingAnswer);
  // The moving dots would mislead once the run is closed, a reply exists or the user has the next
  // move, so each of these turns them off.
  const isWorking = isRunWorking(run) && !isRunClosed(run) && !run.hasAgentReply && !isAsking;
  const badge = runBadge(run, isAsking, t);
  return (
    <div className="mt-2 w-full min-w-64 space-y-2 rounded-2xl border border-kv-line bg-white px-3.5 py-3 text-left text-[13px] text-kv-body">
      {isAsking && <p className="font-medium text-kv-warn">{t('Waiting for your answer', '等待你回答')}</p>}
      {card}
      <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
        <Badge tone={badge.tone}>{badge.text}</Badge>
        <span className="min-w-0 flex-1 basis-40 wrap-anywhere">{runCardText(run, isAsking, t)}</span>
        <Heartbeat run={run} />
      </div>
      {items.length > 0 ? (
        <Progress
          key={`${run.eventId} ${isRunSettled(run)}`}
          id={`${run.eventId} ${isRunSettled(run)}`}
          items={items}
          startsOpen={!isRunSettled(run)}
        >
          {isWorking && <Working />}
          <Completed text={runCompletedLabel(run, t)} />
        </Progress>
      ) : (
        isWorking && <Working />
      )}
    </div>
  );
}

/**
 * Tells how long ago the run last reported. A missing or unreadable `statusUpdatedAt` parses to
 * NaN and shows nothing, even for a run that is over.
 */
function Heartbeat({ run }: { run: PrivateEvent }) {
  const t = useChatText();
  const beat = Date.parse(run.statusUpdatedAt ?? '');
  const isOver = isTerminal(run);
  // The one-second clock is asked for only when an age is displayed; "Finished" and an empty
  // result don't need it.
  const now = useNow(1000, !isOver && !Number.isNaN(beat));
  if (Number.isNaN(beat)) return null;
  // Both times are in milliseconds, the duration in seconds: a beat 7000 ms old is formatted from
  // 7.
  const text = isOver ? 'Finished' : `${heartbeatLabel(t)}: ${formatDuration((now - beat) / 1000)} ago`;
  return <span className="text-xs text-kv-faint tabular-nums">{text}</span>;
}

interface ProgressProps {
  /**
   * Names the fold state. It joins the event with whether the run is settled, and the caller uses
   * the same string as `key`, so settling mounts a new list that starts folded by default.
   */
  id: string;
  items: readonly ProgressMessage[];
  startsOpen: boolean;
  /**
   * Stands below the messages and folds away with them.
   */
  children: React.ReactNode;
}

/**
 * Folded messages aren't rendered at all, so the button's count is what tells that they exist.
 */
function Progress({ id, items, startsOpen, children }: ProgressProps) {
  const t = useChatText();
  const [isOpen, toggle] = useUnfolded(id, startsOpen);
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={toggle}
        className="flex items-center gap-1 text-xs font-medium text-kv-muted hover:text-kv-ink"
      >
        {isOpen
          ? t('Collapse progress', '收起进度')
          : t(`Show progress (${items.length})`, `展开进度 (${items.length})`)}
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('size-3.5 transition-transform', isOpen && 'rotate-180')}
        />
      </button>
      {isOpen && (
        <div className="space-y-1.5">
          {items.map((item) => (
            <ProgressBubble key={item.messageKey} item={item} />
          ))}
          {children}
        </div>
      )}
    </>
  );
}

/**
 * One progress message as markdown with its line breaks kept. Without `createdAt` the time is left
 * out and the label stands alone.
 */
function ProgressBubble({ item }: { item: ProgressMessage }) {
  const t = useChatText();
  return (
    <div className="rounded-xl bg-kv-soft px-3 py-2">
      <div className="flex justify-between gap-3 text-xs text-kv-faint">
        <span>{t('Progress', '进度')}</span>
        {item.createdAt && <TimeAgo time={item.createdAt} />}
      </div>
      <ChatMarkdown
        content={item.text}
        keepsLines
        language={useOpenChat().channel.language}
        className="mt-0.5 text-[13px] leading-normal"
      />
    </div>
  );
}

const Working = () => (
  <p className="flex items-center gap-2 text-kv-muted">
    <Dots />
    {runWorkingLabel(useChatText())}
  </p>
);

/**
 * An empty `text` is returned as it is, and React draws nothing for an empty string.
 */
const Completed = ({ text }: { text: string }) => text && <p className="font-medium text-kv-ok">{text}</p>;
