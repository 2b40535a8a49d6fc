import type { ChangeEvent, ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';

interface FilePickerProps {
  /** That of the browser's own control. */
  id?: string;
  accept: string;
  disabled?: boolean;
  autoFocus?: boolean;
  onPick: (file: File) => void;
  className: string;
  children: ReactNode;
}

/** Lets the user choose a file; the same one can be chosen again. */
export function FilePicker({ onPick, className, children, ...input }: FilePickerProps) {
  function pick({ target }: ChangeEvent<HTMLInputElement>) {
    const file = target.files?.[0];
    target.value = '';
    if (file) onPick(file);
  }
  return (
    <label
      className={mergeClasses(
        'relative cursor-pointer outline-offset-2 outline-kv-ink has-focus-visible:outline-2 has-disabled:cursor-not-allowed has-disabled:opacity-50',
        className,
      )}
    >
      {children}
      <input type="file" className="sr-only" onChange={pick} {...input} />
    </label>
  );
}
