/*
 * Puts the switch for automatic approval above the history of what was decided. The switch writes
 * the same setting as the menu beside the text box and announces changes through the same
 * useModeNews, which keeps the two in step. ApprovalLog loads its own list and takes nothing from
 * here except its place in the section.
 */
import { useManagedVmSettings } from '../../chat/channel/managedVmSettings';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { SettingSection } from '../settings/SettingSection';
import { VmSwitchSetting } from '../settings/VmSwitchSetting';
import { ApprovalLog } from './ApprovalLog';
import { autoApproval, manualApproval, useModeNews } from './guardianMode';

/** Who decides what the assistant asks for, the guardian or always the owner, and what was decided so far. */
export function GuardianSettings() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // Only an explicit false counts as paused. While the settings are loading, or when they lack the
  // field, no note appears.
  const isPaused = useManagedVmSettings(teamId).data?.guardianAutoApprovalAvailable === false;
  // Calling the hook does two things: it subscribes to mode changes for the open space, and it
  // returns the function that announces one made here.
  const announce = useModeNews();
  return (
    <div className="flex flex-col gap-8">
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
      <SettingSection
        title={t('AI activity & approval history', 'AI 操作与审批记录')}
        text={t(
          'Every automatic approval, automatic block, and manual confirmation is recorded here for review. Auto-created scheduled tasks can be paused or deleted anytime under Scheduling.',
          '每一次自动批准、自动拦截与人工确认都会记录在此供你随时查看；自动创建的定时任务可随时在左侧「定时」中暂停或删除。',
        )}
      >
        <ApprovalLog />
      </SettingSection>
    </div>
  );
}
