import { useState } from 'react';
import { voiceReplyText } from '../../model/voice';
import { useChatText } from '../openChat';

/** What a sound says, for those who would rather read. */
export function SpokenText({ text }: { text: string }) {
  const t = useChatText();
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
