/*
 * Shows a controlled text field below a row of buttons that put Markdown marks around the
 * selection. A button reads the selection from the field itself and inserts through the browser,
 * whose input event brings the new text to onChange just as typing does. The words between the
 * marks are then selected again.
 */
import { useRef } from 'react';
import { IconButton } from '../../core/ui/controls/Button';
import { Textarea } from '../../core/ui/controls/fields';
import { markdownCommands } from './markdownCommands';

interface MarkdownEditorProps {
  /** What is written here. */
  label: string;
  value?: string | undefined;
  onChange?: (text: string) => void;
  /** In pixels. */
  height?: number;
}

/** A field for a long text in Markdown, with buttons for the marks that are hard to remember. */
export function MarkdownEditor({ label, value = '', onChange, height = 400 }: MarkdownEditorProps) {
  const field = useRef<HTMLTextAreaElement>(null);

  function insert({ before, after, sample = '' }: (typeof markdownCommands)[number]) {
    const text = field.current;
    if (!text) return;
    // Read before the insertion, which moves the cursor.
    const { selectionStart: start, selectionEnd: end } = text;
    const selected = text.value.slice(start, end) || sample;
    // The insertion goes to whatever has the focus, and after a click that may be the button.
    text.focus();
    // The only way to insert that the browser can undo.
    document.execCommand('insertText', false, before + selected + after);
    // Bold on characters 3 to 12 puts two signs before them, so 5 to 14 are selected afterwards.
    const from = start + before.length;
    text.setSelectionRange(from, from + selected.length);
  }

  return (
    <div
      className="flex flex-col overflow-hidden rounded-[14px] border border-kv-line bg-white has-[textarea:focus]:border-kv-ink has-[textarea:focus]:ring-1 has-[textarea:focus]:ring-kv-ink"
      style={{ height }}
    >
      <fieldset aria-label="Markdown" className="flex shrink-0 flex-wrap gap-1 border-b border-kv-line p-1">
        {markdownCommands.map((command) => (
          <IconButton key={command.name} label={command.name} size={36} onClick={() => insert(command)}>
            <command.icon aria-hidden="true" className="size-3.5" />
          </IconButton>
        ))}
      </fieldset>
      <Textarea
        ref={field}
        aria-label={label}
        value={value}
        onChange={(event) => onChange?.(event.target.value)}
        className="min-h-0 grow resize-none rounded-none border-0 font-mono text-sm focus:ring-0"
      />
    </div>
  );
}
