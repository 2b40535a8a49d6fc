/*
 * Decides from the accounting status of the open channel whether its owner sees the ledgers or a
 * button that enables accounting. Until a status is there, a loading line or a failure with a
 * retry takes the whole panel. Enabling runs through useEnableAccounting, and the ledgers take the
 * button's place once the status read here says enabled.
 */
import { CircleHelp } from 'lucide-react';
import { useState } from 'react';
import { useAccountingStatus } from '../../chat/channel/channelSettings';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { MemoryLoadFailure } from '../MemoryLoadFailure';
import { AccountingGuideDialog } from './AccountingGuideDialog';
import { Ledgers } from './Ledgers';
import { useEnableAccounting } from './useEnableAccounting';

/** The ledgers that the assistant keeps for its owner, who looks into them and corrects them. */
export function AccountingLedgersPanel() {
  const t = useChatText();
  const { data: status, isLoadingError, refetch } = useAccountingStatus(useOpenChat().channel.teamId);
  const { run: enable, busy } = useEnableAccounting();
  const [showsGuide, showGuide] = useState(false);
  // Has to come before the check for a missing status: after a failed first load there is no
  // status either, and the panel would show the loading line instead of the retry. A later refetch
  // that fails doesn't count as a loading error, so the panel goes on with the status it has.
  if (isLoadingError) return <MemoryLoadFailure onRetry={refetch} />;
  if (!status) return <LoadingLine>{t('Loading…', '加载中…')}</LoadingLine>;
  return (
    <div className="flex flex-col gap-5">
      <header className="flex items-center gap-2">
        <Badge tone={status.enabled ? 'ok' : 'neutral'}>
          {status.enabled ? t('Enabled', '已启用') : t('Disabled', '未启用')}
        </Badge>
        <IconButton label={t('How to use', '如何使用')} size={36} onClick={() => showGuide(true)}>
          <CircleHelp aria-hidden="true" className="size-[18px]" />
        </IconButton>
      </header>
      {status.enabled ? (
        <Ledgers status={status} />
      ) : (
        <Button
          title={t('Enable personal accounting for this private channel', '为此私人空间开启个人记账')}
          loading={busy}
          disabled={busy}
          onClick={enable}
          className="self-start"
        >
          {busy ? t('Enabling...', '正在开启…') : t('Enable Accounting', '开启记账')}
        </Button>
      )}
      {status.warning && <Notice tone="warning">{status.warning}</Notice>}
      {showsGuide && <AccountingGuideDialog onClose={() => showGuide(false)} />}
    </div>
  );
}
