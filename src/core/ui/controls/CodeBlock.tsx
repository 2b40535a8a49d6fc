import type { ComponentProps, ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';
import { ScrollArea } from './ScrollArea';

interface CodeBlockProps {
  /** What the code is written in. */
  name: string;
  /** What can be done with it, after the name. */
  tools: ReactNode;
  /** Names the part that scrolls. */
  label: string;
  /** The look of that part. */
  className?: string | false;
  children: ReactNode;
}

/** The frame of a code: a line with its name and its buttons, and the text below. */
export const CodeBlock = ({ name, tools, label, className, children }: CodeBlockProps) => (
  <div className="my-3 max-w-full overflow-hidden rounded-xl border border-kv-line bg-kv-soft first:mt-0 last:mb-0">
    <div className="flex h-9 items-center gap-1 border-b border-kv-line pr-1.5 pl-3.5 text-xs text-kv-muted">
      <span className="mr-auto truncate font-mono">{name}</span>
      {tools}
    </div>
    <ScrollArea
      label={label}
      className={mergeClasses('px-3.5 py-3 text-[13px] leading-[1.55] wrap-normal', className)}
    >
      <pre>{children}</pre>
    </ScrollArea>
  </div>
);

export const CodeButton = (props: ComponentProps<'button'>) => (
  <button
    type="button"
    className="flex h-7 shrink-0 items-center gap-1.5 rounded-lg px-2 hover:bg-kv-chip hover:text-kv-ink [&>svg]:size-3.5"
    {...props}
  />
);
