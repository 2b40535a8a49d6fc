/*
 * Lets the owner pick the channel's display language and saves it. The pick is held in local state
 * until Save runs the action, so Cancel drops it without a request. While the save is busy, the
 * fieldset and both buttons are disabled, and a failure is shown above the buttons.
 */
import { useState } from 'react';
import { channelSettingsKey } from '../../chat/channel/channelSettings';
import { onboardingKey } from '../../chat/channel/onboarding';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { saveChannelLanguage } from './channelActions';

/**
 * Each label is in its own language, so it can be read whatever language the channel speaks now.
 */
const languages: readonly [Language, string][] = [
  ['en', 'English'],
  ['zh', '中文'],
];

/** The language in which the assistant's channel speaks. */
export function ChannelLanguageDialog({ onClose }: { onClose: () => void }) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // Starts from the channel's present language, so one radio button is already checked; later
  // changes stay in this dialog until saved.
  const [choice, setChoice] = useState(language);
  // The failure text follows `choice`, not the channel's language: with English set and 中文 picked,
  // a failed save is reported in Chinese. The two keys name this channel's records that are to be
  // reloaded, onboarding and settings.
  const save = useAction(() => saveChannelLanguage(teamId, choice), {
    failure: textIn(choice)('Failed to save language. Please try again.', '语言保存失败，请稍后重试。'),
    reloads: [onboardingKey(teamId), channelSettingsKey(teamId)],
    done: onClose,
    doneAtOnce: true,
  });
  // Ties leaving to the running save, beside the `busy` flag that the Modal gets.
  useLeaveGuard(save.busy);
  return (
    <Modal title="🌐 Language / 语言" size="sm" busy={save.busy} onClose={onClose}>
      <fieldset disabled={save.busy}>
        <legend className="text-kv-body">
          {t("Choose this private channel's display language.", '选择此私人空间的显示语言。')}
        </legend>
        {languages.map(([value, label]) => (
          <label
            key={value}
            className="mt-3 flex items-center gap-3 rounded-2xl border border-kv-line px-4 py-3"
          >
            <input
              type="radio"
              name="channel-language"
              checked={choice === value}
              onChange={() => setChoice(value)}
            />
            {label}
          </label>
        ))}
      </fieldset>
      {save.error && <Notice className="mt-4">{save.error}</Notice>}
      <DialogActions>
        <Button variant="secondary" disabled={save.busy} onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button loading={save.busy} disabled={save.busy} onClick={save.run}>
          {save.busy ? t('Saving…', '正在保存…') : t('Save', '保存')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
