import { useEffect, useRef, useState } from 'react';

/** Puts a text on the clipboard; old browsers and pages without HTTPS copy from a hidden field. */
export async function copyText(text: string) {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  const field = document.createElement('textarea');
  field.value = text;
  field.style.position = 'fixed';
  field.style.opacity = '0';
  document.body.append(field);
  field.select();
  const copied = document.execCommand('copy');
  field.remove();
  if (!copied) throw new Error('The clipboard refused the text.');
}

/**
 * `copied` is true for a while after the clipboard has the text, `failed` after it refused it. `onFailure` hears why.
 */
export function useCopy(forMs = 2000, onFailure?: (reason: string) => void) {
  const [outcome, setOutcome] = useState<'copied' | 'failed'>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function copy(text: string) {
    const result = await copyText(text).then(
      () => 'copied' as const,
      (error: unknown) => {
        onFailure?.((error instanceof Error && error.message) || 'unknown');
        return 'failed' as const;
      },
    );
    setOutcome(result);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setOutcome(undefined), forMs);
    return result === 'copied';
  }

  return { copy, copied: outcome === 'copied', failed: outcome === 'failed' };
}
