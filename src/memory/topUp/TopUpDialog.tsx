/*
 * Sells a token package to the team of the open chat, next to a bar with what the team has used
 * this month. The choice is local state, and `useAction` wraps `buyTokens`, supplies `busy` and
 * `error`, reloads the team's usage and closes the dialog. Which purchase is running is kept by
 * team in the `topUps` module, outside the component, so a dialog that is opened again can pick it
 * up. A private chat takes most of its words from `t`, while a group has fixed ones.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { spaceUsageKey, useSpaceUsage } from '../../accounts/spaces/spaces';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Notice } from '../../core/ui/controls/Notice';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { buyTokens, packageUnderWay, type TopUpPackage, topUpFailure, topUpPackages } from './topUps';

/** Sells more tokens for the month. It may be closed while a purchase is on its way. */
export function TopUpDialog() {
  const t = useChatText();
  const page = useChatPage();
  const { teamId, isPrivate } = useOpenChat().channel;
  // Undefined until the usage has loaded. The bar is left out until then, but a package can be
  // chosen and bought already.
  const usage = useSpaceUsage(teamId).data;
  // Runs on the first render only. With '12m' under way for this team the dialog opens on '12m',
  // otherwise on the first package, '5m'. The type of `topUpPackages` guarantees that there is a
  // first one.
  const [chosen, choose] = useState(() => packageUnderWay(teamId) ?? topUpPackages[0].id);
  // Only takes the dialog off the page. A purchase that has been sent isn't cancelled by it.
  const close = () => page.show({ dialog: undefined });

  const { run, busy, error, clearError } = useAction(() => buyTokens(teamId, chosen), {
    // Gives the server's own words if it sent some, a network text if the body of the answer is
    // empty, and a general text otherwise.
    failure: (cause) => topUpFailure(cause, t),
    success: isPrivate ? t('Top-up successful', '充值成功') : 'Top-up successful',
    reloads: [[...spaceUsageKey, teamId]],
    done: close,
  });
  // A purchase that began before the dialog was closed and opened again ends here.
  const follow = useEffectEvent(() => packageUnderWay(teamId) && void run());
  // The empty list makes this run after mounting only. `chosen` began as the package under way, so
  // the repeated run names the same package.
  useEffect(() => void follow(), []);
  // A group's texts are English, its numbers those of the device.
  const locale = isPrivate ? t('en-US', 'zh-CN') : undefined;
  const team = isPrivate ? t('Current team ID', '当前群 ID') : 'Current Team ID';
  return (
    <Modal
      title={isPrivate ? t('Top up analysis allowance', '充值分析额度') : 'Top up Token Credits'}
      closeLabel={t('Close', '关闭')}
      size="sm"
      onClose={close}
      className="text-sm"
    >
      <p className="text-kv-muted">
        {team}: {teamId}
      </p>
      {usage && (
        <UsageBar
          value={usage.percent}
          exhausted={usage.isCapped}
          label={isPrivate ? t('Used this month', '本月已用') : 'Monthly Used'}
          detail={`${usage.used.toLocaleString(locale)} / ${usage.effective.toLocaleString(locale)}`}
          className="mt-4"
        />
      )}
      <p className="mt-5 mb-2.5 font-medium">
        {isPrivate
          ? t('Select a top-up package (deducted from wallet balance)', '选择充值包（从钱包余额扣除）')
          : 'Select top-up package (deducted from wallet balance)'}
      </p>
      <ChoiceButtons
        look="tiles"
        options={topUpPackages.map((one) => [one.id, <PackageRow key={one.price} of={one} />])}
        value={chosen}
        onChange={(id) => {
          // The error belongs to the attempt with the former package, so it goes as soon as
          // another is picked.
          choose(id);
          clearError();
        }}
        disabled={busy}
        className="grid-cols-1 sm:grid-cols-1"
      />
      {error && <Notice className="mt-4">{error}</Notice>}
      <DialogActions>
        <Button variant="secondary" onClick={close}>
          {t('Cancel', '取消')}
        </Button>
        <Button loading={busy} disabled={busy} onClick={run}>
          {busy ? t('Processing...', '处理中…') : t('Confirm top-up', '确认充值')}
        </Button>
      </DialogActions>
    </Modal>
  );
}

/**
 * One option of the list. In a private chat each text pair is spread into `t` as its two
 * arguments; a group gets the single wording under `group`. For '12m' that is '12 million' or
 * '1200万' in private, but '1200万' in every group, both above 20 USD.
 */
function PackageRow({ of: { price, tokens, label, description, group } }: { of: TopUpPackage }) {
  const t = useChatText();
  const { isPrivate } = useOpenChat().channel;
  return (
    <span className="flex flex-1 items-center justify-between gap-4 text-left">
      <span>
        {isPrivate ? t(...label) : group.label}
        <span className="block text-[13px] font-normal text-kv-muted">
          {isPrivate ? t(...description) : group.description}
        </span>
      </span>
      <span className="shrink-0 text-right">
        {isPrivate ? t(...tokens) : group.tokens} tokens
        <span className="block text-[13px] font-normal text-kv-muted">{price} USD</span>
      </span>
    </span>
  );
}
