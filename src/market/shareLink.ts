import { copyText } from '../core/ui/controls/useCopy';
import { tell } from '../core/ui/dialogs/browserDialogs';

/** Puts an address on the clipboard, and tells whether that worked. */
export async function shareLink(url: string) {
  const isCopied = await copyText(url).then(
    () => true,
    () => false,
  );
  tell(isCopied ? 'Link copied to clipboard' : 'Copy failed, please copy link manually');
}
