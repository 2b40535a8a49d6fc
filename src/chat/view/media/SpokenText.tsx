/*
 * Puts the text of a sound behind a button that shows and hides it; the text is only rendered
 * while unfolded.
 */
import { useUnfolded } from '../../../core/ui/controls/useUnfolded';
import { voiceReplyText } from '../../model/voice';
import { PlainText } from '../CollapsibleText';
import { useChatText } from '../openChat';

/** What a sound says, for those who would rather read. */
export function SpokenText({ id, text }: { id: string; text: string }) {
  const t = useChatText();
  // The prefix sets the key apart from the bare id: a1 is kept as "spoken a1".
  const [shown, toggle] = useUnfolded(`spoken ${id}`);
  return (
    <div>
      <button
        type="button"
        aria-expanded={shown}
        onClick={toggle}
        className="mt-1 rounded py-1 text-[13px] text-kv-muted underline-offset-2 hover:text-kv-ink hover:underline"
      >
        {voiceReplyText(shown ? 'hideText' : 'showText', t)}
      </button>
      {shown && <PlainText text={text} />}
    </div>
  );
}
