import { type ReactNode, useRef } from 'react';
import { useStore } from 'zustand';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { isAwaitingAnswer } from '../../model/questions';
import type { TeamMember } from '../../model/records';
import { composerRun } from '../../model/runs';
import type { SlashSource } from '../../model/slashCommands';
import type { SkillCommand } from '../media/AttachMenu';
import { MediaComposer } from '../media/MediaComposer';
import { useMediaCapability } from '../media/useMediaCapability';
import { useChatText, useOpenChat } from '../openChat';
import { usePrivateEventQuestions } from '../questions/usePrivateEventQuestions';
import { type PendingApproval, RunStatusLine } from '../runs/RunStatusLine';
import { QueueBar } from './QueueBar';
import { SendControls } from './SendControls';
import { SuggestionMenu } from './SuggestionMenu';
import { TextBox } from './TextBox';
import { useSuggestions } from './useSuggestions';

interface ComposerProps {
  members: readonly TeamMember[];
  sources: readonly SlashSource[];
  /** The space was disbanded: everything can be read and nothing written. */
  isArchived: boolean;
  /** The space's tokens of this month are used up. */
  isCapped: boolean;
  /** Opens the purchase of tokens, where there is one. */
  onTopup: (() => void) | undefined;
  /** The requests of the assistant that wait for the user's approval. */
  approvals?: readonly PendingApproval[];
  /** What the assistant can be asked to use; without a list nothing is offered. */
  skills?: readonly SkillCommand[] | undefined;
  /** Chooses what the assistant may do by itself; stands among the tools of a private channel. */
  approvalMenu?: ReactNode;
  /** What panels put between the run's line and the text box. */
  children?: ReactNode;
}

const nothing: readonly PendingApproval[] = [];

/** Everything below the messages: what goes on, what is suggested, what waits, and the text box. */
export function Composer({
  members,
  sources,
  isArchived,
  isCapped,
  onTopup,
  approvals = nothing,
  skills,
  approvalMenu,
  children,
}: ComposerProps) {
  const { conversation, channel } = useOpenChat();
  const textBox = useRef<HTMLTextAreaElement>(null);
  const capability = useMediaCapability();
  const voiceMode = useStore(conversation.composer.store, (state) => state.voiceMode);
  const isRunning = useStore(conversation.store, conversation.isRunning);
  const suggestions = useSuggestions(textBox, sources, members);
  return (
    <div className="kovalo-chat-composer @container flex min-h-0 flex-col justify-end px-3 pt-1 pb-[max(10px,env(safe-area-inset-bottom))] md:px-6 md:pb-5">
      <div className="kovalo-writing-place mx-auto flex min-h-0 w-full max-w-[872px] flex-col justify-end">
        {/*
         * However much stands here, the text box stays in sight, and some of the history: less of it where a strip asks for
         * a decision (`data-asks`), which nobody can take without its text, and less of the text box. What is nearest is
         * seen first.
         */}
        <div className="peer/strips -m-1 flex max-h-(--strips-height) min-h-0 shrink-99 flex-col-reverse overflow-y-auto overscroll-contain p-1 [--strips-height:min(0.45*var(--chat-height),max(var(--strips-least),var(--chat-height)-20rem))] [--strips-least:8rem] has-data-asks:[--strips-least:11rem]">
          <div className="shrink-0">
            <RunLine approvals={approvals} />
            {children}
          </div>
        </div>
        {/* Here the questions of a run are answered. */}
        <div data-private-question-anchor="true" className="flex min-h-0 flex-col justify-end" />
        {isArchived && (
          <p className="pb-2 text-center text-sm">🔚 This group has been disbanded, cannot send messages</p>
        )}
        <div
          inert={isArchived}
          className={mergeClasses(
            'peer-has-data-asks/strips:[--left-to-strips:4rem]',
            isArchived && 'opacity-50',
          )}
        >
          <QueueBar />
          {!isArchived && <ReturnedNotice />}
          <div
            data-tools={channel.isPrivate || undefined}
            onPaste={(event) => {
              if (
                capability.enabled &&
                channel.isPrivate &&
                !isCapped &&
                conversation.attachments.paste(event.clipboardData)
              ) {
                event.preventDefault();
              }
            }}
            // A private channel has its tools and the buttons below the text; a group needs only the one line.
            className="group/box relative grid grid-cols-[minmax(0,1fr)_auto] rounded-3xl border border-kv-line bg-white p-2 shadow-kv-float transition-colors focus-within:border-kv-ink"
          >
            <SuggestionMenu suggestions={suggestions} />
            {!voiceMode && <TextBox box={textBox} isRunning={isRunning} suggestions={suggestions} />}
            {channel.isPrivate && (
              <MediaComposer
                capability={capability}
                quotaBlocked={isCapped}
                onTopup={onTopup}
                skills={skills}
              >
                {approvalMenu}
              </MediaComposer>
            )}
            {!voiceMode && <SendControls isRunning={isRunning} isCapped={isCapped} />}
          </div>
        </div>
      </div>
    </div>
  );
}

/** What the assistant does with the user's latest message. */
function RunLine({ approvals }: { approvals: readonly PendingApproval[] }) {
  const { conversation, channel, user } = useOpenChat();
  const run = useStore(conversation.store, ({ phase, messages }) =>
    channel.showsProgress && phase === 'ready' ? composerRun(messages, user.userId) : undefined,
  );
  const { sets } = usePrivateEventQuestions(run);
  return (
    run && <RunStatusLine run={run} approvals={approvals} selectionPending={sets.some(isAwaitingAnswer)} />
  );
}

/** Says why the text is in the box again. */
function ReturnedNotice() {
  const { composer, store } = useOpenChat().conversation;
  const t = useChatText();
  const isReturned = useStore(composer.store, (state) => state.isReturned);
  const isRefused = useStore(composer.store, (state) => state.isRefused);
  // After a reload, only the messages tell whether this one has arrived.
  const isKnown = useStore(store, ({ phase }) => phase !== 'loading');
  return (
    isReturned &&
    isKnown && (
      <p role="alert" className="animate-kv-rise px-3 pb-2 text-[13px] text-kv-err">
        {isRefused
          ? t('This could not be sent.', '未能发送。')
          : t('This could not be sent. Please try again.', '未能发送，请重试。')}
      </p>
    )
  );
}
