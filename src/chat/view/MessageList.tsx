/*
 * Turns the messages of the open conversation into rows, groups the rows into blocks and draws
 * them in a scrolling box. The path is messages, `buildTimeline`, `useBlocks`, then one `RowBlock`
 * for each block, which also learns the last row of the block above it. Each step is memoized, so
 * it runs again only when its own input gets a new identity. The same blocks supply the working
 * runs for `QuestionDesk`. Without messages, the box shows the phase or a greeting instead.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Text } from '../../core/session/language';
import { IconButton } from '../../core/ui/Button';
import { EzuSystemImage } from '../../core/ui/pictures';
import type { ConversationState } from '../model/conversationState';
import { blocksOf, createTimeline, type PlacedRow, workingRuns } from '../model/timeline';
import { useChatText, useOpenChat } from './openChat';
import { QuestionDesk } from './questions/QuestionDesk';
import { RowBlock } from './RowBlock';
import { type ListRow, type RowViews, rowViews } from './rowViews';
import { useListScroll } from './useListScroll';

interface MessageListProps {
  /** Rows that panels put among the messages, and how each kind of them is drawn. Both keep their identity. */
  extra?: readonly PlacedRow<ListRow>[];
  /**
   * A new object on each render would rebuild `views` and hand every block a changed prop.
   */
  panelViews?: RowViews;
  /** Stands in a conversation without messages. */
  empty?: ReactNode;
}

/** The conversation of the open space. Key it by the space. */
export function MessageList({ extra, panelViews, empty }: MessageListProps) {
  const { conversation, channel } = useOpenChat();
  const t = useChatText();
  // Each selector takes one field, so a change elsewhere in the store does not draw the list
  // again.
  const phase = useStore(conversation.store, (state) => state.phase);
  const messages = useStore(conversation.store, (state) => state.messages);
  const showProgress = channel.showsProgress;
  // The initializer runs once, which gives this mounted list one builder. A builder made on each
  // render would be a new dependency and defeat the memo below.
  const [buildTimeline] = useState(() => createTimeline<ListRow>());
  // Without messages there are no rows at all, not even the extra ones of panels.
  const rows = useMemo(
    (): readonly ListRow[] =>
      messages.length ? buildTimeline(messages, { showProgress, ...(extra && { extra }) }) : [],
    [buildTimeline, messages, showProgress, extra],
  );
  const blocks = useBlocks(rows);
  const runs = useMemo(() => blocks.flatMap(workingRuns), [blocks]);
  // The panels' views are spread last, so one for a kind that `rowViews` also has takes its place.
  const views = useMemo((): RowViews => ({ ...rowViews, ...panelViews }), [panelViews]);
  // The blocks and the jump button share the same `place`. The box turns off the browser's own
  // scroll anchoring, so the browser does not hold the view when rows above it change.
  const { box, list, isAtEnd, place, onScroll } = useListScroll(conversation);

  return (
    <div className="relative min-h-0 flex-1">
      <QuestionDesk runs={runs}>
        <div
          ref={box}
          onScroll={onScroll}
          className="relative h-full overflow-x-hidden overflow-y-auto overscroll-contain bg-white pb-4 contain-strict [overflow-anchor:none]"
        >
          {messages.length > 0 ? (
            <TopLine />
          ) : (
            <div className="flex min-h-full flex-col items-center justify-center px-6 py-10 text-center text-sm text-kv-muted">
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
      </QuestionDesk>
      {!isAtEnd && messages.length > 0 && (
        <IconButton
          label={t('Jump to latest message', '回到最新消息')}
          variant="outline"
          size={40}
          onClick={place.toEnd}
          className="absolute bottom-4 left-1/2 -translate-x-1/2 animate-kv-rise shadow-kv-float"
        >
          <ChevronDown aria-hidden="true" className="size-5" />
        </IconButton>
      )}
    </div>
  );
}

/** The blocks of the rows; those that did not change stay the same. */
function useBlocks(rows: readonly ListRow[]) {
  // Holds the blocks of the last render that reached the page, for `blocksOf` to compare with. A
  // ref is used because storing them must not cause another render.
  const previous = useRef<(readonly ListRow[])[]>([]);
  const blocks = useMemo(() => blocksOf(rows, previous.current), [rows]);
  // Stored after the commit and not while rendering, so that a render React throws away never
  // becomes the basis for the next comparison.
  useLayoutEffect(() => {
    previous.current = blocks;
  }, [blocks]);
  return blocks;
}

/**
 * Any phase other than loading and failed gives `false`, which React does not draw. Both the empty
 * list and the line above the first message rely on this.
 */
function phaseText(phase: ConversationState['phase'], t: Text) {
  if (phase === 'loading') return 'Loading...';
  return phase === 'failed' && t('Could not load chat history', '无法读取聊天记录');
}

/**
 * The default for `empty`, shown only once the phase is ready, so that nobody is greeted while
 * messages are still loading.
 */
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
  // Three fields decide the line together. Ready without older messages says that all are loaded;
  // older ones give either the loading text or the button, never both. After a failure without
  // older messages only the failure text stands, since nothing shows that the history is complete.
  const phase = useStore(conversation.store, (state) => state.phase);
  const hasOlder = useStore(conversation.store, (state) => state.hasOlder);
  const isLoading = useStore(conversation.store, (state) => state.loadingOlder);
  return (
    <div className="flex h-12 items-center justify-center text-xs text-kv-faint">
      {phaseText(phase, t)}
      {phase === 'ready' && !hasOlder && t('All messages loaded', '已显示全部消息')}
      {hasOlder && isLoading && t('Loading earlier messages…', '正在加载更早的消息…')}
      {hasOlder && !isLoading && (
        <button
          type="button"
          onClick={() => void conversation.loadOlder()}
          className="rounded-full px-3 py-1.5 hover:bg-kv-soft hover:text-kv-ink"
        >
          {t('Scroll up for earlier messages', '上滑加载更多消息')}
        </button>
      )}
    </div>
  );
}
