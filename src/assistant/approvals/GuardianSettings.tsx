import { useManagedVmSettings } from '../../chat/channel/managedVmSettings';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { VmSwitchSetting } from '../settings/VmSwitchSetting';
import { autoApproval, manualApproval, useModeNews } from './guardianMode';

/** Who decides what the assistant asks for: the guardian, as far as it may, or always the owner. */
export function GuardianSettings() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const isPaused = useManagedVmSettings(teamId).data?.guardianAutoApprovalAvailable === false;
  const announce = useModeNews();
  return (
    <VmSwitchSetting
      name="guardianAutoApprovalEnabled"
      title={t('Smart auto-approval (Guardian)', '智能自动审批（Guardian）')}
      text={t(
        'Enabled by default for new spaces. When on, in-space text reminders (one-time or recurring >= 1 hour), routine read-only scheduled checks, and public web browsing are reviewed automatically by Guardian without popping up approval cards. Payments, checkout pages, sending emails, uploading files, high-frequency polling (< 1 hour), and editing existing schedules always wait for your confirmation.',
        '新空间默认开启。开启后，站内纯文本提醒（一次性或周期 ≥ 1 小时）、常规只读定时播报及公开网页浏览将由独立 Guardian 自动审查放行，不再频繁弹出审批卡片。付款结账页面、发送邮件、上传本地文件、高频轮询（< 1 小时）及修改已有定时任务始终需要你本人确认。',
      )}
      on={[t(...autoApproval), t('Switch to manual', '切换为手工审批')]}
      off={[t(...manualApproval), t('Switch to auto', '切换为自动审批')]}
      note={isPaused && t('(Paused by platform)', '（平台暂已熔断）')}
      onSwitched={announce}
    />
  );
}
