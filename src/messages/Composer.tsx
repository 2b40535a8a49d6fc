/*
 * Draws the writing place of a conversation: the message being answered, a banner if the other one
 * can't be written to, and the text box with its button. It keeps no state of its own; text, reply
 * and banner come in as props, and each change goes back through a callback. The two refs belong
 * to the owner as well. Sending has one way out, the form's submit handler, which calls `onSend`.
 */
import { SendHorizontal, TriangleAlert, X } from 'lucide-react';
import type { RefObject } from 'react';
import { Button, IconButton } from '../core/ui/controls/Button';
import { submitOnSendKey } from '../core/ui/controls/inputMethod';
import { excerpt } from './messageRules';
import type { DirectMessage } from './threads';

interface ComposerProps {
  /**
   * Shared with the owner, who puts the focus into the box when a reply begins. Here the Send
   * button uses it for the same purpose.
   */
  box: RefObject<HTMLTextAreaElement | null>;
  text: string;
  onType: (text: string) => void;
  /** Whether an input method is putting a word together. */
  isComposing: RefObject<boolean>;
  replyTo: DirectMessage | undefined;
  onCancelReply: () => void;
  /** Why the other one gets no messages. */
  blocked: string;
  /**
   * Carries no text: the owner already has it from `onType`. It isn't called while the text is
   * blank.
   */
  onSend: () => void;
}

/** Where a message is written, below what it answers. */
export function Composer(props: ComposerProps) {
  const { box, text, onType, isComposing, replyTo, onCancelReply, blocked, onSend } = props;
  // Spaces and line breaks alone count as empty, so ' \n' can't be sent. The text itself stays
  // untrimmed here: 'ok ' goes on with its space.
  const isEmpty = text.trim() === '';
  const placeholder = 'Type a message... (Shift+Enter for new line)';
  return (
    <div className="kovalo-writing-place shrink-0 border-t border-kv-line">
      {replyTo && (
        <div className="flex items-center gap-2 bg-kv-soft py-1 pr-2 pl-4 text-sm text-kv-body">
          <p className="min-w-0 flex-1 truncate">Reply: {excerpt(replyTo.content, 40)}</p>
          <IconButton label="Close" size={36} onClick={onCancelReply}>
            <X aria-hidden="true" className="size-4" />
          </IconButton>
        </div>
      )}
      {blocked && (
        <p role="alert" className="flex items-start gap-2.5 bg-kv-err-bg px-4 py-3 text-sm text-kv-err">
          <TriangleAlert aria-hidden="true" className="mt-px size-[18px] shrink-0" />
          <span className="min-w-0 wrap-anywhere">{blocked}</span>
        </p>
      )}
      <form
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew.
          event.preventDefault();
          // Repeats the button's condition, because a disabled button doesn't stop a submit that a
          // script asks for.
          if (!isEmpty) onSend();
        }}
        className="flex items-end gap-2.5 p-3 sm:p-4"
      >
        {/* The copy of the text behind the box gives it its height. */}
        <div
          data-text={text.slice(0, 2000)}
          className="grid max-h-30 min-h-11 flex-1 grid-rows-[minmax(0,1fr)] overflow-hidden rounded-[14px] border border-kv-line text-[15px] leading-6 focus-within:border-kv-ink after:invisible after:col-start-1 after:row-start-1 after:px-3.5 after:py-2 after:wrap-anywhere after:whitespace-pre-wrap after:content-[attr(data-text)_'_'] pointer-coarse:text-base"
        >
          <textarea
            ref={box}
            rows={1}
            value={text}
            placeholder={placeholder}
            aria-label={placeholder}
            onChange={({ target, nativeEvent }) => {
              // Set before `onType`, so that whoever handles the new text finds the state that
              // belongs to it. The flag is on the browser's own event, hence `nativeEvent`; a ref
              // holds it without another render.
              isComposing.current = (nativeEvent as InputEvent).isComposing;
              onType(target.value);
            }}
            onKeyDown={submitOnSendKey}
            onCompositionEnd={() => {
              // The last input event of a composition may still say `true`, and none has to follow
              // it, so the end is noted here.
              isComposing.current = false;
            }}
            className="col-start-1 row-start-1 size-full min-h-0 resize-none bg-transparent px-3.5 py-2 wrap-anywhere [unicode-bidi:plaintext] outline-none placeholder:truncate placeholder:text-kv-faint max-sm:placeholder:text-xs max-sm:placeholder:leading-6"
          />
        </div>
        <Button
          type="submit"
          className="max-sm:size-11 max-sm:p-0"
          disabled={isEmpty}
          // A press leaves the focus in the text box, and the Enter key leads back there: the button is disabled next.
          onMouseDown={(event) => event.preventDefault()}
          onClick={({ currentTarget }) => currentTarget === document.activeElement && box.current?.focus()}
        >
          <SendHorizontal aria-hidden="true" className="size-[18px]" />
          <span className="max-sm:sr-only">Send</span>
        </Button>
      </form>
    </div>
  );
}
