import { ChevronDown } from 'lucide-react';
import { type DOMAttributes, type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Text } from '../../../core/session/texts';
import { IconButton } from '../../../core/ui/controls/Button';
import { EzuSystemImage } from '../../../core/ui/controls/pictures';
import { UnfoldContext } from '../../../core/ui/controls/useUnfolded';
import { useLastKnown } from '../../../core/ui/lists/useLastKnown';
import type { ConversationState } from '../../model/conversationState';
import { useFocusHeir } from '../composer/useFocusHeir';
import { NewMessages } from '../NewMessages';
import { useChatText, useOpenChat } from '../openChat';
import { QuestionDesk } from '../questions/QuestionDesk';
import { useForgetRecords } from '../useConversationRecord';
import { blocksOf, workingRuns } from './blocks';
import { RowBlock } from './RowBlock';
import { type RowSource, type RowViews, rowViews } from './rowViews';
import { createTimeline, type ListRow } from './timeline';
import { useListKeys } from './useListKeys';
import { useListScroll } from './useListScroll';

/*
 * The message list draws only what is near the reader, so that 3,000 messages cost as much as 30.
 *
 * - `timeline.ts` makes one flat list of rows out of the messages, what their runs report and what panels add. It
 *   leaves seams: places above which nothing depends on what comes below. A change builds the rows anew from the last
 *   seam before it.
 * - `blocks.ts` cuts the rows into blocks. A block without a change is the same object, and React leaves it alone.
 * - `RowBlock.tsx` draws the rows of a block. Far from the view only the block's height is left of it; until it has
 *   been drawn once, that is a guess.
 * - `listPlace.ts` says which blocks are near. It follows the end of the list while the reader is there. Anywhere else
 *   it holds the row at the upper edge of the view: whenever a height changes, a guess that proves wrong included, it
 *   scrolls by as much as that row has moved.
 *
 * For a row this means that its component can be unmounted at any time, and nothing that took a request or a decision
 * may live in it. Those belong to the conversation: files (`conversation.files`), sounds (`conversation.sounds`),
 * records (`useConversationRecord`) and what the reader has unfolded (`useUnfolded`).
 */

interface MessageListProps {
  /** The panels that put rows among the messages: a table that never changes. */
  sources?: readonly RowSource[];
  /** Stands in a conversation without messages. */
  empty?: ReactNode;
}

const noSources: readonly RowSource[] = [];
const noRows: readonly ListRow[] = [];

/** The conversation of the open space. Key it by the space. */
export function MessageList({ sources = noSources, empty }: MessageListProps) {
  const { conversation, channel } = useOpenChat();
  const t = useChatText();
  const phase = useStore(conversation.store, (state) => state.phase);
  const messages = useStore(conversation.store, (state) => state.messages);
  const showProgress = channel.showsProgress;
  const [buildTimeline] = useState(createTimeline);
  // biome-ignore lint/correctness/useHookAtTopLevel: the table of panels never changes
  const panels = sources.map((source) => source.useRows());
  const rows = messages.length ? buildTimeline(messages, { showProgress, panels }) : noRows;
  const blocks = useBlocks(rows);
  const runs = useMemo(() => blocks.flatMap(workingRuns), [blocks]);
  const views = useMemo(
    (): RowViews => Object.assign({}, rowViews, ...sources.map((source) => source.views)),
    [sources],
  );
  useForgetRecords();
  const { box, list, isAtEnd, place, onScroll } = useListScroll(conversation);
  useListKeys(box, list);

  return (
    <div className="relative min-h-0 flex-1 overflow-clip">
      <QuestionDesk runs={runs}>
        <UnfoldContext value={place.unfold}>
          <div
            ref={box}
            onScroll={onScroll}
            className="relative h-full overflow-x-hidden overflow-y-auto overscroll-contain bg-white pb-4 contain-strict [overflow-anchor:none]"
          >
            {messages.length > 0 ? (
              <TopLine />
            ) : (
              <div className="absolute inset-0 flex flex-col items-center justify-center-safe overflow-y-auto px-4 py-6 text-center text-sm text-kv-muted md:px-6">
                {phaseText(phase, t)}
                {phase === 'ready' && (empty ?? <Greeting />)}
              </div>
            )}
            <div ref={list} className="mx-auto w-full max-w-[920px]">
              {blocks.map((block, index) => (
                <RowBlock
                  key={block[0]?.key}
                  rows={block}
                  above={blocks[index - 1]?.at(-1)}
                  views={views}
                  place={place}
                />
              ))}
            </div>
          </div>
        </UnfoldContext>
      </QuestionDesk>
      <NewMessages />
      {!isAtEnd && messages.length > 0 && (
        // It lies over the list, and would swallow the wheel.
        <JumpButton onClick={place.toEnd} onWheel={({ deltaY }) => box.current?.scrollBy(0, deltaY)} />
      )}
    </div>
  );
}

function JumpButton(handlers: DOMAttributes<HTMLButtonElement>) {
  const t = useChatText();
  return (
    <IconButton
      {...useFocusHeir()}
      {...handlers}
      label={t('Jump to latest message', '回到最新消息')}
      variant="outline"
      size={40}
      // On a phone the middle belongs to the buttons of the messages.
      className="absolute right-2 bottom-4 animate-kv-rise shadow-kv-float md:right-1/2 md:translate-x-1/2"
    >
      <ChevronDown aria-hidden="true" className="size-5" />
    </IconButton>
  );
}

/** The blocks of the rows; those that did not change stay the same. */
function useBlocks(rows: readonly ListRow[]) {
  const previous = useRef<(readonly ListRow[])[]>([]);
  const blocks = useMemo(() => blocksOf(rows, previous.current), [rows]);
  useLayoutEffect(() => {
    previous.current = blocks;
  }, [blocks]);
  return blocks;
}

function phaseText(phase: ConversationState['phase'], t: Text) {
  if (phase === 'loading') return 'Loading...';
  return phase === 'failed' && t('Could not load chat history', '无法读取聊天记录');
}

function Greeting() {
  const t = useChatText();
  return (
    <>
      <EzuSystemImage mood="happy" className="mb-3" />
      {t('No messages yet. Say hello to your AI.', '还没有消息，开始和你的 AI 聊聊吧')}
    </>
  );
}

/** Above the first message: what came before it. */
function TopLine() {
  const { conversation } = useOpenChat();
  const t = useChatText();
  const phase = useStore(conversation.store, (state) => state.phase);
  const hasOlder = useStore(conversation.store, (state) => state.hasOlder);
  const isLoading = useStore(conversation.store, (state) => state.loadingOlder);
  // Whoever loads the last of them keeps the keyboard's place.
  const isButton = useLastKnown(hasOlder || undefined);
  const text = !hasOlder
    ? t('All messages loaded', '已显示全部消息')
    : isLoading
      ? t('Loading earlier messages…', '正在加载更早的消息…')
      : t('Scroll up for earlier messages', '上滑加载更多消息');
  return (
    <div className="flex h-12 items-center justify-center text-xs text-kv-faint">
      {phaseText(phase, t)}
      {isButton ? (
        <button
          type="button"
          aria-disabled={isLoading || !hasOlder}
          onClick={() => hasOlder && void conversation.loadOlder()}
          className="rounded-full px-3 py-1.5 not-aria-disabled:hover:bg-kv-soft not-aria-disabled:hover:text-kv-ink"
        >
          {text}
        </button>
      ) : (
        phase === 'ready' && text
      )}
    </div>
  );
}
