import { useEffect, useState } from 'react';

/**
 * Puts a text on the clipboard; old browsers and pages without HTTPS copy from a hidden field. A text that has yet to be
 * fetched is handed over as a promise: WebKit's clipboard takes nothing once the press is over.
 */
export async function copyText(text: string | Promise<string>) {
  if (typeof text !== 'string' && navigator.clipboard && 'ClipboardItem' in window) {
    const type = 'text/plain';
    const data = text.then((fetched) => new Blob([fetched], { type }));
    return navigator.clipboard.write([new ClipboardItem({ [type]: data })]);
  }
  if (navigator.clipboard) return navigator.clipboard.writeText(await text);
  const field = document.createElement('textarea');
  field.value = await text;
  field.style.position = 'fixed';
  field.style.opacity = '0';
  document.body.append(field);
  field.select();
  const copied = document.execCommand('copy');
  field.remove();
  if (!copied) throw new Error('The clipboard refused the text.');
}

/**
 * `copied` is true for a while after the clipboard has the text, `failed` after it refused it; the same outcome again
 * makes that no longer. `onFailure` hears why.
 */
export function useCopy(forMs = 2000, onFailure?: (reason: string) => void) {
  const [outcome, setOutcome] = useState<{ text: string | Promise<string>; isCopied: boolean }>();

  useEffect(() => {
    if (!outcome) return;
    const timer = setTimeout(() => setOutcome(undefined), forMs);
    return () => clearTimeout(timer);
  }, [outcome, forMs]);

  async function copy(text: string | Promise<string>) {
    const isCopied = await copyText(text).then(
      () => true,
      (error: unknown) => {
        onFailure?.((error instanceof Error && error.message) || 'unknown');
        return false;
      },
    );
    setOutcome((last) => (last?.text === text && last.isCopied === isCopied ? last : { text, isCopied }));
    return isCopied;
  }

  return { copy, copied: outcome?.isCopied === true, failed: outcome?.isCopied === false };
}
