/*
 * Cuts a long text by CSS alone: the whole text is in the page either way, and the button only
 * takes the clamp off or puts it back.
 */
import { useState } from 'react';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useChatText } from './openChat';

const LONG = 140;

/** A long text begins with three lines and shows the rest when asked for. */
export function ClampedText({ text }: { text: string }) {
  const t = useChatText();
  const [isOpen, setOpen] = useState(false);
  // Length decides, not height: 140 characters get no button, 141 do, and a short text with many
  // line breaks is shown whole.
  const isLong = text.length > LONG;
  return (
    <>
      <p className={mergeClasses('whitespace-pre-line wrap-anywhere', isLong && !isOpen && 'line-clamp-3')}>
        {text}
      </p>
      {isLong && (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="text-[13px] font-medium text-kv-muted hover:text-kv-ink"
        >
          {isOpen ? t('Show less', '收起') : t('Show more', '展开')}
        </button>
      )}
    </>
  );
}
