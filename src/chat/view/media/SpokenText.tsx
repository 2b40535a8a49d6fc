import { useState } from 'react';
import type { Text } from '../../../core/session/language';
import { voiceReplyText } from '../../model/voice';

/** What a sound says, for those who would rather read. */
export function SpokenText({ text, t }: { text: string; t: Text }) {
  const [shown, setShown] = useState(false);
  return (
    <div>
      <button
        type="button"
        aria-expanded={shown}
        onClick={() => setShown(!shown)}
        className="mt-1 rounded py-1 text-[13px] text-kv-muted underline-offset-2 hover:text-kv-ink hover:underline"
      >
        {voiceReplyText(shown ? 'hideText' : 'showText', t)}
      </button>
      {shown && <p className="mt-1 whitespace-pre-wrap wrap-anywhere">{text}</p>}
    </div>
  );
}
