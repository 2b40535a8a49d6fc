import { type RefObject, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { Text } from '../../../core/session/texts';
import { isComposing } from '../../../core/ui/controls/inputMethod';
import { useIsTouch } from '../../../core/ui/controls/useIsTouch';
import { rewriteBox } from '../../../core/ui/focus/rewriteBox';
import { useChatText, useOpenChat } from '../openChat';
import { suggestionId, suggestListId } from './SuggestList';
import type { Suggestions } from './useSuggestions';

interface TextBoxProps {
  box: RefObject<HTMLTextAreaElement | null>;
  /** The assistant is at work: what is written waits for its turn. */
  isRunning: boolean;
  suggestions: Suggestions;
}

/** More letters than the box ever shows. */
const FULL_BOX = 5000;

/** Where the user writes. It grows with the text, up to a third of what is visible. */
export function TextBox({ box, isRunning, suggestions }: TextBoxProps) {
  const { conversation, channel } = useOpenChat();
  const { composer } = conversation;
  const text = useStore(composer.store, (state) => state.text);
  const focus = useStore(composer.store, (state) => state.focus);
  const isTouch = useIsTouch();
  const placeholder = placeholderFor(isTouch, isRunning, useChatText());
  const { entries, index, pick } = suggestions;
  const isSuggesting = entries.length > 0;
  const [hasKeyboard, setHasKeyboard] = useState(false);

  // What was wished for before the box came into sight has had its time.
  const [past] = useState(focus);
  useEffect(() => {
    if (!focus || focus === past) return;
    box.current?.focus();
    box.current?.setSelectionRange(focus.caret, focus.caret);
  }, [focus, past, box]);

  // What others put into the text leaves the caret with its words.
  useEffect(
    () =>
      composer.store.subscribe(
        (now, before) => now.text !== before.text && rewriteBox(box.current, now.text),
      ),
    [composer, box],
  );

  // Whoever has a keyboard at hand can write as soon as the box is open; on a phone, half the screen would go. After an
  // update the box waits to be asked: by then somebody may type for another place.
  useEffect(() => {
    if (!isTouch && document.activeElement === document.body) composer.focus();
  }, [isTouch, composer]);

  return (
    <>
      {!text && <NarrowPlaceholder text={placeholder} />}
      {/* The copy of the text behind the box gives it its height, without measuring. It ends where the box is full. */}
      <div
        data-text={text.slice(0, FULL_BOX)}
        className="col-start-1 row-start-2 grid group-data-tools/box:col-span-full max-h-[max(44px,min(240px,0.3*var(--chat-height)-var(--left-to-strips,0px)))] min-h-11 grid-rows-[minmax(0,1fr)] overflow-hidden text-base leading-6 after:invisible after:col-start-1 after:row-start-1 after:px-2 after:py-2.5 after:wrap-anywhere after:whitespace-pre-wrap after:content-[attr(data-text)_'_']"
      >
        <textarea
          ref={box}
          rows={1}
          value={text}
          // Nobody is stopped in the middle of a text.
          disabled={channel.isUpdating && !hasKeyboard}
          onFocus={() => setHasKeyboard(true)}
          onBlur={() => setHasKeyboard(false)}
          placeholder={placeholder}
          aria-label={placeholder}
          aria-autocomplete="list"
          aria-controls={isSuggesting ? suggestListId : undefined}
          aria-activedescendant={isSuggesting && index >= 0 ? suggestionId(index) : undefined}
          onChange={({ target, nativeEvent }) =>
            composer.type(target.value, target.selectionStart, (nativeEvent as InputEvent).isComposing)
          }
          onCompositionEnd={({ currentTarget: { value, selectionStart } }) =>
            composer.type(value, selectionStart)
          }
          onKeyDown={(event) => {
            const { key, shiftKey } = event;
            const press = { key, shiftKey, isComposing: isComposing(event.nativeEvent) };
            // Where nothing can be sent now, Enter makes a new line as well.
            if (conversation.press(press, isTouch || channel.isUpdating, entries, pick))
              event.preventDefault();
          }}
          className="col-start-1 row-start-1 size-full min-h-0 resize-none overflow-y-auto bg-transparent px-2 py-2.5 wrap-anywhere text-kv-ink [unicode-bidi:plaintext] outline-none placeholder:text-kv-faint @max-xl:placeholder:text-transparent disabled:cursor-not-allowed disabled:text-kv-muted"
        />
      </div>
    </>
  );
}

/** A narrow page has no room for the whole line: what the keys do stands small below the invitation. */
function NarrowPlaceholder({ text }: { text: string }) {
  const [invitation, keys] = text.split(/\s?(?=[(（])/);
  return (
    <div
      aria-hidden="true"
      className="pointer-events-none col-start-1 row-start-2 group-data-tools/box:col-span-full flex h-0 flex-wrap items-baseline gap-x-1 px-2 pt-2.5 text-kv-faint @xl:hidden"
    >
      <span className="leading-6">{invitation}</span>
      <span className="-mt-0.5 max-w-full truncate text-xs">{keys}</span>
    </div>
  );
}

function placeholderFor(isTouch: boolean, isRunning: boolean, t: Text) {
  if (isTouch) {
    return isRunning
      ? t('Type a message… (queue while AI is working)', '输入消息…（可先加入待发队列）')
      : t(
          'Type a message… (Enter for new line, click the button to send)',
          '输入消息…（回车换行，点击按钮发送）',
        );
  }
  return isRunning
    ? t(
        'Type a message… (Enter to queue, Shift+Enter for new line)',
        '输入消息…（Enter 加入待发队列，Shift+Enter 换行）',
      )
    : t(
        'Type a message… (Enter to send, Shift+Enter for new line)',
        '输入消息…（Enter 发送，Shift+Enter 换行）',
      );
}
