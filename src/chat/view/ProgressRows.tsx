/*
 * Draws what the assistant does during a run as rows of the message list: a single progress line,
 * a group folded into one button, and the closing text of a run without a reply. The exported
 * components receive a timeline row that is already narrowed to their kind. Single lines and the
 * lines of an open group go through the same ProgressLine, while sender and markdown language come
 * from the channel of the open chat.
 */
import { ChevronDown } from 'lucide-react';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useUnfolded } from '../../core/ui/controls/useUnfolded';
import { assistantOf } from '../model/messageSender';
import type { ProgressMessage } from '../model/records';
import { runFailureText } from '../model/runTexts';
import type { TimelineRow } from './list/timeline';
import { TimeAgo } from './MessageFooter';
import { MessageFrame } from './MessageFrame';
import { ChatMarkdown } from './markdown/ChatMarkdown';
import { useChatText, useOpenChat } from './openChat';

/**
 * Picks the member of the TimelineRow union with the given `kind`, so a component can read fields
 * that just this kind has, such as `items` of a group. A kind that the union doesn't know fails to
 * compile.
 */
type RowOf<Kind extends TimelineRow['kind']> = Extract<TimelineRow, { kind: Kind }>;

/** One line of what the assistant is doing. */
export function ProgressRow({ row, continued }: { row: RowOf<'progress'>; continued: boolean }) {
  return <ProgressLine item={row.item} continued={continued} />;
}

/**
 * Takes the bare message and not a row, because the messages inside a group have no row of their
 * own. Without a `createdAt` the time is left out and the text stands alone.
 */
function ProgressLine({ item, continued }: { item: ProgressMessage; continued: boolean }) {
  const { channel } = useOpenChat();
  return (
    <MessageFrame
      sender={assistantOf(channel)}
      continued={continued}
      quiet
      data-testid="private-progress-message"
    >
      <div className="flex flex-wrap items-baseline gap-x-2">
        <ChatMarkdown content={item.text} language={channel.language} className="text-sm leading-normal" />
        {item.createdAt && (
          <TimeAgo time={item.createdAt} className="text-xs whitespace-nowrap text-kv-faint" />
        )}
      </div>
    </MessageFrame>
  );
}

/** The lines of a finished run, folded into one button. */
export function ProgressGroupRow({ row }: { row: RowOf<'progress-group'> }) {
  const t = useChatText();
  const { eventId, items, status } = row;
  // The fold is asked for by the id of the run's event, not by position or count, so a group that
  // moves in the list or gains lines keeps asking with the same key.
  const [isOpen, toggle] = useUnfolded(eventId);
  const count = items.length;
  // Just 'replied' counts as done; any other status gets the process log wording and the faint
  // dot. A replied run with 12 items reads "Completed · View 12 progress updates", and once open
  // "Hide 12 progress updates".
  const isDone = status === 'replied';
  const label = isDone
    ? t(`Completed · View ${count} progress updates`, `已完成 · 查看 ${count} 条过程进展`)
    : t(`Process log · View ${count} progress updates`, `执行过程 · 查看 ${count} 条过程进展`);
  return (
    <div data-testid="private-progress-group" className="pt-3">
      <button
        type="button"
        data-testid="private-progress-group-toggle"
        aria-expanded={isOpen}
        onClick={toggle}
        className="ml-[42px] inline-flex min-h-8 items-center gap-2 rounded-full bg-kv-soft px-3.5 text-[13px] text-kv-muted hover:bg-kv-chip hover:text-kv-ink"
      >
        <span
          aria-hidden="true"
          className={mergeClasses('size-1.5 rounded-full', isDone ? 'bg-kv-ok' : 'bg-kv-faint')}
        />
        {isOpen ? t(`Hide ${count} progress updates`, `收起 ${count} 条过程进展`) : label}
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('size-3.5 transition-transform', isOpen && 'rotate-180')}
        />
      </button>
      {isOpen && (
        <div data-testid="private-progress-group-items">
          {items.map((item) => (
            <ProgressLine key={item.messageKey} item={item} continued />
          ))}
        </div>
      )}
    </div>
  );
}

/** What the assistant says at the end of a run without a reply. */
export function RunEndRow({ row, continued }: { row: RowOf<'run-end'>; continued: boolean }) {
  const { channel } = useOpenChat();
  // `useChatText()` is called inside the JSX below. It is a hook, so that expression must stay
  // unconditional.
  return (
    <MessageFrame
      sender={assistantOf(channel)}
      continued={continued}
      data-testid="private-progress-terminal"
      below={<TimeAgo time={row.createdAt} className="mt-1 px-1.5 text-xs text-kv-faint" />}
    >
      <ChatMarkdown content={runFailureText(row, useChatText())} language={channel.language} />
    </MessageFrame>
  );
}
