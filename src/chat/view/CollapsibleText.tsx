import { useLayoutEffect, useRef, useState } from 'react';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useUnfolded } from '../../core/ui/controls/useUnfolded';
import { useChatText } from './openChat';

const TALL_PX = 250;

/** A text as somebody wrote it. Each of its lines finds its own direction. */
export function PlainText({ text }: { text: string }) {
  return <p className="leading-[1.6] wrap-anywhere whitespace-pre-wrap [unicode-bidi:plaintext]">{text}</p>;
}

/** A long text that the user wrote: its beginning, and the rest when asked for. */
export function CollapsibleText({ id, text }: { id: string; text: string }) {
  const t = useChatText();
  const body = useRef<HTMLDivElement>(null);
  const [isTall, setTall] = useState(false);
  const [isOpen, toggle] = useUnfolded(id);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another height
  useLayoutEffect(() => setTall((body.current?.scrollHeight ?? 0) > TALL_PX), [text]);

  if (!isTall) {
    return (
      <div ref={body}>
        <PlainText text={text} />
      </div>
    );
  }
  return (
    <>
      <div
        ref={body}
        className={mergeClasses(
          !isOpen && 'max-h-[220px] overflow-hidden mask-b-from-[160px] mask-b-to-[220px]',
        )}
      >
        <PlainText text={text} />
      </div>
      <div className="mt-2 border-t border-current/15 pt-1.5 text-right">
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={toggle}
          className="text-[13px] font-medium opacity-80 hover:opacity-100"
        >
          {isOpen ? t('Show less ▲', '收起 ▲') : t('Show more ▼', '展开全文 ▼')}
        </button>
      </div>
    </>
  );
}
