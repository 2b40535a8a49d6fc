import { Mic } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { type Language, type Text, useText } from '../../../core/session/language';
import { IconButton } from '../../../core/ui/Button';
import { KovaloSpinner } from '../../../core/ui/Spinner';
import type { MediaCapability } from '../../engine/media';
import type { Conversation } from '../../engine/openConversation';
import { AttachMenu, type SkillCommand } from './AttachMenu';
import { AttachmentQueue } from './AttachmentQueue';
import { quotaText } from './quotaText';
import { RecordingStrip } from './RecordingStrip';

export interface MediaComposerProps {
  conversation: Conversation;
  capability: MediaCapability;
  language: Language;
  /** The user's tokens are used up: no files and no speech until there are new ones. */
  quotaBlocked: boolean;
  onTopup: () => void;
  /** Adds the commands that only an AI computer knows. */
  isManagedVm: boolean;
  skills: readonly SkillCommand[];
  /** Stands at the right of the tools. */
  children?: ReactNode;
}

/**
 * Files and speech for the next message. Its parts take their places in the grid of the input box: the files above the
 * text (row 1), the tools below it (row 3, first column). While speech is recorded it has the whole box.
 */
export function MediaComposer(props: MediaComposerProps) {
  const { conversation, capability, language, quotaBlocked, onTopup, children } = props;
  const t = useText(language);
  const voiceMode = useStore(conversation.composer.store, (state) => state.voiceMode);
  if (!capability.enabled) return null;
  if (voiceMode) return <RecordingStrip recorder={conversation.recorder} language={language} />;
  return (
    <>
      <AttachmentQueue
        conversation={conversation}
        quotaBlocked={quotaBlocked}
        onTopup={onTopup}
        language={language}
      />
      <div className="col-start-1 row-start-3 flex min-w-0 items-center gap-1">
        <AttachMenu {...props} />
        <div className="ml-auto flex min-w-0 items-center gap-1">
          {children}
          {capability.stt && <Dictation conversation={conversation} quotaBlocked={quotaBlocked} t={t} />}
        </div>
      </div>
    </>
  );
}

interface DictationProps {
  conversation: Conversation;
  quotaBlocked: boolean;
  t: Text;
}

/** The microphone, and what becomes of what it heard. */
function Dictation({ conversation: { composer, recorder }, quotaBlocked, t }: DictationProps) {
  const isTranscribing = useStore(composer.store, (state) => state.transcribing);
  const notice = useStore(composer.store, (state) => state.notice);
  const { denied, error } = useStore(recorder.store);
  const transcribing = t('Transcribing…', '正在转文字…');
  const trouble = denied ? t('Microphone denied', '麦克风权限被拒绝') : error;
  const title = quotaBlocked
    ? quotaText(t)
    : isTranscribing
      ? transcribing
      : t('Voice to text', '语音转文字输入');
  return (
    <>
      <span role="status" className="flex min-w-0 items-center gap-1.5 text-xs text-kv-muted">
        {isTranscribing && <KovaloSpinner size={14} />}
        <span className="truncate">{isTranscribing ? transcribing : notice}</span>
      </span>
      {trouble && <span className="truncate text-xs text-kv-err">{trouble}</span>}
      <IconButton
        label={t('Voice to text', '语音转文字输入')}
        title={title}
        size={40}
        disabled={quotaBlocked || isTranscribing}
        onClick={recorder.start}
      >
        <Mic size={18} />
      </IconButton>
    </>
  );
}
