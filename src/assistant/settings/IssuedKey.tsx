/*
 * Shows a newly issued channel key from the page's state, with buttons to copy and to hide it.
 * Hiding clears the shared state, so the notice goes wherever that state is read.
 */
import { useChatPage, usePageState } from '../../chat/channel/chatPageContext';
import type { ChannelKeyIssue } from '../../chat/engine/pageState';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { useCopy } from '../../core/ui/controls/useCopy';

/** A new key of the channel. It lives in the page's memory only, and once hidden it is gone. */
export function IssuedKey() {
  const page = useChatPage();
  const issued = usePageState((state) => state.issuedKey);
  const hide = () => page.show({ issuedKey: undefined });
  // The token serves as React's key, so another token mounts a new notice and the "Copied" line of
  // the last one doesn't carry over.
  return issued && <KeyNotice key={issued.channelToken} issued={issued} onHide={hide} />;
}

/**
 * The copy message is given 2147483647 ms, about 24.8 days. That is the largest delay a browser
 * timer takes; one more would overflow and fire at once. `copied` and `failed` fill a status line
 * that screen readers announce.
 */
function KeyNotice({ issued, onHide }: { issued: ChannelKeyIssue; onHide: () => void }) {
  const t = useChatText();
  // As long as a timer can be: the words stay with the key.
  const { copy, copied, failed } = useCopy(2 ** 31 - 1);
  return (
    <Notice tone="warning" className="mt-5">
      <p className="font-medium">{t('New Token (shown once)', '新 Token（仅显示一次）')}</p>
      <code className="mt-2 block rounded-xl bg-white px-3 py-2 font-mono text-[13px] break-all text-kv-ink">
        {issued.channelToken}
      </code>
      <p className="mt-2 text-[13px]">
        Gen {issued.tokenGeneration} · {issued.tokenPrefix}***
      </p>
      <div className="mt-3 flex flex-wrap gap-2">
        <Button size="sm" onClick={() => copy(issued.channelToken)}>
          {t('Copy token', '复制 Token')}
        </Button>
        <Button size="sm" variant="outline" onClick={onHide}>
          {t('Hide token', '隐藏 Token')}
        </Button>
      </div>
      <p role="status" className="mt-2 text-[13px] empty:hidden">
        {copied && t('Copied. Store it securely.', '已复制，请安全保存。')}
        {failed && t('Copy failed. Copy manually before hiding.', '复制失败，请手动复制后再隐藏。')}
      </p>
    </Notice>
  );
}
