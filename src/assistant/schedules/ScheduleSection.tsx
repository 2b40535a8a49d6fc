/*
 * Lays out two independent settings: the switch for messages the assistant sends unasked, and the
 * list of scheduled tasks. The switch is given its name and texts here, while the tasks panel
 * fetches its own data, so neither passes anything to the other.
 */
import { useChatText } from '../../chat/view/openChat';
import { SettingSection } from '../settings/SettingSection';
import { VmSwitchSetting } from '../settings/VmSwitchSetting';
import { ScheduledTasksPanel } from './ScheduledTasksPanel';

/** When the assistant writes or works by itself. */
export function ScheduleSection() {
  // The on and off pairs give the current state first and then the button that leaves it. The
  // limits and delays in the texts are wording only; nothing in this component enforces them.
  const t = useChatText();
  return (
    <div className="flex flex-col gap-8">
      <VmSwitchSetting
        name="proactiveEnabled"
        title={t('Proactive contact', '主动联系')}
        text={t(
          'When on, your AI may message you without you writing first, for example a reminder or a check-in. At most 5 a day, at least 1 hour apart. Results of scheduled tasks you created are not affected by this switch.',
          '开启后，AI 可以在你没有发消息时主动找你，例如提醒或问候。每天最多 5 条，两条之间至少间隔 1 小时。你创建的定时任务的结果不受这个开关影响。',
        )}
        on={[t('On', '已开启'), t('Turn off', '关闭主动联系')]}
        off={[t('Off', '已关闭'), t('Turn on', '开启主动联系')]}
      />
      <SettingSection
        title={t('Scheduled tasks', '定时任务')}
        text={t(
          'Reminders and tasks your AI set up for you. Changes reach your AI computer within about 20 seconds.',
          'AI 为你设置的提醒和定时任务。这里的操作约 20 秒内同步到你的 AI 电脑。',
        )}
      >
        <ScheduledTasksPanel />
      </SettingSection>
    </div>
  );
}
