/*
 * Shows the installed version and the release on offer, starts the update, and edits the settings
 * for later ones. Installing and changing settings share one useAction, so neither can start while
 * the other is being sent, and both have the update view read again. Consent lives here as the id
 * of the accepted release and is passed down to ReleaseCard. The view comes from the parent and
 * may still be undefined.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { codeOf } from '../../core/api/errors';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Select } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { ReleaseCard } from './ReleaseCard';
import { formatUpgradeDeadline, releaseTerms } from './releases';
import { type ComputerUpdateView, isUpgradeActive, type UpdateSettings } from './updates';
import { changeUpdateSettings, startUpdate, updateKey } from './useComputerUpdate';

/**
 * The first entry of each pair is the value sent as noticeLevel, the second its label in both
 * languages. 'all' must stay among them, because the dialog falls back to it when the view names
 * no level.
 */
const UPGRADE_NOTICE_LEVELS: readonly [string, TextPair][] = [
  ['all', ['All four notice types', '全部四类通知']],
  ['medium', ['Security, reminders and failures', '安全、提前提醒和失败']],
  ['important', ['Security and failures', '仅安全和失败']],
  ['none', ['Off', '关闭']],
];

interface UpdateDialogProps {
  view: ComputerUpdateView | undefined;
  onClose: () => void;
}

/** Tells what an update brings and takes, installs it, and asks how later ones shall come. */
export function UpdateDialog({ view, onClose }: UpdateDialogProps) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // The argument selects the request: a settings object is saved, while undefined starts the
  // installation. The update button therefore passes undefined explicitly.
  const { run, busy, pending, error } = useAction(
    (settings: UpdateSettings | undefined) =>
      settings ? changeUpdateSettings(teamId, settings) : startUpdate(teamId),
    {
      // Only this code gets a text of its own, as waiting helps there; other failures share the
      // general one.
      failure: (reason) =>
        codeOf(reason) === 'UPGRADE_TRY_LATER'
          ? t('AI or browser is busy. Try again shortly.', 'AI 或浏览器正在使用，请稍后再试。')
          : t('Unable to update. Please try again.', '操作未完成，请稍后重试。'),
      reloads: [updateKey(teamId)],
    },
  );
  // Who agrees to one release has not agreed to the next.
  const [acceptedId, accept] = useState<string | number | null>(null);
  // Before the view has loaded all of these are undefined, and the checks below have to cope with
  // that. computerReady is compared with false for this reason: an unknown state neither warns nor
  // blocks.
  const { target, current, computerReady, incompatible, timeZone } = view ?? {};
  const isActive = isUpgradeActive(view);
  // Consent holds for one id: after ticking release 7, the arrival of release 8 makes this false
  // again, and the box is empty. A release whose terms ask for no consent counts as accepted at
  // once, and without a target nothing is.
  const isAccepted = !!target && (acceptedId === target.id || !releaseTerms(target, t).consent);
  // Undefined without a view and empty without a usable deadline; either way the line about the
  // overnight update is left out.
  const deadline = view && formatUpgradeDeadline(view, language);
  // What is on its way to the server shows as if it had arrived.
  const { nightAuto, noticeLevel = 'all' } = { ...view, ...pending?.[0] };
  // pending holds the arguments of the running call. With a view of { nightAuto: false,
  // noticeLevel: 'medium' } and { nightAuto: true } under way, the box shows ticked and the level
  // stays 'medium'. While an installation is being sent the first argument is undefined, and
  // spreading that changes nothing. The same test tells the two calls apart for the update button,
  // which spins for an installation but not for a settings change. An active upgrade locks the
  // overnight box, yet the email level can still be changed.
  return (
    <Modal
      title={t('AI computer update', 'AI 电脑升级')}
      closeLabel={t('Close', '关闭')}
      busy={busy}
      onClose={onClose}
    >
      <div className="flex flex-col gap-4">
        <p className="text-sm text-kv-muted">
          {t('Current version: ', '当前版本：')}
          {current?.pluginVersion || '—'}
          {current?.openclawVersion && ` · Core ${current.openclawVersion}`}
        </p>
        {computerReady === false && (
          <Notice tone="warning">
            {t(
              'This computer is offline or its update service needs setup. Try again later or contact support.',
              '电脑离线，或尚需配置升级服务。请稍后重试或联系支持。',
            )}
          </Notice>
        )}
        {target ? (
          <ReleaseCard
            target={target}
            isAccepted={isAccepted}
            disabled={isActive || busy}
            onAccept={(isOn) => accept(isOn ? target.id : null)}
          />
        ) : (
          <p>
            {incompatible
              ? t('This older computer needs support to update.', '当前电脑版本较旧，请联系支持协助升级。')
              : view
                ? t('You are up to date.', '已是最新版本。')
                : t('Loading…', '加载中…')}
          </p>
        )}
        {deadline && (
          <p className="text-sm">
            {t('Automatic overnight update after: ', '截止后将在夜间自动更新：')}
            {deadline}
          </p>
        )}
        <div className="flex flex-col gap-3 border-t border-kv-hair pt-4 text-sm">
          <label className="flex items-center gap-3">
            <input
              type="checkbox"
              checked={nightAuto === true}
              disabled={!view || busy || isActive}
              onChange={({ target: box }) => run({ nightAuto: box.checked })}
            />
            {t('Install updates overnight (03:00–05:00)', '夜间自动安装更新（03:00–05:00）')}
          </label>
          <p className="text-[13px] text-kv-muted">
            {t(
              'Chinese preference uses Beijing time; otherwise US Eastern. Required security updates install after their deadline.',
              '中文偏好使用北京时间，否则使用美东时间。必须更新和安全更新到期后会自动安装。',
            )}
            {timeZone && <span className="block">{timeZone}</span>}
          </p>
          <FieldLabel className="flex-row flex-wrap items-center gap-x-3 text-sm font-normal">
            {t('Update emails: ', '升级邮件：')}
            <Select
              compact
              value={noticeLevel}
              disabled={!view || busy}
              onChange={({ target: box }) => run({ noticeLevel: box.value })}
              className="w-auto"
            >
              {UPGRADE_NOTICE_LEVELS.map(([value, label]) => (
                <option key={value} value={value}>
                  {t(...label)}
                </option>
              ))}
            </Select>
          </FieldLabel>
        </div>
        {error && <Notice>{error}</Notice>}
      </div>
      <DialogActions>
        <Button variant="secondary" disabled={busy} onClick={onClose}>
          {t('Later', '稍后')}
        </Button>
        <Button
          loading={isActive || (busy && !pending?.[0])}
          disabled={!isAccepted || computerReady === false || isActive || busy}
          onClick={() => run(undefined)}
        >
          {isActive ? t('Updating…', '升级中…') : t('Update now', '现在升级')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
