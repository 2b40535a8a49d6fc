import { Mic } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import type { Text } from '../../../core/session/texts';
import { IconButton } from '../../../core/ui/controls/Button';
import { KovaloSpinner } from '../../../core/ui/loading/Spinner';
import type { MediaCapability } from '../../engine/media';
import { useChatText, useOpenChat } from '../openChat';
import { AttachMenu, type SkillCommand } from './AttachMenu';
import { AttachmentQueue } from './AttachmentQueue';
import { quotaText } from './quotaText';
import { RecordingStrip } from './RecordingStrip';

interface MediaComposerProps {
  capability: MediaCapability;
  /** The user's tokens are used up: no files and no speech until there are new ones. */
  quotaBlocked: boolean;
  /** Opens the purchase of tokens, where there is one. */
  onTopup: (() => void) | undefined;
  skills: readonly SkillCommand[] | undefined;
  /** Stands at the right of the tools, also where no files can be sent. */
  children?: ReactNode;
}

/**
 * Files and speech for the next message. Its parts take their places in the grid of the input box: the files above the
 * text (row 1), below it what is to be said of them (rows 3 and 4) and the tools (row 5, first column). While speech is
 * recorded it has the whole box.
 */
export function MediaComposer({ capability, quotaBlocked, onTopup, skills, children }: MediaComposerProps) {
  const { composer } = useOpenChat().conversation;
  const voiceMode = useStore(composer.store, (state) => state.voiceMode);
  const { enabled, stt } = capability;
  if (voiceMode) return <RecordingStrip />;
  return (
    <>
      {enabled && <AttachmentQueue quotaBlocked={quotaBlocked} onTopup={onTopup} />}
      {enabled && stt && <DictationState />}
      <div className="col-start-1 row-start-5 flex min-w-0 items-center gap-1">
        {enabled && <AttachMenu quotaBlocked={quotaBlocked} skills={skills} />}
        <div className="ml-auto flex min-w-0 items-center gap-1">
          {children}
          {enabled && stt && <Dictation quotaBlocked={quotaBlocked} />}
        </div>
      </div>
    </>
  );
}

/** What becomes of what the microphone heard. */
function DictationState() {
  const { composer, recorder } = useOpenChat().conversation;
  const t = useChatText();
  const isTranscribing = useStore(composer.store, (state) => state.speechAt !== undefined);
  const notice = useStore(composer.store, (state) => state.notice);
  const { denied, error } = useStore(recorder.store);
  const trouble = denied
    ? t('Microphone denied', '麦克风权限被拒绝')
    : error && t('Microphone not available', '麦克风不可用');
  return (
    <div className="col-span-full row-start-4 flex flex-wrap justify-end gap-x-3 px-2 text-right text-xs leading-6">
      <span role="status" className="flex items-center gap-1.5 text-kv-muted">
        {isTranscribing && <KovaloSpinner size={14} />}
        {isTranscribing ? transcribing(t) : notice}
      </span>
      {trouble && <span className="text-kv-err">{trouble}</span>}
    </div>
  );
}

const transcribing = (t: Text) => t('Transcribing…', '正在转文字…');

function Dictation({ quotaBlocked }: { quotaBlocked: boolean }) {
  const { composer, recorder } = useOpenChat().conversation;
  const t = useChatText();
  const isTranscribing = useStore(composer.store, (state) => state.speechAt !== undefined);
  const label = t('Voice to text', '语音转文字输入');
  return (
    <IconButton
      label={label}
      title={quotaBlocked ? quotaText(t) : isTranscribing ? transcribing(t) : label}
      size={40}
      disabled={quotaBlocked || isTranscribing}
      onClick={recorder.start}
    >
      <Mic size={18} />
    </IconButton>
  );
}
