import { X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { toggled } from '../../records';
import { Button } from './Button';
import { ChoiceButtons } from './ChoiceButtons';
import { Input } from './fields';
import { isComposing } from './inputMethod';

interface TagPickerProps {
  /** What the tags are called: the name of the whole. */
  label: string;
  tags: readonly string[];
  onChange: (tags: string[]) => void;
  /** Tags to press, each as it is stored and as it reads. */
  options?: readonly (readonly [tag: string, text: string])[];
  /** With these texts there is a box for tags of one's own. */
  own?: { placeholder: string; add: string };
  /** Stands before each chosen tag: "#". */
  sign?: string;
  /** A tag is only ever added: its option can't be pressed again, and its text stays in the box. */
  addOnly?: boolean;
  disabled?: boolean;
}

/** A list of tags: chosen from options, typed, and removed one by one. */
export function TagPicker({
  label,
  tags,
  onChange,
  options = [],
  own,
  sign = '',
  addOnly = false,
  disabled,
}: TagPickerProps) {
  const [text, setText] = useState('');

  function add() {
    const tag = text.trim();
    const isThere = tags.includes(tag);
    if (tag && !isThere) onChange([...tags, tag]);
    if (tag && !(isThere && addOnly)) setText('');
  }

  // What was typed and not added goes out with the form around it, which reads its tags right after this.
  const box = useRef<HTMLInputElement>(null);
  const addFirst = useEffectEvent(() => flushSync(add));
  useEffect(() => {
    const form = box.current?.form;
    form?.addEventListener('submit', addFirst);
    return () => form?.removeEventListener('submit', addFirst);
  }, []);

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    // Enter would send the form around it.
    event.preventDefault();
    add();
  }

  const toggle = (tag: string) => onChange(toggled(tags, tag));

  return (
    <fieldset aria-label={label} disabled={disabled} className="flex min-w-0 flex-col gap-3">
      {tags.length > 0 && (
        <ul className="flex flex-wrap gap-2">
          {tags.map((tag) => (
            <li
              key={tag}
              className="flex max-w-full items-center gap-1 rounded-full bg-kv-chip py-1 pr-1 pl-3 text-[13px]"
            >
              <span className="truncate">
                {sign}
                {tag}
              </span>
              <button
                type="button"
                aria-label={`× ${tag}`}
                onClick={() => toggle(tag)}
                className="kovalo-reach rounded-full p-1 text-kv-muted hover:bg-kv-chip-hover hover:text-kv-ink"
              >
                <X aria-hidden="true" className="size-3.5" />
              </button>
            </li>
          ))}
        </ul>
      )}
      {own && (
        <div className="flex gap-2">
          <Input
            ref={box}
            aria-label={own.placeholder}
            placeholder={own.placeholder}
            value={text}
            onChange={(event) => setText(event.target.value)}
            onKeyDown={onKeyDown}
          />
          <Button variant="secondary" onClick={add}>
            {own.add}
          </Button>
        </div>
      )}
      {options.length > 0 && (
        <ChoiceButtons look="chips" options={options} value={tags} onChange={toggle} addOnly={addOnly} />
      )}
    </fieldset>
  );
}
