/*
 * Copies credentials and starts their regeneration. `copyAndTell` turns a rejected copy into a
 * message and false, which `CopyButton` passes on as `onRefused`; `RegenerateButton` leaves the
 * work to the secret and mirrors its `busy`.
 */
import { Copy, RefreshCw } from 'lucide-react';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { copyText } from '../../core/ui/controls/useCopy';
import { notify } from '../../core/ui/dialogs/notify';
import type { OneTimeSecret } from './useOneTimeSecret';

/** Copies a text and tells what the clipboard said. Gives whether it has the text. */
export async function copyAndTell(text: string, success: string) {
  // Only the copying is tried, so an error from the success message is not told as a failed copy.
  try {
    await copyText(text);
  } catch {
    notify('Copy failed; please copy manually', 'error');
    return false;
  }
  notify(success, 'success');
  return true;
}

interface CopyButtonProps {
  /** What is copied, for those who don't see what it stands beside. */
  name: string;
  text: string;
  success: string;
  /**
   * Lets the owner react to a refusal; `Credential` then shows the whole text.
   */
  onRefused?: () => void;
  autoFocus?: boolean;
}

export const CopyButton = ({ name, text, success, onRefused, autoFocus }: CopyButtonProps) => (
  <Button
    size="sm"
    variant="outline"
    autoFocus={autoFocus}
    aria-label={`Copy ${name}`}
    onClick={async () => {
      if (!(await copyAndTell(text, success))) onRefused?.();
    }}
  >
    <Copy aria-hidden="true" className="size-3.5" />
    Copy
  </Button>
);

/**
 * Disabled while the secret is busy, so a second press cannot start another regeneration.
 */
export const RegenerateButton = ({ name, secret }: { name: string; secret: OneTimeSecret }) => (
  <Button
    size="sm"
    variant="outline"
    aria-label={`RetryGenerate ${name}`}
    disabled={secret.busy}
    onClick={() => secret.regenerate()}
  >
    <RefreshCw aria-hidden="true" className={mergeClasses('size-3.5', secret.busy && 'animate-spin')} />
    RetryGenerate
  </Button>
);
