/*
 * Creates invite links for the open group on request and lists them with their use count and a
 * copy button. A finished creation goes to the front of `links`, the only source of the list, so
 * links made elsewhere do not appear. All rows share one copy state, and `lastCopied` tells which
 * row it belongs to.
 */
import { Link2 } from 'lucide-react';
import { useState } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { useCopy } from '../../core/ui/controls/useCopy';
import { notify } from '../../core/ui/dialogs/notify';
import { useChatText, useOpenChat } from '../view/openChat';
import { createInviteLink, type InviteLink } from './invitations';

/** Makes links by which anybody can join the open group, and shows those that were made here. */
export function InviteLinks() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // Lives only as long as this component is mounted. The invite dialog hides its tabs instead of
  // removing them, so the list survives a change of tab but not the closing of the dialog.
  const [links, setLinks] = useState<readonly InviteLink[]>([]);
  // Compared by identity with the drawn links, so it has to be the very object from `links` and
  // not a copy.
  const [lastCopied, setLastCopied] = useState<InviteLink>();
  const { copy, copied } = useCopy();
  const creation = useAction(() => createInviteLink(teamId), {
    failure: 'Failed to generate',
    report: notify,
    // Builds on the latest list and not on the one seen when the request began. With A already
    // there, a new B gives [B, A].
    done: (link) => setLinks((earlier) => [link, ...earlier]),
  });
  return (
    <>
      <Button loading={creation.busy} disabled={creation.busy} onClick={creation.run}>
        <Link2 aria-hidden="true" className="size-[18px]" />
        {t('Generate invite link', '生成邀请链接')}
      </Button>
      <ul className="mt-4 flex flex-col gap-3">
        {drawEach(links, (link) => (
          <Card key={link.id} as="li" className="p-4 sm:p-4">
            <p className="flex justify-between gap-3 text-[13px] text-kv-muted">
              <span>{t('Invite link', '邀请链接')}</span>
              <span>
                {t('Used', '已使用')} {link.usedCount || 0} / {link.maxUses || '∞'}
              </span>
            </p>
            <div className="mt-2 flex items-center gap-3">
              <code className="min-w-0 flex-1 font-mono text-sm wrap-anywhere">{link.code}</code>
              <Button
                variant="outline"
                size="sm"
                onClick={() => {
                  // Marks the row before copying starts, so that once `copied` turns true the
                  // label changes on this row. Copying B after A moves 'Copied!' to B, as only one
                  // link can match.
                  setLastCopied(link);
                  void copy(link.url);
                }}
              >
                {copied && link === lastCopied ? t('Copied!', '已复制') : t('Copy', '复制')}
              </Button>
            </div>
          </Card>
        ))}
      </ul>
    </>
  );
}
