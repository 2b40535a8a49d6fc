import type { ReactNode } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { useCopy } from '../../core/ui/controls/useCopy';

interface SecretOnceProps {
  warning?: ReactNode;
  value: string;
  /** What goes to the clipboard, where it isn't the text on the screen. */
  copies?: string;
  /** The text of the copy button. */
  copyLabel?: string;
  /** Further buttons. */
  children?: ReactNode;
}

/**
 * A secret that the server gives only once. The page keeps it in `useState` and nowhere else: in no query, no storage
 * and no log.
 */
export function SecretOnce({
  warning,
  value,
  copies = value,
  copyLabel = '复制',
  children,
}: SecretOnceProps) {
  const { copy, copied } = useCopy();
  return (
    <div className="flex flex-col gap-3">
      {warning && <p className="rounded-2xl bg-kv-warn-bg px-4 py-3 text-sm text-kv-warn">{warning}</p>}
      <pre className="max-h-80 overflow-y-auto rounded-xl bg-kv-soft p-3 text-[13px] break-all whitespace-pre-wrap select-all">
        {value}
      </pre>
      <div className="flex flex-wrap gap-2">
        <Button size="sm" onClick={() => copy(copies)}>
          {copied ? '已复制' : copyLabel}
        </Button>
        {children}
      </div>
    </div>
  );
}
