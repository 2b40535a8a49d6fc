import { type ReactNode, useRef } from 'react';
import { useStore } from 'zustand';
import { isAwaitingAnswer } from '../../model/questions';
import type { TeamMember } from '../../model/records';
import { composerRun } from '../../model/runs';
import type { SlashSource } from '../../model/slashCommands';
import { MediaComposer } from '../media/MediaComposer';
import { useMediaCapability } from '../media/useMediaCapability';
import { useOpenChat } from '../openChat';
import { usePrivateEventQuestions } from '../questions/usePrivateEventQuestions';
import { RunStatusLine } from '../runs/RunStatusLine';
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
  /** What panels put between the run's line and the text box. */
  children?: ReactNode;
}

/** Everything below the messages: what goes on, what is suggested, what waits, and the text box. */
export function Composer({ members, sources, isArchived, isCapped, onTopup, children }: ComposerProps) {
  const { conversation, channel } = useOpenChat();
  const textBox = useRef<HTMLTextAreaElement>(null);
  const capability = useMediaCapability();
  const voiceMode = useStore(conversation.composer.store, (state) => state.voiceMode);
  const isRunning = useStore(conversation.store, conversation.isRunning);
  const suggestions = useSuggestions(textBox, sources, members);
  return (
    <div className="kovalo-chat-composer shrink-0 px-3 pt-1 pb-[max(10px,env(safe-area-inset-bottom))] md:px-6 md:pb-5">
      <div className="mx-auto max-w-[872px]">
        <RunLine />
        {children}
        {isArchived && (
          <p className="pb-2 text-center text-sm">🔚 This group has been disbanded, cannot send messages</p>
        )}
        <div inert={isArchived} className="inert:opacity-50">
          <QueueBar />
          <div
            data-private-question-anchor="true"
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
            {channel.isPrivate && (
              <MediaComposer capability={capability} quotaBlocked={isCapped} onTopup={onTopup} />
            )}
            {!voiceMode && (
              <>
                <TextBox box={textBox} isRunning={isRunning} suggestions={suggestions} />
                <SendControls isRunning={isRunning} isCapped={isCapped} />
              </>
            )}
          </div>
        </div>
      </div>
    </div>
  );
}

/** What the assistant does with the user's latest message. */
function RunLine() {
  const { conversation, channel, user } = useOpenChat();
  const run = useStore(conversation.store, ({ phase, messages }) =>
    channel.showsProgress && phase === 'ready' ? composerRun(messages, user.userId) : undefined,
  );
  const { sets } = usePrivateEventQuestions(run);
  return run && <RunStatusLine run={run} approvals={[]} selectionPending={sets.some(isAwaitingAnswer)} />;
}
